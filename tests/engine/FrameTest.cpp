/*
 * Drives the frame loop by hand with chosen step lengths and compares the order of what happened,
 * written down as letters in a string. Part and Witness are the components under test, and the
 * routines below are small scripts that write into the same kind of string. Loop::Reset stands
 * before and after each test, because objects, routines and tweens live in the loop and not in the
 * test. Most expectations depend on the exact sum of the steps so far, so changing one step shifts
 * the letters after it.
 */
#include "engine/base/Clock.h"
#include "engine/base/Event.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/Worker.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Tween.h"
#include <gtest/gtest.h>
#include <thread>

namespace {
class Part : public Component {
public:
    Ref<Object> friendly;
    RoutineHandle play;
    int steps = 0;
    std::function<void()> onStep;
    void Step() override
    {
        ++steps;
        if (onStep) onStep();
    }
};

// Tells what it hears, each call by a letter.
class Witness : public Component {
public:
    // One string for all instances, so that a test can read it without holding the component. It
    // outlives the test, which is why SetUp clears it.
    static inline std::string told;
    void Created() override { told += 'c'; }
    void Started() override { told += 'b'; }
    void Enabled() override { told += 'e'; }
    void Disabled() override { told += 'd'; }
    void Destroyed() override { told += 'x'; }
    void Step() override { told += 's'; }
    void LateStep() override { told += 'l'; }
    void AfterLate() override { told += 'a'; }
};

// SetUp clears the letters after the reset, so that whatever the reset still stirs up doesn't
// count. The sink holds a pointer to this fixture and has to be taken out in TearDown, before the
// fixture is gone.
class FrameTest : public testing::Test {
protected:
    void SetUp() override
    {
        Loop::Reset();
        Witness::told.clear();
        Log::SetSink([this](const Log::Line& line) { lines.push_back(line.text); });
    }
    void TearDown() override
    {
        Loop::Reset();
        Log::SetSink({});
    }
    std::vector<std::string> lines;
    std::string told;
};

Routine Quick(std::string& told)
{
    told += "q";
    co_return;
}

Routine Nested(std::string& told)
{
    told += "1";
    co_await Quick(told);
    told += "2";
    co_await Wait::Seconds(0.5);
    told += "3";
}

// Its destructor shows the moment at which a routine's frame is freed, whether the routine ended
// or was stopped.
struct Local {
    std::string& told;
    ~Local() { told += "~"; }
};

// Writes one dot as soon as it is started and one in each later frame. It never returns, so only a
// stop from outside brings the "~".
Routine Endless(std::string& told)
{
    Local local{told};
    for (;;) {
        told += ".";
        co_await Wait::Frame();
    }
}

// A routine that stops itself is still on the stack and can't be freed there. It runs on to its
// next wait, already counting as stopped, and is freed at that point: "stopped~" without "never".
Routine StopsItself(Part& part, std::string& told)
{
    Local local{told};
    co_await Wait::Frame();
    part.play.Stop();
    told += part.play.IsRunning() ? "running" : "stopped";
    co_await Wait::Frame();
    told += "never";
}

Routine Fails()
{
    co_await Wait::Frame();
    throw std::runtime_error("broken");
}

// The references stay references inside the routine's frame, so the string and the flag must
// outlive it. The handle is a copy.
Routine WaitsForOthers(std::string& told, bool& isReady, RoutineHandle other)
{
    co_await Wait::Until([&] { return isReady; });
    told += "u";
    co_await other;
    told += "o";
    co_await Wait::EndOfFrame();
    told += "e";
}

// The first failure comes out of co_await and is caught here. The second leaves the routine, and
// as no other one waits for it, it ends in the log.
Routine Catches(std::string& told)
{
    try {
        co_await Fails();
    } catch (const std::exception& failure) {
        told += failure.what();
    }
    co_await Fails();
}
} // namespace

