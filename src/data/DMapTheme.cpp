#include "data/DMapTheme.h"
#include "data/GameData.h"
#include "data/MapThemeAsset.h"
#include "engine/scene/Library.h"
#include <map>

namespace {
// The first of a theme and its fallbacks that has something there.
template <class Value> Value Resolve(const DMapTheme* theme, Value DMapTheme::* column)
{
    if (!column) return {};
    const DMapTheme* fallback = theme->FallbackTheme();
    return (theme->*column).empty() && fallback ? Resolve(fallback, column) : theme->*column;
}

std::map<const DMapTheme*, MapThemeAsset> loaded;

template <class T> Asset<T> LoadResource(const DMapTheme* theme, DMapTheme::AssetType type)
{
    for (; theme; theme = theme->FallbackTheme()) {
        const std::string_view path = theme->GetAssetString(type);
        if (path.empty() || AssetStore::FindFile(Resources::TypeOf<T>(), path).empty()) continue;
        if (Asset<T> found = Resources::Load<T>(path)) return found;
    }
    return {};
}

// The id tells which of several.
Sprite* LoadSprite(const DMapTheme* theme, DMapTheme::AssetType type, std::string_view id = {})
{
    for (; theme; theme = theme->FallbackTheme()) {
        std::string_view name = theme->GetAssetString(type);
        const DMapTheme::Texts ids = theme->GetAssetStringArray(DMapTheme::GetAssetIdType(type));
        const auto place = std::size_t(std::ranges::find(ids, id) - ids.begin());
        if (place < ids.size()) name = theme->GetAssetStringArray(type)[place];
        if (Sprite* found = name.empty() ? nullptr : Library::Get<Sprite>(name)) return found;
    }
    return nullptr;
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

DMapTheme::AssetType DMapTheme::GetAssetIdType(AssetType type)
{
    if (type == AssetType::SpriteTroopSprite) return AssetType::SpriteTroopIds;
    const bool isOfFigure = type == AssetType::CardFigureSprite || type == AssetType::CardFigureNames;
    return isOfFigure ? AssetType::CardFigureIds : AssetType::None;
}

bool DMapTheme::Load() const
{
    using enum AssetType;
    if (State() == LoadState::Loaded) return true;
    MapThemeAsset& asset = loaded[this];
    asset.theme = theme;
    asset.mapDecals = LoadResource<Object>(this, MapDecals);
    asset.mapBackgroundTexture = LoadResource<Texture>(this, MapBackgroundTexture);
    asset.mapBorderTexture = LoadResource<Texture>(this, MapBorderTexture);
    asset.mapSolidTexture = LoadResource<Texture>(this, MapSolidTexture);
    asset.mapTransparentTexture = LoadResource<Texture>(this, MapTransparentTexture);
    if (waveEnabled) asset.mapWaveTexture = LoadResource<Texture>(this, MapWaveTexture);
    asset.mapArrowTexture = LoadResource<Texture>(this, MapArrowTexture);
    for (std::string_view troop : GetAssetStringArray(SpriteTroopIds))
        asset.spriteTroopAssets.push_back({troop, LoadSprite(this, SpriteTroopSprite, troop)});
    asset.cardSprite = LoadSprite(this, CardSprite);
    asset.cardDeckSprite = LoadSprite(this, CardDeckSprite);
    asset.cardBackgroundSprite = LoadSprite(this, CardBackgroundSprite);
    const Texts names = GetAssetStringArray(CardFigureNames);
    for (std::size_t i = 0; std::string_view figure : GetAssetStringArray(CardFigureIds))
        asset.cardFigureAssets.push_back({figure, names[i++], LoadSprite(this, CardFigureSprite, figure)});
    return true;
}

void DMapTheme::Unload() const
{
    loaded.erase(this);
}

DMapTheme::LoadState DMapTheme::State() const
{
    return loaded.contains(this) ? LoadState::Loaded : LoadState::Unloaded;
}

const MapThemeAsset* DMapTheme::Asset() const
{
    auto found = loaded.find(this);
    return found == loaded.end() ? nullptr : &found->second;
}
