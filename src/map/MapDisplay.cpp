/*
 * Keeps one board at a time and takes it through two background loads: first the board's files,
 * then its theme. Show starts the first, Dress the second, and OnMapThemeLoaded puts the theme on
 * the board, switches it on and raises MapReady. The state sits in one Shown record, where
 * loadingID and themeID name what is wanted at the moment; a callback that brings anything else
 * leaves the board alone. The remaining functions find views and positions, recolour the land and
 * pick territories by ray.
 */
#include "map/MapDisplay.h"
#include "assets/AvatarData.h"
#include "assets/DieAsset.h"
#include "assets/TroopPieceAsset.h"
#include "assets/ZorvAddressable.h"
#include "core/device/Platform.h"
#include "core/device/Telemetry.h"
#include "core/values/StringUtil.h"
#include "data/DDice.h"
#include "data/DMap.h"
#include "data/DTroopPiece.h"
#include "engine/drawing/Pick.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Resources.h"
#include "map/BoardModules.h"
#include "map/GameCamera.h"
#include "map/MapThemeInfo.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include "ui/screens/SoftBoard.h"
#include "ui/screens/UIManager.h"

Event<bool> MapDisplay::MapReady;

namespace {
struct Shown {
    Ref<BoardView> board;
    std::string loadingID; // of the board on its way
    bool isSetupLobbyColors = false, resetCamera = false;
    std::string themeID; // of the wanted one
    Ref<const MapThemeInfo> theme;
    ZorvAddressableHandle<MapThemeInfo> themeHandle, comingTheme; // the latter for the board on its way
    const DDice* dice = nullptr;                                  // the player's own
    const DTroopPiece* troopPiece = nullptr;
    ZorvAddressableHandle<DieAsset> diceHandle;
    ZorvAddressableHandle<TroopPieceAsset> troopPieceHandle;
};

// Allocated once and never deleted, so no destructor of these references and handles runs at
// program exit. The flag lets only the first call sign Init up for resets.
Shown& Now()
{
    static Shown& shown = *new Shown;
    static bool isJoined = false;
    if (!std::exchange(isJoined, true)) Loop::JoinReset(MapDisplay::Init); // the board goes with the scene
    return shown;
}

void Replace(const MapInfo* info, Asset<BoardAsset> files)
{
    if (Now().board) Now().board->Self().Destroy();
    Now().board = nullptr;
    if (!info || !files) return;
    Now().board = BoardView::Create(*info, std::move(files));
    Now().board->Self().KeepAcrossLoads();
}

// The player's own dice and pieces are there before the first battle, and stay as long as a board is shown.
void HoldEquipment()
{
    Player own("");
    own.SetLocalPhotonData();
    const AvatarData looks(own);
    // exchange stores the new row and hands back the previous one, so a load starts only when the
    // two differ; with the same dice, the handle stays as it is.
    if (std::exchange(Now().dice, &looks.Dice()) != &looks.Dice())
        Now().diceHandle = ZorvAddressable::Load(looks.Dice());
    if (std::exchange(Now().troopPiece, &looks.Troop()) != &looks.Troop())
        Now().troopPieceHandle = ZorvAddressable::Load(looks.Troop());
}

// The rows must be forgotten together with the handles; otherwise the next HoldEquipment would
// find the same rows and skip the loads.
void ReleaseEquipment()
{
    Now().dice = nullptr;
    Now().troopPiece = nullptr;
    Now().diceHandle.Release();
    Now().troopPieceHandle.Release();
}

std::string PathOf(const std::string& mapID)
{
    return "boards/" + mapID;
}

void OnMapThemeLoaded(const std::string& themeID, const MapThemeInfo* theme)
{
    if (!theme || themeID != Now().themeID) return MapDisplay::MapReady.Raise(false);
    Now().theme = theme;
    if (Platform::SupportsFirebase())
        Telemetry::Get().SetCrashKey("mapLoaded", MapDisplay::Board() ? MapDisplay::Board()->Info().id : "null");
    if (BoardView* board = MapDisplay::Board()) {
        board->SetTheme(*theme);
        board->Watch(MapManager::Map());
        Territory::activeCountries.clear();
        if (Now().isSetupLobbyColors) MapDisplay::SetupLobby();
        // Follows the theme, the territories and the lobby colours, so a board that Hide switched
        // off comes back fully dressed.
        board->Self().SetActive(true);
        SoftBoard::SetBoard(board->Self());
        if (Camera* camera = UIManager::MainCamera()) camera->clearColor = board->EdgeColor();
    }
    const bool isBeforeMatch = UIManager::current && UIManager::current->State() != BaseScreen::eState::game;
    if (isBeforeMatch && Now().resetCamera && BoardModules::camera) BoardModules::camera->Reset();
    MapDisplay::MapReady.Raise(true);
}
} // namespace

void MapDisplay::Init()
{
    // The object is destroyed first, while the record still refers to it. The next line then
    // forgets the ids too, so loads under way find themselves unwanted.
    Replace(nullptr, {});
    Now() = {};
    MapReady.Clear();
}

BoardView* MapDisplay::Board()
{
    return Now().board.Get();
}

void MapDisplay::Show(bool isSetupLobbyColors, bool resetCamera)
{
    const DMap* row = MapManager::MapData();
    if (!row) {
        Hide();
        MapReady.Raise(false);
        return;
    }
    // Stored before the early returns, since OnMapThemeLoaded reads them later: Show(true, false)
    // and then Show(false, false) for a map still loading leaves the lobby colours off.
    Now().isSetupLobbyColors = isSetupLobbyColors;
    Now().resetCamera = resetCamera;
    const std::string id(row->id);
    if (Board() && Board()->Info().id == id) return Dress();
    if (id == Now().loadingID) return; // that request shows it
    Replace(nullptr, {});
    Now().loadingID = id;
    Now().comingTheme = ZorvAddressable::Load<MapThemeInfo>("Map Themes/" + GetExpectedMapThemeID());
    Resources::Load<BoardAsset>(PathOf(id), [id](Asset<BoardAsset> files) {
        // Hide, Init or a Show of another map may have changed the wanted id meanwhile. If A was
        // asked for and then B, A arrives, differs from B and is dropped.
        if (id != Now().loadingID) return;
        Now().loadingID.clear();
        Replace(MapsInfo::GetMapInfo(id), std::move(files));
        Dress();
    });
}

