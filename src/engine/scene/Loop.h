#pragma once
#include "engine/scene/Component.h"
#include <functional>

// The phases of a frame, in their order.
enum class Phase {
    Input,
    Arrivals,        // calls posted to the main thread: loaded assets, answers
    InterfaceEvents, // pointer, move, submit, click, drag, wheel
    Steps,
    Routines,
    Tweens,
    LateSteps,
    AfterLate,
    Layout,
    Draw,
    EndOfFrame,
};

// Runs the frames. What appears during a phase joins the later phases of the same frame, and its own from the next on.
class Loop {
public:
    static void Run();                       // live, until Quit, then End
    static void Quit();                      // at the end of this frame
    static void SetFrameRate(int perSecond); // at most so many frames, live
    static void End(); // the orderly one: components hear Quitting, the preferences are saved, the objects go

    static void Step(double seconds);   // tests: one whole frame that lasts so long
    static void RunFor(double seconds); // or many of 1/60 s

    // The parts of the layer join a phase once, at their set-up; they run before the game's own in that phase.
    static void Join(Phase phase, std::function<void()> call);

    // A host that lives as long as the program, for what must outlive screens.
    static Component& Host();

    // Back to the start: no objects, tweens or queued calls, clocks at 0, seed fixed. The parts that joined go back
    // too.
    static void Reset();
    static void JoinReset(std::function<void()> call);

private:
    static void Frame();
};
