#include "data/DMapTheme.h"
#include "data/GameData.h"

namespace {
// The first of a theme and its fallbacks that has something there.
template <class Value> Value Resolve(const DMapTheme* theme, Value DMapTheme::* column)
{
    if (!column) return {};
    const DMapTheme* fallback = theme->FallbackTheme();
    return (theme->*column).empty() && fallback ? Resolve(fallback, column) : theme->*column;
}
} // namespace

std::string_view DMapTheme::GetAssetString(AssetType type) const
{
    switch (type) {
    case AssetType::MapDecals:
        return Resolve(this, &DMapTheme::mapDecals);
    case AssetType::MapBackgroundTexture:
        return Resolve(this, &DMapTheme::mapBackgroundTexture);
    case AssetType::MapBorderTexture:
        return Resolve(this, &DMapTheme::mapBorderTexture);
    case AssetType::MapSolidTexture:
        return Resolve(this, &DMapTheme::mapSolidTexture);
    case AssetType::MapTransparentTexture:
        return Resolve(this, &DMapTheme::mapTransparentTexture);
    case AssetType::MapWaveTexture:
        return Resolve(this, &DMapTheme::mapWaveTexture);
    case AssetType::MapArrowTexture:
        return Resolve(this, &DMapTheme::mapArrowTexture);
    case AssetType::CardSprite:
        return Resolve(this, &DMapTheme::cardSprite);
    case AssetType::CardDeckSprite:
        return Resolve(this, &DMapTheme::cardDeckSprite);
    case AssetType::CardBackgroundSprite:
        return Resolve(this, &DMapTheme::cardBackgroundSprite);
    default:
        return {};
    }
}

DMapTheme::Texts DMapTheme::GetAssetStringArray(AssetType type) const
{
    switch (type) {
    case AssetType::SpriteTroopIds:
        return Resolve(this, &DMapTheme::spriteTroopIds);
    case AssetType::SpriteTroopSprite:
        return Resolve(this, &DMapTheme::spriteTroopSprites);
    case AssetType::CardFigureIds:
        return Resolve(this, &DMapTheme::cardFigureIds);
    case AssetType::CardFigureSprite:
        return Resolve(this, &DMapTheme::cardFigureSprites);
    case AssetType::CardFigureNames:
        return Resolve(this, &DMapTheme::cardFigureNames);
    default:
        return {};
    }
}

const DMapTheme* DMapTheme::GetMapTheme(eTheme theme)
{
    return GameData::mapTheme().Find([theme](const DMapTheme& row) { return row.theme == theme; });
}
