/*
 * Holds the loaded pictures and textures of one map theme, with two lists that are searched by id.
 * Both getters go through the same linear search and hand out pointers into the lists, so a list
 * must not grow or be replaced while such a pointer is in use.
 */
#pragma once
#include "data/DMapTheme.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Asset.h"
#include <algorithm>
#include <vector>

// What a row of the themes names, loaded. What can't be found is none.
struct MapThemeAsset {
    struct SpriteTroopAsset {
        std::string_view id;
        Ref<Sprite> sprite;
    };
    struct CardFigureAsset {
        // These views own no text: whatever they point to must outlive the entry.
        std::string_view id, name; // name: the key of its text in copy
        Ref<Sprite> sprite;
    };

    DMapTheme::eTheme theme = DMapTheme::eTheme::None;
    Asset<Object> mapDecals;
    Asset<Texture> mapBackgroundTexture, mapBorderTexture, mapSolidTexture, mapTransparentTexture, mapWaveTexture,
        mapArrowTexture;
    std::vector<SpriteTroopAsset> spriteTroopAssets;
    Ref<Sprite> cardSprite, cardDeckSprite, cardBackgroundSprite;
    std::vector<CardFigureAsset> cardFigureAssets;

    const SpriteTroopAsset* GetSpriteTroopAsset(std::string_view id) const { return Find(spriteTroopAssets, id); }
    const CardFigureAsset* GetCardFigureAsset(std::string_view id) const { return Find(cardFigureAssets, id); }

private:
    template <class Entry> static const Entry* Find(const std::vector<Entry>& entries, std::string_view id)
    {
        // Compares the id member of each entry. The first match wins among duplicates, and an
        // unknown id gives null.
        auto found = std::ranges::find(entries, id, &Entry::id);
        return found == entries.end() ? nullptr : &*found;
    }
};
