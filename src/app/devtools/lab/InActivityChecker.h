/*
 * Keeps what is known between two checks: the pointer handlers and the toggle only set flags, and
 * the next Step acts on them.
 */
#pragma once
#include "engine/canvas/Group.h"
#include "engine/controls/InputEvents.h"
#include "engine/controls/Toggle.h"

namespace Lab {
// Fades the controls out while the pointer rests.
class InActivityChecker final : public CanvasComponent, public HoverHandler {
public:
    void Init(bool isActive);
    bool CheckEnabled() const { return _checkEnabled; }
    void EnableInactiveCheck(bool isOn) { _checkEnabled = isOn; }
    void ToggleInactive(bool isInactive);

    void Read(const LayoutNode& settings) override;
    void Started() override { Init(true); }
    void Step() override;
    void OnPointerEnter(const PointerEvent& event) override { _isHovering = true; }
    void OnPointerExit(const PointerEvent& event) override { _isHovering = false; }

private:
    Ref<Group> _controlPanels;
    Ref<Toggle> _hideToggle;
    bool _checkEnabled = false, _isInactive = false, _isHovering = false;
    // Both are moments on Clock::SceneGame and not countdowns. Init sets the first to 0, so a
    // pointer that hasn't moved since then counts as resting at once.
    double _inactiveTimer = 0, _nextUpdateTime = 0;
    glm::vec2 _prevMousePos{0};
};
} // namespace Lab
