#pragma once
#include "ui/screens/OverlayModule.h"

class RaySpinner;

// A dialog of the store grows out of the middle of the darkened window, before rays of light.
class OverlayStoreDialog : public OverlayModule {
public:
    bool CoversScreens() const override { return true; }
    void Close() override { AnimateOut({}); }
    void Init() override;
    void OnOpenModule() override;
    void OnCloseModule() override;

protected:
    OverlayStoreDialog(double seconds, double secondsOut, float rays)
        : _seconds(seconds), _secondsOut(secondsOut), _rays(rays)
    {
    }
    virtual void AnimateOut(std::function<void()> onClosed);
    virtual Selectable* FirstFocus() const = 0; // by keys and controllers
    bool IsClosing() const { return _isClosing; }
    void CloseWithSound();

    const double _seconds; // in which the panel grows

private:
    const double _secondsOut; // in which it shrinks
    float _rays;              // how bright they are
    Ref<Object> _panelTransform;
    Ref<RaySpinner> _raySpinner;
    bool _isClosing = false;
};
