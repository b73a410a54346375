#pragma once
#include "engine/scene/Asset.h"
#include "map/BoardAsset.h"
#include "map/RegionView.h"
#include "map/TerritoryView.h"
#include "match/MapInfo.h"

// How the parts of a board look; shared by all parts of a kind.
struct BoardMaterials {
    Material land{"land"}, highlight{"border"}, inactive{"land"};
    Material region{"land"}, regionEdge{"border"}, water{"water"}, shoreline{"shoreline"};
    Material bridge{"bridge"}, bridgeNode{"bridge"};
};

// The board of one map as it is seen: land in the colours that it is told, water, and the links over it.
class BoardView : public Component {
public:
    // A board must have been loaded from "boards/" + the map's id.
    static BoardView& Create(const MapInfo& info, Asset<BoardAsset> board, Object* parent = nullptr);

    const MapInfo& Info() const { return *_info; }
    const std::vector<Ref<TerritoryView>>& Territories() const { return _territories; }
    TerritoryView* GetTerritoryByID(int id) const;
    const std::vector<Ref<RegionView>>& Regions() const { return _regions; }
    RegionView* GetRegionByID(int id) const;
    void SetWavesMoving(bool moving); // false saves the battery
    // Dresses it as assets/themes/<id>.json says: values and switches for each material, and what lies on the board.
    void SetTheme(const std::string& id);
    glm::vec4 EdgeColor() const { return _edgeColor; } // of the dark water beyond the board

private:
    void Build();
    void PrepareMaterials();
    void ShowBridge(const MapBridgeInfo& info, const BoardGeometry::Bridge& bridge);
    MeshRenderer& Show(std::string name, Mesh* mesh, Material& material, const glm::vec3& place = glm::vec3(0));

    const MapInfo* _info = nullptr;
    Asset<BoardAsset> _board;
    BoardMaterials _materials;
    std::unique_ptr<Texture> _noise, _cells;
    glm::vec4 _edgeColor{0};
    struct Decal {
        std::unique_ptr<Texture> picture;
        std::unique_ptr<Material> material;
        std::unique_ptr<Mesh> mesh;
    };
    std::vector<Decal> _decals;
    std::unique_ptr<Mesh> _node;
    std::vector<Ref<TerritoryView>> _territories;
    std::vector<Ref<RegionView>> _regions;
};
