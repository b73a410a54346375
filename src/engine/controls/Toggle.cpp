/*
 * Holds an on or off state, shows it by the alpha of a check and switches off the others of its
 * group when it comes on. Clicks go through OnSubmit, which applies the group's rule, while the
 * setters go straight to Set.
 */
#include "engine/controls/Toggle.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/controls/ToggleGroup.h"

ToggleGroup* Toggle::GetGroup() const
{
    return _group.Get();
}

void Toggle::SetGroup(ToggleGroup* group)
{
    _group = group;
}

void Toggle::SetOn(bool on)
{
    Set(on, true);
}

void Toggle::SetOnSilently(bool on)
{
    Set(on, false);
}

void Toggle::Set(bool on, bool tells)
{
    if (on == _isOn) return;
    // Stored before the others go off, so their listeners already find this one on. The others get
    // false and don't walk the group again.
    _isOn = on;
    ShowCheck(!tells);
    Ref<Toggle> self = this; // listeners may destroy it
    if (on && _group)
        for (Toggle* other : _group->Members())
            if (other != this) other->Set(false, tells);
    if (self && tells) ValueChanged.Raise(_isOn);
}

void Toggle::ShowCheck(bool atOnce)
{
    if (!_check) return;
    _fade.Kill();
    if (atOnce || !IsEnabledInTree())
        _check->SetAlpha(_isOn);
    else
        _fade = Tween::Alpha(*_check, _isOn, 0.1);
}

void Toggle::Read(const LayoutNode& settings)
{
    Selectable::Read(settings);
    settings.Read("on", _isOn);
    settings.Link("check", _check);
    settings.Link("group", _group);
}

void Toggle::Enabled()
{
    Selectable::Enabled();
    ShowCheck(true);
}

void Toggle::OnClick(const PointerEvent& event)
{
    if (event.button == PointerButton::Left) OnSubmit();
}

void Toggle::OnSubmit()
{
    if (!IsEnabledInTree() || !IsInteractable()) return;
    // Pressing the one that is on leaves it on, unless the group allows none.
    if (_isOn && _group && !_group->AllowsNone()) return;
    SetOn(!_isOn);
}
