/*
 * Brings one match to the devices of a room and begins it once enough people have answered. The
 * host packs its match into texts and sends them; each other device rebuilds the match from these,
 * shows it, and reports first that it is there and then that its player is ready. The host notes
 * the answers on its Player objects, and ValidatePlayers reads them after the countdown to start,
 * to start without some, or to cancel. Static flags carry the phase from call to call:
 * StartConfirmationPhase sets them on the host, ConfirmInitialInGamePlayer on the others, and a
 * countdown that comes earlier is dropped.
 */
#include "network/match/MatchStart.h"
#include "core/ZorvErrorCode.h"
#include "core/settings/CachedPrefs.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "core/values/StringUtil.h"
#include "engine/base/Log.h"
#include "engine/scene/Tween.h"
#include "match/MatchHost.h"
#include "match/MatchSettings.h"
#include "match/board/MapManager.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchScreen.h"
#include "match/host/MatchSession.h"
#include "match/state/GameState.h"
#include "network/NetworkScreens.h"
#include "network/match/NetworkUnitsReceivedMessage.h"
#include "network/match/NetworkZorv.h"
#include "network/room/Network.h"
#include "network/room/NetworkCall.h"
#include "network/room/NetworkManager.h"
#include <algorithm>

bool MatchStart::_confirmationHost = false, MatchStart::_confirmationSent = false,
     MatchStart::_confirmationCountdownStarted = false;

namespace {
bool IsHost()
{
    return Network::IsOnlineGame() && NetworkManager::isHost();
}

std::vector<Player*> SeatsOf(const std::string& deviceId)
{
    std::vector<Player*> seats;
    // One device can hold several seats, hence a list. An empty id finds nothing; without that
    // check it would match the seats that have no device.
    std::ranges::copy_if(GameManager::players, std::back_inserter(seats),
                         [&](const Player* player) { return !deviceId.empty() && player->deviceId == deviceId; });
    return seats;
}

// An empty name would mean everybody.
std::vector<std::string> DevicesOf(const std::vector<Player*>& seats)
{
    std::vector<std::string> devices;
    for (const Player* player : seats)
        if (!player->deviceId.empty()) devices.push_back(player->deviceId);
    return devices;
}
} // namespace

void MatchStart::Listen()
{
    NetworkBehaviour& common = Network::Common();
    // The leading number is not read; InitializeGame sends 0 for it. The order of the texts has to
    // stay the same in both places.
    common.Receive(NetworkCall::start, [](int, const std::string& setup, const std::string& players,
                                          const std::string& selection) { OnStart(setup, players, selection); });
    common.Receive("RPC_ConfirmInitialInGamePlayer", [](const std::string& deviceId) {
        if (!IsHost()) return;
        for (Player* player : SeatsOf(deviceId)) player->respondedInitialStart = true;
        if (_confirmationCountdownStarted) // it came late and joins the countdown
            Network::Common().RPC_Others("RPC_StartConfirmationCountdown",
                                         MatchHost::Announcements().ConfirmationCountdown(), deviceId);
    });
    common.Receive("RPC_StartConfirmationCountdown", OnCountdown);
    common.Receive("RPC_ConfirmInGamePlayer", [](const std::string& deviceId) {
        if (!IsHost()) return;
        for (Player* player : SeatsOf(deviceId)) player->respondedOkStart = true;
    });
    common.Receive("RPC_StartGame", OnStartGame);
    common.Receive("RPC_CancelOnlineGame", OnCancel);
    common.Receive("RPC_ShowTurnedIntoAIMessage", OnTurnedIntoAI);
}

// The match reaches all devices

void MatchStart::StartConfirmationPhase()
{
    // The host counts as having confirmed, so OnCountdown accepts its own countdown.
    // _confirmationHost remembers who led the start, and later steps compare it with who is host
    // by then.
    _confirmationHost = _confirmationSent = NetworkManager::isHost();
    _confirmationCountdownStarted = false;
}

