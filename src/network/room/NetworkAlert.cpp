#include "network/room/NetworkAlert.h"
#include "data/TranslationData.h"
#include "match/players/Player.h"
#include "network/room/Network.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

static void Show(int playerIndex, const DTranslation* text)
{
    if (Network::IsDevicePlayer(playerIndex) && UIManager::overlay())
        UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Info, text);
}

NetworkAlert::NetworkAlert() : NetworkBehaviour(5)
{
    Receive("RPC_ShowStalling", [](int player) { Show(player, TranslationData::alert().game_stallingWarning()); });
    Receive("RPC_ShowSurrender", [](int player) { Show(player, TranslationData::alert().game_surrenderWarning()); });
}

void NetworkAlert::ShowStalling(const Player& player)
{
    if (Network::IsOnlineGame()) RPC_All("RPC_ShowStalling", player.IdxPlayer());
}

void NetworkAlert::ShowSurrender(const Player& player)
{
    if (Network::IsOnlineGame()) RPC_All("RPC_ShowSurrender", player.IdxPlayer());
}
