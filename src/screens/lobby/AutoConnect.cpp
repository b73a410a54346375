/*
 * Brings the device step by step to the lobby and into the room that the shown screen is after.
 * The Setup methods store a target under a screen, and Check starts the one routine, which calls
 * Look until it returns false. A look judges the network state and takes the next step: connect,
 * leave the present room, or search the list in FindRoom. Targets, start time and misses are
 * shared by the whole file, so there is one search at a time.
 */
#include "screens/lobby/AutoConnect.h"
#include "core/settings/Config.h"
#include "engine/base/Clock.h"
#include "engine/scene/Loop.h"
#include "match/MatchHost.h"
#include "match/host/MatchSession.h"
#include "network/room/NetworkEvents.h"
#include "network/room/NetworkManager.h"
#include "screens/lobby/MultiplayerScreen.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <map>

Event<> AutoConnect::OnTimedOut;

namespace {
using eEntry = NetworkManager::eEntry;
using eHostType = NetworkManager::eHostType;
using Target = MultiplayerAutoConnectInfo;

std::map<BaseScreen::eState, Target> targets;
double timeStartCheck = 0;
int misses = 0; // looks into the list without finding the room
RoutineHandle looking;

bool IsShown(BaseScreen::eState state)
{
    return UIManager::current && UIManager::current->State() == state;
}

void ShowError(const DTranslation* text)
{
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, text);
}

// With an unknown filter the whole list is searched, otherwise either the rooms of friends or
// those of others.
std::vector<RelayListing> RoomsFor(const Target& target)
{
    using enum Target::FriendFilterType;
    if (target.FriendFilter() == Unknown) return NetworkManager::GetRooms();
    return NetworkManager::GetRooms(target.FriendFilter() == Yes ? eHostType::friends : eHostType::others);
}
} // namespace

void AutoConnect::Listen()
{
    // The statics bind these handlers once, even if Listen is called again. Clearing a screen
    // drops its target and stops the search.
    static const EventToken cleared = BaseScreen::NotifyAutoConnectCleared.Add([](BaseScreen& screen) {
        targets.erase(screen.State());
        looking.Stop();
    });
    // Serves both events, since connecting and leaving a room can each end in the lobby; the
    // screen is told only if that is so.
    const auto joined = [] {
        if (UIManager::current && NetworkManager::isLobby()) UIManager::current->OnJoinedLobby();
    };
    static const EventToken connected = NetworkEvents::OnConnected.Add(joined),
                            left = NetworkEvents::OnRoomLeft.Add(joined);
    // The list of matches and a match that is played look by themselves for the way back.
    static const EventToken broken = NetworkEvents::OnConnectionFailed.Add([] {
        using enum BaseScreen::eState;
        constexpr eState screens[] = {mapSelect, mapSettings, multiplayerAutomatch};
        if (Config::SetupIsOnline() && std::ranges::any_of(screens, IsShown)) Check();
    });
}

void AutoConnect::Setup(eState screen, const std::string& gameID, bool isFriendInvite, bool isRejoining)
{
    // Clears first, so that no share key or Steam lobby of an earlier request is left beside the
    // new ID.
    targets[screen].Clear();
    targets[screen].SetGameID(gameID, isFriendInvite, isRejoining);
    Check();
}

void AutoConnect::SetupByShareKey(eState screen, const std::string& shareKey)
{
    targets[screen].Clear();
    targets[screen].SetShareKey(shareKey);
    Check();
}

void AutoConnect::SetupBySteamLobbyID(eState screen, uint64_t steamLobbyID)
{
    targets[screen].Clear();
    targets[screen].SetSteamLobbyID(steamLobbyID);
    Check();
}

bool AutoConnect::IsOnTheWay()
{
    return targets[eState::multiplayerGames].Enabled() || NetworkManager::Entry() != eEntry::none;
}

// A search under way keeps its start time and its misses. It still picks up a new target, because
// Look reads the map afresh.
void AutoConnect::Check()
{
    if (looking.IsRunning()) return;
    timeStartCheck = Clock::Unscaled();
    misses = 0;
    looking.Start(Loop::Host(), Update());
}

Routine AutoConnect::Update()
{
    constexpr double pause = 0.25;
    while (Look()) co_await Wait::RealSeconds(pause);
}

