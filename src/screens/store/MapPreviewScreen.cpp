/*
 * Shows the maps of one store entry on the real board, one at a time, with tiles to choose among
 * them. Open collects the maps and goes to the screen; Enter builds the tiles, and Refresh brings
 * each part in line with _data and _mapIndex. Changing the board is a chain: RefreshMap closes the
 * cover, OnFadedOut swaps the map, OnMapReady starts camera and labels, and OnWaited lifts the
 * cover or starts over if the choice has moved on. _isLoadingMap stays set along that chain so
 * that one swap runs at a time, and Exit breaks it off.
 */
#include "screens/store/MapPreviewScreen.h"
#include "backend/Zorv.h"
#include "core/values/StringUtil.h"
#include "data/DCustom.h"
#include "data/DMap.h"
#include "data/DMapPack.h"
#include "data/DTranslation.h"
#include "data/GameData.h"
#include "data/MapPreviewColors.h"
#include "engine/base/Log.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Label.h"
#include "engine/controls/ScrollView.h"
#include "map/BoardModules.h"
#include "map/BoardView.h"
#include "map/GameCamera.h"
#include "map/MapDisplay.h"
#include "map/RegionView.h"
#include "match/board/Map.h"
#include "match/board/MapInfo.h"
#include "match/board/MapManager.h"
#include "match/board/Region.h"
#include "screens/store/MapPreviewContinentLabel.h"
#include "screens/store/MapPreviewMapItem.h"
#include "screens/store/StoreHeader.h"
#include "screens/store/StoreScreen.h"
#include "screens/store/StoreTexts.h"
#include "screens/store/dialogs/OverlayGems.h"
#include "screens/store/dialogs/OverlayStoreInsufficientGems.h"
#include "screens/store/items/StoreBonusItem.h"
#include "screens/store/widgets/StorePurchaseButton.h"
#include "screens/store/widgets/StoreTimer.h"
#include "store/catalogue/ZorvStoreMapPack.h"
#include "store/catalogue/ZorvStoreOffer.h"
#include "ui/elements/Colors.h"
#include "ui/elements/TextLabelUtil.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <fmt/format.h>

namespace {
constexpr double fadeSeconds = 0.5;
constexpr float slidesBy = 50;
constexpr float shade = 0.3f; // what lies around the board is as dark as the sea and the tray

// Puts the count in brackets behind the text and colours only that part: 42 gives the text
// followed by a coloured "(42)".
std::string Counted(std::string_view copyID, int count, const glm::vec4& color)
{
    return fmt::format("{} {}", UICopy::Row(copyID)->copy(),
                       StringUtil::ColorRichText(fmt::format("({})", count), color));
}
} // namespace

void MapPreviewScreen::Init()
{
    StoreBaseScreen::Init();
    _header = Get<StoreHeader>("all/header");
    _purchaseButton = Get<StorePurchaseButton>("all/tray/buy");
    _background = Get<Graphic>("cover");
    _mapItemScroller = Get<ScrollView>("all/tray/scroller");
    // This label is only the pattern that SetUpLabels clones.
    Get("labels/label")->SetActive(false);
    _purchaseButton->OnClick.Add(*this, [this] { OnPurchasePressed(); });
    _header->Timer()->OnExpired.Add(*this, [this] { OnTimerExpired(); });
}

// Only map packs and offers yield maps; other entries give an empty list. A map that lies in two
// different packs is listed once for each: packs with maps {a, b} and {b} give three entries.
std::vector<MapPreviewScreen::Shown> MapPreviewScreen::MapsOf(const ZorvStoreItem& data)
{
    std::vector<const DMapPack*> packs;
    const auto add = [&packs](const ZorvStoreContentItem* content) {
        const DMapPack* pack = content ? content->GetData<DMapPack>() : nullptr;
        if (pack && std::ranges::find(packs, pack) == packs.end()) packs.push_back(pack);
    };
    if (dynamic_cast<const ZorvStoreMapPack*>(&data)) add(data.Content());
    if (const auto* offer = dynamic_cast<const ZorvStoreOffer*>(&data))
        for (const ZorvStoreContentItem& content : offer->Contents()) add(&content);
    std::vector<Shown> maps;
    for (const DMapPack* pack : packs)
        for (const DMap* map : pack->GetMaps()) maps.push_back({pack, map});
    return maps;
}

