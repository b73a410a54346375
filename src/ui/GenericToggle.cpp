/*
 * Shows a HoverToggle as a handle that sits left or right on a background. A reported change
 * slides the handle and is passed on through OnToggled; SetOn places it at once. The handle and
 * background have to be linked before Created.
 */
#include "ui/GenericToggle.h"
#include "engine/LayoutNode.h"

void GenericToggle::Created()
{
    // A toggle linked by the layout goes before one on the same object.
    if (!_hoverToggle) _hoverToggle = Self().Get<HoverToggle>();
    _changed = _hoverToggle->ValueChanged.Add([this](bool on) { Toggled(on); });
    SetPosition();
    SetMaterial();
}

void GenericToggle::SetOn(bool on)
{
    _hoverToggle->SetOn(on);
    SetPosition();
    SetMaterial();
}

void GenericToggle::Toggled(bool on)
{
    _slide.Kill();
    _slide = Tween::AnchoredPosition(_handle->Place(), PositionOf(on), 0.125);
    SetMaterial();
    OnToggled.Raise(on);
}

glm::vec2 GenericToggle::PositionOf(bool on) const
{
    // With a toggle 100 wide and a handle 40 wide, the handle sits at 30 or -30.
    float way = (_hoverToggle->Place().Width() - _handle->Place().Width()) / 2;
    return {on ? way : -way, 0};
}

void GenericToggle::SetPosition()
{
    // A slide still running would pull the handle away again.
    _slide.Kill();
    _handle->Place().SetAnchoredPosition(PositionOf(IsOn()));
}

void GenericToggle::SetMaterial()
{
    for (Graphic* graphic : {_handle.Get(), _background.Get()}) graphic->SetGrey(!IsOn());
}

void GenericToggle::Read(const LayoutNode& settings)
{
    settings.Link("toggle", _hoverToggle);
    settings.Link("handle", _handle);
    settings.Link("background", _background);
}
