#pragma once
#include "engine/base/DateTime.h"
#include <cstdint>

// The clocks of a frame, in seconds. Game time stops at scale 0 (pause); unscaled and real time never do. Tests step
// all of them by hand through Loop::Step.
class Clock {
public:
    static constexpr double tolerance = 1e-6; // many small steps add up to a little less than their sum

    static double Game();      // game time at the start of this frame
    static double Unscaled();  // the same, never paused or scaled
    static double Real();      // since the program started; moves on inside a frame
    static double SceneGame(); // game time since the scene was loaded
    static DateTime UtcNow();  // the device's clock
    static double GameDelta(); // what this frame adds to Game
    static double Delta();     // what it adds to Unscaled
    static int Frame();        // counts frames, also without a window

    // Game and unscaled time of this very moment: what starts late in a long frame counts from here.
    static double GameNow();
    static double UnscaledNow();

    static void SetScale(double scale); // counts from the next frame on
    static double Scale();

    static uint32_t Ticks();            // milliseconds, wrapping
    static void SetDate(DateTime date); // of clocks that go by steps: now

private:
    friend class Loop;
    friend class Scene;
    static void Advance(double seconds); // stepped by a test
    static void AdvanceLive();
    static void SceneLoaded();
    static void Reset(DateTime start);
};

// Measures true time, even under stepped clocks.
class Stopwatch {
public:
    Stopwatch();
    void Restart();
    double Seconds() const;

private:
    double _start;
};
