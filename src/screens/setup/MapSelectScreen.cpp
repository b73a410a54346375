/*
 * Lets the player choose a game and opens its map before the next screen comes. A choice passes
 * through SetupGame, ShowMap and OnMapReady: the first settles the game, the second asks for the
 * board, the third goes on once it stands or takes the choice back. _isSettingUpGame spans that
 * time and keeps further choices and browsing from changing the map. The viewer holds the current
 * index, and a visible next button is the gate that a choice must pass.
 */
#include "screens/setup/MapSelectScreen.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "data/DCustom.h"
#include "data/DMap.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/canvas/Image.h"
#include "engine/drawing/Material.h"
#include "map/MapDisplay.h"
#include "match/GameManager.h"
#include "match/MatchSettings.h"
#include "match/board/MapManager.h"
#include "network/room/NetworkManager.h"
#include "screens/friends/OverlayFriendsButton.h"
#include "screens/lobby/AutoConnect.h"
#include "screens/menus/BackgroundScreen.h"
#include "screens/setup/HoverMapSelect.h"
#include "screens/setup/MapListComponent.h"
#include "screens/setup/MapListItem.h"
#include "screens/setup/MapSelectMapViewerItem.h"
#include "screens/setup/MapSelectMapViewerModule.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/DepressButtonScale.h"
#include <algorithm>

void MapSelectScreen::Init()
{
    BaseScreen::Init();
    _mapViewer = CreateModule<MapSelectMapViewerModule>("all/moduleMapViewer");
    _mapList = CreateModule<MapListComponent>("all/moduleMapList");
    _mapList->SetViewer(*_mapViewer);
    // Both backdrops keep a pointer to it, so it is created once and isn't freed.
    static const Material& soft = *new Material("soft");
    _backdrops = {Get<Image>("behind1"), Get<Image>("behind2")};
    for (const auto& backdrop : _backdrops) backdrop->SetMaterial(&soft);
    _tint = Get<Graphic>("tint");
}

void MapSelectScreen::Step()
{
    BaseScreen::Step();
    if (!IsActive()) return;
    for (std::size_t i = 0; i < _backdrops.size(); ++i) _mapViewer->Cards()[i]->ShowBehind(*_backdrops[i]);
    _tint->SetColor(UIManager::background()->BackgroundColor());
    if (Config::SetupIsOnline()) ValidateSideButtonVisiblility(); // connections come and go
}

void MapSelectScreen::Enter()
{
    BaseScreen::Enter();
    _isSettingUpGame = false;
    SetBackButtonVisibility(true);
    UIManager::overlay()->Title()->Open(UICopy::Row("ui_mapSelect_title"));
    UIManager::overlay()->Module<OverlayFriendsButton>()->Show();
    MapDisplay::Hide();
    MatchSettings::LoadGameSettings();
    NetworkManager::Leave(false, true);
    // Counted before the tip is considered, since ShowArrowsTip compares the new number.
    Settings::SetMapScrollingTipCounter(Settings::mapScrollingTipCounter() + 1);
    if (Settings::hasSeenTryOfflineFirstMessage())
        ShowArrowsTip();
    else
        OfferTutorial();
    // A first place for the focus. GotoLastGame moves it to the selected row where there is one;
    // on a TV the delayed call of FocusViewer moves it to the viewer instead.
    hoverManager->SetFocus(static_cast<Selectable*>(UIManager::overlay()->BtnBack()));
    FocusViewer();
    GotoLastGame();
    if (Config::SetupIsOnline()) AutoConnect::Check();
}

void MapSelectScreen::FocusViewer()
{
    // Deferred, so the screen may have been left by the time it runs; hence the test inside.
    Delay(*this, 0, [this] {
        if (!Platform::isTvOS() || !IsActive()) return;
        hoverManager->SetFocus(Self().GetBelow<HoverMapSelect>().front());
        _mapList->SnapToSelected(); // the focus may have been elsewhere in the list
    });
}

// Once, to players who have never been here.
void MapSelectScreen::OfferTutorial()
{
    UIManager::overlay()->Popup()->Open(
        OverlayPopup::Type::Attention, true, true,
        [this](OverlayPopup::Response response) { OnCloseFirstTimeMessage(response); },
        UICopy::Row("popup_firstTimePlayer"));
    UIManager::overlay()->Popup()->OnOpenChanged.Add(*this, [this](bool) { FocusViewer(); });
}

void MapSelectScreen::OnCloseFirstTimeMessage(OverlayPopup::Response response)
{
    Settings::SetHasSeenTryOfflineFirstMessage(true);
    // SetupGame still asks for a visible next button, so the tutorial doesn't begin without one.
    if (response == OverlayPopup::Response::Confirm) SetupGame(GameData::scenario().scenario_tutorial());
}

