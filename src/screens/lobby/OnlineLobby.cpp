/*
 * Keeps the seats of an online lobby in step between the devices, from entering the room to the
 * start of the match. The host seats and frees players and sends the whole lobby as text; guests
 * take it over, and the host takes a guest's colour from theirs. Joins, departures, changed
 * properties and seat messages all meet in OnUpdatePlayers. A guest who gets no seats waits under
 * a countdown. Leaving and starting both close the room first, which the other devices read as a
 * sign.
 */
#include "screens/lobby/OnlineLobby.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "engine/base/Clock.h"
#include "engine/base/Contain.h"
#include "engine/scene/Loop.h"
#include "engine/text/Literal.h"
#include "match/MatchHost.h"
#include "match/host/MatchSession.h"
#include "match/state/GameState.h"
#include "network/match/MatchStart.h"
#include "network/room/Network.h"
#include "network/room/NetworkEvents.h"
#include "network/room/PhotonPlayerExtentions.h"
#include "network/room/RoomInfoExtentions.h"
#include "platform/presence/SteamLobbies.h"
#include "screens/setup/PlayerSelectScreen.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <cmath>

using eState = BaseScreen::eState;

void OnlineLobby::Listen()
{
    // Who has changed doesn't matter, as OnUpdatePlayers goes through all players again.
    const auto updateFor = [this](const RelayMember&) { OnUpdatePlayers(); };
    NetworkEvents::OnRoomJoined.Add(_screen, [this] {
        if (Config::SetupIsJoin()) _screen.OnUpdateMapSettings();
        OnUpdatePlayers();
    });
    // Seats that were kept for later belong to the room just left and must not turn up in the next
    // one.
    NetworkEvents::OnRoomLeft.Add(_screen, [this] { _early.clear(); });
    NetworkEvents::OnPlayerEntered.Add(_screen, updateFor);
    NetworkEvents::OnPlayerLeft.Add(_screen, updateFor);
    NetworkEvents::OnPlayerPropertiesChanged.Add(_screen, updateFor);
    NetworkEvents::OnRoomPropertiesChanged.Add(_screen, [this](const Json& changes) {
        if (changes.Find(RoomInfoExtentions::SHARE_KEY)) _screen.ShowShareKey();
    });
    Network::Common().Receive("RPC_Lobby_Update",
                              [this](const std::string& text) { TakeSeats(Network::Caller(), text); });
    Network::Common().Receive("RPC_Lobby_Kick", OnKick);
}

// Zero means that there is no lobby of one's own: another screen is shown, the match isn't one
// among friends, or somebody else is the host.
int OnlineLobby::CountFriends()
{
    const bool isSeating = UIManager::current && UIManager::current->State() == eState::settingsPlayers;
    return isSeating && Config::SetupIsFriends() && NetworkManager::isHost() ? int(NetworkManager::players().size())
                                                                             : 0;
}

void OnlineLobby::Enter()
{
    // A start routine may still be waiting from before. Stopped halfway, it no longer resets the
    // flag itself, so that is done here; otherwise OnUpdatePlayers would stay blocked.
    _start.Stop();
    _isStarting = false;
    if (!Config::SetupIsOnline()) return;
    constexpr double longestPause = 180;
    NetworkManager::SetBackgroundTimeout(longestPause);
    // The host may have sent the seats before this screen was shown. TakeSeats kept them, and they
    // are applied now instead of waiting for the next message.
    if (NetworkManager::isJoined() && !_early.empty())
        Contain("Seats", nullptr, [this] { GameState::SetLobby(_early); });
    _early.clear();
    if (NetworkManager::isConnected() && !NetworkManager::isJoined())
        UIManager::overlay()->Spinner()->Open(false, false, UICopy::Row("ui_spinner_multiplayer_joiningLobby"));
}

void OnlineLobby::Exit()
{
    // Killed first, for two reasons: the leave must not happen after the player has gone on, and
    // WaitForHost_Stop leaves the spinner open as long as it is pending.
    delayedLeaveTween.Kill();
    WaitForHost_Stop();
    SteamLobbies::Leave();
}

// What the devices tell each other

void OnlineLobby::Lobby_Update() const
{
    // The complete lobby goes out and not just the change, so a guest who missed an earlier
    // message is up to date again with this one.
    if (_screen.IsCurrentState()) Network::Common().RPC_Others("RPC_Lobby_Update", GameState::lobby());
}

void OnlineLobby::Lobby_Kick(const std::string& device)
{
    // Goes to all the others; each compares the device with its own in OnKick and ignores what
    // isn't meant for it.
    Network::Common().RPC_Others("RPC_Lobby_Kick", device);
}

