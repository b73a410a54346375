#pragma once
#include "engine/canvas/CanvasComponent.h"

// Keeps an element's width and height in a ratio.
class AspectFitter final : public CanvasComponent {
public:
    enum class Side {
        Width,  // follows the height
        Height, // follows the width
        Inside, // both: as large as its parent's rectangle allows
        Around, // both: as small as covers its parent's rectangle
    };

    void Read(const LayoutNode& settings) override;
    void Enabled() override { Place().ContentsChanged(); }
    void Disabled() override { Place().ContentsChanged(); }

private:
    friend class Rectangle;
    void Wish(int axis, SizeWish& wish) const; // what a layout hears
    void Fit(int axis) const;

    float _ratio = 1; // width / height
    Side _side = Side::Height;
};
