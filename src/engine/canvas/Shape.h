#pragma once
#include "engine/canvas/Graphic.h"
#include "engine/canvas/ShapeStyle.h"
#include <string_view>

// A panel, button or bar that is drawn instead of being a picture: sharp at any size, and cheap. The style sheet names
// the usual looks; everything can be changed.
class Shape final : public Graphic {
public:
    const ShapeStyle& Style() const { return _style; }
    void SetStyle(const ShapeStyle& style);
    void SetStyle(std::string_view name); // of the style sheet; a missing one is a warning

    float Pressed() const override { return _pressed; }
    void SetPressed(float depth) override;
    glm::vec2 ContentShift() const override;
    float CornerRadius() const override { return _style.corner; }
    bool IsHitAt(glm::vec2 point) const override;
    void Draw(Brush& brush) override;
    void Read(const LayoutNode& settings) override;

private:
    ShapeStyle _style;
    Fresh<float> _pressed;
};
