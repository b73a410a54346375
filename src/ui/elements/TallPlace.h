#pragma once
#include "engine/canvas/LayoutGroup.h"
#include "ui/elements/UIComponent.h"
#include <array>
#include <optional>

// Where an element stands in a tall window, if not where it stands in a wide one. Whatever isn't written stays. Along
// an axis where it reaches from anchor to anchor, its size is what it is longer than that.
//
//   <Box size="1031 580" at="718 -180" TallPlace.size="700 394" TallPlace.at="0 -116">
class TallPlace final : public CanvasComponent {
public:
    void Show(bool isTall);
    void Read(const LayoutNode& settings) override;

private:
    struct Look {
        std::optional<glm::vec4> anchors, margin;
        std::optional<LayoutGroup::Sides> padding;
        std::optional<glm::vec2> pivot, at, size, scale, cell, spacing;
        std::optional<int> columns, lines;
        std::optional<float> width, height, fontSize, alignment;
        std::optional<bool> active;
        std::array<bool, 2> isFitted{}; // as large as its contents wish
    };
    Look Now() const;
    void Apply(const Look& look);

    Look _tall;
    std::optional<Look> _wide; // as it was before the window became tall
};