// The seats are the host's word; of others only their own colour counts.
void OnlineLobby::TakeSeats(const RelayCall& sender, const std::string& lobbyText)
{
    if (!_screen.IsCurrentState()) {
        // A later message replaces the earlier one, as each holds the whole lobby.
        if (sender.byHost) _early = lobbyText;
        return;
    }
    if (NetworkManager::isHost())
        _screen.Seats().TakeColorOf(sender, lobbyText);
    else if (sender.byHost)
        GameState::SetLobby(lobbyText);
    else
        return;
    // On the host this leads on to SeatNewcomers and its Lobby_Update, so a colour from one guest
    // reaches the others too. A guest skips that step, and the messages don't go round in circles.
    OnUpdatePlayers();
}

// A host who leaves closes the room first, and then sends all others away.
void OnlineLobby::OnKick(const std::string& device)
{
    if (device != NetworkManager::player().device) return;
    const RelayRoom* room = NetworkManager::room();
    const bool isClosed = room && !room->isOpen;
    const RelayMember* host = NetworkManager::host();
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error,
                                        UICopy::Row(isClosed ? "popup_gameLobbyHostMissing" : "popup_gameKicked"),
                                        {Literal(host ? PhotonPlayerExtentions::GetName(*host) : "")});
    // Comes last, because the text above still needs the room and its host.
    NetworkManager::Leave(false, true);
}

// The room

void OnlineLobby::UpdateRoom() const
{
    const auto& seats = *_screen.Seats().Slots();
    // Seats for online players set the size of the room. With three of them among five seats, the
    // room takes three players. Once three are in, it is hidden from the lists, and it shows again
    // when one leaves.
    const auto places =
        std::ranges::count(seats, PlayerSelectInfo::eType::OnlineHuman, [](const auto& seat) { return seat->type; });
    NetworkManager::SetRoomMaxPlayers(int(places));
    // A closed room is left as it is, as its match is starting or its host is leaving.
    if (NetworkManager::room()->isOpen) NetworkManager::SetRoomVisible(int(NetworkManager::players().size()) != places);
    NetworkManager::SetRoomMinMaxPlayers(_screen.Seats().CountValidPlayers(), int(seats.size()));
}

void OnlineLobby::OnUpdatePlayers()
{
    if (NetworkManager::isHost()) RemoveSurplus();
    // While a match starts or runs, the seats must stay as they were handed over, even if players
    // drop out. SetupOnlineGameInternal calls again once the start is through.
    if (!_screen.IsCurrentState() || GameManager::game() || _isStarting) return;
    if (NetworkManager::isJoined()) {
        // Any seats at all show that the host's word has arrived, and a host has nobody to wait
        // for.
        if (_screen.Seats().Count() > 0 || NetworkManager::isHost())
            WaitForHost_Stop();
        else
            WaitForHost_Start();
    }
    _screen.ShowShareKey();
    // Before the screen is drawn, so that it shows newcomers in their seats.
    if (NetworkManager::isHost()) SeatNewcomers();
    _screen.UpdatePlayers();
}

// Who has no seat in a room that is too full leaves it.
void OnlineLobby::RemoveSurplus()
{
    const RelayRoom& room = *NetworkManager::room();
    // With room for three and four members, whoever has no seat is sent away, the host excepted.
    // With three members nobody is, seated or not.
    if (!_screen.IsCurrentState() || room.maxPlayers >= int(room.members.size())) return;
    for (const RelayMember& member : room.members)
        if (member.number != room.host && !_screen.Seats().Has(member)) Lobby_Kick(member.device);
}

void OnlineLobby::SeatNewcomers()
{
    SeatList& seats = _screen.Seats();
    // Frees the seats of those who have left before the newcomers are seated, so that these can
    // take them.
    seats.FreeSeatsWithout(NetworkManager::players());
    bool hasNew = false;
    // The |= matters: Seat must run for each member, while a || would skip the rest after the
    // first newcomer.
    for (const RelayMember& member : NetworkManager::players()) hasNew |= seats.Seat(member);
    // Signals once the last awaited player is seated, and not for each arrival.
    if (hasNew && !seats.IsWaitingForHuman()) ::Settings::Vibrate();
    // Sent without regard to hasNew, since a freed seat or a changed colour has to get round as
    // well.
    Lobby_Update();
}

// Back

void OnlineLobby::OnBackButtonPressed()
{
    constexpr double pause = 3;
    OverlaySpinner& spinner = *UIManager::overlay()->Spinner();
    const bool isGuest = Config::SetupIsOnline() && NetworkManager::isConnected() && !NetworkManager::isHost();
    // Hosts, local players and those who have lost the connection leave at once. The pause below
    // is for guests.
    if (!isGuest) return LeaveGame();
    const RelayRoom* room = NetworkManager::room();
    if (room && !room->isOpen) { // the host starts the match
        if (!spinner.IsOpen()) spinner.Open(true, true, UICopy::Row("spinner_awaitingHostInstructions"));
        return;
    }
    spinner.Open(true, true, UICopy::Row("ui_lobby_leavingJoinedGame"));
    // Pressing again starts the three seconds anew and doesn't add a second leave.
    delayedLeaveTween.Kill();
    delayedLeaveTween = Delay(_screen, pause, [this] { LeaveGame(); });
}

