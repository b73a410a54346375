/*
 * Sends an alert about one player, by index, to the whole room including this device, but only in
 * an online game.
 */
#include "network/room/NetworkAlert.h"
#include "match/players/Player.h"
#include "network/room/Network.h"

void NetworkAlert::ShowStalling(const Player& player)
{
    if (Network::IsOnlineGame()) RPC_All("RPC_ShowStalling", player.IdxPlayer());
}

void NetworkAlert::ShowSurrender(const Player& player)
{
    if (Network::IsOnlineGame()) RPC_All("RPC_ShowSurrender", player.IdxPlayer());
}
