/*
 * Shows the state of an inner HoverToggle, which alone holds on or off, and passes its changes on
 * as OnToggled. A reported change slides the handle over, while Created and SetOn put it in place
 * at once.
 */
#include "ui/widgets/GenericToggle.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/canvas/Shape.h"

void GenericToggle::Created()
{
    _changed = _hoverToggle->ValueChanged.Add([this](bool on) { Toggled(on); });
    SetPosition();
    SetMaterial();
}

void GenericToggle::SetOn(bool on)
{
    // If this reports a change, Toggled starts a slide; SetPosition then kills it, so the handle
    // jumps.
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
    // Half of the free room: a toggle 100 wide with a handle of 40 gives 30 to either side.
    float way = (_hoverToggle->Place().Width() - _handle->Place().Width()) / 2;
    return {on ? way : -way, 0};
}

void GenericToggle::SetPosition()
{
    _slide.Kill();
    _handle->Place().SetAnchoredPosition(PositionOf(IsOn()));
}

void GenericToggle::SetMaterial()
{
    _handle->SetGrey(!IsOn());
    if (auto* shape = dynamic_cast<Shape*>(_background.Get()); shape && !_offShape.empty())
        shape->SetStyle(IsOn() ? _onShape : _offShape);
    else
        _background->SetGrey(!IsOn());
}

void GenericToggle::Read(const LayoutNode& settings)
{
    _hoverToggle = Self().Get<HoverToggle>(); // usually it stands on the same element
    _background = Place().FirstGraphic();
    settings.Link("toggle", _hoverToggle);
    settings.Link("handle", _handle);
    settings.Link("background", _background);
    settings.Read("shape", _onShape);
    settings.Read("off-shape", _offShape);
}
