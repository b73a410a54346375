#pragma once
#include "data/DTutorial.h"
#include "engine/base/Rect.h"
#include "engine/base/Ref.h"
#include <span>

class Rectangle;

// Where the guide of the tutorial stands with his speech bubble. In a narrow window he looks over its upper left
// corner.
class GameTutorialPlace {
public:
    GameTutorialPlace() = default;
    GameTutorialPlace(Rectangle& overlay, Rectangle& guide, Rectangle& bubble);

    void Arrange(); // for the width of the window
    // Of the bubble's middle: near to where the step wishes him, but covering as little as possible of what is to be
    // seen.
    float Height(DTutorial::eGuidePosition wished, std::span<const Rect> seen) const;
    float Covered(float height, std::span<const Rect> seen) const; // there: an area
    float GuideAbove() const;                                      // that middle

private:
    bool IsNarrow() const;

    Ref<Rectangle> _overlay, _guide, _bubble;
};
