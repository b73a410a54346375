/*
 * Samples the pointer in steps of 0.1 s and passes the verdict to ToggleInactive, which starts a
 * fade only when the state changes. Hovering outranks resting, and while the check is off, the
 * panels stay as they are.
 */
#include "app/devtools/lab/InActivityChecker.h"
#include "engine/base/Clock.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/controls/Input.h"
#include "engine/scene/Tween.h"

using namespace Lab;

void InActivityChecker::Read(const LayoutNode& settings)
{
    settings.Link("panels", _controlPanels);
    settings.Link("hides", _hideToggle);
}

void InActivityChecker::Init(bool isActive)
{
    _checkEnabled = isActive;
    _isInactive = _isHovering = false;
    _inactiveTimer = 0;
    _prevMousePos = Input::Pointer();
    _hideToggle->SetOn(isActive);
    _hideToggle->ValueChanged.Add(*this, [this](bool isOn) { EnableInactiveCheck(isOn); });
}

void InActivityChecker::Step()
{
    constexpr double updateFrequency = 0.1, inactiveDuration = 3;
    const double now = Clock::SceneGame();
    if (now <= _nextUpdateTime) return;
    // Counts on from the due time and not from now, so a late frame doesn't shift the rhythm;
    // after a gap, the next frames catch up.
    _nextUpdateTime += updateFrequency;
    if (!_checkEnabled) return;
    if (_isHovering) return ToggleInactive(false);
    if (_prevMousePos == Input::Pointer()) {
        if (now > _inactiveTimer) ToggleInactive(true);
        return;
    }
    _prevMousePos = Input::Pointer();
    // A move seen at 10 s sets 13 s: from then on, a pointer still in place fades the panels.
    _inactiveTimer = now + inactiveDuration;
    ToggleInactive(false);
}

void InActivityChecker::ToggleInactive(bool isInactive)
{
    if (isInactive == _isInactive) return;
    _isInactive = isInactive;
    // Ends a fade still under way, which would otherwise work on the same alpha.
    Tween::KillAll(*_controlPanels);
    Tween::Alpha(*_controlPanels, isInactive ? 0.0f : 1.0f, 0.2);
}