void OnlineLobby::LeaveGame()
{
    // Whoever joined goes back to the list of matches; a host or a local player goes back to the
    // map settings.
    UIManager::Goto(Config::SetupIsOnline() && Config::SetupIsJoin() ? eState::multiplayerGames : eState::mapSettings,
                    false);
    if (!Config::SetupIsOnline()) return MatchHost::Session().Leave();
    Settings::ClearLastOnlineGame();
    // Closed before the kicks go out, because OnKick tells by the closed room that the host has
    // left and not that the player was thrown out. The room is left last, as the kicks are sent
    // through it.
    NetworkManager::CloseRoom();
    for (const RelayMember& member : NetworkManager::players())
        if (NetworkManager::isHost() && member.number != NetworkManager::room()->me) Lobby_Kick(member.device);
    NetworkManager::Leave(true, true);
}

// A guest who hasn't been told the seats

void OnlineLobby::WaitForHost_Start()
{
    // Called at each update of the players, so a countdown that is running must not begin again.
    if (_waitingForHost.IsRunning()) return;
    timeWaitForHost = Clock::Real();
    waitForHostShownInfoPopup = false;
    _waitingForHost.Start(_screen, IWaitForHostCheck());
}

void OnlineLobby::WaitForHost_Stop()
{
    _waitingForHost.Stop();
    // A guest who is about to leave is looking at the spinner for that, which has to stay.
    if (!delayedLeaveTween.IsActive()) UIManager::overlay()->Spinner()->Close();
}

Routine OnlineLobby::IWaitForHostCheck()
{
    // The first check comes after a second, so a host who answers quickly spares the guest both
    // spinner and popup.
    do co_await Wait::RealSeconds(1);
    while (CheckHost());
}

bool OnlineLobby::CheckHost()
{
    if (!_screen.IsCurrentState()) return false;
    // If the limit were 30 seconds and 12.4 had passed, 17.6 would be left and the spinner would
    // say 18.
    const double left = Config::lobbyWaitingForHostBeforeClose - (Clock::Real() - timeWaitForHost);
    const RelayRoom* room = NetworkManager::room();
    UIManager::overlay()->Spinner()->Open(false, false, UICopy::Row("Ui_settingsPlayers_waitingForHost"),
                                          {std::to_string(std::max(0, int(std::nearbyint(left))))});
    if (left >= 1) {
        // The exchange lets the advice appear once per wait; WaitForHost_Start resets the flag.
        if (!std::exchange(waitForHostShownInfoPopup, true))
            UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Info,
                                                UICopy::Row("Ui_settingsPlayers_hostNotRespondingAdvise"),
                                                {room ? Literal(RoomInfoExtentions::GetUsername(*room, true)) : ""});
    } else if (!NetworkManager::isHost()) {
        // The time is up, and the guest asks for the host's role. The checks go on, and one that
        // finds this device as host ends in LeaveGame, which then closes the room for the others
        // as well.
        if (room) NetworkManager::SetHost(NetworkManager::player());
    } else {
        LeaveGame();
        return false;
    }
    return true;
}

// The start

void OnlineLobby::SetupOnlineGame(GameManager::Seats players)
{
    const auto isThere = [](const auto& player) { return NetworkManager::GetPlayer(player->deviceId); };
    MatchStart::StartConfirmationPhase();
    // Counts the seats whose device is in the room at this moment, so computer players and those
    // who have just left don't help to reach two.
    if (std::ranges::count_if(players, isThere) < 2)
        return UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Attention, true, false, {},
                                                   UICopy::Row("popup_gameNotEnoughHumanPlayers"));
    // Runs on the loop's host and not on the screen, as the waiting check does. The seats are
    // moved in and taken by value, because the routine goes on after this call has returned.
    _start.Start(Loop::Host(), SetupOnlineGameInternal(*this, std::move(players)));
}

// Nobody comes in while the others are shown the match. Who was there finds back later, though no list tells the way.
Routine OnlineLobby::SetupOnlineGameInternal(OnlineLobby& lobby, GameManager::Seats players)
{
    constexpr double others = 2, entry = 5;
    // Set before the first wait, so that departures during the start no longer move the seats.
    lobby._isStarting = true;
    NetworkManager::CloseRoom();
    UIManager::current->SetBackButtonVisibility(false);
    UIManager::current->SetNextButtonVisibility(false);
    UIManager::overlay()->Spinner()->Open(true, true, UICopy::Row("ui_spinner_lobby_hostPreparingGame"));
    // Gives the others two seconds to learn of the closed room before the match is set up.
    co_await Wait::RealSeconds(others);
    MatchStart::InitializeGame(std::move(players));
    co_await Wait::RealSeconds(entry);
    NetworkManager::SetRoomOpen(true);
    // Has to be reset before the next call, which would otherwise return at once. If the match is
    // running by then, GameManager::game() makes it return instead.
    lobby._isStarting = false;
    lobby.OnUpdatePlayers(); // the others have left meanwhile: back to the seats
}
