/*
 * Drags and scales an element once Initialize has stored its canvas, scale and place and
 * SetInteractable has switched it on.
 */
#include "ui/widgets/Interactable.h"
#include "engine/canvas/Canvas.h"

void Interactable::Initialize(const Canvas& canvas)
{
    _canvas = canvas;
    _isHovering = _isInteractable = false;
    _initialScale = Self().LocalScale();
    _initialPosition = Place().AnchoredPosition();
}

void Interactable::SetInteractable(bool interactable)
{
    _isInteractable = interactable;
    // Before Initialize no place is stored to go back to.
    if (interactable || !_canvas) return;
    Self().SetLocalScale(_initialScale);
    Place().SetAnchoredPosition(_initialPosition);
}

void Interactable::OnDrag(const PointerEvent& event)
{
    // From pixels to canvas units: 20 pixels at 2 per unit move it by 10.
    if (_isInteractable && _canvas)
        Place().SetAnchoredPosition(Place().AnchoredPosition() + event.movement / _canvas->PixelsPerUnit());
}

void Interactable::Step()
{
    if (_isInteractable && _canvas && _isHovering) Self().SetLocalScale(Self().LocalScale() + 0.05f * Input::Wheel());
}
