#pragma once
#include "ai/AIScore.h"
#include "data/DAIStats.h"
#include "match/players/AI.h"
#include <functional>
#include <optional>

class AIDeployed;
class AIHelper;
class AIObjectives;
class Territory;

// The character of an AI player: a score for every candidate of every decision, from what the helper measures, the
// weights of the character and the goals of the mode. Most characters differ only in their weights.
class AIPersona {
public:
    explicit AIPersona(AI::Persona type) : _type(type) {}
    virtual ~AIPersona() = default;

    AI::Persona Type() const { return _type; }
    const DAIStats& Stats() const { return *_stats; }
    virtual void Initialize(Player& player);
    virtual std::optional<AI::Persona> EndTurn() { return {}; } // what the player turns into after this turn

    std::optional<AI::Persona> originalPersona; // what it was before it turned into this one

    // The assistant has no AI player of its own, so it brings these.
    void ServeAssistant(AIHelper& helper, AIObjectives& objectives, AIDeployed& deployed);
    bool IsAssistant() const { return _overrideHelper; }

    // Scores from 0 to 1; 0 rules the candidate out. For units that move it looks at the board once, for all amounts.
    using AmountScore = std::function<float(int amount)>;
    virtual float GetClaimCountry(Territory& country);
    virtual float GetClaimUnitsCountry(Territory& country);
    virtual float GetCapitalCountry(Territory& country);
    virtual float GetDeployCountry(Territory& country, int unitsToDeploy);
    virtual float GetDeployUnitsAmount(int units);
    virtual float ShouldDeployTradeCards(bool doTrade);
    virtual float GetAttackSourceCountry(Territory& country);
    virtual float GetAttackTargetCountry(Territory& source, Territory& country);
    virtual AmountScore GetAttackMoveUnitsAmount(int minUnits, int maxUnits, Territory& source, Territory& target);
    virtual float GetFortifySourceCountry(Territory& country);
    virtual float GetFortifyTargetCountry(Territory& source, Territory& country);
    virtual AmountScore GetFortifyMoveUnitsAmount(Territory& source, Territory& target);

protected:
    Player& player() const { return *_player; }
    AIHelper& Helper() const;
    AIObjectives& Objectives() const;
    const AIDeployed& Deployed() const;
    float AttackSuccessThreshold() const; // a win chance; lower until the first conquest of a turn

private:
    float BattleSuccessWeight() const;
    bool HasOnlyAlliesToAttack() const;
    void AddFortifyPosition(AIScore& score, Territory& country, int unitsAttack); // how much units count there

    AI::Persona _type;
    Player* _player = nullptr;
    const DAIStats* _stats = nullptr;
    AIHelper* _overrideHelper = nullptr;
    AIObjectives* _overrideObjectives = nullptr;
    AIDeployed* _overrideDeployed = nullptr;
};
