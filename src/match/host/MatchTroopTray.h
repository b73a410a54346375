#pragma once
#include <functional>
#include <span>

class Player;
class Territory;

// The picker for a count of units.
class MatchTroopTray {
public:
    using ConfirmUnits = std::function<void(int countUnits, std::span<Territory* const> countries, bool autoExecuted)>;
    virtual ~MatchTroopTray() = default;
    virtual bool IsOpen() const { return false; }
    virtual void ForceClose() {}
    virtual void Clear() {}
    virtual void SetArguments(Player& attacker, Player& defender, int attackerLoss, int defenderLoss) {}
    // After a conquest: how many move in. The move of all is already applied; without a picker it stays at that.
    virtual void Register(int minimum, int maximum, ConfirmUnits confirm, Territory& from, Territory& to);
};
