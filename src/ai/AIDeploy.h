#pragma once
#include "ai/AIPhase.h"
#include "match/TerritoryList.h"

// Places the units that the turn brings.
class AIDeploy : public AIPhase {
public:
    using AIPhase::AIPhase;

    // Where units went in this turn.
    bool HasDeployedTo(const Territory& country) const;
    int CountCoveredEnemies(const Territory& country) const; // neighbours that those places face too, once for each
    void StartNewTurn() { _lastCountries.clear(); }

protected:
    void AddLastCountry(Territory& country);

private:
    std::vector<Territory*> _lastCountries;
};