// At the fifth visit, to players who haven't found them.
void MapSelectScreen::ShowArrowsTip()
{
    constexpr int due = 5, seen = 10;
    constexpr float tall = 1400; // there the arrows stand below the map, and the tip on it
    // The fifth visit raises the counter from 4 to 5 and passes. It is then stored as 10, and the
    // next visit makes it 11, so counting on doesn't meet 5 again.
    if (Settings::mapScrollingTipCounter() != due) return;
    Settings::SetMapScrollingTipCounter(seen);
    UIManager::overlay()->Tooltip()->Open(TranslationData::tooltip().Item("tip_mapArrows"), _mapViewer->Place(), 0.5,
                                          UIManager::Width() < tall ? OverlayTooltip::eEdge::centerFromTop
                                                                    : OverlayTooltip::eEdge::centerFromBottom);
}

void MapSelectScreen::GotoLastGame()
{
    const auto& games = _mapList->Data();
    // The last game is known by its uid and may be gone from the list; then the classic one is
    // sought, and failing that the first entry is taken.
    auto found = std::ranges::find(games, Settings::lastGamePlayed(), &DGame::uid);
    if (found == games.end()) found = std::ranges::find(games, GameData::custom().custom_classic());
    _mapViewer->Reset(found == games.end() ? 0 : int(found - games.begin()));
    // After Reset, so that the list snaps to the game just chosen.
    _mapList->SnapToSelected();
    if (const MapListItem* row = _mapList->Selected(); row && !Platform::isTvOS())
        hoverManager->SetFocus(row->Button());
}

void MapSelectScreen::Exit(eState stateNext, bool isCloseTray)
{
    BaseScreen::Exit(stateNext, isCloseTray);
    _mapReady = {}; // who has left isn't called back by a map that arrives late
    UIManager::overlay()->Popup()->Close();
    _isSettingUpGame = false;
    UIManager::overlay()->Spinner()->Close();
}

// The player may still look at others while the chosen one opens.
void MapSelectScreen::SetActiveMap(const MapViewerBaseItem& card)
{
    if (!_isSettingUpGame) MapManager::SetMap(card.Map());
    ValidateSideButtonVisiblility();
}

void MapSelectScreen::ValidateSideButtonVisiblility()
{
    const bool isFree = CurrentTray() == eTray::none;
    const auto* card = static_cast<const MapSelectMapViewerItem*>(_mapViewer->GetCurrent());
    SetBackButtonVisibility(isFree);
    // A locked card, an open tray or, online, a missing lobby hides the button, and without it
    // SetupGame refuses to start.
    SetNextButtonVisibility(isFree && !card->IsLocked() && (!Config::SetupIsOnline() || NetworkManager::isLobby()));
}

// Online a match can be created from now on.
void MapSelectScreen::OnJoinedLobby()
{
    UIManager::overlay()->Spinner()->Close();
    ValidateSideButtonVisiblility();
}

void MapSelectScreen::OnNextButtonPressed()
{
    if (!UIManager::overlay()->isNextVisible()) return;
    // Comes first, because SetupGame without a game reads the viewer's index at that moment.
    _mapList->ChooseScrolled();
    SetupGame(nullptr);
}

void MapSelectScreen::OnBackButtonPressed()
{
    UIManager::Goto(Config::SetupIsOnline() ? eState::multiplayerGames : eState::home);
}

void MapSelectScreen::SetupGame(const DGame* game)
{
    if (_isSettingUpGame || !UIManager::overlay()->isNextVisible()) return;
    _currentGame = game ? game : _mapViewer->GetGame(_mapViewer->CurrentMapIndex());
    if (!_currentGame) return;
    _currentGame->map->PlaySound();
    _isSettingUpGame = true;
    ShowMap();
}

void MapSelectScreen::ShowMap()
{
    // Listening starts before Show, or a map that is ready at once would go unnoticed.
    _mapReady = MapDisplay::MapReady.Add([this](bool success) { OnMapReady(success); });
    MapManager::SetMap(_currentGame->map);
    MapDisplay::Show(true, true);
}

void MapSelectScreen::OnMapReady(bool success)
{
    // One answer is enough: the event may be raised again when a board is shown later.
    _mapReady = {};
    if (!success || !MapDisplay::Board()) { // its files are damaged
        // Cleared before SetActiveMap, which otherwise would leave the map of the failed choice in
        // MapManager instead of that of the visible card.
        _isSettingUpGame = false;
        return SetActiveMap(*_mapViewer->GetCurrent());
    }
    // Set before Goto, so that the next screen finds it on entering. Exit leaves _currentGame
    // alone, so its uid can still be saved afterwards.
    GameManager::gameData = _currentGame;
    UIManager::Goto(_currentGame->IsScenario() ? eState::scenario : eState::mapSettings);
    Settings::SetLastGamePlayed(_currentGame->uid);
}
