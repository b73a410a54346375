#include "engine/scene/Tween.h"
#include "engine/base/Clock.h"
#include "engine/base/Contain.h"
#include "engine/scene/Object.h"
#include "engine/scene/TweenRunner.h"
#include <algorithm>
#include <cmath>
#include <numbers>
#include <optional>
#include <random>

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

    double Now() const { return isOnGameTime ? Clock::GameNow() : Clock::UnscaledNow(); }
    double FrameTime() const { return isOnGameTime ? Clock::Game() : Clock::Unscaled(); }
    double Length() const { return rounds < 0 ? -1 : seconds * rounds; }
    const Object* About() const
    {
        auto* component = dynamic_cast<const Component*>(target.Get());
        return component ? &component->Self() : dynamic_cast<const Object*>(target.Get());
    }

    void Call(const std::function<void()>& what)
    {
        if (!what) return;
        std::function<void()> call = what; // it may replace or free itself
        Contain("Tween", About(), call);
    }

    void Apply(float share)
    {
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

    void Begin()
    {
        isStarted = true;
        if (channel && !hasFrom && target) {
            channel->get(*target, &from.x);
            hasFrom = true;
        }
        Call(onStart);
    }

    // Goes to this time since its start, without the delay. Returns whether that is its end.
    bool MoveTo(double time)
    {
        if (!isStarted) Begin();
        if (!isActive) return false;
        double length = Length();
        bool isEnd = length >= 0 && time >= length - Clock::Tolerance;
        int round = isEnd ? rounds - 1 : seconds > 0 ? int(time / seconds) : 0;
        int lastRound = seconds > 0 ? std::min(int(passed / seconds), rounds < 0 ? round : rounds - 1) : 0;
        double inRound = isEnd ? seconds : seconds > 0 ? time - round * seconds : 0;
        bool isBack = repeat == Repeat::BackAndForth && round % 2 == 1;
        if (isSequence) {
            for (; lastRound < round && isActive; ++lastRound) {
                MoveParts(repeat == Repeat::BackAndForth && lastRound % 2 == 1 ? 0 : seconds, lastRound);
                RestartParts(lastRound + 1);
                Call(onRound);
            }
            if (isActive) MoveParts(isBack ? seconds - inRound : inRound, round);
        } else {
            for (; lastRound < round && isActive; ++lastRound) Call(onRound);
            if (!isActive) return false;
            double share = seconds > 0 ? inRound / seconds : 1;
            Contain("Tween", About(), [&] { Apply(float(isBack ? 1 - share : share)); });
        }
        passed = time;
        if (isActive) Call(onStep);
        return isEnd && isActive;
    }

    void RestartParts(int round)
    {
        bool isBack = repeat == Repeat::BackAndForth && round % 2 == 1;
        for (Part& part : parts) {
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

    void MoveParts(double time, int round)
    {
        if (repeat == Repeat::BackAndForth && round % 2 == 1) {
            for (std::size_t i = parts.size(); i-- > 0;) {
                if (!parts[i].tween || parts[i].tween._state->isKilled) continue;
                State& inner = *parts[i].tween._state;
                double own = std::clamp(time - parts[i].at - inner.delay, 0.0, inner.seconds);
                if (inner.isStarted) inner.Apply(inner.seconds > 0 ? float(own / inner.seconds) : own > 0);
            }
            return;
        }
        for (std::size_t i = 0; i < parts.size() && isActive; ++i) {
            if (parts[i].isDone || time < parts[i].at - Clock::Tolerance) continue;
            if (!parts[i].tween) {
                parts[i].isDone = true;
                Call(parts[i].call);
                continue;
            }
            Tween tween = parts[i].tween;
            State& inner = *tween._state;
            double own = time - parts[i].at - inner.delay;
            if (!inner.isActive) parts[i].isDone = true;
            if (!inner.isActive || own < -Clock::Tolerance) continue;
            if (inner.hasTarget && !inner.target) {
                inner.isActive = false;
            } else if (inner.MoveTo(std::max(own, 0.0))) {
                inner.isActive = false;
                parts[i].isDone = true;
                inner.Call(inner.onRound);
                inner.Call(inner.onDone);
            }
        }
    }

    void Finish()
    {
        isActive = false;
        Call(onRound);
        Call(onDone);
    }

    // Calls this for all active tweens of a target, those in sequences too.
    static void ForAllOf(const Referable& target, void (Tween::*what)());
    static void ForAllOn(const Object& object, void (Tween::*what)()); // or of anything on it
    template <class Is> static void ForEach(Is isMeant, void (Tween::*what)());
};

namespace {
std::vector<Tween::State*>& All() // in the order made
{
    static auto& all = *new std::vector<Tween::State*>;
    return all;
}

std::vector<Tween::State*>& Spare()
{
    static auto& spare = *new std::vector<Tween::State*>;
    return spare;
}

void Free(Tween::State* state)
{
    if (Spare().size() >= 2000) {
        delete state;
        return;
    }
    *state = {};
    Spare().push_back(state);
}

void List(Tween::State& state)
{
    if (state.isListed) return;
    state.isListed = true;
    All().push_back(&state);
}

bool IsOn(const Object& object, const Referable* target)
{
    if (target == static_cast<const Referable*>(&object)) return true;
    return std::any_of(object.Components().begin(), object.Components().end(),
                       [&](auto& component) { return static_cast<const Referable*>(component.get()) == target; });
}
} // namespace

template <class Is> void Tween::State::ForEach(Is isMeant, void (Tween::*what)())
{
    auto tell = [&](Tween& tween) {
        if (tween.IsActive() && tween._state->hasTarget && isMeant(tween._state->target.Get())) (tween.*what)();
    };
    for (std::size_t i = 0; i < All().size(); ++i) {
        Tween tween(All()[i]);
        tell(tween);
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
    auto& all = All();
    std::size_t count = all.size(); // who appears now joins the next frame
    for (std::size_t i = 0; i < count; ++i) {
        Tween::State& state = *all[i];
        if (!state.isActive || state.isPaused || state.isInSequence || state.madeIn == Clock::Frame()) continue;
        if (state.hasTarget && !state.target) {
            state.isActive = false;
            state.isKilled = true;
            continue;
        }
        double time = state.FrameTime() - state.begun - state.delay;
        if (time < -Clock::Tolerance && state.delay > 0) continue;
        if (state.MoveTo(std::max(time, 0.0))) state.Finish();
    }
    std::erase_if(all, [](Tween::State* state) {
        if (state->isActive && !state->isInSequence) return false;
        state->isListed = false;
        if (state->handles == 0) Free(state);
        return true;
    });
}

void TweenRunner::KillEvery()
{
    for (std::size_t i = 0; i < All().size(); ++i) {
        All()[i]->isActive = false;
        All()[i]->isKilled = true;
    }
    Run();
}

Tween::Tween(State* state) : _state(state)
{
    ++_state->handles;
}

Tween::Tween(const Tween& other) : _state(Cloning::IsActive() ? nullptr : other._state)
{
    if (_state) ++_state->handles;
}

Tween::~Tween()
{
    if (_state && --_state->handles == 0 && !_state->isListed) Free(_state);
}

Tween Tween::Value(float from, float to, double seconds, std::function<void(float)> set)
{
    State* state = Spare().empty() ? new State : Spare().back();
    if (!Spare().empty()) Spare().pop_back();
    state->from.x = from;
    state->to.x = to;
    state->set = std::move(set);
    state->seconds = std::max(seconds, 0.0);
    state->begun = state->Now();
    List(*state);
    return Tween(state);
}

Tween Tween::To(Referable& target, const TweenChannel& channel, glm::vec4 to, double seconds)
{
    Tween tween = Value(0, 0, seconds, nullptr);
    tween._state->channel = &channel;
    tween._state->to = to;
    tween.SetOwner(target);
    return tween;
}

namespace {
template <auto Get, auto Set> const TweenChannel& ObjectChannel()
{
    static constexpr TweenChannel channel{
        3,
        [](const Referable& target, float* values) {
            glm::vec3 now = (static_cast<const Object&>(target).*Get)();
            values[0] = now.x, values[1] = now.y, values[2] = now.z;
        },
        [](Referable& target, const float* values) {
            (static_cast<Object&>(target).*Set)(glm::vec3(values[0], values[1], values[2]));
        },
    };
    return channel;
}

template <auto Get, auto Set, int Axis> const TweenChannel& AxisChannel()
{
    static constexpr TweenChannel channel{
        1,
        [](const Referable& target, float* values) { values[0] = (static_cast<const Object&>(target).*Get)()[Axis]; },
        [](Referable& target, const float* values) {
            glm::vec3 now = (static_cast<Object&>(target).*Get)();
            now[Axis] = values[0];
            (static_cast<Object&>(target).*Set)(now);
        },
    };
    return channel;
}

glm::vec4 Wide(const glm::vec3& three)
{
    return glm::vec4(three, 0);
}

// Out from the start by the vector and back, swinging; 1 at its height, 0 at the end.
float PunchAt(float share, int swings, float elasticity)
{
    if (share >= 1) return 0;
    if (swings <= 0) return std::sin(share * std::numbers::pi_v<float>);
    float wave = std::sin(share * swings * std::numbers::pi_v<float>) * (1 - share);
    return wave < 0 ? wave * elasticity : wave;
}

template <class Read, class Write> Tween Around(Object& object, double seconds, Read read, Write write)
{
    auto set = [object = Ref(object), read, write,
                start = std::optional<decltype(read(object))>()](float share) mutable {
        if (!object) return;
        if (!start) start = read(*object);
        write(*object, *start, share);
    };
    Tween tween = Tween::Value(0, 1, seconds, std::move(set));
    tween.SetOwner(object).SetEase(Ease::Linear);
    return tween;
}
} // namespace

Tween Tween::Position(Object& object, const glm::vec3& to, double seconds)
{
    return To(object, ObjectChannel<&Object::Position, &Object::SetPosition>(), Wide(to), seconds);
}

Tween Tween::LocalPosition(Object& object, const glm::vec3& to, double seconds)
{
    return To(object, ObjectChannel<&Object::LocalPosition, &Object::SetLocalPosition>(), Wide(to), seconds);
}

Tween Tween::LocalX(Object& object, float to, double seconds)
{
    return To(object, AxisChannel<&Object::LocalPosition, &Object::SetLocalPosition, 0>(), glm::vec4(to), seconds);
}

Tween Tween::LocalY(Object& object, float to, double seconds)
{
    return To(object, AxisChannel<&Object::LocalPosition, &Object::SetLocalPosition, 1>(), glm::vec4(to), seconds);
}

Tween Tween::LocalZ(Object& object, float to, double seconds)
{
    return To(object, AxisChannel<&Object::LocalPosition, &Object::SetLocalPosition, 2>(), glm::vec4(to), seconds);
}

Tween Tween::Scale(Object& object, float to, double seconds)
{
    return Scale(object, glm::vec3(to), seconds);
}

Tween Tween::Scale(Object& object, const glm::vec3& to, double seconds)
{
    return To(object, ObjectChannel<&Object::LocalScale, &Object::SetLocalScale>(), Wide(to), seconds);
}

Tween Tween::ScaleX(Object& object, float to, double seconds)
{
    return To(object, AxisChannel<&Object::LocalScale, &Object::SetLocalScale, 0>(), glm::vec4(to), seconds);
}

Tween Tween::ScaleY(Object& object, float to, double seconds)
{
    return To(object, AxisChannel<&Object::LocalScale, &Object::SetLocalScale, 1>(), glm::vec4(to), seconds);
}

Tween Tween::ScaleZ(Object& object, float to, double seconds)
{
    return To(object, AxisChannel<&Object::LocalScale, &Object::SetLocalScale, 2>(), glm::vec4(to), seconds);
}

Tween Tween::Rotation(Object& object, const glm::vec3& to, double seconds)
{
    glm::vec3 angle = glm::radians(to);
    glm::quat end = glm::angleAxis(angle.y, glm::vec3(0, 1, 0)) * glm::angleAxis(angle.x, glm::vec3(1, 0, 0)) *
                    glm::angleAxis(angle.z, glm::vec3(0, 0, 1));
    Tween tween = Around(
        object, seconds, [](Object& one) { return one.LocalRotation(); },
        [end](Object& one, const glm::quat& start, float share) {
            one.SetLocalRotation(glm::slerp(start, end, share));
        });
    return tween.SetEase(Ease::QuadOut);
}

Tween Tween::Turn(Object& object, const glm::vec3& degrees, double seconds)
{
    Tween tween = Around(
        object, seconds, [](Object& one) { return one.LocalEuler(); },
        [degrees](Object& one, const glm::vec3& start, float share) { one.SetLocalEuler(start + degrees * share); });
    return tween.SetEase(Ease::QuadOut);
}

Tween Tween::PunchPosition(Object& object, const glm::vec3& by, double seconds, int swings, float elasticity)
{
    return Around(
        object, seconds, [](Object& one) { return one.LocalPosition(); },
        [=](Object& one, const glm::vec3& start, float share) {
            one.SetLocalPosition(start + by * PunchAt(share, swings, elasticity));
        });
}

Tween Tween::PunchScale(Object& object, const glm::vec3& by, double seconds, int swings, float elasticity)
{
    return Around(
        object, seconds, [](Object& one) { return one.LocalScale(); },
        [=](Object& one, const glm::vec3& start, float share) {
            one.SetLocalScale(start + by * PunchAt(share, swings, elasticity));
        });
}

Tween Tween::PunchRotation(Object& object, const glm::vec3& by, double seconds, int swings, float elasticity)
{
    return Around(
        object, seconds, [](Object& one) { return one.LocalEuler(); },
        [=](Object& one, const glm::vec3& start, float share) {
            one.SetLocalEuler(start + by * PunchAt(share, swings, elasticity));
        });
}

Tween Tween::Shake(Object& object, const glm::vec3& strength, double seconds, int swings)
{
    return Around(
        object, seconds, [](Object& one) { return one.LocalPosition(); },
        [strength, swings, random = std::minstd_rand(unsigned(All().size() + 1)), last = -1, from = glm::vec3(0),
         to = glm::vec3(0)](Object& one, const glm::vec3& start, float share) mutable {
            float at = share * float(std::max(swings, 1));
            if (int(at) != last) {
                last = int(at);
                from = to;
                std::uniform_real_distribution<float> any(-1, 1);
                to = glm::vec3(any(random), any(random), any(random)) * strength * (1 - share);
            }
            one.SetLocalPosition(share >= 1 ? start : start + glm::mix(from, to, at - float(last)));
        });
}

Tween Tween::Jump(Object& object, const glm::vec3& to, float height, double seconds)
{
    return Around(
        object, seconds, [](Object& one) { return one.LocalPosition(); },
        [=](Object& one, const glm::vec3& start, float share) {
            glm::vec3 place = glm::mix(start, to, share);
            place.y += height * 4 * share * (1 - share);
            one.SetLocalPosition(place);
        });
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
    owner._isTweened = true;
    _state->target = owner;
    _state->hasTarget = true;
    return *this;
}

Tween& Tween::OnGameTime()
{
    _state->isOnGameTime = true;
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

void Tween::Kill()
{
    if (!_state) return;
    _state->isActive = false;
    _state->isKilled = true;
}

void Tween::Complete()
{
    if (!IsActive()) return;
    if (_state->rounds < 0) return Kill();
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
    _state->begun += _state->Now() - _state->pausedAt;
}

void Tween::Restart()
{
    if (!_state || _state->isKilled || (_state->hasTarget && !_state->target)) return;
    _state->isActive = true;
    _state->isPaused = _state->isStarted = false;
    _state->passed = 0;
    _state->begun = _state->Now();
    if (_state->isSequence) _state->RestartParts(0);
    List(*_state);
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

Sequence::Sequence() : Tween(Value(0, 0, 0, nullptr))
{
    _state->isSequence = true;
}

Sequence& Sequence::Append(Tween tween)
{
    return Insert(_state->lastAppended = _state->seconds, std::move(tween));
}

Sequence& Sequence::Join(Tween tween)
{
    return Insert(_state->lastAppended, std::move(tween));
}

Sequence& Sequence::Insert(double at, Tween tween)
{
    State& inner = *tween._state;
    inner.isInSequence = true;
    if (inner.rounds < 0) inner.rounds = 1;
    _state->seconds = std::max(_state->seconds, at + inner.delay + inner.Length());
    auto later = std::upper_bound(_state->parts.begin(), _state->parts.end(), at,
                                  [](double time, const State::Part& part) { return time < part.at; });
    _state->parts.insert(later, {at, std::move(tween), nullptr});
    return *this;
}

Sequence& Sequence::Gap(double seconds)
{
    _state->seconds += std::max(seconds, 0.0);
    return *this;
}

Sequence& Sequence::Call(std::function<void()> call)
{
    return CallAt(_state->lastAppended = _state->seconds, std::move(call));
}

Sequence& Sequence::CallAt(double at, std::function<void()> call)
{
    _state->seconds = std::max(_state->seconds, at);
    auto later = std::upper_bound(_state->parts.begin(), _state->parts.end(), at,
                                  [](double time, const State::Part& part) { return time < part.at; });
    _state->parts.insert(later, {at, Tween(), std::move(call)});
    return *this;
}

Tween Delay(double seconds, std::function<void()> call)
{
    Tween tween = Tween::Value(0, 0, seconds, nullptr);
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