void MatchStart::InitializeGame(GameManager::Seats players)
{
    if (!NetworkManager::isConnected()) return Log::Warning("NetZorv: we are not connected to the photon network");
    if (!NetworkManager::isHost() || NetworkManager::players().size() < 2)
        return Log::Warning("NetZorv: We need at least one other player to join our game");
    NetworkManager::SetRoomVisible(false);
    // Binding comes before Setup, which takes the seats over and leaves nothing in players.
    for (const auto& player : players) MatchHost::Relay().BindDevice(*player);
    if (!GameManager::Setup(true, std::move(players))) return;
    GameManager::delayedHighlights = true;
    // Packed only after Setup, as the texts describe the match that it has made.
    const std::string setup = GameState::setup();
    Network::Common().RPC_Others(NetworkCall::start, 0, setup, GameState::players(), GameState::selection());
    NetworkBehaviour::RaisePathEvent(NetworkBehaviour::EventID::Setup, {setup});
    // The line can break during the fade, so the lambda asks again before it shows anything.
    NetworkScreens::Get().FadeToMatch(
        [] { Network::IsOnlineGame() ? NetworkScreens::Get().ShowMatch() : LeaveWithoutLine(); });
}

void MatchStart::OnStart(const std::string& setup, const std::string& players, const std::string& selection)
{
    if (!Network::IsOnlineGame()) return;
    NetworkUnitsReceivedMessage::cached.reset(); // heard on the way back into a former match
    // The texts are captured by value, since the references may be gone by the time the fade calls
    // back.
    NetworkScreens::Get().FadeToMatch([=] {
        if (!Network::IsOnlineGame()) return;
        try {
            TakeStart(setup, players, selection);
        } catch (const std::exception& failure) {
            Log::Error(failure.what());
            CancelGame(AUTOMATCH_PLAYER_NOT_IN_GAME);
        }
    });
}

void MatchStart::TakeStart(const std::string& setup, const std::string& players, const std::string& selection)
{
    // The players text is read twice: here, to get the seats that SetupBasics takes over and to
    // see whether this device has one, and again after SetupBasics, on the match as it then
    // stands.
    GameState::SetSetup(setup);
    GameState::SetPlayers(players);
    if (SeatsOf(Settings::deviceID()).empty() || !MapManager::Map()) return CancelGame(AUTOMATCH_PLAYER_NOT_IN_GAME);
    GameManager::SetupBasics(MapManager::Map()->Territories(), GameManager::TakeSeats());
    GameManager::delayedHighlights = true;
    GameState::SetSelection(selection);
    GameState::SetPlayers(players);
    NetworkScreens::Get().ShowMatch();
    // The exchange empties the cache before Open runs, so the news is told once, and only after
    // the match is shown.
    if (auto message = std::exchange(NetworkUnitsReceivedMessage::cached, {})) message->Open();
}

// Everybody confirms

void MatchStart::ConfirmInitialInGamePlayer()
{
    if (!Network::IsOnlineGame()) return;
    // Set before the call goes out, so that the countdown it may bring back is accepted.
    _confirmationSent = true;
    // If this device becomes the host later on, the cleared _confirmationHost makes
    // StartConfirmationCountdown and ValidatePlayers cancel the match.
    _confirmationHost = _confirmationCountdownStarted = false; // as the last match was left
    Network::Common().RPC_Host("RPC_ConfirmInitialInGamePlayer", Settings::deviceID());
}

void MatchStart::StartConfirmationCountdown(int seconds)
{
    if (!IsHost()) return;
    if (!_confirmationHost) return CancelOnlineGame(HOST_CHANGED_DURING_STARTUP);
    // The empty id addresses everybody. The host receives the call as well and starts its own
    // countdown in OnCountdown, which also sets the flag that lets latecomers join.
    Network::Common().RPC_All("RPC_StartConfirmationCountdown", seconds, "");
}

