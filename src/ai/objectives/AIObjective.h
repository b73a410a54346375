#pragma once
#include "ai/AIScore.h"
#include "match/Player.h"
#include "match/Territory.h"

// A goal of the mode that has a say in the decisions of an AI player: what a candidate earns for it, and the most that
// one could.
class AIObjective {
public:
    AIObjective(Player& player, float weight) : _player(player), _weight(weight) {}
    virtual ~AIObjective() = default;

    virtual AIScore GetDeployCountry(Territory& country) const { return {}; }
    virtual AIScore GetAttackSourceCountry(Territory& country) const { return {}; }
    virtual AIScore GetAttackTargetCountry(Territory& source, Territory& country) const { return {}; }
    virtual AIScore GetFortifySourceCountry(Territory& country) const { return {}; }
    virtual AIScore GetFortifyTargetCountry(Territory& source, Territory& country) const { return {}; }

protected:
    AIScore Score(float share) const { return {_weight * share, _weight}; }

    Player& _player;
    float _weight;
};