bool MapPreviewScreen::HasMaps(const ZorvStoreItem& data)
{
    return !MapsOf(data).empty();
}

void MapPreviewScreen::Open(ZorvStore::Item data)
{
    // Compared by category and ID, not by pointer, so that another object for the same entry
    // leaves the scroller where it was.
    const bool isOther = !_data || _data->Category() != data->Category() || _data->ID() != data->ID();
    if (isOther) _mapItemScroller->SetNormalizedPosition({0, 0});
    _data = std::move(data);
    _mapIndex = 0;
    _maps = MapsOf(*_data);
    if (_maps.empty()) return;
    // Enter uses _data and _maps without checking them, so both are set before the screen is asked
    // for.
    UIManager::Goto(eState::mapPreview);
    HideLabels();
}

const MapPreviewScreen::Shown* MapPreviewScreen::Selected() const
{
    // With no maps the index 0 is already out of range and the result is null. The pointer leads
    // into _maps, so it must not be kept beyond the next Open.
    return _mapIndex < int(_maps.size()) ? &_maps[std::size_t(_mapIndex)] : nullptr;
}

void MapPreviewScreen::Enter()
{
    StoreBaseScreen::Enter();
    _mapReady = MapDisplay::MapReady.Add([this](bool isReady) {
        if (isReady) OnMapReady();
    });
    _initialMapInfoX = Get<Rectangle>("all/tray/map")->AnchoredPosition().x;
    _initialDescriptionX = Get<Rectangle>("all/tray/pack")->AnchoredPosition().x;
    // With an opaque cover RefreshMap takes the board as unseen and starts the swap without a
    // visible fade.
    _background->SetAlpha(1);
    SetNextButtonVisibility(false);
    SetBackButtonVisibility(true);
    CreateTiles();
    Refresh(false);
    if (_data->Price().Currency() == StoreCurrency::Gem) OverlayGems::Get().ShowAt(OverlayGems::Position::NoFriends);
    hoverManager->SetFocus(_purchaseButton.Get());
}

// Tile i belongs to _maps[i]. RefreshTiles relies on this and hands each tile its index, which
// comes back through Pressed.
void MapPreviewScreen::CreateTiles()
{
    RemoveTiles();
    Object& original = *Get("all/tray/scroller/maps/item");
    for (std::size_t i = 0; i < _maps.size(); ++i) {
        auto& tile = *original.Clone(original.Parent()).Get<MapPreviewMapItem>();
        tile.Self().SetActive(true);
        tile.Pressed.Add(*this, [this](int index) { OnMapItemPressed(index); });
        _mapItems.emplace_back(tile);
    }
}

void MapPreviewScreen::RemoveTiles()
{
    // The list is emptied before the objects are destroyed, and a tile that is already gone is
    // passed over.
    for (const Ref<MapPreviewMapItem>& tile : std::exchange(_mapItems, {}))
        if (tile) tile->Self().Destroy();
}

// Can be called at any time while an entry is set. Only a press on a tile animates; entering, the
// gem dialog and the timer redraw everything in place.
void MapPreviewScreen::Refresh(bool animate)
{
    _header->Initialize(_data);
    _purchaseButton->SetItem(_data);
    RefreshTitle();
    RefreshPack(animate);
    RefreshBonus();
    RefreshMapInfo(animate);
    RefreshTiles();
    RefreshColors(animate);
    RefreshMap();
}

