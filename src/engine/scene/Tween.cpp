/*
 * Makes motions and lets handles steer them. The handles share one counted State, which the
 * factories fill and list; TweenRunner::Run reads it each frame. Setters and controls mostly just
 * write to that State, so their effect shows in the next run, but Complete moves it at once.
 */
#include "engine/scene/Tween.h"
#include "engine/base/Clock.h"
#include "engine/scene/Object.h"
#include "engine/scene/TweenState.h"
#include <algorithm>

Tween::Tween(State* state) : _state(state)
{
    ++_state->handles;
}

// While cloning is active the copy is empty, so it shares no motion with its source.
Tween::Tween(const Tween& other) : _state(Cloning::IsActive() ? nullptr : other._state)
{
    if (_state) ++_state->handles;
}

Tween::~Tween()
{
    // While it is listed, the runner still holds its address, so Run frees it after unlisting it.
    if (_state && --_state->handles == 0 && !_state->isListed) _state->Free();
}

Tween Tween::Value(float from, float to, double seconds, std::function<void(float)> set)
{
    State* state = State::New();
    state->from.x = from;
    state->to.x = to;
    state->set = std::move(set);
    state->seconds = std::max(seconds, 0.0);
    state->begun = state->Now();
    state->List();
    return Tween(state);
}

Tween Tween::To(Referable& target, const TweenChannel& channel, glm::vec4 to, double seconds)
{
    // The start values stay unread here; Begin fetches them from the channel at the first step.
    Tween tween = Value(0, 0, seconds, nullptr);
    tween._state->channel = &channel;
    tween._state->to = to;
    tween.SetOwner(target);
    return tween;
}

Tween& Tween::SetDelay(double seconds)
{
    _state->delay = std::max(seconds, 0.0);
    return *this;
}

Tween& Tween::SetEase(Ease ease, float amplitude, float period)
{
    _state->ease = ease;
    _state->amplitude = amplitude;
    _state->period = period;
    _state->hasCurve = false;
    return *this;
}

Tween& Tween::SetEase(const Curve& curve)
{
    _state->curve = curve;
    _state->hasCurve = true;
    return *this;
}

Tween& Tween::SetLoops(int rounds, Repeat repeat)
{
    _state->rounds = rounds == 0 ? 1 : rounds;
    _state->repeat = repeat;
    return *this;
}

Tween& Tween::SetOwner(Referable& owner)
{
    // ForAllOf and ForAllOn skip the search through all tweens when this mark is missing.
    owner._isTweened = true;
    _state->target = owner;
    // Kept apart from the reference, to tell a target that is gone from one that was never set.
    _state->hasTarget = true;
    return *this;
}

Tween& Tween::OnGameTime()
{
    _state->isOnGameTime = true;
    // The beginning was taken from the unscaled clock and must be taken again from the game's.
    _state->begun = _state->Now();
    return *this;
}

Tween& Tween::InWholeUnits()
{
    _state->isWhole = true;
    return *this;
}

Tween& Tween::OnStart(std::function<void()> call)
{
    _state->onStart = std::move(call);
    return *this;
}

Tween& Tween::OnStep(std::function<void()> call)
{
    _state->onStep = std::move(call);
    return *this;
}

Tween& Tween::OnDone(std::function<void()> call)
{
    _state->onDone = std::move(call);
    return *this;
}

// Only marks it, so this may be called from within its own callbacks; the next Run takes it off
// the list.
void Tween::Kill()
{
    if (!_state) return;
    _state->isActive = false;
    _state->isKilled = true;
}

void Tween::Complete()
{
    if (!IsActive()) return;
    // An endless one has no end to go to, so it stops where it is, without OnDone.
    if (_state->rounds < 0) return Kill();
    // A callback may drop the handle this was called on; the copy keeps the state alive until
    // Finish is through.
    Tween keep = *this;
    if (keep._state->MoveTo(keep._state->Length())) keep._state->Finish();
}

void Tween::Pause()
{
    if (!IsPlaying()) return;
    _state->isPaused = true;
    _state->pausedAt = _state->Now();
}

void Tween::Resume()
{
    if (!_state || !_state->isPaused) return;
    _state->isPaused = false;
    // Moves the beginning by the length of the pause: begun at 8, paused at 10 and resumed at 14,
    // it now counts from 12 and goes on at 2 s.
    _state->begun += _state->Now() - _state->pausedAt;
}

// A killed tween, or one whose target is gone, stays as it is. The start values read the first
// time are kept, and a finished tween is listed again.
void Tween::Restart()
{
    if (!_state || _state->isKilled || (_state->hasTarget && !_state->target)) return;
    _state->isActive = true;
    _state->isPaused = _state->isStarted = false;
    _state->passed = 0;
    _state->begun = _state->Now();
    if (_state->isSequence) _state->RestartParts(0);
    _state->List();
}

bool Tween::IsActive() const
{
    return _state && _state->isActive;
}

bool Tween::IsPlaying() const
{
    return IsActive() && !_state->isPaused;
}

void Tween::KillAll(const Referable& target)
{
    State::ForAllOf(target, &Tween::Kill);
}

void Tween::CompleteAll(const Referable& target)
{
    State::ForAllOf(target, &Tween::Complete);
}

void Tween::KillAll(const Object& object)
{
    State::ForAllOn(object, &Tween::Kill);
}

void Tween::CompleteAll(const Object& object)
{
    State::ForAllOn(object, &Tween::Complete);
}

Tween Delay(double seconds, std::function<void()> call)
{
    Tween tween = Tween::Value(0, 0, seconds, nullptr);
    // Set as the round's call rather than OnDone, so it runs once per round and leaves OnDone
    // free.
    tween._state->onRound = std::move(call);
    tween._state->madeIn = Clock::Frame();
    return tween;
}

Tween Delay(Referable& owner, double seconds, std::function<void()> call)
{
    Tween tween = Delay(seconds, std::move(call));
    tween.SetOwner(owner);
    return tween;
}
