#pragma once
#include "engine/scene/Component.h"
#include <vector>

class Toggle;

// Toggles of which at most one is on.
class ToggleGroup final : public Component {
public:
    bool AllowsNone() const { return _allowsNone; } // otherwise the one that is on can't be switched off by hand
    void SetAllowsNone(bool allows) { _allowsNone = allows; }

    void Read(const LayoutNode& settings) override;

private:
    friend class Toggle;
    std::vector<Toggle*> Members() const;
    bool _allowsNone = false;
};
