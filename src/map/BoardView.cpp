/*
 * Builds the visible board from a map's description and the loaded geometry, and changes its look
 * by theme. Create stores both and calls Build, which prepares the materials first, because the
 * parts created afterwards are given references to them. SetTheme starts again from fresh
 * materials, lays the theme's values over them and replaces the decals. Step then animates by
 * writing to those shared materials: fog, swell, the darkening of land that can't be chosen, and
 * the water beyond the board. Watch ties the territories and regions to a match, or releases them.
 */
#include "map/BoardView.h"
#include "core/settings/Settings.h"
#include "data/DAnimationCurve.h"
#include "data/DMap.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include "engine/base/Json.h"
#include "engine/base/Maths.h"
#include "engine/base/SafeFile.h"
#include "engine/canvas/Shapes.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Resources.h"
#include "map/CountryDecal.h"
#include "map/GameMap.h"
#include "match/GameManager.h"
#include <algorithm>
#include <array>
#include <glm/gtc/quaternion.hpp>
#include <numeric>

BoardView& BoardView::Create(const MapInfo& info, Asset<BoardAsset> board, Object* parent)
{
    BoardView& view = Object::New("map_" + info.id, parent).Add<BoardView>();
    // Only the address is kept, so the MapInfo must outlive the view. It and the board have to be
    // set before Build, which reads both.
    view._info = &info;
    view._board = std::move(board);
    view.Build();
    return view;
}

