#pragma once
#include "ui/screens/BaseModule.h"

class DTranslation;
class Label;

// Turns while something takes its time. It never ends by itself: close it first in every completion. Opens aren't
// counted, one Close ends any number of them.
class OverlaySpinner final : public BaseModule {
public:
    // Blocking, it takes all clicks at once; it is seen after half a second.
    void Open(bool isFadeScreen, bool isBlockControl, const DTranslation* copy,
              const std::vector<std::string>& arguments = {});
    void Open(bool isFadeScreen, bool isBlockControl, bool isMasked, const DTranslation* copy,
              const std::vector<std::string>& arguments = {});
    void Close(bool timeScaleIndependant = true);
    bool IsOpen() const { return _isOpen; }
    void SetIsOpen(bool isOpen) { _isOpen = isOpen; }
    bool TakesInput() const; // nothing below it can be pressed

    void Init() override;
    void OnUpdate() override;

private:
    void HoldKeys();
    void StayBelowPopup();

    Ref<Object> _selectedBefore;
    Ref<Group> _group;
    Ref<Object> _spinner;
    Ref<Label> _txt;
    Tween _panelTween;
    bool _isOpen = false;
};
