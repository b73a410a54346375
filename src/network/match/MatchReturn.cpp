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
#include "match/host/MatchRelay.h"
#include "match/host/MatchScreen.h"
#include "match/host/MatchSession.h"
#include "match/state/GameState.h"
#include "network/match/MatchActivity.h"
#include "network/match/MatchEnd.h"
#include "network/match/MatchQuit.h"
#include "network/match/NetworkZorv.h"
#include "network/room/Network.h"
#include "network/room/NetworkEvents.h"
#include "network/room/NetworkManager.h"
#include "network/room/PhotonPlayerExtentions.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

static constexpr double beforePause = 1; // seconds until who comes back shows the match
static constexpr double longestAnswer = 20;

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

static void TakeSeat(Player* seat)
{
    if (!seat) return;
    MatchHost::Relay().BindDevice(*seat);
    seat->ResetTimeInactive();
}

void MatchReturn::Listen()
{
    static MatchReturn host;
    UIHost::Set(&host);
    NetworkBehaviour& common = Network::Common();
    common.Receive("RPC_ReConnect", [](const std::string&) { OnReConnect(); });
    common.Receive("RPC_RequestGameState", [](const std::string& deviceId) {
        if (Network::IsOnlineGame())
            Network::Common().RPC_Others("RPC_GetGameState", deviceId, GameState::players(), GameState::selection());
    });
    common.Receive("RPC_GetGameState",
                   [](const std::string& deviceId, const std::string& players, const std::string& selection) {
                       if (!Network::IsOnlineGame() || deviceId != Settings::deviceID()) return;
                       NetworkZorv::TakeState(players, selection, GameState::Company::Read);
                       CatchUp();
                   });
    static const EventToken joined = NetworkEvents::OnRoomJoined.Add([] {
        if (NetworkManager::Entry() != NetworkManager::eEntry::returning) MatchEnd::Forget();
        if (Network::IsBehind()) Delay(longestAnswer, CatchUp);
    });
    static const EventToken changed = NetworkEvents::OnHostChanged.Add([](const RelayMember&) {
        if (Network::IsBehind()) NetworkManager::isHost() ? CatchUp() : AskHost();
    });
}

void MatchReturn::Reconnect()
{
    PhotonPlayerExtentions::SetPhotonData();
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Info,
                                        UICopy::Row("popup_gameOnlinePersonLostReconnecting"));
    if (NetworkManager::isHost() && NetworkManager::players().size() == 1)
        ReconnectHost();
    else
        Network::Common().RPC_Others("RPC_ReConnect", Settings::deviceID());
    try {
        ReconnectPlayer(GameManager::gameStateSetup, GameManager::gameStatePlayers, GameManager::gameStateSelection);
    } catch (const std::exception& failure) {
        Log::Error(failure.what());
        UIManager::overlay()->Spinner()->Close();
        NetworkManager::Disconnect();
        UIManager::Goto(BaseScreen::eState::home);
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
    NetworkZorv::TakeMatch(setup, players, selection);
    if (!GameManager::game()) throw GameStateError("There is no match to return to");
    if (Player* own = GameManager::game()->devicePlayer()) {
        own->ResetTimeInactive();
        if (own->isSpectator) NetworkZorv::SetSpectator(); // nobody may have heard of it
    }
    MatchHost::Session().ReConnected();
    UIManager::overlay()->Spinner()->Close();
    GameManager::SetIsCutOff(false);
    GameManager::SetIsPaused(false);
    MatchHost::MapFeedback().ClearInput();
    for (bool isShown : {true, false}) MapManager::Map()->SetRegionOverlay(isShown);
    if (MatchHost::Screen().IsCurrent())
        UIManager::current->OpenTray(BaseTray::eTray::gameStatus);
    else
        UIManager::Goto(BaseScreen::eState::game, false, true);
    GameManager::UpdateState();
    MatchActivity::GetActivityTimes();
    if (!NetworkManager::isHost()) AskHost();
    GameManager::CheckGameOver();
    MatchHost::BattleLog().AddReconnected();
}

void MatchReturn::CatchUp()
{
    if (!Network::IsBehind()) return;
    if (!MatchHost::Screen().InGameScreen()) return void(Delay(beforePause, CatchUp)); // it is still opening
    Network::SetIsBehind(false);
    if (!MatchEnd::CatchUp()) GameManager::UpdateState();
}

bool MatchReturn::ShowEnd(int64_t winnerID)
{
    const std::string& players = GameManager::gameStatePlayers;
    if (!players.empty())
        Contain("The last moves", nullptr,
                [&] { NetworkZorv::TakeMatch({}, players, GameManager::gameStateSelection); });
    Network::SetIsBehind(false);
    if (!NetworkManager::isHost()) AskHost(); // the record is a second late
    if (MatchEnd::CatchUp()) return true;
    auto winner = std::ranges::find(GameManager::players, winnerID, &Player::userId);
    if (winnerID <= 0 || winner == GameManager::players.end()) return false;
    GameManager::hasEnded = true;
    MatchHost::Screen().SetupWinner(**winner);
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
    if (!Network::IsGame()) return;
    const Player* paused = MatchHost::Screen().PausedPlayer();
    const Player* own = GameManager::game()->devicePlayer();
    if (paused || own) MatchHost::Relay().SetPause((paused ? paused : own)->IdxPlayer(), paused);
    MatchQuit::RepeatQuits();
}
