#pragma once
#include "engine/controls/Selectable.h"

class ToggleGroup;

// A switch, on or off. Its check graphic is seen while it is on.
class Toggle : public Selectable, public ClickHandler, public SubmitHandler {
public:
    Event<bool> ValueChanged;

    bool IsOn() const { return _isOn; }
    void SetOn(bool on);         // raises the event if that changes it
    void SetOnSilently(bool on); // never does
    Graphic* CheckGraphic() const { return _check.Get(); }
    ToggleGroup* GetGroup() const;
    void SetGroup(ToggleGroup* group); // nothing changes but who follows whom

    void Read(const LayoutNode& settings) override;
    void Enabled() override;
    void OnClick(const PointerEvent& event) override;
    void OnSubmit() override;

private:
    friend class ToggleGroup;
    void Set(bool on, bool tells);
    void ShowCheck(bool atOnce);

    bool _isOn = false;
    Ref<Graphic> _check;
    Ref<ToggleGroup> _group;
    Tween _fade;
};