TEST_F(FrameTest, ComponentsHearOfTheirLifeInOrder)
{
    std::string& told = Witness::told;
    Object& panel = Object::New("panel");
    panel.SetActive(false);
    // Under an inactive parent not even Created is called; it comes together with Enabled once the
    // panel is switched on.
    Object::New("row", &panel).Add<Witness>();
    EXPECT_EQ(told, "");
    panel.SetActive(true);
    EXPECT_EQ(told, "ce");
    Loop::Step(0.1);
    // Started waits for the first frame and comes once: switching off and on again below adds "de"
    // but no second "b".
    EXPECT_EQ(told, "cebsla");
    panel.SetActive(false);
    panel.SetActive(true);
    EXPECT_EQ(told, "cebslade");
    // Destroy only marks the object here. Disabled and Destroyed follow in the next step, and that
    // step no longer reaches the component.
    panel.Destroy();
    EXPECT_EQ(told, "cebslade");
    Loop::Step(0.1);
    EXPECT_EQ(told, "cebsladedx");

    told.clear();
    Object::New("off").SetActive(false);
    Object& off = *Object::FindAnywhere("off");
    // Here the object becomes active while the component stays off, so it is created but neither
    // enabled nor started.
    off.Add<Witness>().SetEnabled(false);
    off.SetActive(true);
    Loop::Step(0.1);
    EXPECT_EQ(told, "c") << "others may use what is switched off";
    off.Get<Witness>()->SetEnabled(true);
    EXPECT_EQ(told, "ce");
}

TEST_F(FrameTest, PhasesFollowEachOther)
{
    Part& part = Object::New("a").Add<Part>();
    RoutineHandle waiting, endless;
    bool isReady = true;
    std::string& told = Witness::told;
    endless.Start(part, Endless(this->told));
    waiting.Start(part, WaitsForOthers(told, isReady, endless));
    part.onStep = [&] {
        told += "1";
        if (part.steps == 1) Object::New("new").Add<Witness>();
    };
    MainThread::Post([&] { told += "0"; });
    // Withdrawn before the loop has run it, so its "x" must not appear.
    MainThread::Withdraw(MainThread::Post([&] { told += "x"; }));
    Delay(0, [&] { told += "t"; });
    Loop::Step(0.1);
    // The order read from the letters: posted calls, Step, routines, delays, LateStep, AfterLate.
    // The Witness made during Step hears "ce" at once and misses "s", but is started in time for
    // its "l" and "a". The condition was true from the beginning, yet "u" still waits for the
    // frame.
    EXPECT_EQ(told, "01ceutbla") << "what appears in a phase joins the later ones";
    told.clear();
    endless.Stop();
    Loop::Step(0.1);
    // Stopping a routine also releases the one waiting for it, hence "o". The wait for the end of
    // the frame is over only after AfterLate, hence "e" behind "a".
    EXPECT_EQ(told, "1solae");
}

TEST_F(FrameTest, ALongFrameDoesntEatATurn)
{
    Part& part = Object::New("a").Add<Part>();
    double longest = 0, all = 0;
    part.onStep = [&] {
        longest = std::max(longest, Clock::GameDelta());
        all += Clock::Delta();
        // The sleep shows in the delta of the following frame, so the loop must go on past step 2
        // before it quits. Clock::Delta then holds the full 0.4 s, while the game's delta stays at
        // about a third of a second.
        if (part.steps == 2) std::this_thread::sleep_for(std::chrono::milliseconds(400));
        if (part.steps == 4) Loop::Quit();
    };
    Loop::Run();
    EXPECT_GE(all, 0.4);
    EXPECT_LE(longest, 0.334);
}

