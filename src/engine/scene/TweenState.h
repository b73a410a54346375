#pragma once
#include "engine/base/Clock.h"
#include "engine/scene/Tween.h"
#include <vector>

// What a tween's handles stand for: the motion itself, and how far it has come. Only the files of the tweens know it.
struct Tween::State {
    struct Part {
        double at;
        Tween tween;
        std::function<void()> call;
        bool isDone = false;
    };

    // What moves: a channel of the target, or whatever the function does with the eased share.
    Ref<Referable> target;
    bool hasTarget = false;
    const TweenChannel* channel = nullptr;
    glm::vec4 from{0}, to{0};
    bool hasFrom = false;
    std::function<void(float)> set;
    bool isWhole = false;

    double seconds = 0, delay = 0;
    int rounds = 1;
    Repeat repeat = Repeat::FromStart;
    Ease ease = Ease::QuadOut;
    float amplitude = 1, period = 0.3f;
    Curve curve;
    bool hasCurve = false;

    std::function<void()> onStart, onStep, onDone, onRound;
    std::vector<Part> parts; // of a sequence, by time
    double lastAppended = 0;
    bool isSequence = false;

    double begun = 0, passed = 0; // passed: at the last step, delay excluded
    double pausedAt = 0;
    int madeIn = -1; // frame in which it must not end
    bool isOnGameTime = false, isInSequence = false;
    bool isActive = true, isKilled = false, isPaused = false, isStarted = false, isListed = false;
    int handles = 0;

    static State* New();               // one that was used before, if there is one
    void Free();                       // no handle and no list knows it any more
    void List();                       // it moves from now on
    static std::vector<State*>& All(); // that move, in the order made

    double Now() const { return isOnGameTime ? Clock::GameNow() : Clock::UnscaledNow(); }
    double FrameTime() const { return isOnGameTime ? Clock::Game() : Clock::Unscaled(); }
    double Length() const { return rounds < 0 ? -1 : seconds * rounds; }

    // Goes to this time since its start, without the delay. Returns whether that is its end.
    bool MoveTo(double time);
    void Finish();
    void RestartParts(int round);

    // Calls this for all active tweens of a target, those in sequences too.
    static void ForAllOf(const Referable& target, void (Tween::*what)());
    static void ForAllOn(const Object& object, void (Tween::*what)()); // or of anything on it

private:
    const Object* About() const; // for the log
    void Call(const std::function<void()>& what);
    void Begin();
    void Apply(float share);
    void MoveParts(double time, int round);
    void MovePartsBack(double time);
    template <class Is> static void ForEach(Is isMeant, void (Tween::*what)());
};
