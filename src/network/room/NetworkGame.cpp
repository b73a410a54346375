#include "network/room/NetworkGame.h"
#include "match/players/Player.h"
#include "network/room/Network.h"

Event<Player&> NetworkGame::OnAutomationChanged;

NetworkGame::NetworkGame() : NetworkBehaviour(6)
{
    Receive("RPC_SyncAutomation", [](int index, bool isAutomated) {
        Player* player = Network::GetSeat(index);
        if (!player) return;
        player->SetAutomationValue(isAutomated);
        OnAutomationChanged.Raise(*player);
    });
}

void NetworkGame::SyncAutomation(const Player& player, bool isAutomated)
{
    if (Network::IsGame() && Network::IsOnlineGame()) RPC_All("RPC_SyncAutomation", player.IdxPlayer(), isAutomated);
}

// Every device forgets that an AI player went on for them: the host, who tells all, may hear of nobody.
void NetworkGame::ShowUp(Player& player)
{
    player.ResetTimeInactive();
    player.SetAutomationValue(false);
}
