#pragma once

// What the system tells the program: that its window has the focus, that the machine slept, that it shall end. The
// components hear of it.
class LifeCycle {
public:
    static void SetFocused(bool focused);
    static bool IsFocused();
    // A sleep of the machine is noticed on waking: paused, then at once not any more. The preferences are saved.
    static void SetPaused(bool paused);
    static double LastPause(); // how many seconds it took, sleep and all

private:
    friend class Loop;
    static void Listen(); // SIGTERM, SIGINT and SIGHUP end the program in order; a second one ends it at once
    static void Look();   // once a frame
};