TEST_F(FrameTest, CalculationsComeBackToTheMainThread)
{
    std::vector<int> sums(3);
    std::vector<Worker> workers;
    // From a worker MainThread::Run only queues the call, so the string is touched by the main
    // thread alone and needs no lock. Called on the main thread it runs at once, which puts "h"
    // before the three "m" queued earlier.
    for (int& sum : sums) workers.emplace_back([&] { sum = 5, MainThread::Run([&] { told += "m"; }); });
    workers.emplace_back([] { throw std::runtime_error("broken"); });
    // Waits without stepping the loop, since a step would already carry out the queued calls and
    // spoil the check for an empty string.
    for (const Worker& worker : workers)
        while (!worker.IsDone()) std::this_thread::yield();
    EXPECT_EQ(sums, std::vector<int>(3, 5));
    EXPECT_THROW(workers.back().Check(), std::runtime_error);
    EXPECT_EQ(told, "");
    MainThread::Run([&] { told += "h"; });
    Loop::Step(0);
    EXPECT_EQ(told, "hmmm");
}

TEST_F(FrameTest, RoutineWaitsAtLeastOneFrameEach)
{
    Part& part = Object::New("a").Add<Part>();
    part.play.Start(part, Nested(told));
    EXPECT_EQ(told, "1q");
    Loop::Step(0.4);
    // Quick has ended during the start, but its waiting routine goes on only in the next frame.
    // The half second counts from here: 0.4 s is too little, 0.4 + 0.2 is enough.
    EXPECT_EQ(told, "1q2");
    Loop::Step(0.4);
    EXPECT_EQ(told, "1q2");
    Loop::Step(0.2);
    EXPECT_EQ(told, "1q23");
    EXPECT_FALSE(part.play.IsRunning());
}

TEST_F(FrameTest, StoppedRoutineFreesItsLocalsAndEndsWithItsHost)
{
    Part& part = Object::New("a").Add<Part>();
    part.play.Start(part, Endless(told));
    part.play.Stop();
    EXPECT_EQ(told, ".~");

    told.clear();
    part.play.Start(part, StopsItself(part, told));
    Loop::RunFor(0.1);
    EXPECT_EQ(told, "stopped~");

    told.clear();
    part.play.Start(part, Endless(told));
    // Switching off the host stops its routines at once, without a step, and a start on an
    // inactive host is refused.
    part.Self().SetActive(false);
    EXPECT_EQ(told, ".~");
    part.play.Start(part, Endless(told));
    EXPECT_FALSE(part.play.IsRunning());
    EXPECT_EQ(lines.size(), 1u) << "a refused start is a warning";
}

TEST_F(FrameTest, FailureGoesToTheWaitingRoutineThenToTheLog)
{
    Part& part = Object::New("a").Add<Part>();
    part.play.Start(part, Catches(told));
    Loop::RunFor(0.1);
    EXPECT_EQ(told, "broken");
    EXPECT_FALSE(part.play.IsRunning());
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_EQ(lines[0], "Routine failed: broken");
}

// A list often rebuilds itself from a click on one of its rows, which frees the event while it is
// being raised. Raise has to survive that and skip the second listener, or -1 would be heard.
TEST_F(FrameTest, RowMayRebuildItsListInsideItsOwnEvent)
{
    Object& list = Object::New("list");
    std::vector<std::unique_ptr<Event<int>>> events;
    std::vector<int> heard;
    std::function<void()> rebuild = [&] {
        list.DestroyChildren();
        events.clear(); // the running event too
        for (int i = 0; i < 3; ++i) {
            Part& row = Object::New("row" + std::to_string(i), &list).Add<Part>();
            events.push_back(std::make_unique<Event<int>>());
            // The number is noted before rebuild() because that call destroys the event holding
            // this listener. Row 0 raised with 1 gives 1, row 2 raised with 2 gives 22.
            events.back()->Add(row, [&, i](int value) { heard.push_back(i * 10 + value), rebuild(); });
            events.back()->Add(row, [&](int) { heard.push_back(-1); });
        }
    };
    rebuild();
    Ref<Object> first = list.Child(0);
    events[0]->Raise(1);
    events[2]->Raise(2);
    Loop::Step(0.1);
    EXPECT_FALSE(first);
    EXPECT_EQ(heard, (std::vector{1, 22}));
    EXPECT_EQ(list.ChildCount(), 3);
}

