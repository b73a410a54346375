#pragma once
#include "engine/canvas/Brush.h"
#include "engine/canvas/Canvas.h"

// Draws canvases: it asks their graphics only when something changed.
class CanvasDrawing {
public:
    void Draw(Painter& painter);                                            // all canvases of the screen
    void Draw(Painter& painter, const Canvas& canvas, float pixelsPerUnit); // this one, in its own units
    bool IsFinal() const { return !_brush._asksAgain; }

private:
    struct Above { // what an element has from those that it stands on
        float alpha = 1, grey = 0;
        glm::vec2 shift{0};
        Painter::Clip clip;
        int level = 0;
    };
    void Record(const Canvas& canvas, const glm::mat4& toCanvas);
    void DrawElement(const Object& object, Above above, bool isStart);
    void DrawGraphics(Rectangle& place, Above& above);
    void DrawMask(Rectangle& place, const Above& above, Painter::Stencil stencil);
    void Play(Painter& painter);

    Brush _brush;
    glm::mat4 _toCanvas{1};
    bool _isOnScreen = true;
    unsigned _drawn = 0; // changes that it knows
    double _nextLook = 0;
};
