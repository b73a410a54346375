#pragma once
#include "ai/AIScore.h"
#include "data/DAIStats.h"
#include "match/players/AI.h"
#include <any>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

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

    // What it remembers, whatever it turns into.
    using Memory = std::map<std::string, std::any, std::less<>>;
    static constexpr std::string_view originalPersona = "originalPersona"; // the AI::Persona that it was before

    bool HasMemory(std::string_view key) const { return _memory.contains(key); }
    template <class T> T GetMemory(std::string_view key, T defaultValue) const // also if it is of another type
    {
        const auto found = _memory.find(key);
        const T* value = found == _memory.end() ? nullptr : std::any_cast<T>(&found->second);
        return value ? *value : defaultValue;
    }
    template <class T> void SetMemory(std::string_view key, T value) { _memory[std::string(key)] = std::move(value); }
    void ClearMemory(std::string_view key);
    void ClearMemories() { _memory.clear(); }
    Memory TakeMemories() { return std::move(_memory); }
    void BringMemories(Memory memory) { _memory = std::move(memory); }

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
    Memory _memory;
    AIHelper* _overrideHelper = nullptr;
    AIObjectives* _overrideObjectives = nullptr;
    AIDeployed* _overrideDeployed = nullptr;
};
