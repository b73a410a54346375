/*
 * Resolves the asset names of a board theme along its fallbacks and keeps loaded assets in one
 * table keyed by theme row. Load fills the row's entry, State and Asset look it up, and Unload
 * drops it; the single loaders leave the table alone. Fallbacks help twice: for a name left empty,
 * and for a named asset that can't be had. The chain must end, as a theme leading back to itself
 * could be followed forever.
 */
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
    // The last theme of the chain returns its own value even if empty, so callers must expect an
    // empty result.
    return (theme->*column).empty() && fallback ? Resolve(fallback, column) : theme->*column;
}

// Nodes of a std::map stay in place, so a pointer from Asset() survives the loading and unloading
// of other themes.
std::map<const DMapTheme*, MapThemeAsset> loaded;

template <class T> Asset<T> LoadResource(const DMapTheme* theme, DMapTheme::AssetType type)
{
    // GetAssetString has already passed over empty names, so going on here is for files that can't
    // be had. If A names nothing and its fallback B names a missing file, that name is tried for
    // A, again for B, and then B's fallback has its turn.
    for (; theme; theme = theme->FallbackTheme()) {
        const std::string_view path = theme->GetAssetString(type);
        if (path.empty() || AssetStore::FindFile(Resources::TypeOf<T>(), path).empty()) continue;
        if (Asset<T> found = Resources::Load<T>(path)) return found;
    }
    return {};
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
    // None, for types without ids, yields an empty list in GetAssetStringArray, by which
    // LoadSprite knows a single sprite.
    if (type == AssetType::SpriteTroopSprite) return AssetType::SpriteTroopIds;
    const bool isOfFigure = type == AssetType::CardFigureSprite || type == AssetType::CardFigureNames;
    return isOfFigure ? AssetType::CardFigureIds : AssetType::None;
}

Asset<Object> DMapTheme::LoadObject(AssetType type) const
{
    return LoadResource<Object>(this, type);
}

Asset<Texture> DMapTheme::LoadTexture(AssetType type) const
{
    return LoadResource<Texture>(this, type);
}

Sprite* DMapTheme::LoadSprite(AssetType type, std::string_view id) const
{
    for (const DMapTheme* row = this; row; row = row->FallbackTheme()) {
        std::string_view name = row->GetAssetString(type);
        const Texts ids = row->GetAssetStringArray(GetAssetIdType(type));
        // With ids {a, b, c}, b has place 1 and takes the second sprite. For an empty list place
        // is 0, which isn't below size 0, so the plain name stays. Ids and sprites fall back
        // separately, so a theme that replaces one list must keep it matched to the other.
        const auto place = std::size_t(std::ranges::find(ids, id) - ids.begin());
        if (place < ids.size()) name = row->GetAssetStringArray(type)[place];
        if (Sprite* found = name.empty() ? nullptr : Library::Get<Sprite>(name)) return found;
    }
    return nullptr;
}

bool DMapTheme::Load() const
{
    using enum AssetType;
    // Without this a second call would append the troops and figures again.
    if (State() == LoadState::Loaded) return true;
    // This makes the entry, so State() says Loaded from here on. Assets that aren't found stay
    // empty and the result is still true.
    MapThemeAsset& asset = loaded[this];
    asset.theme = theme;
    asset.mapDecals = LoadObject(MapDecals);
    asset.mapBackgroundTexture = LoadTexture(MapBackgroundTexture);
    asset.mapBorderTexture = LoadTexture(MapBorderTexture);
    asset.mapSolidTexture = LoadTexture(MapSolidTexture);
    asset.mapTransparentTexture = LoadTexture(MapTransparentTexture);
    // The theme's own flag decides, not a fallback's.
    if (waveEnabled) asset.mapWaveTexture = LoadTexture(MapWaveTexture);
    asset.mapArrowTexture = LoadTexture(MapArrowTexture);
    for (std::string_view troop : GetAssetStringArray(SpriteTroopIds))
        asset.spriteTroopAssets.push_back({troop, LoadSprite(SpriteTroopSprite, troop)});
    asset.cardSprite = LoadSprite(CardSprite);
    asset.cardDeckSprite = LoadSprite(CardDeckSprite);
    asset.cardBackgroundSprite = LoadSprite(CardBackgroundSprite);
    // Read by the place of the figure's id, so there must be at least as many names as ids.
    const Texts names = GetAssetStringArray(CardFigureNames);
    for (std::size_t i = 0; std::string_view figure : GetAssetStringArray(CardFigureIds))
        asset.cardFigureAssets.push_back({figure, names[i++], LoadSprite(CardFigureSprite, figure)});
    return true;
}

void DMapTheme::Unload() const
{
    // Ends the pointers that Asset() gave for this theme; without an entry it does nothing.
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
