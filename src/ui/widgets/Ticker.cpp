/*
 * Rolls from one number or text to the next with two labels that swap roles after each roll.
 * Numbers go into a queue; Step takes from it when nothing is rolling, SetNumber drops those that
 * need no roll, and Animate starts four tweens, of which the one that moves the incoming label
 * ends the roll. Init comes before the first number, as it sets the range that SetNumber checks
 * against.
 */
#include "ui/widgets/Ticker.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/base/Log.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/elements/TextLabelExtentions.h"
#include <fmt/format.h>

void Ticker::Created()
{
    if (_shown && _next) {
        _next->SetAlpha(0);
        return;
    }
    Log::Error(fmt::format("Ticker at {} does not have required objects assigned. Disabling...", Self().Name()),
               &Self());
    SetEnabled(false);
}

void Ticker::Init(int min, int max, int current)
{
    _newMove.Complete(); // else the number that rolls in would stay
    _min = min;
    SetMax(max);
    bool isUnknown = min == -1 && max == -1;
    // A current of -1 in a known range means its minimum: Init(1, 5, -1) shows 1.
    _currentIndex = !isUnknown && current == -1 ? min : current;
    if (isUnknown) _currentIndex = -1;
    _shown->SetText(isUnknown ? "-" : std::to_string(_currentIndex));
    _isInitialised = true;
}

void Ticker::SetMax(int max)
{
    _max = max;
    if (_maxLabel) _maxLabel->SetText(_min == -1 && _max == -1 ? "/-" : fmt::format("/{}", _max));
}

void Ticker::SetValue(int index)
{
    _waiting->push_back(index);
}

void Ticker::SetValueAndMax(int index, int max)
{
    SetMax(max);
    SetValue(index);
}

void Ticker::Step()
{
    if (_waiting->empty() || _isAnimating) return;
    // With 3, 4 and 5 waiting, a fast ticker rolls to 5 and drops the rest; another rolls to 3 and
    // keeps two.
    int next = _isFast ? _waiting->back() : _waiting->front();
    if (_isFast)
        _waiting->clear();
    else
        _waiting->pop_front();
    SetNumber(next);
}

void Ticker::SetNumber(int value)
{
    if (!_isInitialised)
        Log::Warning(
            fmt::format("Ticker at {} has not been initialised. Objects may not display correctly. Make sure to "
                        "call Init() on this ticker.",
                        Self().Name()),
            &Self());
    const bool isOutdated = value < 0 && _max > 0; // "nothing", told before there was something to count
    if (value == _currentIndex || value > _max || isOutdated) return;
    bool down = GoesDown(value);
    _next->SetText(value <= 0 && _max <= 0 ? "-" : std::to_string(value));
    Animate(down);
    _currentIndex = value;
}

// Beyond an end it goes on in the same direction.
bool Ticker::GoesDown(int value) const
{
    // In a range of 1 to 5, going from 1 to 5 rolls down and from 5 to 1 rolls up, as if the ends
    // touched.
    if (value == _max && _currentIndex == _min) return true;
    return value < _currentIndex && !(_currentIndex == _max && value <= _min);
}

void Ticker::SetText(std::string_view text, bool cycleDown)
{
    if (text == *_currentText) return;
    _currentText = std::string(text);
    _next->SetText(text);
    // During a roll the text has already gone into the label that is coming in, so no second roll
    // is started.
    if (!_isAnimating) Animate(cycleDown);
}

void Ticker::Animate(bool down)
{
    _isAnimating = true;
    const DAnimationCurve& out = *GameData::ani().mapIndexOldCycle();
    const DAnimationCurve& in = *GameData::ani().mapIndexNewCycle();
    // The number being shown has already left the queue, so a roll is shortened to three quarters
    // only when more are waiting behind it.
    float pace = _waiting->empty() ? 1 : 0.75f;
    float side = down ? 1 : -1;

    _shown->SetAlpha(_shown->Alpha() + 1); // it is seen a little longer
    _shown->Place().SetAnchoredY(0);
    _oldFade = TweenerExtentions::SetCurve(Tween::Alpha(*_shown, 0, out.duration * pace), out, "alpha");
    _oldMove = TweenerExtentions::SetCurve(Tween::AnchoredY(_shown->Place(), 30 * side, out.duration * pace), out, "y");

    _next->Place().SetAnchoredY(-20 * side);
    _newFade = TweenerExtentions::SetCurve(Tween::Alpha(*_next, 1, in.duration * pace), in, "alpha");
    _newMove =
        TweenerExtentions::SetCurve(Tween::AnchoredY(_next->Place(), _verticalOffset, in.duration * pace), in, "y");
    _newMove.OnDone([this] { OnAnimComplete(); });
}

void Ticker::OnAnimComplete()
{
    // The two curves may differ in length, so the other tweens are finished before the labels
    // swap; otherwise they would go on changing a label that has a new role.
    for (Tween* tween : {&_oldFade, &_oldMove, &_newFade}) tween->Complete();
    std::swap(_shown, _next);
    _isAnimating = false;
}

// Clears _isAnimating itself, since a killed roll does not get to the swap in OnAnimComplete.
void Ticker::StopRolling()
{
    for (Tween* tween : {&_oldFade, &_oldMove, &_newFade, &_newMove}) tween->Kill();
    _waiting->clear();
    _isAnimating = false;
}

void Ticker::ShowAtOnce(std::string_view text)
{
    StopRolling();
    _shown->Place().SetAnchoredPosition({_next->Place().AnchoredPosition().x, _verticalOffset});
    _shown->SetText(text);
    _shown->SetAlpha(1);
    _next->SetAlpha(0);
}

void Ticker::ForceValue(int value)
{
    ShowAtOnce(std::to_string(value));
    _currentIndex = value;
}

void Ticker::ForceIndex(int value)
{
    ShowAtOnce(std::to_string(value));
}

void Ticker::SetFontOutline(float thickness, const glm::vec4& color)
{
    for (Label* label : {_shown.Get(), _next.Get()}) TextLabelExtentions::SetFontOutline(*label, thickness, color);
}

void Ticker::Read(const LayoutNode& settings)
{
    settings.Link("shown", _shown);
    settings.Link("next", _next);
    settings.Link("maximum", _maxLabel);
    settings.Read("fast", _isFast);
    settings.Read("rest", _verticalOffset);
}
