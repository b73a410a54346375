/*
 * Lists the open matches as map cards and leads the player on to join one, create one or be
 * matched automatically. Network events, a return to the lobby and changed filters all end in
 * OnRoomsChanged, which fetches the rooms for the current mode, sorts some out, hands the rest to
 * the map viewer and then sets the buttons by what the viewer holds. Strangers' and friends'
 * matches share the screen, and the setup type in Config tells which of them is meant. Entering
 * also starts the first-visit popups, which take turns through CheckOneTimePopups.
 */
#include "screens/lobby/MultiplayerGamesScreen.h"
#include "backend/Zorv.h"
#include "backend/matches/ZorvGame.h"
#include "backend/social/ZorvInvites.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "core/values/StringUtil.h"
#include "data/DScenario.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/controls/Button.h"
#include "engine/controls/EventSystem.h"
#include "engine/scene/Tween.h"
#include "match/GameManager.h"
#include "match/MatchSettings.h"
#include "match/board/MapManager.h"
#include "network/room/NetworkEvents.h"
#include "network/room/NetworkManager.h"
#include "platform/notices/NotificationManager.h"
#include "screens/friends/OverlayFriends.h"
#include "screens/friends/OverlayFriendsButton.h"
#include "screens/lobby/AutoConnect.h"
#include "screens/lobby/MultiplayerFilter.h"
#include "screens/lobby/MultiplayerFindGame.h"
#include "screens/lobby/MultiplayerGamesMapViewerModule.h"
#include "screens/lobby/OnlineLobby.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/AutoSelectOther.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/WebLink.h"
#include <algorithm>

using eHostType = NetworkManager::eHostType;

// Read afresh at each call, so a changed setup type switches the mode of this same screen. Code
// that changes the type and still needs the old mode has to ask first, as AcceptGameInvite does.
bool MultiplayerGamesScreen::isFriendsMode()
{
    return ::Config::SetupIsFriends();
}

// Screens ask for friends while they are still being fetched.
void MultiplayerGamesScreen::HandleError(int errorCode)
{
    if (errorCode != CURRENTLY_CHECKING_FRIENDS) BaseScreen::HandleError(errorCode);
}

void MultiplayerGamesScreen::Init()
{
    BaseScreen::Init();
    _mapViewer = CreateModule<MultiplayerGamesMapViewerModule>("all/Map Viewer Module");
    auto* findGame = CreateModule<MultiplayerFindGame>("Find Game Module");
    AddTray(eTray::multiplayerFriendsFindGame, *findGame, true, findGame->Self());

    // Plays the sound before the action, which may already lead to another screen. The sound is
    // held as a view and not copied, so a path through here needs a string that lasts, like the
    // literals below.
    const auto bind = [this](const char* path, std::string_view sound, std::function<void()> call) {
        Button* button = Get<Button>(path);
        button->Clicked.Add(*this, [sound, call = std::move(call)] {
            GameData::audio().Item(sound)->Play();
            call();
        });
        return button;
    };
    constexpr const char* small = "sfx_UiSmallFooterButtons";
    _createGameButton = bind("all/buttons/create", "sfx_UiCreateGame", [this] { CreateGame(); });
    _createGameBigButton = bind("all/Map Viewer Module/bgNoGames/create", "sfx_UiCreateGame", [this] { CreateGame(); });
    _findGameButton = bind("all/buttons/findGame", small, [this] { OpenTray(eTray::multiplayerFriendsFindGame); });
    _automatchButton =
        bind("all/buttons/automatch", "sfx_UiSmallButton", [] { UIManager::Goto(eState::multiplayerAutomatch); });
    _filtersButton = bind("all/buttons/filters", small, [] { UIManager::Goto(eState::multiplayerFilter); });
    _clearFiltersButton = bind("all/buttons/clear", small, [this] {
        MultiplayerFilter::Reset();
        ApplyFilters();
    });
    Get<AutoSelectOther>("all/buttons/selection")->ProcessDirectionCallback =
        [this](AutoSelectOther& selector, Direction direction) { return AutoSelectBottomTray(selector, direction); };
    // The flag is set before the call, because DeclineStaleInvites reads it within that same call.
    NetworkEvents::OnRoomListChanged.Add(*this, [this] {
        _roomUpdateFlag = true;
        OnRoomsChanged();
    });
    NetworkEvents::OnDisconnected.Add(*this, [this] {
        if (::Config::SetupIsOnline()) OnRoomsChanged(); // else the player is on the way to the tutorial
    });
    MultiplayerFilter::Load();
    // The notices and the friends overlay get plain static functions, so they can call these from
    // any screen; AcceptGameInvite finds this one through UIManager.
    OverlayFriends::acceptGameInvite = NotificationManager::joinMatch = AcceptGameInvite;
    NotificationManager::isJoining = AutoConnect::IsOnTheWay;
    NotificationManager::countInOwnLobby = OnlineLobby::CountFriends;
}

