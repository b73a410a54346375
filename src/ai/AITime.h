#pragma once
#include "engine/scene/Routine.h"

class AITime;
class Player;

// Some time in the turn of an AI player. It is over at once when fast-forward begins.
class AIPause final : public RoutineWait {
public:
    AIPause(const AITime& time, double seconds);
    bool IsOver() override;

private:
    const AITime& _time;
    bool _wasFastForward;
    Wait::Seconds _wait;
};

// The pace of an AI player: slow enough to be followed, none at all in fast-forward, and an end to turns that take too
// long. Times are in seconds.
class AITime {
public:
    explicit AITime(Player& player);
    virtual ~AITime() = default;

    bool isFastForward = false;
    double timeStart; // of the turn, in game time

    float GetInitialTime() const;              // before every step
    virtual float GetBeforeActionTime() const; // between showing a choice and acting on it
    float GetNextPhaseTime() const;            // before a phase ends
    AIPause Pause(double seconds) const { return {*this, seconds}; }
    bool IsTimeout() const;

protected:
    Player& _player;

private:
    float GetTime(float base) const;
};
