#pragma once
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <memory>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

class DCustom;
class DMapPack;
class ZorvStoreItem;
struct MapPreviewColors;

// A map as the catalogue knows it. Its board, with land, borders and cards, is made from the file in boards/.
class DMap {
public:
    enum class eCamera { standard, far, complex, portrait };

    std::string_view id;
    int uid = 0; // saved matches name the map by it
    std::string_view theme;
    std::span<const std::string_view> mapPacks;
    float continentOutlineThickness = 0;
    bool waveEnabled = false;
    float mapRotation = 0;
    glm::vec2 mapScale{0};
    eCamera camera = eCamera::standard;  // how near it comes, and how far it may be moved
    float landRise = 1;                  // how high chosen land rises, against that of most maps
    std::span<const int> continentBonus; // by the numbers of the board's regions
    std::span<const bool> useContinentLabelPosition;
    glm::vec4 bgColor{0}, colorCamera{0};
    std::string_view displayName, shortDisplayName, description; // keys of its texts
    std::string_view pathAssets, decorPrefab;
    // The continents, one a line, and their territories, one continent a line. Matches take them from the board.
    std::string_view continentNames, continentNames_de, continentNames_fr, continentNames_es, continentNames_it;
    std::string_view continentNames_pt, continentNames_ru, continentNames_tr, continentNames_zh;
    std::string_view territoryNames, territoryNames_de, territoryNames_fr, territoryNames_es, territoryNames_it;
    std::string_view territoryNames_pt, territoryNames_ru, territoryNames_tr, territoryNames_zh;
    std::string_view cardTypes; // the same, as "Alaska=0"

    const std::vector<const DMapPack*>& MapPacks() const;
    bool IncludedWithMapPack(const DMapPack* mapPack) const;
    bool IsReward() const; // it can't be bought
    bool IsOwned() const;
    const DCustom* Custom() const;             // the game that plays this map
    int GetContinentBonus(int regionID) const; // 0 for a region that the map doesn't have
    bool UseContinentLabelPosition(int regionID) const;
    std::shared_ptr<ZorvStoreItem> GetStoreItem() const; // what sells it, rather at a sale; or none
    const MapPreviewColors& GetColorSet() const;
    void PlaySound() const; // when it is chosen

    static const DMap* GetMap(int uid);

private:
    mutable std::optional<std::vector<const DMapPack*>> _mapPacks;
};
