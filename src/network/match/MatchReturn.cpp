#include "network/match/MatchReturn.h"
#include "core/settings/Settings.h"
#include "engine/base/Contain.h"
#include "engine/base/Log.h"
#include "engine/scene/Tween.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchAccount.h"
#include "match/host/MatchBattleLog.h"
#include "match/host/MatchMapFeedback.h"
#include "match/host/MatchPopups.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchScreen.h"
#include "match/host/MatchSession.h"
#include "match/host/MatchTroopTray.h"
#include "match/state/GameState.h"
#include "network/NetworkScreens.h"
#include "network/match/MatchActivity.h"
#include "network/match/MatchEnd.h"
#include "network/match/MatchQuit.h"
#include "network/match/NetworkZorv.h"
#include "network/room/Network.h"
#include "network/room/NetworkEvents.h"
#include "network/room/NetworkManager.h"
#include "network/room/PhotonPlayerExtentions.h"
#include <algorithm>
#include <set>

static constexpr double beforePause = 1; // seconds until who comes back shows the match
static constexpr double longestAnswer = 20;

static int returns = 0;              // of this device, to any match
static bool awaitsNewest = false;    // it has the match from the record, but no host has told the newest moves yet
static std::set<std::string> asking; // devices that want to know how the match stands, before this one does

// Of the device and its account: who else names the device has no seat.
static Player* FindSeat(const std::string& deviceId, int64_t userId)
{
    for (Player* player : GameManager::players)
        if (!deviceId.empty() && player->deviceId == deviceId && player->userId == userId) return player;
    return nullptr;
}

static void AskHost()
{
    Network::Common().RPC_Host("RPC_RequestGameState", Settings::deviceID());
}

static void TellState(const std::string& deviceId)
{
    Network::Common().RPC_Others("RPC_GetGameState", deviceId, GameState::players(), GameState::selection());
}

static void TakeSeat(Player* seat)
{
    if (!seat) return;
    MatchHost::Relay().BindDevice(*seat);
    NetworkGame::ShowUp(*seat);
}

void MatchReturn::Listen()
{
    NetworkBehaviour& common = Network::Common();
    common.Receive("RPC_ReConnect", [](const std::string&) { OnReConnect(); });
    common.Receive("RPC_RequestGameState", [](const std::string& deviceId) {
        if (!Network::IsOnlineGame()) return;
        if (Network::IsBehind()) return void(asking.insert(deviceId));
        TellState(deviceId);
    });
    common.Receive("RPC_GetGameState",
                   [](const std::string& deviceId, const std::string& players, const std::string& selection) {
                       if (!Network::IsOnlineGame() || deviceId != Settings::deviceID()) return;
                       awaitsNewest = false;
                       NetworkZorv::TakeState(players, selection, GameState::Company::Read);
                       CatchUp();
                   });
    static const EventToken joined = NetworkEvents::OnRoomJoined.Add([] {
        if (NetworkManager::Entry() != NetworkManager::eEntry::returning) MatchEnd::Forget();
        ++returns;
        awaitsNewest = false;
        asking.clear();
    });
    static const EventToken changed = NetworkEvents::OnHostChanged.Add([](const RelayMember&) {
        if (awaitsNewest) AskForNewest();
    });
}

void MatchReturn::Reconnect()
{
    PhotonPlayerExtentions::SetPhotonData();
    NetworkScreens::Get().TellReturning();
    if (NetworkManager::isHost() && NetworkManager::players().size() == 1)
        ReconnectHost();
    else
        Network::Common().RPC_Others("RPC_ReConnect", Settings::deviceID());
    try {
        ReconnectPlayer(GameManager::gameStateSetup, GameManager::gameStatePlayers, GameManager::gameStateSelection);
    } catch (const std::exception& failure) {
        Log::Error(failure.what());
        NetworkManager::Disconnect();
        MatchHost::Session().Forget();
        NetworkScreens::Get().ShowHomeInstead();
    }
}

void MatchReturn::ReconnectHost()
{
    TakeSeat(FindSeat(Settings::deviceID(), MatchHost::Account().UserID()));
    Delay(beforePause, AnnouncePause);
}