bool AutoConnect::Look()
{
    using enum BaseScreen::eState;
    constexpr eState screens[] = {game,      multiplayerGames,     settingsPlayers,
                                  mapSelect, multiplayerAutomatch, mapSettings};
    // The player has gone to a screen that needs no connection, so the spinner is closed and the
    // search ends.
    if (std::ranges::none_of(screens, IsShown)) return Exit(false), false;
    // A copy, because FindRoom may erase the entry in the map. A screen without an entry gets a
    // default target here.
    const Target target = targets[UIManager::current->State()];
    if (!NetworkManager::isOnline()) return ShowSpinner(target);
    if (!NetworkManager::isConnected()) {
        if (!ShowSpinner(target)) return false;
        NetworkManager::Connect();
        return true;
    }
    if (NetworkManager::Entry() != eEntry::none) return false; // it is where it wants to be, or on its way
    if (!NetworkManager::isLobby()) {
        // Connected, but neither in the lobby nor in a room: wait for the next look.
        if (!NetworkManager::isJoined()) return true;
        if (!ShowSpinner(target)) return false;
        // The list is searched from the lobby, so a room still joined has to be left first.
        NetworkManager::Leave(false, MatchHost::Session().isJoined);
        return true;
    }
    // Without a target the lobby itself was the aim, and it is reached.
    if (!target.Enabled()) return Exit(false), false;
    return FindRoom(target);
}

// Goes on looking just while the room is missing from the list. A match being rejoined by its ID
// is entered without waiting for the list, and a listed room that can't be joined ends the search
// with a message.
bool AutoConnect::FindRoom(const Target& target)
{
    constexpr int enough = 6; // the list comes after the greeting, and a new room with the next change
    const std::vector<RelayListing> rooms = RoomsFor(target);
    auto found = std::ranges::find_if(rooms, [&](const RelayListing& room) { return target.IsMatch(&room); });
    const bool isListed = found != rooms.end();
    const auto giveUp = [](const DTranslation* reason) { // once: not at each change of the list
        targets.erase(UIManager::current->State());
        ShowError(reason);
    };
    if (isListed && !NetworkManager::CanJoin(&*found)) {
        const DTranslation* reason = NetworkManager::GetCanJoinMessage(&*found);
        // There may be no reason given, so a general text stands in.
        giveUp(reason ? reason : UICopy::Row("ui_game_mapNotOwnedError"));
    } else if (isListed || (target.IsRejoining() && !target.GameID().empty())) {
        if (!ShowSpinner(target)) return false;
        if (isListed)
            UIManager::multiplayerGames<MultiplayerScreen>()->JoinGame(target.IsFriend(), found->name);
        else // a match that is being played stands in no list
            NetworkManager::Join(true, Config::SetupIsFriends() ? eHostType::friends : eHostType::others,
                                 target.GameID(), false);
        // The spinner stays, as the join is still under way.
        Exit(true);
        // False here means done, not failed: Update has nothing more to do.
        return false;
    } else if (++misses < enough) {
        // Five misses lead to another look and the sixth gives up, about 1.25 seconds after the
        // first at four looks a second.
        return ShowSpinner(target);
    } else {
        giveUp(UICopy::Row("popup_gameJoinInviteGameNotExisting"));
    }
    Exit(false);
    return false;
}

// Outside the game screen this sets a text and returns true, so the time limit holds for a running
// match alone.
bool AutoConnect::ShowSpinner(const Target& target)
{
    OverlaySpinner& spinner = *UIManager::overlay()->Spinner();
    if (!IsShown(eState::game)) {
        spinner.Open(false, false,
                     UICopy::Row(!target.Enabled() ? "ui_spinner_multiplayer_connecting"
                                 : target.IsFriend() && !target.IsRejoining()
                                     ? "ui_spinner_multiplayer_joiningInvitation"
                                     : "ui_spinner_multiplayer_reconnecting"));
        return true;
    }
    constexpr double start = 0.5;
    constexpr int most = Config::multiplayerReconnectAttempts;
    const double passed = Clock::Unscaled() - timeStartCheck - start;
    // The attempt is worked out from the time, not counted. In the first half second passed is
    // negative, which gives 0 and is raised to 1; one interval later it is 2. When it reaches
    // `most`, after most - 1 intervals and that half second, the search ends.
    const int attempt = std::clamp(int(std::floor(passed / Config::multiplayerReconnectTimeInterval)) + 1, 1, most);
    spinner.Open(false, false, UICopy::Row("popup_gameDroppedOutReconnectingSpinner"),
                 {std::to_string(attempt), std::to_string(most)});
    if (attempt < most) return true;
    OnTimedOut.Raise();
    Exit(false);
    return false;
}

void AutoConnect::Exit(bool keepsSpinner)
{
    if (!keepsSpinner && UIManager::overlay() && UIManager::overlay()->Spinner()->IsOpen())
        UIManager::overlay()->Spinner()->Close();
}