void MultiplayerGamesScreen::Enter()
{
    // Has to come first: it puts back the online setup type, which the title, the list and the
    // buttons below depend on through isFriendsMode.
    ForgetTutorial();
    MultiplayerScreen::Enter();
    // The rooms known at this point may date from before the visit, so no invitation is declined
    // over them until a list event sets the flag again.
    _roomUpdateFlag = false;
    UIManager::overlay()->Module<OverlayFriendsButton>()->Show();
    SetBackButtonVisibility(true);
    SetNextButtonVisibility(false);
    UIManager::overlay()->Title()->Open(
        UICopy::Row(isFriendsMode() ? "ui_multiplayerFriends_title" : "ui_multiplayerPublic_title"));
    // Which card is shown decides whether there is a match to go on to, so the side buttons are
    // worked out again at each change. Exit drops the token.
    _indexUpdated = _mapViewer->OnRoomIndexUpdated.Add([this] { ValidateSideButtonVisiblility(); });
    _mapViewer->Reset(0);
    CheckOneTimePopups();
    OnRoomsChanged();
    hoverManager->SetFocus(_createGameBigButton.Get());
    // The list drawn above is what was known already; this asks for a new one. If the request
    // fails, the old list stays. If the answer comes after the player has gone, OnRoomsChanged
    // stops at its IsActive check.
    Zorv::Game().UpdateGamesList([this](const DServerApi&, int error) {
        if (error == SUCCESS) OnRoomsChanged();
    });
}

void MultiplayerGamesScreen::Exit(eState stateNext, bool isCloseTray)
{
    MultiplayerScreen::Exit(stateNext, isCloseTray);
    _indexUpdated = {};
    UIManager::overlay()->Module<OverlayFriendsButton>()->Hide();
    OverlayPopup& popup = *UIManager::overlay()->Popup();
    // The two first-visit offers are of type Attention and belong to this screen. Popups of other
    // types, such as the Error that JoinGame opens with a reason, stay up across the change.
    if (!popup.IsOpen() || popup.CurrentType() != OverlayPopup::Type::Attention) return;
    popup.IsTransitioning() ? popup.Close() : popup.OnClickCancel(); // nobody has read what is only just coming
}

void MultiplayerGamesScreen::Step()
{
    BaseScreen::Step();
    if (!IsActive()) return;
    // Who is on the way into a match needn't hear that there is none.
    const bool isEmpty = _mapViewer->currentRooms().empty();
    // The panel with the "no games" text and the large create button lies inside the viewer, so
    // this hides them too. Connected, without rooms and on the way to a match: hidden. Connected
    // and with one room: shown, on the way or not. Disconnected: hidden in any case.
    _mapViewer->Self().SetActive(NetworkManager::isConnected() && !(isEmpty && AutoConnect::IsOnTheWay()));
}

void MultiplayerGamesScreen::OnJoinedLobby()
{
    // The find and next buttons depend on being in the lobby, so they are worked out again here
    // even if no room has changed.
    MultiplayerScreen::OnJoinedLobby();
    OnRoomsChanged();
}

// The list

