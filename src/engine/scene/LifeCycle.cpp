/*
 * Turns signals, changes of focus and sleep of the machine into a request to quit or into calls to
 * the components. Loop calls Listen once before its frames and Look before each of them. The
 * signal handler only sets an atomic flag, and Look acts on it on the loop's own thread.
 */
#include "engine/scene/LifeCycle.h"
#include "engine/base/Preferences.h"
#include "engine/scene/Loop.h"
#include "engine/scene/World.h"
#include <atomic>
#include <csignal>
#include <ctime>

namespace {
std::atomic<bool> isToldToEnd = false;
bool isFocused = true;
double slept = 0, pausedSince = 0, lastPause = 0;

double Seconds(clockid_t clock)
{
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

// One of the two clocks stands still while the machine sleeps.
double TimeSlept()
{
    return Seconds(CLOCK_BOOTTIME) - Seconds(CLOCK_MONOTONIC);
}
} // namespace

void LifeCycle::SetFocused(bool focused)
{
    if (focused == isFocused) return;
    isFocused = focused;
    World::Now().Tell(&Component::Focused, focused, "Focused");
}

bool LifeCycle::IsFocused()
{
    return isFocused;
}

void LifeCycle::SetPaused(bool paused)
{
    const double now = Seconds(CLOCK_BOOTTIME);
    if (paused)
        pausedSince = now;
    else
        lastPause = now - pausedSince;
    // By now lastPause is set, so a component can ask for LastPause in Paused(false). Saving comes
    // afterwards, so it includes what components write in Paused(true).
    World::Now().Tell(&Component::Paused, paused, "Paused");
    if (paused) Preferences::Save();
}

double LifeCycle::LastPause()
{
    return lastPause;
}

void LifeCycle::Listen()
{
    struct sigaction action{};
    action.sa_handler = [](int) { isToldToEnd = true; };
    action.sa_flags = int(SA_RESETHAND) | SA_RESTART;
    for (int signal : {SIGTERM, SIGINT, SIGHUP}) sigaction(signal, &action, nullptr);
    slept = TimeSlept();
}

void LifeCycle::Look()
{
    if (isToldToEnd.exchange(false)) Loop::Quit();
    double now = TimeSlept();
    // Shorter differences are dropped and don't add up, as slept is renewed at every look.
    if (now - slept > 1) {
        SetPaused(true);
        // The pause was begun only after waking. With 100 seconds slept before and 160 now, its
        // start moves back by 60, so LastPause gives about 60.
        pausedSince -= now - slept;
        SetPaused(false);
    }
    slept = now;
}
