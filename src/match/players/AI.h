#pragma once
#include "core/settings/GameEnums.h"
#include "engine/base/Ref.h"
#include <functional>
#include <memory>
#include <vector>

class Player;
class ZombieOutbreaks;

enum class eAIType { classic = 0, zombie = 1, capital = 2 };
template <> inline constexpr auto EnumNames<eAIType> = std::to_array<EnumName<eAIType>>({
    {eAIType::classic, "classic"},
    {eAIType::zombie, "zombie"},
    {eAIType::capital, "capital"},
});

enum class eAIPersona {
    none = -1,
    random = 0,
    continental = 1,
    defensive = 2,
    friendly = 3,
    aggressive = 4,
    zombie = 5,
    stacker = 6,
    neutral = 7,
    automated = 8,
    debug = 1000,
    olvane = 1001,
    dravik = 1002,
    quorvel = 1003,
    velquin = 1004,
};
template <> inline constexpr auto EnumNames<eAIPersona> = std::to_array<EnumName<eAIPersona>>({
    {eAIPersona::none, "none"},
    {eAIPersona::random, "random"},
    {eAIPersona::continental, "continental"},
    {eAIPersona::defensive, "defensive"},
    {eAIPersona::friendly, "friendly"},
    {eAIPersona::aggressive, "aggressive"},
    {eAIPersona::zombie, "zombie"},
    {eAIPersona::stacker, "stacker"},
    {eAIPersona::neutral, "neutral"},
    {eAIPersona::automated, "automated"},
    {eAIPersona::debug, "debug"},
    {eAIPersona::olvane, "olvane"},
    {eAIPersona::dravik, "dravik"},
    {eAIPersona::quorvel, "quorvel"},
    {eAIPersona::velquin, "velquin"},
});

// What plays a seat when no person does, as the rules see it. The module ai/ makes them; without it the seats that
// nobody plays do nothing.
class AI : public Referable {
public:
    using Type = eAIType;
    using Difficulty = eAIDifficulty;
    using Persona = eAIPersona;

    using Maker = std::function<std::unique_ptr<AI>(Type, Player&, Difficulty, Persona)>;
    static void SetMaker(Maker maker);
    static std::unique_ptr<AI> CreateAI(Type type, Player& player, Difficulty difficulty, Persona persona);

    AI(Type type, Player& player, Difficulty difficulty, Persona persona = Persona::none)
        : _type(type), _difficulty(difficulty), _persona(persona), _player(&player)
    {
    }

    Type GetType() const { return _type; }
    Difficulty GetDifficulty() const { return _difficulty; }
    Player& GetPlayer() const { return *_player; }

    virtual void Initialize() {}
    virtual void StartAction(bool isContinueFastForward) {} // begins its turn
    virtual void NextAction() {}
    virtual void StopAction() {}
    virtual void EndTurn() {}
    virtual bool IsActive() const { return false; } // it holds a running action
    virtual Persona GetPersona() const { return _persona; }
    virtual void ChangePersona() {}
    virtual void SwapPersona(Persona persona) {}                  // keeps its memory
    virtual Persona FirstPersona() const { return GetPersona(); } // with which it began the match
    virtual void SetFirstPersona(Persona persona) {}
    virtual void ForgetMatch() {} // before another one, which it begins as it began this one

    // Plays without waiting, from the wait on that it is in.
    virtual bool IsFastForward() const { return false; }
    virtual void SetFastForward(bool isFastForward) {}

    virtual ZombieOutbreaks* Outbreaks() { return nullptr; } // of the horde

protected:
    Type _type;
    Difficulty _difficulty;
    Persona _persona;

private:
    Player* _player;
};
