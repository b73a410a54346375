/*
 * Tells the other devices who pauses or leaves, and lets a leaving player go once they know it.
 * QuitGame keeps the callback and sends the news; a device with a seat of its own answers, and the
 * answers are counted until they suffice. Confirm ends the wait, called by the last answer needed
 * or by the timer, whichever comes first.
 */
#include "network/match/MatchQuit.h"
#include "engine/base/Log.h"
#include "engine/scene/Tween.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchScreen.h"
#include "network/NetworkScreens.h"
#include "network/room/Network.h"
#include <algorithm>

std::function<void()> MatchQuit::_OnConfirmQuit;

static Player* OwnSeat()
{
    return Network::IsGame() && Network::IsOnlineGame() ? GameManager::game()->devicePlayer() : nullptr;
}

void MatchQuit::SetPause(int idxPlayer, bool isPaused)
{
    if (Network::IsOnlineGame()) Network::Common().RPC_Others("RPC_SetPause", idxPlayer, isPaused);
}

void MatchQuit::QuitGame(std::function<void()> onConfirmQuit)
{
    constexpr double longestWait = 2;
    Player* own = OwnSeat();
    // Without a seat in an online match there is nobody to tell, so there is no wait either.
    if (!own) return onConfirmQuit();
    own->isQuit = true;
    _OnConfirmQuit = std::move(onConfirmQuit);
    Network::Common().RPC_Others("RPC_QuitGame", own->IdxPlayer());
    Delay(longestWait, Confirm);
}

void MatchQuit::RepeatQuits()
{
    for (const Player* player : GameManager::players)
        if (player->isQuit) Network::Common().RPC_Others("RPC_QuitGame", player->IdxPlayer());
}

void MatchQuit::Confirm()
{
    // Emptied before the call, so the later of answer and timer finds nothing and the callback
    // runs once.
    if (auto confirm = std::exchange(_OnConfirmQuit, nullptr)) confirm();
}

void MatchQuit::OnQuitGameResponse(int quitting, int answering)
{
    Player* own = OwnSeat();
    if (!own || !_OnConfirmQuit || quitting != own->IdxPlayer()) return;
    if (answering < GameManager::PlayerCount()) ++own->countQuitBlessing;
    // The leaving player has isQuit set already and isn't counted: of three connected players who
    // aren't AI, two must answer.
    const auto isAsked = [](const Player* player) {
        return !player->isAi() && !player->isConnectionLost() && player->networkActor != -1 && !player->isQuit;
    };
    if (own->countQuitBlessing >= std::ranges::count_if(GameManager::players, isAsked)) Confirm();
}

void MatchQuit::Listen()
{
    NetworkBehaviour& common = Network::Common();
    common.Receive("RPC_SetPause", [](int index, bool isPaused) {
        if (!Network::IsOnlineGame()) return;
        if (Player* player = Network::GetPlayer(index))
            MatchHost::Screen().SetPause(*player, isPaused);
        else if (NetworkScreens::Get().IsBeforeMatch())
            Log::Info("Reconnecting.... waiting for pause?");
    });
    common.Receive("RPC_QuitGame", [](int index) {
        Player* player = Network::GetSeat(index);
        if (!Network::IsOnlineGame() || !player || player->isDevice()) return;
        // RepeatQuits brings old quits here again; setting the flag twice changes nothing, and the
        // answer is ignored where no callback waits.
        player->isQuit = true;
        if (const Player* own = OwnSeat())
            Network::Common().RPC_Others("RPC_QuitGameResponse", index, own->IdxPlayer());
    });
    common.Receive("RPC_QuitGameResponse", OnQuitGameResponse);
}