void MapDisplay::Dress()
{
    MapManager::Load();
    HoldEquipment();
    const std::string themeID = GetExpectedMapThemeID();
    if (themeID == Now().themeID) {
        if (Now().theme) OnMapThemeLoaded(themeID, Now().theme.Get());
        return; // else it is on its way
    }
    // Set before the listener is added, so that even one called at once passes the comparison in
    // OnMapThemeLoaded.
    Now().themeID = themeID;
    Now().theme = nullptr;
    Now().themeHandle = ZorvAddressable::Load<MapThemeInfo>("Map Themes/" + themeID);
    Now().themeHandle.AddLoadListener([themeID](const MapThemeInfo* theme) { OnMapThemeLoaded(themeID, theme); });
}

// The board is only switched off, so showing the same map again skips its files. With both ids
// cleared, late callbacks no longer match, and the next Dress requests the theme anew.
void MapDisplay::Hide()
{
    if (Board()) Board()->Self().SetActive(false);
    Now().loadingID.clear();
    Now().themeID.clear();
    ReleaseEquipment();
}

const MapThemeInfo* MapDisplay::MapTheme()
{
    return Now().theme.Get();
}

std::string MapDisplay::GetExpectedMapThemeID()
{
    const DMap* row = MapManager::MapData();
    const MapInfo* info = row ? MapsInfo::GetMapInfo(row->id) : nullptr;
    const std::string own = info ? info->themeID : "";
    const std::string_view demanded = GameManager::ThemeOverride();
    // With nothing demanded, a map without a theme of its own gets FallbackTheme. With "classic"
    // demanded, a map of theme "desert" gets "classic", but one of "sci-fi" keeps its own.
    if (demanded.empty()) return own.empty() ? std::string(MapsInfo::FallbackTheme) : own;
    return StringUtil::IsEqualIgnoreCase(own, "sci-fi") ? own : std::string(demanded);
}

TerritoryView* MapDisplay::View(const Territory& territory)
{
    const Territory& main = territory.IsMirror() ? *territory.MirrorCountry() : territory;
    TerritoryView* view = Board() ? Board()->GetTerritoryByID(main.ID()) : nullptr;
    // The board shown may have a different territory under the same ID, so the view counts only if
    // it watches this very object.
    return view && view->Country() == &main ? view : nullptr;
}

glm::vec3 MapDisplay::Position(const Territory& territory)
{
    const TerritoryView* view = View(territory);
    if (!view) return glm::vec3(0);
    return territory.IsMirror() ? view->Position(true) : view->Position();
}

glm::vec3 MapDisplay::RestPosition(const Territory& territory)
{
    const TerritoryView* view = View(territory);
    const bool isBeyond = view && !territory.IsMirror() && view->IsShownOnMirror();
    return (isBeyond ? *territory.MirrorCountry() : territory).StartPosition();
}

void MapDisplay::SetupLobby()
{
    if (!Board()) return;
    for (const auto& territory : Board()->Territories()) {
        territory->ResetBleed();
        territory->UpdateColors(false);
    }
    Board()->ShowContinents(false);
}

void MapDisplay::SetupWinner(Player& player)
{
    if (!Board() || !MapManager::Map()) return;
    MapManager::Map()->ClearMarks();
    for (Territory* territory : MapManager::Map()->Territories()) {
        territory->SetIsCapital(false);
        territory->SetPlayer(&player);
    }
    for (const auto& territory : Board()->Territories()) territory->ForcePlayerColor();
    Board()->ShowContinents(false);
    // Comes after ShowContinents, because RegionView::SetShowContinent repaints the border.
    for (const auto& region : Board()->Regions()) region->SetColorBorder(player.Color());
}

void MapDisplay::SetSpotlight(const Player* player)
{
    if (!Board()) return;
    for (const auto& territory : Board()->Territories()) territory->SetSpotlight(player);
}

Territory* MapDisplay::GetCountry(glm::vec2 pixel)
{
    constexpr float indirectRadius = 15;
    const Camera* camera = UIManager::MainCamera();
    return camera ? GetCountry(camera->RayThrough(pixel), indirectRadius, true) : nullptr;
}

static Territory* FirstOf(const Pick::Hits& hits, bool includeMirrors)
{
    for (const Pick::Hit& hit : hits)
        if (const auto* shape = dynamic_cast<const TerritoryShape*>(hit.shape); shape && shape->Country())
            if (includeMirrors || !shape->isMirror) return shape->Country();
    return nullptr;
}

Territory* MapDisplay::GetCountry(const Ray& ray, float indirectRadius, bool includeMirrors)
{
    if (Territory* country = FirstOf(Pick::Ray(ray), includeMirrors)) return country;
    // The ground is y = 0: from height 10 with direction.y -0.5, the distance is -10 / -0.5 = 20.
    // A level ray gets -1 and one leading away from the ground a negative value, so neither finds
    // a neighbour.
    const float distance = ray.direction.y ? -ray.origin.y / ray.direction.y : -1; // to the ground
    if (indirectRadius <= 0 || distance < 0) return nullptr;
    return FirstOf(Pick::Near(ray.At(distance), indirectRadius), includeMirrors);
}