void MultiplayerGamesScreen::OnRoomsChanged()
{
    MultiplayerScreen::OnRoomsChanged();
    // The base has checked for a pending automatic join by now, which it does under its own
    // condition. What follows touches cards and buttons, and is left alone while the screen is
    // inactive or a tutorial match is being played.
    if (!IsActive() || (MatchSettings::isTutorialGame() && GameManager::game())) return;
    std::vector<RelayListing> rooms =
        NetworkManager::GetRooms(isFriendsMode() ? eHostType::friends : eHostType::others);
    // Invitations are compared with the unfiltered list, as a room that a filter had hidden would
    // look like one that is over. The filters count for strangers' matches, where their buttons
    // are shown.
    if (isFriendsMode())
        DeclineStaleInvites(rooms);
    else
        std::erase_if(rooms, [](const RelayListing& room) { return !MultiplayerFilter::CheckAll(room); });
    // Asked before RoomsChanged, while the viewer still tells the old state: the tip counts the
    // times when matches turn up and no card had one. Afterwards the new card would already have a
    // name.
    if (!rooms.empty() && _mapViewer->GetCurrentRoom().empty()) ShowArrowsTip();
    _mapViewer->RoomsChanged(rooms);
    // This and the next call read the viewer's rooms and current card, so both must follow
    // RoomsChanged.
    ShowButtons();
    ValidateSideButtonVisiblility();
    // ShowButtons may just have hidden the button that was selected, and a TV remote needs a
    // selection to move from.
    const Object* selected = EventSystem::Selected();
    if (Platform::isTvOS() && (!selected || !selected->IsActiveInTree())) hoverManager->SetFocus(_mapViewer->Focus());
}

// The large button gives way to the first match.
Selectable* MultiplayerGamesScreen::FocusInsteadOf(const Object&) const
{
    return _mapViewer->Focus();
}

// To matches that are over or full.
void MultiplayerGamesScreen::DeclineStaleInvites(const std::vector<RelayListing>& rooms) const
{
    // Offline, or before a list has come in this visit, a missing room proves nothing, and good
    // invitations would be declined.
    if (!NetworkManager::isConnected() || !_roomUpdateFlag) return;
    const std::vector<ZorvGameInviteData> invites = Zorv::Invites().GameInvites(); // declining changes the list
    for (const ZorvGameInviteData& invite : invites)
        if (std::ranges::find(rooms, invite.Key, &RelayListing::name) == rooms.end())
            Zorv::Invites().DeclineGameInvite({}, invite.Key);
}

// Counts up to the fifth time and shows the tip then. A stored 3 becomes 4 without a tip; a stored
// 4 makes 5, which opens it and stores 10. From there the count goes on to 11 and 12 and doesn't
// meet 5 again.
void MultiplayerGamesScreen::ShowArrowsTip()
{
    constexpr int due = 5, seen = 10;
    const int count = ::Settings::mapScrollingTipCounter() + 1;
    ::Settings::SetMapScrollingTipCounter(count == due ? seen : count);
    if (count == due)
        UIManager::overlay()->Tooltip()->Open(TranslationData::tooltip().Item("tip_mapArrows"), _mapViewer->Place(),
                                              0.5, OverlayTooltip::eEdge::centerFromBottom);
}

// The viewer keeps the place of a match that has gone, so it is reset before the list is read.
// Otherwise a match that the new filters shut out could stay on as a card.
void MultiplayerGamesScreen::ApplyFilters()
{
    _mapViewer->Reset();
    OnRoomsChanged();
}

// The list may still change while its player is led into a match, whose board stays.
void MultiplayerGamesScreen::SetActiveMap(const MapViewerBaseItem& card)
{
    // JoinGame sets the map of the room it joins, and a card that turns afterwards must not
    // replace it.
    const bool isOnTheWay = GameManager::game() || NetworkManager::Entry() != NetworkManager::eEntry::none;
    if (IsActive() && !isOnTheWay) MapManager::SetMap(card.Map());
}

// The buttons

void MultiplayerGamesScreen::ShowButtons()
{
    // Taken from the viewer and not from the fetched list, so the small create button and the
    // empty panel go by the same rooms.
    const bool isFriends = isFriendsMode(), hasRooms = !_mapViewer->currentRooms().empty();
    const auto show = [](const Ref<Button>& button, bool isThere) { button->Self().SetActive(isThere); };
    show(_createGameButton, hasRooms); // else the large one is there
    show(_findGameButton, isFriends && NetworkManager::isLobby());
    // Get serves as a test here: without a screen to lead to, the button isn't offered. The filter
    // button below does the same.
    show(_automatchButton, !isFriends && UIManager::Get(eState::multiplayerAutomatch));
    show(_filtersButton, !isFriends && UIManager::Get(eState::multiplayerFilter));
    show(_clearFiltersButton, !isFriends && MultiplayerFilter::HasFilters());
}

