/*
 * Moves the tweens and keeps their states. Run turns the clock into a time since the start and
 * hands it to MoveTo, which begins the tween, counts the rounds crossed and applies the value, or
 * passes the time on to the parts of a sequence. Callbacks may kill, restart or add tweens at
 * nearly every step, hence the repeated checks of isActive. After the walk Run unlists what is
 * over, and states without handles go to a store for New to use again.
 */
#include "engine/scene/TweenState.h"
#include "engine/base/Contain.h"
#include "engine/scene/Object.h"
#include "engine/scene/TweenRunner.h"
#include <algorithm>
#include <cmath>

namespace {
std::vector<Tween::State*>& Spare()
{
    // Never destroyed, so handles in other statics can still give back their states at exit.
    static auto& spare = *new std::vector<Tween::State*>;
    return spare;
}

bool IsOn(const Object& object, const Referable* target)
{
    if (target == static_cast<const Referable*>(&object)) return true;
    return std::any_of(object.Components().begin(), object.Components().end(),
                       [&](auto& component) { return static_cast<const Referable*>(component.get()) == target; });
}
} // namespace

std::vector<Tween::State*>& Tween::State::All()
{
    static auto& all = *new std::vector<State*>;
    return all;
}

Tween::State* Tween::State::New()
{
    if (Spare().empty()) return new State;
    State* state = Spare().back();
    Spare().pop_back();
    return state;
}

// Clearing the state also drops the handles of its parts, so their states may be freed within this
// call, before this one joins the store.
void Tween::State::Free()
{
    constexpr std::size_t mostSpare = 2000;
    if (Spare().size() >= mostSpare) {
        delete this;
        return;
    }
    *this = {};
    Spare().push_back(this);
}

void Tween::State::List()
{
    // Listed twice, it would be moved twice a frame.
    if (isListed) return;
    isListed = true;
    All().push_back(this);
}

const Object* Tween::State::About() const
{
    auto* component = dynamic_cast<const Component*>(target.Get());
    return component ? &component->Self() : dynamic_cast<const Object*>(target.Get());
}

void Tween::State::Call(const std::function<void()>& what)
{
    if (!what) return;
    std::function<void()> call = what; // it may replace or free itself
    Contain("Tween", About(), call);
}

void Tween::State::Apply(float share)
{
    // The eased share may leave 0..1, and the value then overshoots: from 10 to 20, a share of 1.1
    // gives 21.
    float eased = hasCurve ? curve.At(share) : EaseAt(ease, share, amplitude, period);
    if (channel) {
        glm::vec4 value = from + (to - from) * eased;
        if (isWhole) value = glm::round(value);
        if (target) channel->set(*target, &value.x);
    } else if (set) {
        float value = from.x + (to.x - from.x) * eased;
        set(isWhole ? std::round(value) : value);
    }
}

void Tween::State::Begin()
{
    isStarted = true;
    // Read only once, so that a restart or a further round of a sequence plays from the same start
    // values.
    if (channel && !hasFrom && target) {
        channel->get(*target, &from.x);
        hasFrom = true;
    }
    Call(onStart);
}

bool Tween::State::MoveTo(double time)
{
    if (!isStarted) Begin();
    // OnStart may have killed it.
    if (!isActive) return false;
    double length = Length();
    // An endless tween has length -1 and so never gets here. The tolerance lets a time just short
    // of the end count as the end.
    bool isEnd = length >= 0 && time >= length - Clock::tolerance;
    // The end belongs to the last round, not to one beyond it. With 2 s and 3 rounds, time 3.5 is
    // round 1 at 1.5 s, a share of 0.75, or 0.25 if that round runs back; time 6 is round 2 at its
    // full 2 s.
    int round = isEnd ? rounds - 1 : seconds > 0 ? int(time / seconds) : 0;
    // The round of the last step, from which the rounds crossed since are counted.
    int lastRound = seconds > 0 ? std::min(int(passed / seconds), rounds < 0 ? round : rounds - 1) : 0;
    double inRound = isEnd ? seconds : seconds > 0 ? time - round * seconds : 0;
    bool isBack = repeat == Repeat::BackAndForth && round % 2 == 1;
    if (isSequence) {
        // Each round crossed is played to its far end before the parts are reset, so a long frame
        // leaves out no call. With 1 s rounds, a step from 0.9 to 2.1 ends rounds 0 and 1, then
        // goes 0.1 into round 2.
        for (; lastRound < round && isActive; ++lastRound) {
            MoveParts(repeat == Repeat::BackAndForth && lastRound % 2 == 1 ? 0 : seconds, lastRound);
            RestartParts(lastRound + 1);
            Call(onRound);
        }
        if (isActive) MoveParts(isBack ? seconds - inRound : inRound, round);
    } else {
        // A plain tween needs no values for the rounds crossed, just their calls.
        for (; lastRound < round && isActive; ++lastRound) Call(onRound);
        if (!isActive) return false;
        // Without a length it is at its end at once.
        double share = seconds > 0 ? inRound / seconds : 1;
        Contain("Tween", About(), [&] { Apply(float(isBack ? 1 - share : share)); });
    }
    passed = time;
    if (isActive) Call(onStep);
    // One killed by its own callbacks does not count as ended, so OnDone stays silent.
    return isEnd && isActive;
}

