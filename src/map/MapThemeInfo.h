#pragma once
#include "engine/base/Json.h"
#include "engine/base/Ref.h"
#include "engine/drawing/Drawing.h"
#include <glm/glm.hpp>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class DMapTheme;

// One of the three figures on a theme's territory cards.
struct CardFigureAsset {
    std::string_view id, name, sprite; // name: the key of its text in copy
};

// How boards look: land, water, arrows, what lies around them, and the cards. Loaded by the address "Map Themes/" + its
// id, from themes/<id>.json; the cards stand in the table of themes. What a theme lacks, it takes from its fallback.
class MapThemeInfo final : public Referable {
public:
    // What the shader of a surface gets: values and switches, by name. Each board makes its materials from them, since
    // these also hold its pictures.
    using Look = Json;

    struct DecalAsset {
        std::string picture;          // themes/<picture>.svg
        int place = 0;                // which of the places that the board keeps free for decorations
        glm::vec2 size{0}, offset{0}; // in the world
        float angle = 0;              // degrees
        float height = 0;             // above land that rises a little when it is selected
        std::string land;             // the territory that it stands on and rises with
        glm::vec4 color{1};
    };

    explicit MapThemeInfo(const std::string& file); // throws when it can't be read

    const std::string& ID() const { return _id; }
    const MapThemeInfo* FallbackTheme() const { return _fallback.get(); }

    // None, and an error in the log, when no theme of the chain has it.
    const Look* TerritoryMaterial() const { return Find("land", "TerritoryMaterial"); }
    // These lie over the one above.
    const Look* TerritoryTransitionMaterial() const { return Find("transition", "TerritoryTransitionMaterial"); }
    const Look* TerritoryFogOfWarMaterial() const { return Find("fogOfWar", "TerritoryFogOfWarMaterial"); }
    const Look* TerritoryBlizzardMaterial() const { return Find("blizzard", "TerritoryBlizzardMaterial"); }
    const Look* TerritoryZombieMaterial() const { return Find("zombie", "TerritoryZombieMaterial"); }
    const Look* TerritoryCardBonusMaterial() const { return Find("cardBonus", "TerritoryCardBonusMaterial"); }
    const Look* InactiveTerritoryMaterial() const { return Find("inactive", "InactiveTerritoryMaterial"); }
    const Look* RegionMaterial() const { return Find("region", "RegionMaterial"); }

    const Look* TerritoryHighlightMaterial() const { return Find("highlight", "TerritoryHighlightMaterial"); }
    const Look* RegionEdgeMaterial() const { return Find("regionEdge", "RegionEdgeMaterial"); }
    const Look* BridgeConnectionMaterial() const { return Find("bridge", "BridgeConnectionMaterial"); }
    const Look* BridgeDotMaterial() const { return Find("bridgeDot", "BridgeDotMaterial"); }
    const Look* ShorelineMaterial() const { return Find("shoreline", "ShorelineMaterial"); }
    const Look* WaveMaterial() const { return Find("water", "WaveMaterial"); }
    const Look* ArrowFlatMaterial() const { return Find("arrowFlat", "ArrowFlatMaterial"); }
    const Look* ArrowCurvedMaterial() const { return Find("arrowCurved", "ArrowCurvedMaterial"); }

    // Its own, never its fallback's.
    bool ShorelineEnabled() const { return Flag("shorelineEnabled", true); }
    bool WaveEnabled() const { return Flag("waveEnabled", true); }
    bool BringsItsWater() const { return Flag("bringsItsWater", false); } // also to boards with a sea of their own
    glm::vec4 EdgeColor() const;                                          // beyond the board

    std::vector<DecalAsset> MapDecals() const; // with the fallback's, if it says so

    // Names of sprites.
    std::string_view CardSprite() const;
    std::string_view CardDeckSprite() const;
    std::string_view CardBackgroundSprite() const;
    std::vector<CardFigureAsset> CardFigureAssets() const; // of the card types A, B and C

    static Drawing Draw(const std::string& picture);        // themes/<picture>.svg
    static const Picture& Pattern(const std::string& name); // the same over land; kept from the first time on
    static std::vector<DecalAsset> ReadDecals(const Json& list);
    static glm::vec4 ReadValue(const Json& value); // a colour, a number or up to four of them

private:
    const Look* Find(std::string_view key, std::string_view asset) const;
    bool Flag(std::string_view key, bool otherwise) const;
    const DMapTheme& Row() const;

    std::string _id;
    Json _looks;
    std::unique_ptr<MapThemeInfo> _fallback;
};

// Once, at start-up.
void RegisterMapThemeReader();
