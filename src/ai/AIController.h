#pragma once
#include "engine/scene/Routine.h"
#include "match/players/AI.h"
#include "match/turns/GameControl.h"
#include <memory>

class AIAttack;
class AIDeploy;
class AIHelper;
class AIObjectives;
class AIPersona;
class AIPhase;
class AITime;

// Plays a seat: an AI opponent, the zombie horde, or a person who is away. It waits a little, lets the strategy of the
// phase take one step, and begins again until the turn is over. The strategies ask the persona what to do.
class AIController : public AI {
public:
    static void Register();                        // from now on it plays the seats of every match
    static AIController& Of(const Player& player); // which must have one

    ~AIController() override;

    AIPhase& claim() const { return *_claim; }
    AIDeploy& deploy() const { return *_deploy; }
    AIAttack& attack() const { return *_attack; }
    AIPhase& fortify() const { return *_fortify; }
    AIObjectives& objectives() const { return *_objectives; }
    AIPersona& persona() const { return *_currentPersona; }
    AITime& time() const { return *_time; }
    AIHelper& helper() const { return *_helper; }

    void StartAction(bool isContinueFastForward) override;
    void NextAction() override; // begins the next step, if it may act
    void StopAction() override;
    void EndTurn() override;
    bool IsActive() const override { return _actionRoutine.IsRunning(); }
    static bool IsMatchOver();
    bool isStillActive() const; // it is this player's turn, and an AI's to play it on this device

    Persona GetPersona() const override;
    void ChangePersona() override; // to one that suits the difficulty
    void SetPersona(Persona persona);
    void SwapPersona(Persona persona) override;
    Persona FirstPersona() const override;
    void SetFirstPersona(Persona persona) override;
    void ForgetMatch() override;

    bool IsFastForward() const override;
    void SetFastForward(bool isFastForward) override;

protected:
    AIController(Type type, Player& player, Difficulty difficulty);
    virtual AIPhase* GetPhase(GameControl::eMode mode) const; // none: it waits until the phase is over

    std::unique_ptr<AIPhase> _claim, _fortify;
    std::unique_ptr<AIDeploy> _deploy;
    std::unique_ptr<AIAttack> _attack;
    std::unique_ptr<AIObjectives> _objectives;
    std::unique_ptr<AIPersona> _currentPersona;
    std::unique_ptr<AITime> _time;
    std::unique_ptr<AIHelper> _helper;

private:
    Routine Play();

    RoutineHandle _actionRoutine, _phaseRoutine;
};
