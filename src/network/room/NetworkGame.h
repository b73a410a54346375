#pragma once
#include "engine/base/Event.h"
#include "network/room/NetworkBehaviour.h"

class Player;

// Tells all devices whose turns are played automatically.
class NetworkGame final : public NetworkBehaviour {
public:
    NetworkGame();
    void SyncAutomation(const Player& player, bool isAutomated);
    static void ShowUp(Player& player); // a sign of life: whoever was away plays themselves again

    static Event<Player&> OnAutomationChanged;
};
