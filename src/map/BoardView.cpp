#include "map/BoardView.h"
#include "core/Settings.h"
#include "engine/base/Color.h"
#include "engine/base/Json.h"
#include "engine/canvas/Shapes.h"
#include "engine/drawing/Noise.h"
#include "engine/scene/Resources.h"
#include <algorithm>
#include <fstream>
#include <glm/gtc/quaternion.hpp>
#include <sstream>

BoardView& BoardView::Create(const MapInfo& info, Asset<BoardAsset> board, Object* parent)
{
    BoardView& view = Object::New("map_" + info.id, parent).Add<BoardView>();
    view._info = &info;
    view._board = std::move(board);
    view.Build();
    return view;
}

template <class Part> static Part* FindByID(const std::vector<Ref<Part>>& parts, int id)
{
    const auto found = std::ranges::find(parts, id, [](const Ref<Part>& part) { return part->ID(); });
    return found == parts.end() ? nullptr : found->Get();
}

TerritoryView* BoardView::GetTerritoryByID(int id) const
{
    return FindByID(_territories, id);
}

RegionView* BoardView::GetRegionByID(int id) const
{
    return FindByID(_regions, id);
}

void BoardView::SetWavesMoving(bool moving)
{
    for (Material* material : {&_materials.water, &_materials.shoreline})
        material->SetFloat("_Moves", moving ? 1.0f : 0.0f);
}

static glm::vec4 ReadValue(const Json& value)
{
    if (const auto* text = value.As<std::string>()) return Color::Read(*text).value_or(glm::vec4(1, 0, 1, 1));
    if (!value.IsList()) return glm::vec4(value.To<float>().value_or(0), 0, 0, 0);
    glm::vec4 all(0);
    for (int i = 0; i < int(value.Items().size()) && i < 4; ++i) all[i] = value.Items()[i].To<float>().value_or(0);
    return all;
}

static void Dress(Material& material, const Json& look)
{
    for (const auto& [name, value] : look.Members()) {
        if (const bool* isOn = value.As<bool>())
            material.SetKeyword(name, *isOn);
        else
            material.SetVector(std::string_view(name), ReadValue(value));
    }
}

void BoardView::SetTheme(const std::string& id)
{
    std::ifstream file(Resources::Root() + "/themes/" + id + ".json");
    std::stringstream text;
    text << file.rdbuf();
    const Json theme = Json::Read(text.str());
    if (!theme["edge"].IsNull()) {
        _edgeColor = ReadValue(theme["edge"]);
        for (Material* material : {&_materials.land, &_materials.inactive, &_materials.region, &_materials.water})
            material->SetColor("_EdgeColor", _edgeColor);
    }
    for (Material* material : {&_materials.land, &_materials.inactive, &_materials.region})
        Dress(*material, theme["land"]);
    Dress(_materials.inactive, theme["inactive"]);
    Dress(_materials.water, theme["water"]);
    Dress(_materials.shoreline, theme["shoreline"]);
    Dress(_materials.highlight, theme["highlight"]);
    Dress(_materials.regionEdge, theme["regionEdge"]);
    Dress(_materials.bridge, theme["bridge"]);
    Dress(_materials.bridgeNode, theme["bridge"]);
    for (const Json& decal : theme["decals"].Items()) {
        Decal& one = _decals.emplace_back();
        one.picture = std::make_unique<Texture>(
            Picture::Load(Resources::Root() + "/themes/" + decal["picture"].To<std::string>().value_or("") + ".png"),
            Texture::Filter::Mipmaps);
        one.material = std::make_unique<Material>("flat");
        one.material->SetTexture("_MainTex", one.picture.get());
        one.material->SetColor("_Color", decal["color"].IsNull() ? glm::vec4(1) : ReadValue(decal["color"]));
        const glm::vec4 at = ReadValue(decal["at"]), size = ReadValue(decal["size"]);
        one.mesh = Shapes::Plane({size.x, size.y});
        Show("decal", one.mesh.get(), *one.material, {at.x, 0.05f, at.y})
            .Self()
            .SetLocalRotation(glm::angleAxis(glm::radians(at.z), glm::vec3(0, 1, 0)));
    }
}

