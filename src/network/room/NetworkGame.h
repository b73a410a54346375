#pragma once
#include "engine/base/Event.h"
#include "network/room/NetworkBehaviour.h"

class Player;

// Tells all devices whose turns are played automatically.
class NetworkGame final : public NetworkBehaviour {
public:
    NetworkGame();
    void SyncAutomation(const Player& player, bool isAutomated);

    static Event<Player&> OnAutomationChanged;
};
