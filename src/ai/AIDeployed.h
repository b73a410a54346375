#pragma once
#include <vector>

class Territory;

// Where a player's units went in this turn.
class AIDeployed {
public:
    bool HasDeployedTo(const Territory& country) const;
    int CountCoveredEnemies(const Territory& country) const; // neighbours that those places face too, once for each
    void StartNewTurn() { _lastCountries.clear(); }

protected:
    void AddLastCountry(Territory& country);

private:
    std::vector<Territory*> _lastCountries;
};
