#pragma once
#include "match/players/AI.h"
#include "match/players/PhotonUser.h"

// A seat while the match is being set up, as the seat screen lists it.
class PlayerSelectInfo : public PhotonUser {
public:
    enum class eType {
        LocalHuman = 0, // on this device
        Robot = 1,
        OnlineHuman = 2, // on another device; of an online match also the local player
    };

    eType type = eType::LocalHuman;
    AI::Difficulty botSkill = AI::Difficulty::medium;
    AI::Type botType = AI::Type::classic;

    int IdxPlayer() const override; // among the seats being chosen
    int LobbyIndex() const override { return IdxPlayer(); }

    bool IsWaitingForHuman() const { return type == eType::OnlineHuman && deviceId.empty(); }
    bool IsZombie() const { return type == eType::Robot && botType == AI::Type::zombie; }
};
