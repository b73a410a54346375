#pragma once
#include "engine/base/Json.h"
#include "engine/base/SeededRandom.h"
#include "engine/scene/Asset.h"
#include "map/BoardAsset.h"
#include "map/MapThemeInfo.h"
#include "map/RegionView.h"
#include "map/TerritoryView.h"
#include "match/board/Map.h"
#include <map>

// How the parts of a board look; shared by all parts of a kind.
struct BoardMaterials {
    // Land as it is, while a conquest spreads over it, and under each pattern.
    Material land{"land"}, transition{"land"}, fogOfWar{"land"}, blizzard{"land"}, zombie{"land"}, cardBonus{"land"};
    Material inactive{"land"}, region{"land"};
    Material highlight{"border"}, regionEdge{"border"}, water{"water"}, shoreline{"shoreline"};
    Material bridge{"bridge"}, bridgeNode{"bridge"}, portal{"portal"};
};

// The board of one map as it is seen: land in the colours that it is told, water, and the links over it.
class BoardView final : public Component {
public:
    // A board must have been loaded from "boards/" + the map's id.
    static BoardView& Create(const MapInfo& info, Asset<BoardAsset> board, Object* parent = nullptr);

    const MapInfo& Info() const { return *_info; }
    const std::vector<Ref<TerritoryView>>& Territories() const { return _territories; }
    TerritoryView* GetTerritoryByID(int id) const;
    const std::vector<Ref<RegionView>>& Regions() const { return _regions; }
    RegionView* GetRegionByID(int id) const;
    const std::vector<glm::vec3>& CameraPath() const { return _board->geometry.cameraPath; } // around it, behind menus
    void Watch(Map* map); // shows this match's board from now on; none: as if nobody played
    Map* Watched() const { return _map.Get(); }
    void OnUpdate();                   // continents, blockers or portals changed
    void ShowContinents(bool isShown); // each in its own colour
    void SetTheme(const MapThemeInfo& theme);
    void SetWavesMoving(bool moving);                  // false saves the battery
    glm::vec4 EdgeColor() const { return _edgeColor; } // of the dark water beyond the board

    void Step() override; // fog drifts over hidden land, and swell over the sea

private:
    void Build();
    void PrepareMaterials();
    void ShowOwnSea();
    void Dress(Material& material, const Json* look);
    const Texture& Pattern(const std::string& name);
    void ShowDecals(const MapThemeInfo& theme);
    void ShowDecal(const MapThemeInfo::DecalAsset& asset, glm::vec2 at);
    void RollWaves();
    void Recede();
    void FillWindow();
    void ShowBridge(const MapBridgeInfo& info, const BoardGeometry::Bridge& bridge);
    MeshRenderer& Show(std::string name, Mesh* mesh, Material& material, const glm::vec3& place = glm::vec3(0));

    const MapInfo* _info = nullptr;
    Ref<Map> _map;
    Asset<BoardAsset> _board;
    BoardMaterials _materials;
    std::unique_ptr<Texture> _noise, _cells;
    glm::vec4 _edgeColor{0};
    float _recess = 0;
    bool _areWavesMoving = false;
    glm::vec2 _waveScale{0.6f, 1};
    float _waveX = 0;
    bool _waveIsShuffled = false;                              // each swell has its own place and width
    SeededRandom _waveRandom{1};                               // of its own: what is drawn changes no match
    std::map<std::string, std::unique_ptr<Texture>> _patterns; // that the theme lays over land, by name
    std::vector<Ref<MeshRenderer>> _shorelines;
    struct Decal { // something that lies on the water or stands on the land
        std::unique_ptr<Texture> picture;
        std::unique_ptr<Material> material;
        std::unique_ptr<Mesh> mesh;
        Ref<Object> object;
    };
    std::vector<Decal> _decals;
    std::unique_ptr<Mesh> _node, _sea;
    bool _endsInWater = false; // above and below
    std::vector<Ref<TerritoryView>> _territories;
    std::vector<Ref<RegionView>> _regions;
};