void Tween::State::RestartParts(int round)
{
    bool isBack = repeat == Repeat::BackAndForth && round % 2 == 1;
    for (Part& part : parts) {
        // A round back leaves the parts started, as MovePartsBack moves only those. A round forth
        // makes them active and unstarted again.
        part.isDone = isBack;
        if (part.tween && !part.tween._state->isKilled && !isBack) {
            State& inner = *part.tween._state;
            inner.isActive = true;
            inner.isStarted = false;
            inner.passed = 0;
            if (inner.isSequence) inner.RestartParts(0);
        }
    }
}

void Tween::State::MoveParts(double time, int round)
{
    if (repeat == Repeat::BackAndForth && round % 2 == 1) return MovePartsBack(time);
    // Goes by index and holds its own handle on the part, since a call may add parts and so move
    // the vector.
    for (std::size_t i = 0; i < parts.size() && isActive; ++i) {
        if (parts[i].isDone || time < parts[i].at - Clock::tolerance) continue;
        if (!parts[i].tween) {
            // Marked first, so the call is not made again if it moves this sequence itself.
            parts[i].isDone = true;
            Call(parts[i].call);
            continue;
        }
        Tween tween = parts[i].tween;
        State& inner = *tween._state;
        // The part's own time: at 2 with a delay of 0.5, it stands at 0.5 when the sequence is at
        // 3.
        double own = time - parts[i].at - inner.delay;
        if (!inner.isActive) parts[i].isDone = true;
        if (!inner.isActive || own < -Clock::tolerance) continue;
        if (inner.hasTarget && !inner.target) {
            inner.isActive = false;
        } else if (inner.MoveTo(std::max(own, 0.0))) {
            parts[i].isDone = true;
            inner.Finish();
        }
    }
}

// The last part first. Only what moves goes back: calls are for the way there.
void Tween::State::MovePartsBack(double time)
{
    // Parts that move the same thing must leave the earlier one's value in place. If A goes from 0
    // to 1 in the first second and B from 1 to 2 in the next, then at 0.5 B sets 1 and A after it
    // 0.5.
    for (std::size_t i = parts.size(); i-- > 0;) {
        if (!parts[i].tween || parts[i].tween._state->isKilled) continue;
        State& inner = *parts[i].tween._state;
        double own = std::clamp(time - parts[i].at - inner.delay, 0.0, inner.seconds);
        if (inner.isStarted) inner.Apply(inner.seconds > 0 ? float(own / inner.seconds) : own > 0);
    }
}

void Tween::State::Finish()
{
    // Cleared before the calls, so that a Restart from OnDone makes it active again and it stays
    // listed.
    isActive = false;
    Call(onRound);
    Call(onDone);
}

template <class Is> void Tween::State::ForEach(Is isMeant, void (Tween::*what)())
{
    auto tell = [&](Tween& tween) {
        if (tween.IsActive() && tween._state->hasTarget && isMeant(tween._state->target.Get())) (tween.*what)();
    };
    // The size is read anew each time, as a call may list more tweens. The handle keeps the state
    // alive meanwhile.
    for (std::size_t i = 0; i < All().size(); ++i) {
        Tween tween(All()[i]);
        tell(tween);
        // Stops once the sequence itself is over, so its parts are not told after it.
        for (std::size_t j = 0; tween.IsActive() && j < tween._state->parts.size(); ++j) {
            Tween part = tween._state->parts[j].tween;
            tell(part);
        }
    }
}

void Tween::State::ForAllOf(const Referable& target, void (Tween::*what)())
{
    if (target._isTweened) ForEach([&](const Referable* moved) { return moved == &target; }, what);
}

void Tween::State::ForAllOn(const Object& object, void (Tween::*what)())
{
    const auto& components = object.Components();
    auto isTweened = [](const auto& component) { return component->_isTweened; };
    if (object._isTweened || std::any_of(components.begin(), components.end(), isTweened))
        ForEach([&](const Referable* moved) { return IsOn(object, moved); }, what);
}

void TweenRunner::Run()
{
    auto& all = Tween::State::All();
    std::size_t count = all.size(); // who appears now joins the next frame
    // An index, not an iterator, as callbacks may add to the list. The states themselves stay put:
    // while listed, none is freed by its last handle.
    for (std::size_t i = 0; i < count; ++i) {
        Tween::State& state = *all[i];
        if (!state.isActive || state.isPaused || state.isInSequence || state.madeIn == Clock::Frame()) continue;
        if (state.hasTarget && !state.target) {
            state.isActive = false;
            state.isKilled = true;
            continue;
        }
        double time = state.FrameTime() - state.begun - state.delay;
        // Only a delay makes it wait. Without one, a beginning later than the frame's time counts
        // as 0 and it starts now.
        if (time < -Clock::tolerance && state.delay > 0) continue;
        if (state.MoveTo(std::max(time, 0.0))) state.Finish();
    }
    std::erase_if(all, [](Tween::State* state) {
        if (state->isActive && !state->isInSequence) return false;
        // Must come before the handles are looked at: from here on, the last handle is the one to
        // free it.
        state->isListed = false;
        if (state->handles == 0) state->Free();
        return true;
    });
}

void TweenRunner::KillEvery()
{
    for (Tween::State* state : Tween::State::All()) {
        state->isActive = false;
        state->isKilled = true;
    }
    // With all of them killed, this moves nothing and calls nothing; it just empties the list.
    Run();
}
