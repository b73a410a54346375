#pragma once
#include "network/room/NetworkBehaviour.h"
#include <span>

class Player;

// Carries proposals and the end of alliances to all devices, each of which remembers how any two players stand to each
// other. The host also ends the alliances of whoever is away, and tells them when they come back.
class NetworkAlliance final : public NetworkBehaviour {
public:
    NetworkAlliance();

    void SendAllianceRequest(Player& sender, Player& receiver); // some time after the last one
    void AcceptAllianceRequest(Player& sender, Player& receiver);
    void RejectAllianceRequest(Player& sender, Player& receiver);
    void BreakAlliance(Player& sender, Player& receiver, bool fromAutomation);
    void ClearAlliance(Player& sender, Player& receiver); // takes proposals back
    void SyncAutomatedBrokenAlliances(Player& player, std::span<Player* const> alliancesBroken);
    void WarnAutomatedBrokenAlliances(Player& player, std::span<Player* const> alliancesBroken);

private:
    void ListenToAlliances();
    void ListenToAutomation();
};