// By keys one comes from the card to the button that leads on soonest.
Selectable* MultiplayerGamesScreen::AutoSelectBottomTray(const AutoSelectOther& selector, Direction direction) const
{
    const auto isThere = [](const Ref<Button>& button) { return button->Self().IsActiveInTree(); };
    if (direction == Direction::None) return nullptr;
    // Without a find button to the right, the key acts as if Up had been pressed.
    if (direction == Direction::Right)
        return isThere(_findGameButton) ? _findGameButton.Get() : selector.FindInDirection(Direction::Up);
    // The first button that is visible wins. Among strangers that is automatch if its screen
    // exists. Among friends automatch is hidden, so it is the find button, or the create button
    // outside the lobby. If none is there, the selector's own search below decides.
    if (direction == Direction::Down)
        for (const Ref<Button>& button : {_automatchButton, _findGameButton, _createGameButton})
            if (isThere(button)) return button.Get();
    return selector.FindInDirection(direction);
}

// While a tray is open, back, next and help all go, and they return when it closes; both tray
// events come here.
void MultiplayerGamesScreen::ValidateSideButtonVisiblility()
{
    const bool isFree = CurrentTray() == eTray::none;
    SetBackButtonVisibility(isFree);
    // Help explains the empty friends list, and its tooltip is anchored to that empty panel.
    UIManager::overlay()->SetHelpVisible(isFree && isFriendsMode() && _mapViewer->currentRooms().empty());
    // Next joins the match on the card, so the match must still be available and the device in the
    // lobby.
    SetNextButtonVisibility(isFree && _mapViewer->IsCurrentAvailable() && NetworkManager::isLobby());
}

void MultiplayerGamesScreen::JoinGame()
{
    // The name is empty when no card has a match. That isn't caught here: the base looks the room
    // up and, where it can't be joined, opens a popup if there is a reason to give.
    JoinGame(isFriendsMode(), _mapViewer->GetCurrentRoom());
}

// The match is left before anything else: its end disconnects this device.
void MultiplayerGamesScreen::AcceptGameInvite(const std::string& gameKey)
{
    // Tells the two kinds of key apart. One that belongs to a known invitation is used as a room's
    // ID, any other as the share ID from a link, which is put in capitals before the search.
    const bool isInvited = Zorv::Invites().GetGameInvite(gameKey);
    Zorv::Invites().MarkGameInviteAsRead(gameKey);
    OverlayFriends& friends = *UIManager::overlay()->Module<OverlayFriends>();
    friends.CloseModule();
    // The key is captured by value, because this may run after Quit has finished, when the
    // caller's string can be gone.
    const auto open = [gameKey, isInvited](bool) {
        MultiplayerGamesScreen& games = *UIManager::multiplayerGames();
        // Has to be asked before the type is set below, after which isFriendsMode would say yes. A
        // player who is looking at strangers' matches counts as elsewhere, so that the screen is
        // entered anew for friends.
        const bool isThere = games.IsCurrentState() && isFriendsMode();
        ::Config::SetSetupGameType(eGameSetupType::friendsJoin);
        ::Settings::ClearLastOnlineGame(); // or the list would lead back there
        isInvited ? games.JoinAfterInvite(gameKey) : games.JoinAfterInviteByShareKey(StringUtil::ToUpper(gameKey));
        if (!isThere) UIManager::Goto(eState::multiplayerGames);
    };
    if (UIManager::InGameScreen())
        GameManager::Quit(false, open);
    else
        open(true);
}

// The new type keeps to the mode, friends or strangers, and is set before the move so that the map
// selection already finds it.
void MultiplayerGamesScreen::CreateGame()
{
    ::Config::SetSetupGameType(isFriendsMode() ? eGameSetupType::friendsHost : eGameSetupType::onlineHost);
    UIManager::Goto(eState::mapSelect);
}

void MultiplayerGamesScreen::OnBackButtonPressed()
{
    // The remembered match is cleared along with the move, or the next visit would try to rejoin
    // it in MultiplayerScreen::Enter.
    UIManager::Goto(eState::home);
    ::Settings::ClearLastOnlineGame();
}

void MultiplayerGamesScreen::OnHelpPressed()
{
    UIManager::overlay()->Tooltip()->Open(
        TranslationData::tooltip().ui_playFriends_Help(), *Get<Rectangle>("all/Map Viewer Module/bgNoGames"), 0,
        OverlayTooltip::eEdge::automatic, {std::string(NetworkManager::protocolVersion)});
}