void MatchStart::OnCountdown(int seconds, const std::string& deviceId)
{
    // A second countdown never restarts one that has begun. A device that hasn't confirmed yet
    // loses nothing: the host answers its confirmation with a countdown of its own.
    if (!Network::IsOnlineGame() || !_confirmationSent || _confirmationCountdownStarted) return;
    if (!deviceId.empty() && deviceId != Settings::deviceID()) return;
    _confirmationCountdownStarted = true;
    if (MatchHost::Announcements().IsWaitingForPlayers())
        MatchHost::Announcements().StartGetReadyCountdown(std::max(1, seconds - 1));
}

void MatchStart::ConfirmInGamePlayer()
{
    if (Network::IsOnlineGame()) Network::Common().RPC_Host("RPC_ConfirmInGamePlayer", Settings::deviceID());
}

void MatchStart::EndConfirmationPhase()
{
    constexpr double lastAnswers = 3; // seconds until they have come
    // A countdown that arrives from now on is dropped. _confirmationHost stays as it is, because
    // ValidatePlayers still needs it after the delay.
    _confirmationSent = _confirmationCountdownStarted = false;
    if (IsHost()) Delay(lastAnswers, ValidatePlayers);
}

// The host decides

void MatchStart::ValidatePlayers()
{
    if (!IsHost()) return;
    if (!_confirmationHost) return CancelOnlineGame(HOST_CHANGED_DURING_STARTUP);
    for (Player* player : GameManager::players) // who has gone since then can't come back
        player->respondedOkStart = player->respondedOkStart && player->isOnline();
    if (ArePlayersConfirmed()) return StartOnlineGame({});
    std::vector<Player*> missing;
    std::ranges::copy_if(GameManager::players, std::back_inserter(missing),
                         [](const Player* player) { return !player->isAi() && !player->respondedOkStart; });
    const auto confirmed = std::ranges::count(GameManager::players, true, &Player::respondedOkStart);
    // Between everybody and this minimum the match begins without the missing ones; below it, it
    // is cancelled for all. With four people and three answers it begins if the minimum for four
    // is three or less.
    if (confirmed < Config::GetMininumHumanCount(GameManager::HumanPlayerCount()))
        return CancelOnlineGame(NOT_ENOGUH_HUMAN_PLAYERS);
    StartOnlineGame(missing);
}

bool MatchStart::ArePlayersConfirmed()
{
    const auto confirmed = std::ranges::count(GameManager::players, true, &Player::respondedOkStart);
    // One person alone is never enough: 2 of 2 is true, 2 of 3 and 1 of 1 are false.
    return confirmed > 1 && confirmed >= GameManager::HumanPlayerCount();
}

void MatchStart::StartOnlineGame(const std::vector<Player*>& inactivePlayers)
{
    constexpr double secondTry = 3;
    if (!IsHost()) return;
    const bool isOwnMissing =
        std::ranges::find(inactivePlayers, Settings::deviceID(), &Player::deviceId) != inactivePlayers.end();
    if (isOwnMissing)
        CancelOnlineGame(HOST_CHANGED_DURING_STARTUP);
    else if (Network::IsGame())
        MatchHost::Session().Start(true, inactivePlayers);
    // The device named here leaves the match, while the others give its seats to AI players;
    // OnCancel tells the two cases apart by the id.
    for (const std::string& device : DevicesOf(inactivePlayers))
        Network::Common().RPC_All("RPC_CancelOnlineGame", device, FAILED_TO_READY);
    if (isOwnMissing) return;
    MatchSettings::StoreLastOnlineGame();
    SendStartGame();
    // The second round is for devices that missed the first. Where the game has started already,
    // OnStartGame ignores it.
    Delay(secondTry, SendStartGame);
}

