#pragma once
#include "ui/elements/UIComponent.h"

// Shows what was laid out at one size as large as this element is: portraits, whose figures have a scale of their own.
class ScaledStage final : public UIComponent {
public:
    void Read(const LayoutNode& settings) override;
    void Enabled() override;
    void RectChanged() override;

private:
    Ref<Rectangle> _stage;
};