// The first visits

void MultiplayerGamesScreen::CheckOneTimePopups()
{
    constexpr double pause = 0.5;
    // Needed at each call, not just at the first, since the delayed calls may come when the player
    // has left the screen. Nobody who is being led into a match is stopped by an offer either.
    if (!IsCurrentState() || ::Settings::IsLastOnlineGameValid() || AutoConnect::IsOnTheWay()) return;
    if (UIManager::overlay()->Popup()->IsOpen()) { // it may say why a match was left
        // Looks again every half second until the other popup has closed.
        Delay(*this, pause, [this] { CheckOneTimePopups(); });
        return;
    }
    // One offer at a time, the tutorial first. Who declines it comes back here with its flag set
    // and, among friends, gets to the second. If discovery is already on, that one is marked as
    // seen without being asked.
    if (!::Settings::hasSeenTryOfflineFirstMessage())
        OfferTutorial();
    else if (isFriendsMode() && !::Settings::hasSeenLocalDiscoveryMessage())
        Zorv::DiscoverGames() ? ::Settings::SetHasSeenLocalDiscoveryMessage(true) : OfferLocalDiscovery();
}

void MultiplayerGamesScreen::OfferTutorial()
{
    constexpr double pause = 0.4;
    UIManager::overlay()->Popup()->Open(
        OverlayPopup::Type::Attention, true, true,
        [this](OverlayPopup::Response response) {
            ::Settings::SetHasSeenTryOfflineFirstMessage(true);
            // Whatever isn't a clear yes counts as a no. The flag is set before this, so the next
            // round goes on to the other offer.
            if (response != OverlayPopup::Response::Confirm) {
                Delay(*this, pause, [this] { CheckOneTimePopups(); });
                return;
            }
            // A pending automatic join is given up before the connection is, so that it doesn't
            // lead the player into a match instead of the tutorial.
            AutoConnect_Clear();
            NetworkManager::Disconnect();
            // The setup type is noted before localSingle overwrites it. ForgetTutorial puts it
            // back when the player returns to this screen.
            const DScenario* tutorial = GameData::scenario().scenario_tutorial();
            _typeBeforeTutorial = ::Config::setupGameType();
            ::Config::SetSetupGameType(eGameSetupType::localSingle);
            GameManager::gameData = tutorial;
            UIManager::Goto(eState::scenario);
            ::Settings::SetLastGamePlayed(tutorial->uid);
        },
        UICopy::Row("popup_firstTimePlayer"));
}

// Who turns back at its page finds the list as it was.
void MultiplayerGamesScreen::ForgetTutorial()
{
    // An online type means that the player doesn't come from the tutorial page, and nothing is
    // undone. Otherwise the noted type returns, or onlineHost, the field's first value, if none
    // was noted.
    if (::Config::SetupIsOnline()) return;
    ::Config::SetSetupGameType(_typeBeforeTutorial);
    GameManager::ClearGame(); // that page has set it up
}

void MultiplayerGamesScreen::OfferLocalDiscovery()
{
    constexpr double pause = 0.1;
    OverlayPopup& popup = *UIManager::overlay()->Popup();
    popup.Open(
        OverlayPopup::Type::Attention, true, true,
        [this](OverlayPopup::Response response) {
            const bool isAccepted = response == OverlayPopup::Response::Confirm;
            ::Settings::SetHasSeenLocalDiscoveryMessage(true);
            // Stored for both answers. A yes also sends the settings on and reads the list again,
            // as discovery can bring in more matches.
            Zorv::SetDiscoverGames(isAccepted);
            if (!isAccepted) return;
            Zorv::UpdateUserSettings({}, false);
            OnRoomsChanged();
        },
        UICopy::Row("popup_gameAutoDetectTermsConditions"));
    // Reading the terms is no answer: this handler sets no flag. It closes the popup, opens the
    // page and then returns to CheckOneTimePopups, which asks again as long as the question is
    // open.
    popup.SetLinkCallback(
        [this] {
            UIManager::overlay()->Popup()->Close();
            Delay(*this, pause, [this] {
                WebLink::OpenUrl(::Config::GetTermsOfUseURL(), WebLink::LinkType::ExternalTarvex,
                                 [this](auto) { Delay(*this, pause, [this] { CheckOneTimePopups(); }); });
            });
        },
        0, false);
}
