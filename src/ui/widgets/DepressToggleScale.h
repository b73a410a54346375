#pragma once
#include "ui/focus/HoverToggle.h"

// A toggle that shrinks while it is pressed, and whose tick pops up when it turns on.
class DepressToggleScale : public HoverToggle {
public:
    void BounceIcon(bool on);

    void Created() override;
    void Destroyed() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

private:
    void ScaleTo(float scale, float share);
    Tween _tween, _iconTween;
    EventToken _changed;
};
