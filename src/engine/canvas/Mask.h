#pragma once
#include "engine/canvas/CanvasComponent.h"

// Shows what stands below its element only inside of it: in its rectangle, or in the shape of its own graphic.
class Mask final : public CanvasComponent {
public:
    enum class Form { Rectangle, Graphic };

    Form GetForm() const { return _form; }
    bool ShowsGraphic() const { return _showsGraphic; } // the graphic that gives the shape is seen too

    bool IsHitAt(glm::vec2 point) const; // whether something below could be seen there

    void Read(const LayoutNode& settings) override;
    void Enabled() override;
    void Disabled() override;

private:
    Form _form = Form::Rectangle;
    bool _showsGraphic = true;
};
