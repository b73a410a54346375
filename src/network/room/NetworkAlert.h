#pragma once
#include "network/room/NetworkBehaviour.h"

class Player;

// Messages to one player of an online match, wherever they sit.
class NetworkAlert final : public NetworkBehaviour {
public:
    NetworkAlert() : NetworkBehaviour(5) {}
    void ShowStalling(const Player& player);  // the player puts off a victory
    void ShowSurrender(const Player& player); // the opponent does, and the player may give up
};
