#pragma once
#include <span>
#include <string_view>

template <class T> class Asset;
class Object;
class Sprite;
class Texture;
struct MapThemeAsset;

// A look that boards can have: names of its textures, sprites and cards. What
// it leaves empty is its fallback's.
class DMapTheme {
public:
    enum class eTheme {
        None = 0,
        Classic = 1,
        Advanced = 2,
        Pirate = 3,
        Zombie = 4,
        Frozen = 5,
        Xmas = 6,
        Fantasy = 7,
        CastleStandalone = 8,
        RiverTown = 9,
        CastlePack = 10,
        LostTemple = 11,
    };
    enum class AssetType {
        None = 0,
        MapDecals = 1,
        MapBackgroundTexture = 2,
        MapBorderTexture = 3,
        MapSolidTexture = 4,
        MapTransparentTexture = 5,
        MapWaveTexture = 6,
        MapArrowTexture = 7,
        SpriteTroopIds = 8,
        SpriteTroopSprite = 9,
        CardSprite = 10,
        CardDeckSprite = 11,
        CardBackgroundSprite = 12,
        CardFigureIds = 13,
        CardFigureSprite = 14,
        CardFigureNames = 15,
    };
    enum class LoadState { Unloaded = 0, Loading = 1, Loaded = 2 };
    using Texts = std::span<const std::string_view>;

    std::string_view id;
    eTheme theme = eTheme::None, fallback = eTheme::None;
    bool waveEnabled = false;
    std::string_view mapDecals, mapBackgroundTexture, mapBorderTexture, mapSolidTexture, mapTransparentTexture;
    std::string_view mapWaveTexture, mapArrowTexture;
    Texts spriteTroopIds, spriteTroopSprites; // side by side
    std::string_view cardSprite, cardDeckSprite, cardBackgroundSprite;
    Texts cardFigureIds, cardFigureSprites, cardFigureNames; // side by side

    const DMapTheme* FallbackTheme() const { return GetMapTheme(fallback); }
    std::string_view GetAssetString(AssetType type) const; // its own or a fallback's
    Texts GetAssetStringArray(AssetType type) const;
    static AssetType GetAssetIdType(AssetType type); // the ids beside a list of sprites or names

    // One of these assets, or none. Where its own can't be had, it is a fallback's.
    ::Asset<Object> LoadObject(AssetType type) const;
    ::Asset<Texture> LoadTexture(AssetType type) const;
    Sprite* LoadSprite(AssetType type, std::string_view id = {}) const; // the id tells which of several

    // Loads all that it names. What is missing is looked for in its fallbacks.
    // Boards don't need it: they have MapThemeInfo.
    bool Load() const;
    void Unload() const;
    LoadState State() const;
    const MapThemeAsset* Asset() const; // none until then

    static const DMapTheme* GetMapTheme(eTheme theme);
};