// This device begins last: with its first turn come texts that the opening mustn't overwrite.
void MatchStart::SendStartGame()
{
    if (!IsHost()) return;
    const std::string players = GameState::players(), selection = GameState::selection();
    // Else nobody could come back before the first move.
    NetworkBehaviour::RaisePathEvent(NetworkBehaviour::EventID::RefreshPlayers, {players, selection});
    std::vector<Player*> ready;
    std::ranges::copy_if(GameManager::players, std::back_inserter(ready), &Player::respondedOkStart);
    std::vector<std::string> devices = DevicesOf(ready);
    // Moves this device's id to the end and keeps the order of the rest: with A as its own, A B C
    // becomes B C A.
    std::ranges::stable_partition(devices, [](const std::string& device) { return device != Settings::deviceID(); });
    for (const std::string& device : devices) Network::Common().RPC_All("RPC_StartGame", device, players, selection);
}

void MatchStart::OnStartGame(const std::string& deviceId, const std::string& players, const std::string& selection)
{
    if (deviceId != Settings::deviceID() || !Network::IsGame() || MatchHost::Announcements().GameStarted()) return;
    MatchSettings::StoreLastOnlineGame();
    CachedPrefs::Save(); // a game that is killed now finds back
    // The host's match is the source of these texts, so it doesn't read them back. The setup is
    // left empty, as the devices got it with the start.
    if (!NetworkManager::isHost()) GameState::SetAll({}, players, selection);
    MatchHost::Session().isStarted = true;
    MatchHost::Session().isEnded = false;
    GameManager::Start();
    MatchHost::Announcements().ReadyForGame();
}

void MatchStart::CancelOnlineGame(int errorCode)
{
    if (IsHost()) Network::Common().RPC_All("RPC_CancelOnlineGame", "", errorCode);
}

void MatchStart::OnCancel(const std::string& deviceId, int errorCode)
{
    if (!GameManager::game() || GameManager::players.empty()) return;
    if (deviceId.empty() || deviceId == Settings::deviceID()) return CancelGame(errorCode);
    const std::vector<Player*> seats = SeatsOf(deviceId);
    for (Player* player : seats) {
        // BindDevice compares device and account, so a member who shows another account number no
        // longer gets this seat, although its deviceId stays.
        player->userId = 0;
        player->SetupAI(GameManager::game()->GetAutomatedBotType(), GameManager::botDifficulty, AI::Persona::none);
        if (NetworkManager::isHost() && player == GameManager::players.front())
            GameManager::game()->SetPlayer(player, false);
    }
    MatchHost::Screen().Refresh();
    // Each device changes the seats by itself; the host's state then brings them all to the same
    // match. Without a seat for that device there is nothing to tell.
    if (!seats.empty() && NetworkManager::isHost()) NetworkZorv::SendState();
}

void MatchStart::CancelGame(int errorCode)
{
    // Leaving comes first, so the error is handled when the list of matches is already up.
    LeaveForGames();
    MatchHost::Session().HandleError(errorCode, false);
}

void MatchStart::LeaveForGames()
{
    GameManager::ClearGameState();
    Settings::SetGameInProgress(false);
    // The room and the session are given up while the match still exists; ClearGame follows after
    // them.
    NetworkManager::Leave(true, true);
    MatchHost::Session().Forget(); // without a line nobody was told
    GameManager::ClearGame();
    NetworkScreens::Get().ShowGames();
}

void MatchStart::LeaveWithoutLine()
{
    LeaveForGames();
    NetworkScreens::Get().TellLineBroke();
}

void MatchStart::ShowTurnedIntoAIMessage(std::span<const std::string> names)
{
    std::string joined;
    // Joined as "A,B", which OnTurnedIntoAI splits at the same comma.
    for (const std::string& name : names) joined += (joined.empty() ? "" : ",") + name;
    Network::Common().RPC_All("RPC_ShowTurnedIntoAIMessage", joined);
}

void MatchStart::OnTurnedIntoAI(const std::string& text)
{
    const auto parts = StringUtil::SplitAt(text, ",");
    const std::vector<std::string> names(parts.begin(), parts.end());
    // Three or more names are not shown, nor is a list that holds this device's own name.
    if (names.size() > 2 || std::ranges::find(names, Settings::name()) != names.end()) return;
    NetworkScreens::Get().TellTurnedIntoAI(names);
}