TEST_F(FrameTest, EventCallsASnapshotWithoutThoseWhoLeft)
{
    Event<> event;
    EventToken second, late;
    // The first listener removes the second and adds a third while the event runs. The removed one
    // is skipped in the same round; the added one is heard from the next round on.
    EventToken first = event.Add([&] { told += "a", second.Clear(), late = event.Add([&] { told += "c"; }); });
    second = event.Add([&] { told += "b"; });
    event.Raise();
    EXPECT_EQ(told, "a");
    first.Clear();
    event.Raise();
    EXPECT_EQ(told, "ac");
}

TEST_F(FrameTest, StepsAreContainedAndReadDestroyedRefsAsNone)
{
    Part& part = Object::New("a").Add<Part>();
    Object& other = Object::New("b");
    part.friendly = other;
    // The letter comes after the access, so it is written only if the reference still leads to an
    // object. Through a destroyed one the access throws, and the loop catches that and goes on.
    part.onStep = [&] { part.friendly->SetActive(false), told += "x"; };
    Loop::Step(0.1);
    other.Destroy();
    EXPECT_EQ(part.friendly, nullptr);
    Loop::Step(0.1);
    Loop::Step(0.1);
    EXPECT_EQ(part.steps, 3) << "a step that failed runs again";
    EXPECT_EQ(told, "x");
    EXPECT_EQ(lines.size(), 1u) << "the same failure is logged once a second";
}

TEST_F(FrameTest, CloneTurnsRefsIntoTheCopyAndStartsEmptyHanded)
{
    Object& row = Object::New("row");
    Object& icon = Object::New("icon", &row);
    Part& inner = row.Add<Part>();
    Part& outer = icon.Add<Part>();
    inner.friendly = icon;
    outer.friendly = Object::New("elsewhere");
    inner.play.Start(inner, Endless(told));

    Object& copy = row.Clone(nullptr);
    // A reference to something inside the copied tree leads to its counterpart in the copy, here
    // the copied icon. One that points outside the tree keeps its target.
    EXPECT_EQ(copy.Get<Part>()->friendly, &copy.Child(0));
    EXPECT_EQ(copy.Child(0).Get<Part>()->friendly, outer.friendly);
    EXPECT_FALSE(copy.Get<Part>()->play.IsRunning());
    Loop::Step(0.1);
    EXPECT_EQ(copy.Get<Part>()->steps, 1);
}

TEST_F(FrameTest, TweenGoesFromWhereItsTargetIsWhenItBegins)
{
    Object& panel = Object::New("panel");
    Tween slide = Tween::LocalX(panel, 100, 1).SetDelay(0.5).SetEase(Ease::Linear).OnDone([&] { told += "done"; });
    // Moved during the delay, so the way is 50 to 100 and its middle is 75. Had the start been
    // taken when the tween was made, the middle would be 50.
    panel.SetLocalPosition({50, 0, 0});
    Loop::Step(0.5);
    Loop::Step(0.5);
    EXPECT_FLOAT_EQ(panel.LocalPosition().x, 75);
    Loop::Step(0.5);
    EXPECT_FLOAT_EQ(panel.LocalPosition().x, 100);
    EXPECT_EQ(told, "done");
    slide.Restart();
    Loop::Step(1);
    // Restart plays the delay again and starts from the same 50: of this 1 s, 0.5 s is waiting and
    // 0.5 s is half the way.
    EXPECT_FLOAT_EQ(panel.LocalPosition().x, 75);
    slide.Kill();
    slide.Restart();
    Loop::Step(1);
    EXPECT_FLOAT_EQ(panel.LocalPosition().x, 75);
    EXPECT_EQ(told, "done") << "a killed tween has no end step";
}

TEST_F(FrameTest, CompletedTweenRunsItsEndStepAndMayDestroyItsTarget)
{
    Object& panel = Object::New("panel");
    Tween::LocalY(panel, 10, 0).OnDone([&] { told += "0"; });
    Loop::Step(0);
    EXPECT_EQ(told, "0") << "0 s is never seen at its old place";
    Tween::Scale(panel, 2, 1).OnDone([&] { panel.Destroy(), told += "c"; });
    Tween::LocalX(panel, 5, 1).OnDone([&] { told += "never"; });
    // Completing the first tween destroys the panel, so the second one must end silently instead
    // of being completed on a target that is gone.
    Tween::CompleteAll(panel);
    Loop::RunFor(2);
    EXPECT_EQ(told, "0c");
}