void MapPreviewScreen::RefreshTitle()
{
    const auto* offer = dynamic_cast<const ZorvStoreOffer*>(_data.get());
    const std::string title = offer && offer->ShowOfferScreen() ? offer->OfferScreenTitle() : _data->Title();
    Get<Label>("all/header/title")->SetText(StoreTexts::TitleWithBonus(*_data, title));
}

void MapPreviewScreen::RefreshPack(bool animate)
{
    Get<Label>("all/tray/packSize")
        ->SetText(TextLabelUtil::WithColon(Counted("mapPreview_mapsIncluded", int(_maps.size()), glm::vec4(1))));
    const Shown* shown = Selected();
    const std::string text(shown && shown->pack->description ? shown->pack->description->copy() : "");
    Object& description = *Get("all/tray/pack");
    description.Get<Label>()->SetText(text);
    // Maps of one pack share its description, so the text slides in only when it differs from the
    // last one. The exchange stores the new text and hands back the old one in one step.
    const bool isOther = std::exchange(_description, text) != text;
    SlideIn(description, _initialDescriptionX, animate && isOther);
}

void MapPreviewScreen::RefreshBonus()
{
    const auto* pack = dynamic_cast<const ZorvStoreMapPack*>(_data.get());
    const bool hasBonus = pack && pack->HasActiveBonus();
    auto& bonus = *Get<StoreBonusItem>("all/tray/bonus");
    bonus.Self().SetActive(hasBonus);
    if (hasBonus) bonus.Initialize(pack->Bonus());
}

void MapPreviewScreen::RefreshMapInfo(bool animate)
{
    const Shown* shown = Selected();
    const MapInfo* info = shown ? MapsInfo::GetMapInfo(shown->map->id) : nullptr;
    Object& place = *Get("all/tray/map");
    place.SetActive(info);
    if (!info) return;
    // Only the colour changes. The alpha is kept because RefreshMap reads from it whether the
    // board can be seen. A channel of 0.5 becomes 0.15 through the shade.
    _background->SetColor({glm::vec3(info->backgroundColor) * shade, _background->Alpha()});
    Get("all/tray/map/premium")->SetActive(shown->map->IncludedWithMapPack(GameData::mapPack().mapPack_premium()));
    Get<Label>("all/tray/map/name")->SetText(info->GetName(Zorv::Language()));
    Get<Label>("all/tray/map/description")->SetText(info->GetDescription(Zorv::Language()));
    Get<Label>("all/tray/map/size")
        ->SetText(Counted("mapPreview_continents", int(info->regions.size()), Colors::UI::Yellow) + " | " +
                  Counted("mapPreview_territories", int(info->territories.size()), Colors::UI::Yellow));
    SlideIn(place, _initialMapInfoX, animate);
}

// Words come from the left.
void MapPreviewScreen::SlideIn(Object& part, float restX, bool animate)
{
    Rectangle& place = *part.OwnRectangle();
    Group& group = *part.Get<Group>();
    // Earlier tweens are stopped first, or a quick second press would have two of them moving the
    // same part. With a rest position of 120 the part starts at 70 and arrives after half a
    // second.
    Tween::KillAll(part);
    group.SetAlpha(animate ? 0 : 1);
    place.SetAnchoredX(animate ? restX - slidesBy : restX);
    if (!animate) return;
    Tween::Alpha(group, 1, fadeSeconds);
    Tween::AnchoredX(place, restX, fadeSeconds);
}

void MapPreviewScreen::RefreshTiles()
{
    for (int i = 0; i < int(_mapItems.size()); ++i)
        _mapItems[std::size_t(i)]->Initialize(i, _maps[std::size_t(i)].map->Custom(), i == _mapIndex,
                                              _data->Price().HasActiveSale());
}

