#pragma once
#include "ui/elements/PartFinder.h"

class OverlayPopup;

// What a popup shows in place of its title and text.
class PopupContent : public PartFinder {
public:
    Rectangle& RectTransform() const { return Place(); }

    virtual void Init(OverlayPopup& overlayPopup) {} // once
    virtual void FitWindow(bool isTall) {}
    virtual void OnEnter() {} // the popup turns to it
    virtual void OnExit() {}  // and away from it
};
