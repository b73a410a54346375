#pragma once
#include "ai/objectives/AIObjective.h"
#include "data/DAIStats.h"
#include <memory>
#include <vector>

// The goals of one AI player. The horde and the assistant have none.
class AIObjectives {
public:
    void Clear() { _current.clear(); }
    void SetupForMode(Player& player, const DAIStats& stats); // those of the match's mode

    AIScore GetDeployCountry(Territory& country) const;
    AIScore GetAttackSourceCountry(Territory& country) const;
    AIScore GetAttackTargetCountry(Territory& source, Territory& country) const;
    AIScore GetFortifySourceCountry(Territory& country) const;
    AIScore GetFortifyTargetCountry(Territory& source, Territory& country) const;

private:
    template <class Step, class... Countries> AIScore Sum(Step step, Countries&... countries) const
    {
        AIScore sum;
        for (const auto& objective : _current) sum += (*objective.*step)(countries...);
        return sum;
    }

    std::vector<std::unique_ptr<AIObjective>> _current;
};
