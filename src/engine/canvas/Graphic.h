#pragma once
#include "engine/canvas/CanvasComponent.h"

class Brush;

// Something seen on a canvas. Switched off it isn't drawn, while its object stays active.
class Graphic : public CanvasComponent {
public:
    const glm::vec4& Color() const { return _color; }
    void SetColor(const glm::vec4& color);
    float Alpha() const { return _color.a; }
    void SetAlpha(float alpha) { SetColor({glm::vec3(_color), alpha}); }
    // What a control lays over the colour to show its state; it multiplies.
    const glm::vec4& Tint() const { return _tint; }
    void SetTint(const glm::vec4& tint);
    float Grey() const { return _grey; }
    void SetGrey(float share); // 1 leaves no colour
    float Faded() const { return _faded; }
    void SetFaded(float share);  // 1 makes it and everything on it pale and grey: what can't be used
    void SetMarked(bool marked); // with a ring around it: what arrows and sticks selected

    bool TakesPointer() const { return _takesPointer; } // false: the pointer goes through
    void SetTakesPointer(bool takes);
    virtual bool IsHitAt(glm::vec2 point) const { return Place().Inside().Contains(point); } // in its own space

    // How far it is pressed down, 0 to 1, for what has depth: everything that stands on it is drawn shifted then.
    virtual float Pressed() const { return 0; }
    virtual void SetPressed(float depth) {}
    virtual glm::vec2 ContentShift() const { return glm::vec2(0); }

    virtual float CornerRadius() const { return 0; }

    virtual SizeWish SizeWished(Axis axis) const { return {}; }
    virtual void Draw(Brush& brush) = 0;

    Graphic* Next() const { return _next; } // on the same object
    void Read(const LayoutNode& settings) override;
    void Enabled() override;
    void Disabled() override;

protected:
    Graphic() = default;
    Graphic(const Graphic& original)
        : CanvasComponent(original), _color(original._color), _grey(original._grey),
          _takesPointer(original._takesPointer)
    {
    }
    void LookChanged(); // draw it anew
    void WishChanged(); // and lay out anew, for its own size wish changed

    glm::vec4 _color{1}, _tint{1};
    float _grey = 0, _faded = 0;
    bool _takesPointer = true, _isMarked = false;

private:
    friend class CanvasDrawing;
    friend class Rectangle;
    mutable Graphic* _next = nullptr;
};
