#pragma once
#include "ui/elements/UIComponent.h"
#include <optional>

// Where an element stands in a tall window, if not where it stands in a wide one. Whatever isn't written stays.
//
//   <Box size="1031 580" at="718 -180" TallPlace.size="700 394" TallPlace.at="0 -116">
class TallPlace final : public CanvasComponent {
public:
    void Show(bool isTall);
    void Read(const LayoutNode& settings) override;

private:
    struct Look {
        std::optional<glm::vec4> anchors;
        std::optional<glm::vec2> pivot, at, size, scale, cell, spacing;
        std::optional<int> columns;
        std::optional<float> width, fontSize, alignment;
        std::optional<bool> active;
    };
    Look Now() const;
    void Apply(const Look& look);

    Look _tall;
    std::optional<Look> _wide; // as it was before the window became tall
};
