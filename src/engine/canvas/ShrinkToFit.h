#pragma once
#include "engine/canvas/CanvasComponent.h"

// Draws an element smaller, with all that stands on it, where its parent's rectangle has too little room for it: in
// narrow windows. What widens is made as wide as the room allows first, up to its widest, so that a Flow in it can use
// more columns.
class ShrinkToFit final : public CanvasComponent {
public:
    void LateStep() override;
    void Read(const LayoutNode& settings) override;

private:
    float ScaleFor(glm::vec2 room);

    float _margin = 0;
    bool _widens = false;
    float _widest = 1e9f;
    Fresh<glm::vec2> _room, _wish; // that it was fitted for
};