void MapPreviewScreen::RefreshColors(bool animate)
{
    const Shown* shown = Selected();
    const MapPreviewColors& colors = shown ? shown->map->GetColorSet() : MapPreviewColors::Default;
    const std::pair<const char*, glm::vec4> parts[] = {{"sky", colors.Fade * shade},
                                                       {"all/tray/ground", colors.Footer}};
    for (const auto& [name, color] : parts) {
        Graphic& part = *Get<Graphic>(name);
        Tween::KillAll(part);
        // Only red, green and blue are taken over. The shade scales the alpha of Fade as well, but
        // the part keeps its own.
        const glm::vec4 wanted(glm::vec3(color), part.Alpha());
        animate ? void(Tween::Color(part, wanted, 1)) : part.SetColor(wanted);
    }
}

// While a board is on its way another one can be chosen: its end looks again. One that is seen already stays.
void MapPreviewScreen::RefreshMap()
{
    const Shown* shown = Selected();
    if (!shown) return MapDisplay::Hide();
    // The right map alone is not enough: under a full cover the chain still has to run, since it
    // is what lifts the cover again.
    const bool isSeen = _background->Alpha() < 1 && MapManager::MapData() == shown->map;
    if (_isLoadingMap || isSeen) return;
    _isLoadingMap = true;
    Tween::KillAll(*_background);
    // A cover that is already opaque takes the same way with a duration of 0, so the swap always
    // starts from OnFadedOut.
    Tween::Alpha(*_background, 1, _background->Alpha() < 1 ? fadeSeconds : 0).OnDone([this] { OnFadedOut(); });
}

void MapPreviewScreen::OnFadedOut()
{
    HideLabels();
    // Looked up again because another tile may have been pressed during the fade; the latest
    // choice is the one that gets loaded.
    const Shown* shown = Selected();
    if (!IsActive() || !shown) return;
    MapManager::SetMap(shown->map);
    MapManager::Clear(true);
    MapDisplay::Show(true, true);
}

void MapPreviewScreen::OnMapReady()
{
    // MapReady is shared by whoever shows a board, so the flag tells whether this screen is
    // waiting for one.
    if (!_isLoadingMap || !BoardModules::camera) return;
    BoardModules::camera->StartSequence(GameCamera::SequenceType::MapPreview);
    SetUpLabels();
    // The cover stays closed for one more second while the camera sequence and the labels begin.
    _wait = Delay(*this, 1, [this] { OnWaited(); });
}

void MapPreviewScreen::OnWaited()
{
    // If b is pressed while a loads, RefreshMap returns early because of the flag. Here the loaded
    // map is still a, so the chain runs once more for b, with the cover closed all the while.
    const Shown* shown = Selected();
    if (shown && MapManager::MapData() == shown->map) {
        _isLoadingMap = false;
        Tween::Alpha(*_background, 0, fadeSeconds);
        return;
    }
    _wait = Delay(*this, 0.25, [this] {
        // Has to be cleared first, or RefreshMap would return at once.
        _isLoadingMap = false;
        RefreshMap();
    });
}

void MapPreviewScreen::SetUpLabels()
{
    BoardView* board = MapDisplay::Board();
    if (!MapManager::Map() || !board) return;
    board->ShowContinents(true);
    const auto& continents = MapManager::Map()->Regions();
    Object& original = *Get("labels/label");
    // Labels are kept and used again, and new ones are cloned only when a map has more continents
    // than any before. After six continents a map with four uses the first four; the other two
    // stay hidden because OnFadedOut has hidden all of them.
    for (std::size_t i = 0; i < continents.size(); ++i) {
        if (i == continentLabels.size())
            continentLabels.emplace_back(*original.Clone(original.Parent()).Get<MapPreviewContinentLabel>());
        const Region& continent = *continents[i];
        MapPreviewContinentLabel& label = *continentLabels[i];
        label.Self().SetActive(true);
        label.Setup(continent.GetName(Zorv::Language()), continent.GetContinentColor(),
                    continent.RegionInfo()->mapLabelPosition);
        if (RegionView* view = board->GetRegionByID(continent.ID())) view->SetBorderForMapPreviewScreen();
    }
}

