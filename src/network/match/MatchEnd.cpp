#include "network/match/MatchEnd.h"
#include "engine/scene/Tween.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchPopups.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchScreen.h"
#include "match/host/MatchSession.h"
#include "network/NetworkScreens.h"
#include "network/room/Network.h"
#include "network/room/NetworkManager.h"
#include "network/room/RoomWatch.h"
#include <tuple>

int MatchEnd::_playerWinnerIndex = -1;
std::function<void()> MatchEnd::_heard;
static Ref<GameControl> ended; // the match whose end is known here

// Who is out may see the end of the match coming from the screen of their own.
static Player* FindSeat(int index)
{
    return MatchHost::Screen().InGameScreen() ? Network::GetSeat(index) : nullptr;
}

// It counts one more move of the winner, which no other device knows of.
static void CloseRecord(Player& winner)
{
    const std::tuple moves(winner.statsMoved, winner.statsMovedAutomated, winner.statsMovedOffline);
    MatchHost::Session().End(GameManager::GetPlayerRanking(&winner), &winner);
    std::tie(winner.statsMoved, winner.statsMovedAutomated, winner.statsMovedOffline) = moves;
}

void MatchEnd::Listen()
{
    Network::Common().Receive("RPC_EndGameWinner", OnOthersFoundEnd);
    Network::Common().Receive("RPC_ShowGameEnd", OnShowGameEnd);
    RoomWatch::repeatEnd = RepeatEnd;
}

void MatchEnd::EndGameWinner(Player& winner)
{
    if (Network::IsOnlineGame()) Network::Common().RPC_Others("RPC_EndGameWinner", winner.IdxPlayer());
    OnEndGameWinner(winner.IdxPlayer());
}

// Whoever finds the end has told the last board before. The host looks for it at every board, so that nobody waits in
// vain where it isn't believed.
void MatchEnd::OnOthersFoundEnd(int index)
{
    if (Network::IsBehind()) {
        if (!_heard) _heard = [index] { OnOthersFoundEnd(index); };
        return;
    }
    const Player* winner = FindSeat(index);
    if (winner && GameManager::IsGameOver() && GameManager::mode()->CanBeWinner(*winner)) OnEndGameWinner(index);
}

// Several devices may find the end; the first one counts.
void MatchEnd::OnEndGameWinner(int index)
{
    Player* winner = FindSeat(index);
    if (!winner) return;
    GameManager::hasEnded = true;
    if (!Network::IsOnlineGame() || ended.Get() == GameManager::game()) return;
    ended = GameManager::game();
    _playerWinnerIndex = index;
    GameManager::isProcessingResults = true;
    if (Network::IsGame()) {
        MatchHost::Screen().CloseForResults();
        MatchHost::Popups().ShowSpinner("ui_spinner_gameEnd_processResults");
    }
    if (NetworkManager::isHost()) SendGameEnd(*winner);
}

void MatchEnd::SendGameEnd(Player& winner)
{
    constexpr double pause = 3; // until the record is closed
    // Else the host would have won alone, while the others play on from the board before.
    RoomWatch::WhenHeard([index = winner.IdxPlayer()] {
        if (Player* seat = FindSeat(index)) CloseRecord(*seat);
        Delay(pause, [index] { Network::Common().RPC_All("RPC_ShowGameEnd", index); });
    });
}

bool MatchEnd::CatchUp()
{
    const auto heard = std::exchange(_heard, nullptr);
    if (heard) heard();
    return heard && Network::IsOnlineGame() && GameManager::hasEnded; // without a line it comes to nothing
}

void MatchEnd::LookAgain()
{
    if (!GameManager::isProcessingResults || NetworkManager::isHost() || GameManager::IsGameOver()) return;
    TakeBack();
    if (!Network::IsGame()) return;
    MatchHost::Popups().HideSpinner();
    NetworkScreens::Get().ShowMatchAgain();
}

void MatchEnd::TakeBack()
{
    ended = nullptr;
    GameManager::ForgetEnd();
}

void MatchEnd::Forget()
{
    _heard = nullptr;
}

// The former host may have been gone before it heard of the end, or before it told the others. A record that it has
// closed stays as it is.
void MatchEnd::RepeatEnd()
{
    if (Network::IsBehind()) return; // the others may have taken it back
    Player* winner = FindSeat(_playerWinnerIndex);
    if (winner && GameManager::isProcessingResults) CloseRecord(*winner);
    Network::Common().RPC_All("RPC_ShowGameEnd", _playerWinnerIndex);
}

void MatchEnd::OnShowGameEnd(int index)
{
    if (Network::IsBehind()) return void(_heard = [index] { OnShowGameEnd(index); });
    const bool isShown = GameManager::hasEnded && !GameManager::isProcessingResults; // a new host repeats it
    Player* winner = FindSeat(index);
    if (winner && !isShown && Network::IsOnlineGame()) Show(*winner);
}

void MatchEnd::Show(Player& winner)
{
    _playerWinnerIndex = winner.IdxPlayer();
    GameManager::hasEnded = true;
    GameManager::isProcessingResults = false;
    MatchHost::Popups().HideSpinner();
    MatchHost::Screen().SetupWinner(winner);
}