MeshRenderer& BoardView::Show(std::string name, Mesh* mesh, Material& material, const glm::vec3& place)
{
    Object& object = Object::New(std::move(name), &Self());
    object.SetLocalPosition(place);
    MeshRenderer& renderer = object.Add<MeshRenderer>();
    renderer.SetMesh(mesh);
    renderer.SetMaterial(&material);
    return renderer;
}

void BoardView::Build()
{
    PrepareMaterials();
    const BoardGeometry& geometry = _board->geometry;
    Show("waves", geometry.waves.get(), _materials.water);
    for (const MapShorelineInfo& shoreline : _info->shorelines)
        Show(shoreline.GetName(), geometry.shorelines.at(shoreline.id).get(), _materials.shoreline);
    for (const MapInactiveInfo& inactive : _info->inactives)
        Show(inactive.GetName(), geometry.inactives.at(inactive.id).get(), _materials.inactive)
            .Overrides()
            .SetColor("_Color", inactive.color);
    for (const MapTerritoryInfo& info : _info->territories) {
        TerritoryView& territory = Object::New(info.name, &Self()).Add<TerritoryView>();
        territory.Init(info, geometry.territories.at(info.id), _materials);
        if (const MapRegionInfo* region = _info->GetRegionByID(info.regionID)) territory.SetTilingColor(region->color);
        _territories.emplace_back(territory);
    }
    for (const MapRegionInfo& info : _info->regions) {
        RegionView& region = Object::New(info.name, &Self()).Add<RegionView>();
        region.Init(info, geometry.regions.at(info.id), _materials);
        _regions.emplace_back(region);
    }
    for (const MapBridgeInfo& info : _info->bridges) ShowBridge(info, geometry.bridges.at(info.id));
}

void BoardView::PrepareMaterials()
{
    const BoardGeometry& geometry = _board->geometry;
    _noise = std::make_unique<Texture>(Noise::Tile(256, 6, 4));
    _noise->SetRepeating(true);
    _cells = std::make_unique<Texture>(Noise::Cells(512, 12));
    _cells->SetRepeating(true);
    _edgeColor = glm::vec4(geometry.seaColors[0] * 0.8f, 1);
    for (Material* material : {&_materials.land, &_materials.inactive, &_materials.region, &_materials.water}) {
        material->SetTexture("_Relief", &_board->land);
        material->SetTexture("_Sea", &_board->sea);
        material->SetTexture("_Noise", _noise.get());
        material->SetTexture("_Cells", _cells.get());
        material->SetTexture("_Ground", &_board->ground);
        material->SetColor("_EdgeColor", EdgeColor());
        material->SetVector("_Board", glm::vec4(geometry.pictureCorner, geometry.pictureSize));
    }
    int color = 0;
    for (const char* name : {"_DeepColor", "_OpenColor", "_CoastColor"})
        _materials.water.SetColor(name, glm::vec4(geometry.seaColors[color++], 1));
    _materials.shoreline.SetTexture("_Noise", _noise.get());
    _materials.highlight.SetFloat("_Breath", 0.3f);
    _materials.bridgeNode.SetKeyword("NODE", true);
    SetWavesMoving(!Settings::BatterySavingMode());
}

void BoardView::ShowBridge(const MapBridgeInfo& info, const BoardGeometry::Bridge& bridge)
{
    if (!_node) _node = Shapes::Plane({7, 7});
    Show(info.GetName(), bridge.path.get(), _materials.bridge);
    Show("start", _node.get(), _materials.bridgeNode, bridge.startNode);
    Show("end", _node.get(), _materials.bridgeNode, bridge.endNode);
    if (bridge.mirrorPath) Show("#" + info.GetName(), bridge.mirrorPath.get(), _materials.bridge);
}
