/*
 * Drives the program frame by frame. Frame goes through the phases in a fixed order, and in each
 * the calls that joined run before the components' steps, the routines or the tweens of that
 * phase. Run paces frames by the steady clock until Quit and then ends in order, while Step and
 * RunFor advance the clock by given amounts without waiting or looking for signals. Reset takes
 * the state back for a new start but keeps what has joined.
 */
#include "engine/scene/Loop.h"
#include "engine/base/Clock.h"
#include "engine/base/Contain.h"
#include "engine/base/MainThread.h"
#include "engine/base/Preferences.h"
#include "engine/base/Seeds.h"
#include "engine/scene/AssetStore.h"
#include "engine/scene/Library.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/RoutineRun.h"
#include "engine/scene/Scene.h"
#include "engine/scene/TweenRunner.h"
#include "engine/scene/World.h"
#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <thread>
#include <vector>

namespace {
class PermanentHost : public Component {};

// One list for each phase; the size relies on EndOfFrame staying the last of them.
std::array<std::vector<std::function<void()>>, int(Phase::EndOfFrame) + 1> joined;
std::vector<std::function<void()>> resets;
bool isQuitting = false;
std::chrono::nanoseconds shortestFrame(1'000'000'000 / 60);
Component* host = nullptr;

void RunJoined(Phase phase)
{
    for (auto& call : joined[int(phase)]) Contain("Frame", nullptr, call);
}
} // namespace

void Loop::Frame()
{
    Scene::Step();
    World& world = World::Now();
    RunJoined(Phase::Input);
    RunJoined(Phase::Arrivals);
    // Answers posted by AssetStore run here, before the steps of the same frame.
    MainThread::RunPosted();
    RunJoined(Phase::InterfaceEvents);
    RunJoined(Phase::Steps);
    world.RunSteps(&Component::Step, &ComponentKind::steps, "Step");
    RunJoined(Phase::Routines);
    RoutineRun::ResumeAll(false);
    RunJoined(Phase::Tweens);
    TweenRunner::Run();
    RunJoined(Phase::LateSteps);
    world.RunSteps(&Component::LateStep, &ComponentKind::stepsLate, "Late step");
    RunJoined(Phase::AfterLate);
    world.RunSteps(&Component::AfterLate, &ComponentKind::stepsAfterLate, "After-late step");
    RunJoined(Phase::Layout);
    RunJoined(Phase::Draw);
    RoutineRun::ResumeAll(true);
    RunJoined(Phase::EndOfFrame);
    Preferences::SaveWhatIsDue();
    // Last in the frame, when the calls that may have destroyed their own object have returned.
    world.FreeDestroyed();
}

void Loop::SetFrameRate(int perSecond)
{
    // Zero or less counts as one frame a second, which also avoids dividing by zero.
    shortestFrame = std::chrono::nanoseconds(1'000'000'000 / std::max(perSecond, 1));
}

void Loop::Run()
{
    isQuitting = false;
    LifeCycle::Listen();
    auto due = std::chrono::steady_clock::now();
    while (!isQuitting) {
        std::this_thread::sleep_until(due);
        // At 60 frames a second a frame due at 100 ms puts the next at about 117. If it wakes only
        // at 130, the next is due at 130 and the pace goes on from there.
        due = std::max(due + shortestFrame, std::chrono::steady_clock::now()); // a late frame isn't made up for
        Clock::AdvanceLive();
        // A signal seen here still lets this frame run whole; the loop ends after it.
        LifeCycle::Look();
        Frame();
    }
    End();
}

void Loop::End()
{
    World::Now().TellQuitting();
    Preferences::SaveNow();
    // The host's object goes with the World, so the pointer is dropped first and Host makes a new
    // one when asked.
    host = nullptr;
    World::Now().Clear();
}

void Loop::Quit()
{
    isQuitting = true;
}

void Loop::Step(double seconds)
{
    Clock::Advance(seconds);
    Frame();
}

void Loop::RunFor(double seconds)
{
    // Part of a frame counts as a whole one: 0.5 s gives 30 frames, 0.51 s gives 31. The tolerance
    // keeps a rounding error from adding another.
    int frames = int(std::ceil(seconds * 60 - Clock::tolerance));
    for (int i = 0; i < frames; ++i) Step(1.0 / 60);
}

void Loop::Join(Phase phase, std::function<void()> call)
{
    joined[int(phase)].push_back(std::move(call));
}

void Loop::JoinReset(std::function<void()> call)
{
    resets.push_back(std::move(call));
}

Component& Loop::Host()
{
    if (!host) {
        Object& object = Object::New("permanent");
        object.KeepAcrossLoads();
        host = &object.Add<PermanentHost>();
    }
    return *host;
}

void Loop::Reset()
{
    host = nullptr;
    isQuitting = false;
    Library::Reset();
    AssetStore::Reset();
    Preferences::Reset();
    for (auto& reset : resets) reset();
    Scene::Reset();
    RoutineRun::StopEvery();
    // Tweens and posted calls are dropped after the objects, so whatever clearing these still
    // starts or posts goes as well.
    World::Now().Clear();
    TweenRunner::KillEvery();
    MainThread::Reset();
    Clock::Reset(DateTime(2026, 1, 1));
    Seeds::Fix(1);
}
