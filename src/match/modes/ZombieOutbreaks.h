#pragma once
#include <cstdint>
#include <vector>

class Player;
class Territory;

// What the zombie rules ask the horde: where it breaks out and how it grows.
class ZombieOutbreaks {
public:
    virtual ~ZombieOutbreaks() = default;
    static ZombieOutbreaks* OfMatch();                               // of the horde that takes part; none without one
    static int64_t NumberOf(const Player& player);                   // by which match texts name whoever was hit
    virtual std::vector<Territory*> GetInitialOutbreakTargets() = 0; // one of every other player
    virtual bool CheckOutbreak() = 0;
    virtual Territory* GetOutbreakTarget() = 0;
    virtual int GetShouldLimitUnitAmount() = 0;
    virtual float GetCountryUnitAmount(Territory& territory) = 0;
    virtual float GetCountryUnitFactor(float total) = 0;

    // Who was hit since the list was last emptied, each once.
    std::vector<Player*> playersOutbreakAffected;
    bool IsOutbreakAffected(const Player& player) const;
    void AddOutbreakAffected(Player& player);
    void RemoveOutbreakAffected(const Player& player);
    void ClearOutbreakAffected() { playersOutbreakAffected.clear(); }
    void RefreshOutbreakAffected(); // empties the list once everybody else was hit
};
