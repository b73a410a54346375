#pragma once

class Player;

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
    bool IsTimeout() const;

protected:
    Player& _player;

private:
    float GetTime(float base) const;
};
