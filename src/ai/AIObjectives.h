#pragma once
#include "ai/AIScore.h"
#include "data/DAIStats.h"
#include "match/board/Territory.h"
#include "match/players/Player.h"
#include <memory>
#include <vector>

// A goal of the mode that has a say in the decisions of an AI player: what a candidate earns for it, and the most that
// one could.
class AIObjective {
public:
    AIObjective(Player& player, float weight) : _player(player), _weight(weight) {}
    virtual ~AIObjective() = default;

    virtual AIScore GetClaimCountry(Territory& country) const { return {}; }
    virtual AIScore GetClaimUnitsCountry(Territory& country) const { return {}; }
    virtual AIScore GetCapitalCountry(Territory& country) const { return {}; }
    virtual AIScore GetDeployCountry(Territory& country) const { return {}; }
    virtual AIScore GetDeployUnitsAmount(int units) const { return {}; }
    virtual AIScore GetAttackSourceCountry(Territory& country) const { return {}; }
    virtual AIScore GetAttackTargetCountry(Territory& source, Territory& country) const { return {}; }
    virtual AIScore GetAttackMoveUnitsAmount(Territory& source, Territory& target, int amount) const { return {}; }
    virtual AIScore GetFortifySourceCountry(Territory& country) const { return {}; }
    virtual AIScore GetFortifyTargetCountry(Territory& source, Territory& country) const { return {}; }
    virtual AIScore GetFortifyMoveUnitsAmount(Territory& source, Territory& target, int amount) const { return {}; }

protected:
    AIScore Score(float share) const { return {_weight * share, _weight}; }

    Player& _player;
    float _weight;
};

// Takes the capitals of others.
class CapitalAttackAIObjective : public AIObjective {
public:
    using AIObjective::AIObjective;
    static constexpr float CapitalNeighbourValue = 1, CapitalNeighbourDeepValue = 0.25f;

    AIScore GetDeployCountry(Territory& country) const override;
    AIScore GetAttackSourceCountry(Territory& country) const override;
    AIScore GetAttackTargetCountry(Territory& source, Territory& country) const override;

private:
    float GetCapitalNeighbourRatio(const Territory& country, bool includeDeepLink) const; // deep: two steps away
};

// Keeps the own capital strong.
class CapitalDefenceAIObjective : public AIObjective {
public:
    using AIObjective::AIObjective;
    AIScore GetDeployCountry(Territory& country) const override { return Score(country.IsCapital()); }
    AIScore GetFortifySourceCountry(Territory& country) const override;
    AIScore GetFortifyTargetCountry(Territory&, Territory& country) const override
    {
        return Score(country.IsCapital());
    }
};

// Stops the leader before most of the map is his.
class RapidPercentageAIObjective : public AIObjective {
public:
    using AIObjective::AIObjective;
    AIScore GetAttackSourceCountry(Territory& country) const override;
    AIScore GetAttackTargetCountry(Territory& source, Territory& country) const override;

private:
    float GetLeadingPlayerRatio(const Territory& country) const; // of the leader's land: how near he is to winning
};

// Fights the horde first.
class ZombieFocusAIObjective : public AIObjective {
public:
    using AIObjective::AIObjective;
    AIScore GetAttackSourceCountry(Territory& country) const override;
    AIScore GetAttackTargetCountry(Territory& source, Territory& country) const override;
};

// The goals of one AI player. The horde and the assistant have none.
class AIObjectives {
public:
    void Clear() { _current.clear(); }
    void SetupForMode(Player& player, const DAIStats& stats); // those of the match's mode

    AIScore GetClaimCountry(Territory& country) const;
    AIScore GetClaimUnitsCountry(Territory& country) const;
    AIScore GetCapitalCountry(Territory& country) const;
    AIScore GetDeployCountry(Territory& country) const;
    AIScore GetDeployUnitsAmount(int units) const;
    AIScore GetAttackSourceCountry(Territory& country) const;
    AIScore GetAttackTargetCountry(Territory& source, Territory& country) const;
    AIScore GetAttackMoveUnitsAmount(Territory& source, Territory& target, int amount) const;
    AIScore GetFortifySourceCountry(Territory& country) const;
    AIScore GetFortifyTargetCountry(Territory& source, Territory& country) const;
    AIScore GetFortifyMoveUnitsAmount(Territory& source, Territory& target, int amount) const;

private:
    template <class Step, class... Candidate> AIScore Sum(Step step, Candidate&... candidate) const
    {
        AIScore sum;
        for (const auto& objective : _current) sum += (*objective.*step)(candidate...);
        return sum;
    }

    std::vector<std::unique_ptr<AIObjective>> _current;
};
