/*
 * Builds a sequence as a list of parts sorted by start time, while its length grows to cover the
 * latest end. Append and Call put their part at the current end and note that time, which Join
 * reuses.
 */
#include "engine/scene/TweenState.h"
#include <algorithm>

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
    // From here on the sequence moves it: TweenRunner::Run skips it and takes it off its list.
    inner.isInSequence = true;
    // An endless part would give the sequence no end.
    if (inner.rounds < 0) inner.rounds = 1;
    _state->seconds = std::max(_state->seconds, at + inner.delay + inner.Length());
    // The first later part is sought, so parts of equal time keep the order they were added in.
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
