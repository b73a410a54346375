#pragma once
#include <memory>
#include <vector>

class PlayerSelectInfo;

// The seats of an online match while they are being chosen.
class MatchLobby {
public:
    virtual ~MatchLobby() = default;
    virtual std::vector<std::unique_ptr<PlayerSelectInfo>>* Slots() { return nullptr; } // none on any other screen
};