void MatchReturn::ReconnectPlayer(const std::string& setup, const std::string& players, const std::string& selection)
{
    if (setup.empty() || players.empty() || selection.empty())
        throw GameStateError("[ReconnectPlayer] Error trying to reconnect player because game state is null");
    // What this device did alone doesn't count, nor what it is still asked about that.
    Network::SetIsBehind(true); // also when the host's answer to a former question was quicker
    MatchHost::TroopTray().ForceClose();
    NetworkZorv::TakeMatch(setup, players, selection);
    if (!GameManager::game()) throw GameStateError("There is no match to return to");
    Network::HearEarly();
    if (Player* own = GameManager::game()->devicePlayer()) {
        NetworkGame::ShowUp(*own);
        if (own->isSpectator) NetworkZorv::SetSpectator(); // nobody may have heard of it
    }
    MatchHost::Session().ReConnected();
    MatchHost::Popups().HideSpinner(); // it would take all clicks
    GameManager::SetIsCutOff(false);
    GameManager::SetIsPaused(false);
    MatchHost::MapFeedback().ClearInput();
    for (bool isShown : {true, false}) MapManager::Map()->SetRegionOverlay(isShown);
    NetworkScreens::Get().ShowMatchAgain();
    GameManager::UpdateState();
    MatchActivity::GetActivityTimes();
    awaitsNewest = true;
    AskForNewest();
    GameManager::CheckGameOver();
    MatchHost::BattleLog().AddReconnected();
}

// The host has nobody to ask: the match goes on as the record has it.
void MatchReturn::AskForNewest()
{
    if (NetworkManager::isHost()) {
        awaitsNewest = false;
        return CatchUp();
    }
    AskHost();
    CatchUpIn(longestAnswer);
}

void MatchReturn::CatchUpIn(double seconds)
{
    Delay(seconds, [number = returns] {
        if (number == returns) CatchUp();
    });
}

void MatchReturn::CatchUp()
{
    if (!Network::IsBehind()) return;
    if (!MatchHost::Screen().InGameScreen()) return CatchUpIn(beforePause); // it is still opening
    KnowNewest();
    if (!MatchEnd::CatchUp()) GameManager::UpdateState();
}

void MatchReturn::KnowNewest()
{
    Network::SetIsBehind(false);
    NetworkZorv::TellUntold(); // the host may have been silent, and nobody else would ever hear of it
    for (const std::string& device : std::exchange(asking, {})) TellState(device);
}

bool MatchReturn::ShowEnd(int64_t winnerID)
{
    const std::string& players = GameManager::gameStatePlayers;
    if (!players.empty())
        Contain("The last moves", nullptr,
                [&] { NetworkZorv::TakeMatch({}, players, GameManager::gameStateSelection); });
    KnowNewest();
    if (!NetworkManager::isHost()) AskHost(); // moves may still have been on their way to the record
    // Where only the finding was heard, the host still has to tell the end. It may have read it in the record, too.
    const bool isHeard = MatchEnd::CatchUp();
    if (isHeard && (NetworkManager::isHost() || !GameManager::isProcessingResults)) return true;
    auto seat = std::ranges::find(GameManager::players, winnerID, &Player::userId);
    Player* winner = seat == GameManager::players.end() ? nullptr : *seat;
    // AI players have no account: the last board tells which of them has won.
    if (winnerID <= 0) winner = GameManager::mode() ? GameManager::mode()->GetWinnerPlayer() : nullptr;
    if (!winner) return isHeard;
    MatchEnd::Show(*winner);
    if (NetworkManager::isHost()) MatchEnd::RepeatEnd();
    return true;
}

void MatchReturn::OnReConnect()
{
    const RelayCall& call = Network::Caller();
    if (!GameManager::game() || !MatchHost::Screen().InGameScreen()) return;
    TakeSeat(FindSeat(call.device, call.user));
    const bool isNews = !call.isKept; // who came back before has heard it
    if (NetworkManager::isHost() && isNews) Delay(beforePause, AnnouncePause);
}

void MatchReturn::AnnouncePause()
{
    if (!GameManager::game()) return;
    MatchQuit::RepeatQuits(); // also by a host whose own player is out
    if (!Network::IsGame()) return;
    const Player* paused = MatchHost::Screen().PausedPlayer();
    const Player* own = GameManager::game()->devicePlayer();
    if (paused || own) MatchHost::Relay().SetPause((paused ? paused : own)->IdxPlayer(), paused);
}