TEST_F(FrameTest, SequencesKeepTheirOrderAndLoops)
{
    Object& icon = Object::New("icon");
    Sequence sequence;
    // One round lasts 1 s: scaling until 0.2, gap until 0.5, "b", then scaling until 1. CallAt
    // counts from the start of the sequence, so "-" at 0.1 comes before "a" although it is added
    // last.
    sequence.Append(Tween::Scale(icon, 2, 0.2).OnDone([&] { told += "a"; })).Gap(0.3).Call([&] { told += "b"; });
    sequence.Append(Tween::Scale(icon, 0, 0.5)).CallAt(0.1, [&] { told += "-"; });
    sequence.SetLoops(2).OnDone([&] { told += "!"; });
    Loop::RunFor(1);
    EXPECT_EQ(told, "-ab");
    Loop::RunFor(1.1);
    EXPECT_EQ(told, "-ab-ab!");
    EXPECT_FLOAT_EQ(icon.LocalScale().x, 0);
}

TEST_F(FrameTest, ASequenceInsideAnotherPlaysInEveryRound)
{
    Sequence inner, outer;
    // Both calls lie on the very edges of the inner sequence, at 0 and at 0.1 s, where a round
    // could easily lose or double them.
    inner.Call([&] { told += "a"; }).Gap(0.1).Call([&] { told += "b"; });
    outer.Append(inner).SetLoops(3);
    Loop::RunFor(0.5);
    EXPECT_EQ(told, "ababab");
}

TEST_F(FrameTest, ACurveEndsATweenWhereItEnds)
{
    Object& arrow = Object::New("arrow");
    // The curve scales the way and may leave the range from 0 to 1: a value of 2 at half time
    // gives 10 * 2 = 20, and its end at 0 brings the arrow back.
    Tween bounce = Tween::LocalY(arrow, 10, 1).SetEase(Curve::Through({{0, 0}, {0.5f, 2}, {1, 0}}));
    Loop::Step(0.5);
    EXPECT_FLOAT_EQ(arrow.LocalPosition().y, 20);
    bounce.Pause();
    Loop::Step(3);
    EXPECT_TRUE(bounce.IsActive() && !bounce.IsPlaying());
    bounce.Resume();
    Loop::Step(0.5);
    EXPECT_FLOAT_EQ(arrow.LocalPosition().y, 0);
    EXPECT_FALSE(bounce.IsActive());

    Tween endless =
        Tween::LocalX(arrow, 7.5f, 1).InWholeUnits().SetLoops(-1, Repeat::BackAndForth).SetEase(Ease::Linear);
    Loop::Step(0.5);
    // Half of 7.5 is 3.75, shown as 4 in whole units.
    EXPECT_EQ(arrow.LocalPosition().x, 4);
    endless.Complete();
    endless.Restart();
    Loop::Step(0.5);
    EXPECT_EQ(arrow.LocalPosition().x, 4) << "an endless one has no end to go to: it is killed";
}

TEST_F(FrameTest, DelayWaitsForTheNextFrameAndIgnoresPause)
{
    // Delays go by real time, so they run although game time stands still. The one bound to the
    // owner is dropped with it.
    Clock::SetScale(0);
    Object& owner = Object::New("owner");
    Delay(0, [&] { told += "n"; });
    Delay(owner, 0.1, [&] { told += "never"; });
    Delay(0.1, [&] { told += "t"; }).SetLoops(3);
    owner.Destroy();
    Loop::Step(0);
    EXPECT_EQ(told, "n");
    Loop::RunFor(1);
    EXPECT_EQ(told, "nttt");
    EXPECT_EQ(Clock::Game(), 0);
}