void MapPreviewScreen::HideLabels()
{
    for (const Ref<MapPreviewContinentLabel>& label : continentLabels) label->Self().SetActive(false);
}

void MapPreviewScreen::Step()
{
    StoreBaseScreen::Step();
    if (!IsActive() || !BoardModules::camera) return;
    BoardModules::camera->UpdateSequence();
    // The camera gets the strip between the top of the tray and the bottom of the header. With a
    // tray up to 300 and a header from 900 on, that is 300 to 900. Taken anew at each step, it
    // follows changes of the layout.
    const Rect header = _header->Place().Pixels(), tray = Get<Rectangle>("all/tray")->Pixels();
    BoardModules::camera->ShowSequenceIn({{tray.low.x, tray.high.y}, {tray.high.x, header.low.y}});
}

// Step moves the camera, and the labels are projected through its eye here. Hidden labels are left
// out, as their stored place may belong to an earlier map.
void MapPreviewScreen::AfterLate()
{
    if (!IsActive() || !BoardModules::camera || !MapDisplay::Board()) return;
    for (const Ref<MapPreviewContinentLabel>& label : continentLabels)
        if (label->Self().IsActive()) label->Follow(BoardModules::camera->Eye());
}

void MapPreviewScreen::OnMapItemPressed(int index)
{
    if (index == _mapIndex) return;
    // The former map is marked before the index changes, as Selected depends on it. The refresh
    // below then takes the novelty flag off its tile.
    if (const Shown* former = Selected(); former && former->map->Custom()) former->map->Custom()->SetHasSeen(true);
    _mapIndex = index;
    Refresh(true);
}

void MapPreviewScreen::OnPurchasePressed()
{
    if (!_data) return Log::Warning("_data is null", &Self());
    if (!_data->Price().CanAfford())
        return UIManager::overlay()->Module<OverlayStoreInsufficientGems>()->Open(_data, [this] {
            if (IsActive()) Refresh(false);
        });
    Zorv::Store().Purchase(_data, [this](const ZorvStore::Item& data, bool isSuccess) {
        // The answer can come after the player has left or opened another entry; then nobody is
        // moved to another screen.
        if (!isSuccess || !IsCurrentState() || data != _data) return;
        UIManager::Store()->SetItemToOpen(data);
        // Goes straight to the store and so past an offer's own screen from which the preview may
        // have been opened. The back button takes a single step instead.
        UIManager::BackTo(eState::store);
        AskToSecureAccount();
    });
}

void MapPreviewScreen::OnTimerExpired()
{
    if (!IsCurrentState()) return;
    // An expired timer need not end the entry. While its time is still active the screen is only
    // redrawn, otherwise it is left as with the back button.
    _data->Time().IsActive() ? Refresh(false) : OnBackButtonPressed();
}

void MapPreviewScreen::OnBackButtonPressed()
{
    UIManager::Store()->SetItemToOpen(_data);
    UIManager::Back();
}

void MapPreviewScreen::Exit(eState stateNext, bool isCloseTray)
{
    StoreBaseScreen::Exit(stateNext, isCloseTray);
    // The event, the delay and the fade are ended together so that no link of the loading chain
    // runs on after leaving. The flag is reset with them, or the next RefreshMap would wait for a
    // board that never comes.
    _mapReady.Clear();
    _wait.Kill();
    Tween::KillAll(*_background);
    _isLoadingMap = false;
    if (BoardModules::camera) BoardModules::camera->StopSequence();
    // Leaving marks all the packs as seen, even if only one of their maps was looked at.
    for (const Shown& shown : _maps) shown.pack->SetHasSeen(true);
    RemoveTiles();
    Get<StoreBonusItem>("all/tray/bonus")->Unload();
    HideLabels();
    MapDisplay::Hide();
    OverlayGems::Get().Hide();
}