template <class Part> static Part* FindByID(const std::vector<Ref<Part>>& parts, int id)
{
    // Searches by the part's own id, not by its position; an unknown id gives null.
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

void BoardView::Watch(Map* map)
{
    _map = map;
    // Without a map the parts are told to watch nothing, which lets go of the previous match.
    for (const auto& view : _territories) view->Watch(map ? map->GetTerritoryByID(view->ID()) : nullptr);
    for (const auto& view : _regions) view->Watch(map ? map->GetRegionByID(view->ID()) : nullptr);
}

void BoardView::OnUpdate()
{
    for (const auto& region : _regions) region->OnUpdate();
}

void BoardView::ShowContinents(bool isShown)
{
    for (const auto& region : _regions) region->SetShowContinent(isShown);
    for (const auto& view : _territories)
        if (const MapRegionInfo* region = _info->GetRegionByID(_info->GetTerritoryByID(view->ID())->regionID))
            view->SetDisplayContinentColor(isShown, region->color);
}

void BoardView::SetWavesMoving(bool moving)
{
    _areWavesMoving = moving;
    // RollWaves no longer runs once the waves stand still, so the last swell would stay on the
    // water if it weren't made transparent here.
    _materials.water.SetColor("_SwellColor", glm::vec4(0));
    for (Material* material : {&_materials.water, &_materials.shoreline})
        material->SetFloat("_Moves", moving ? 1.0f : 0.0f);
}

// The materials of all that is land.
static auto Lands(BoardMaterials& all)
{
    // These point into the given struct. A new theme assigns the materials in place, so their
    // addresses stay the same for the renderers that use them.
    return std::to_array({&all.land, &all.transition, &all.fogOfWar, &all.blizzard, &all.zombie, &all.cardBonus,
                          &all.inactive, &all.region});
}

// Lays a theme's values over a material; without a look the material stays as it was. The kind of
// value decides its use: "pattern" names a texture, a boolean switches a keyword, and the rest is
// read as a vector.
void BoardView::Dress(Material& material, const Json* look)
{
    if (!look) return;
    for (const auto& [name, value] : look->Members()) {
        if (name == "pattern") {
            const std::string picture = value.To<std::string>().value_or("");
            material.SetTexture("_DecalTex", picture == "noise" ? _noise.get() : &Pattern(picture));
        } else if (const bool* isOn = value.As<bool>()) {
            material.SetKeyword(name, *isOn);
        } else {
            material.SetVector(std::string_view(name), MapThemeInfo::ReadValue(value));
        }
    }
}

const Texture& BoardView::Pattern(const std::string& name)
{
    // The first request for a name leaves an empty pointer here, which is filled just below. Later
    // requests reuse the texture, also after a change of theme.
    std::unique_ptr<Texture>& texture = _patterns[name];
    if (!texture) {
        texture = std::make_unique<Texture>(MapThemeInfo::Pattern(name), Texture::Filter::Mipmaps);
        texture->SetRepeating(true);
    }
    return *texture;
}

void BoardView::SetTheme(const MapThemeInfo& theme)
{
    // Starts from fresh materials, so that nothing the previous theme set and this one leaves out
    // remains.
    PrepareMaterials();
    // The general look goes on all land first; the special ones below then override only what they
    // name. In the other order the general look would overwrite them.
    for (Material* land : Lands(_materials)) Dress(*land, theme.TerritoryMaterial());
    Dress(_materials.transition, theme.TerritoryTransitionMaterial());
    Dress(_materials.fogOfWar, theme.TerritoryFogOfWarMaterial());
    Dress(_materials.blizzard, theme.TerritoryBlizzardMaterial());
    Dress(_materials.zombie, theme.TerritoryZombieMaterial());
    Dress(_materials.cardBonus, theme.TerritoryCardBonusMaterial());
    Dress(_materials.inactive, theme.InactiveTerritoryMaterial());
    Dress(_materials.region, theme.RegionMaterial());
    Dress(_materials.highlight, theme.TerritoryHighlightMaterial());
    Dress(_materials.regionEdge, theme.RegionEdgeMaterial());
    Dress(_materials.water, theme.WaveMaterial());
    Dress(_materials.shoreline, theme.ShorelineMaterial());
    Dress(_materials.bridge, theme.BridgeConnectionMaterial());
    Dress(_materials.bridgeNode, theme.BridgeDotMaterial());
    // The map's own theme takes the water colours from the board's geometry, unless it brings its
    // own. They are set again here because dressing the water may have replaced them.
    if (theme.ID() == _info->themeID && !theme.BringsItsWater())
        ShowOwnSea();
    else
        _edgeColor = theme.EdgeColor();
    // PrepareMaterials has already written an edge colour, but the final one is known only now.
    for (Material* land : Lands(_materials)) land->SetColor("_EdgeColor", _edgeColor);
    _materials.water.SetColor("_EdgeColor", _edgeColor);
    SetWavesMoving(theme.WaveEnabled() && !Settings::BatterySavingMode());
    for (const auto& shoreline : _shorelines) shoreline->SetEnabled(theme.ShorelineEnabled());
    ShowDecals(theme);
}

void BoardView::ShowOwnSea()
{
    const auto& colors = _board->geometry.seaColors;
    // The edge is the first sea colour at four fifths of its brightness: 0.5 becomes 0.4.
    _edgeColor = glm::vec4(colors[0] * 0.8f, 1);
    _materials.water.SetColor("_DeepColor", glm::vec4(colors[0], 1));
    _materials.water.SetColor("_OpenColor", glm::vec4(colors[1], 1));
    _materials.water.SetColor("_CoastColor", glm::vec4(colors[2], 1));
    constexpr float bright = 0.6f; // from there on white ways vanish
    // Takes the mean of the three channels: 0.7, 0.8 and 0.9 give 0.8, so the ways turn dark; 0.1,
    // 0.3 and 0.5 give 0.3 and leave them as they are.
    if ((colors[1].r + colors[1].g + colors[1].b) / 3 < bright) return;
    for (Material* way : {&_materials.bridge, &_materials.bridgeNode}) {
        way->SetColor("_Color", {0.05f, 0.23f, 0.39f, 1});
        way->SetColor("_RimColor", glm::vec4(1));
    }
}

// A theme's lie in open water, where the board has room for them. Some boards have their own as well: by the table of
// maps, or landmarks.
void BoardView::ShowDecals(const MapThemeInfo& theme)
{
    // The objects go first, because their renderers use the meshes and materials that clear()
    // frees.
    for (Decal& decal : _decals)
        if (decal.object) decal.object->Destroy();
    _decals.clear();
    // A file that can't be read counts as an empty object.
    const Json file = Json::Read(SafeFile::Read(Resources::Root() + "/themes/places.json").value_or("{}"));
    const Json& board = file[_info->id];
    const auto& places = board["decals"].Items();
    glm::vec4 lines = MapThemeInfo::ReadValue(board["compass"]);
    for (MapThemeInfo::DecalAsset& asset : theme.MapDecals()) {
        // The theme's decals name a place by its index in the board's list. With two places, index
        // 2 is passed over.
        if (asset.place >= int(places.size())) continue;
        const glm::vec4 place = MapThemeInfo::ReadValue(places[std::size_t(asset.place)]);
        const glm::vec2 at(place);
        // A third value of 1.5 makes a decal of size 20 one of 30 and moves its offset out by the
        // same factor. Zero or less means unchanged.
        const float timesAsLarge = place.z > 0 ? place.z : 1;
        asset.size *= timesAsLarge;
        ShowDecal(asset, at + asset.offset * timesAsLarge);
        // Keeps the first two values from the board and puts the rose's position into the last
        // two, so the lines meet where it is drawn. With several roses the last one counts.
        if (asset.picture == "rose") lines = {lines.x, lines.y, at.x, at.y};
    }
    _materials.water.SetVector("_Rose", lines); // where the lines of a chart meet
    const DMap* row = _info->MapSheetData();
    if (row && !row->decorPrefab.empty())
        for (const MapThemeInfo::DecalAsset& asset : MapThemeInfo::ReadDecals(file[row->decorPrefab]))
            ShowDecal(asset, asset.offset);
    for (const MapThemeInfo::DecalAsset& asset : MapThemeInfo::ReadDecals(board["landmarks"]))
        ShowDecal(asset, asset.offset);
}

void BoardView::ShowDecal(const MapThemeInfo::DecalAsset& asset, glm::vec2 at)
{
    constexpr float pixelsPerUnit = 4;
    // The vector may move its entries as it grows. Picture, material and mesh are held by pointer,
    // so the addresses given to the renderer remain valid.
    Decal& one = _decals.emplace_back();
    // A decal of 30 by 20 units is drawn at 120 by 80 pixels.
    one.picture = std::make_unique<Texture>(
        MapThemeInfo::Draw(asset.picture).Render(glm::ivec2(asset.size * pixelsPerUnit)), Texture::Filter::Mipmaps);
    one.material = std::make_unique<Material>("flat");
    one.material->SetTexture("_MainTex", one.picture.get());
    one.material->SetColor("_Color", asset.color);
    one.mesh = Shapes::Plane(asset.size);
    one.object = Show("decal", one.mesh.get(), *one.material, {at.x, 0.05f + asset.height, at.y}).Self();
    one.object->SetLocalRotation(glm::angleAxis(glm::radians(asset.angle), glm::vec3(0, 1, 0)));
    if (!asset.land.empty()) one.object->Add<CountryDecal>().Attach(asset.land, *this);
}

void BoardView::Step()
{
    if (GameManager::isFogOfWar)
        _materials.fogOfWar.SetVector("_DecalTex_ST", glm::vec4(1, 1, GameMap::fogWarPatternOffset));
    if (_areWavesMoving) RollWaves();
    Recede();
    FillWindow();
}

// A tall window shows more above and below than the board has: there open water goes on. Where land is cut off it ends
// in the dark.
void BoardView::FillWindow()
{
    static const PropertyName goesOn("_GoesOn");
    constexpr float some = 0.05f, all = 0.3f;
    const glm::vec2 board = _board->geometry.pictureSize, window = Window::Size();
    // How much more height the window shows than the board has at equal width. A 160 by 100 board
    // in a 1600 by 1200 window gives 1.6 * 0.75 - 1 = 0.2, and so (0.2 - 0.05) / 0.25 = 0.6 for
    // the shader.
    const float more = board.x / board.y * window.y / window.x - 1;
    _materials.water.SetFloat(goesOn, _endsInWater ? Maths::Clamp((more - some) / (all - some), 0, 1) : 0);
}

// What can't be chosen, while the player here can choose something else.
void BoardView::Recede()
{
    static const PropertyName recess("_Recess");
    constexpr float most = 0.16f, seconds = 0.4f;
    const GameControl* game = GameManager::game();
    const bool isAsked = game && game->isDevicePlayer() &&
                         std::ranges::any_of(_territories, [](const auto& view) { return view->IsGlowing(); });
    // The full way takes 0.4 seconds: a frame of 0.02 seconds moves the value by 0.008. It returns
    // at the same pace once nothing can be chosen.
    const float step = most * float(Clock::Delta()) / seconds;
    const float value = Maths::Clamp(_recess + (isAsked ? step : -step), 0, most);
    // exchange stores the new value and returns the old one, so the materials are written only
    // while the value still changes.
    if (std::exchange(_recess, value) == value) return;
    for (Material* land : Lands(_materials))
        if (land != &_materials.region) land->SetFloat(recess, value);
}

// A swell comes up, rolls on and goes; the next one elsewhere.
void BoardView::RollWaves()
{
    static const PropertyName color("_SwellColor"), place("_Swell_ST");
    const DAnimationCurve& waves = *GameData::ani().waves();
    const float share = float(Maths::Wrap(Clock::Game(), double(waves.duration)) / waves.duration);
    // Draws a new place and a width between 0.5 and 0.7 once in the first half of a cycle. The
    // flag is cleared in the second half, which readies it for the next cycle.
    if (share < 0.5f && !_waveIsShuffled) {
        _waveIsShuffled = true;
        _waveX = float(_waveRandom.Share());
        _waveScale.x = 0.5f + 0.2f * float(_waveRandom.Share());
    } else if (share > 0.5f) {
        _waveIsShuffled = false;
    }
    const float way = waves.GetCurve("offset")->At(share), alpha = waves.GetCurve("opacity")->At(share);
    // As the offset curve goes from 0 to 1, the last value goes from 0.5 down to 0.
    _materials.water.SetVector(place, {_waveScale, _waveX, 0.5f - 0.5f * way});
    _materials.water.SetColor(color, {1, 1, 1, alpha});
}

MeshRenderer& BoardView::Show(std::string name, Mesh* mesh, Material& material, const glm::vec3& place)
{
    Object& object = Object::New(std::move(name), &Self());
    object.SetLocalPosition(place);
    MeshRenderer& renderer = object.Add<MeshRenderer>();
    // Mesh and material are passed by address, so they have to be owned by the view or its board,
    // not by the caller's scope.
    renderer.SetMesh(mesh);
    renderer.SetMaterial(&material);
    return renderer;
}

// As far as the tallest window shows.
static std::unique_ptr<Mesh> WideSea(const Mesh& waves)
{
    constexpr float more = 2;
    std::vector<glm::vec3> vertices = waves.Vertices();
    std::vector<glm::vec2> uvs = waves.Uvs();
    // The vertices grow around the origin and the uvs around their mean, both twofold: 0 to 1
    // becomes -0.5 to 1.5. The pictures therefore keep their size on the water, and stay in place
    // as long as the mesh has that mean uv at its origin.
    const glm::vec2 middle = std::accumulate(uvs.begin(), uvs.end(), glm::vec2(0)) / float(uvs.size());
    for (glm::vec3& vertex : vertices) vertex *= glm::vec3(more, 1, more);
    for (glm::vec2& uv : uvs) uv = middle + (uv - middle) * more;
    auto sea = std::make_unique<Mesh>();
    sea->SetVertices(std::move(vertices));
    sea->SetNormals(waves.Normals());
    sea->SetUvs(std::move(uvs));
    sea->SetTriangles(waves.Triangles());
    return sea;
}

void BoardView::Build()
{
    PrepareMaterials();
    const BoardGeometry& geometry = _board->geometry;
    _sea = WideSea(*geometry.waves);
    Show("waves", _sea.get(), _materials.water);
    Bounds land;
    for (const auto& shoreline : geometry.shorelines) land.Add(shoreline->GetBounds());
    const float low = geometry.pictureCorner.y, high = low + geometry.pictureSize.y;
    // The picture's y is the world's z. With a picture from -50 to 50, coasts from -40 to 45 leave
    // water at both ends; a coast that touches 50 doesn't, and FillWindow then adds no open water.
    _endsInWater = land.low.z > low && land.high.z < high;
    for (const MapShorelineInfo& shoreline : _info->shorelines)
        _shorelines.emplace_back(
            Show(shoreline.GetName(), geometry.shorelines.at(shoreline.id).get(), _materials.shoreline));
    // The material is shared by all inactive land, so each piece gets its colour as an override on
    // its renderer.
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
    // Made at the first call and kept, since these two don't depend on the theme.
    if (!_noise) {
        _noise = std::make_unique<Texture>(_board->hills);
        _noise->SetRepeating(true);
        _cells = std::make_unique<Texture>(_board->cells);
        _cells->SetRepeating(true);
    }
    _materials = BoardMaterials();
    // The new materials have no recess yet. If the old value stayed, Recede would see no change
    // and never write it to them.
    _recess = 0;
    const auto addPictures = [this](Material& material) {
        const BoardGeometry& geometry = _board->geometry;
        material.SetTexture("_Relief", &_board->land);
        material.SetTexture("_Sea", &_board->sea);
        material.SetTexture("_Ground", &_board->ground);
        material.SetTexture("_Noise", _noise.get());
        material.SetTexture("_Cells", _cells.get());
        material.SetVector("_Board", glm::vec4(geometry.pictureCorner, geometry.pictureSize));
    };
    for (Material* land : Lands(_materials)) addPictures(*land);
    addPictures(_materials.water);
    addPictures(_materials.shoreline);
    _materials.transition.SetKeyword("TRANSITION", true);
    _materials.highlight.SetFloat("_Breath", 0.3f);
    _materials.bridgeNode.SetKeyword("NODE", true);
    // Sets the edge colour that the next lines hand to land and water, so a board looks complete
    // before a theme is chosen.
    ShowOwnSea();
    for (Material* land : Lands(_materials)) land->SetColor("_EdgeColor", _edgeColor);
    _materials.water.SetColor("_EdgeColor", _edgeColor);
    SetWavesMoving(!Settings::BatterySavingMode());
}

void BoardView::ShowBridge(const MapBridgeInfo& info, const BoardGeometry::Bridge& bridge)
{
    // The first bridge makes this mesh, and the ends of all bridges share it.
    if (!_node) _node = Shapes::Plane({7, 7});
    Show(info.GetName(), bridge.path.get(), _materials.bridge);
    Show("start", _node.get(), _materials.bridgeNode, bridge.startNode);
    Show("end", _node.get(), _materials.bridgeNode, bridge.endNode);
    // Some bridges have a second path; it gets no end nodes of its own.
    if (bridge.mirrorPath) Show("#" + info.GetName(), bridge.mirrorPath.get(), _materials.bridge);
}
