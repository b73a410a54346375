#pragma once
#include "engine/drawing/Texture.h"
#include <memory>

// Something to draw into, with a picture that can then be drawn with. Beside colours it has depth and a stencil.
class RenderTarget {
public:
    explicit RenderTarget(glm::ivec2 size, int samples = 1);

    glm::ivec2 Size() const { return _picture._size; }
    void SetSize(glm::ivec2 size);
    int Samples() const { return _samples; }
    void SetSamples(int samples); // 1, 2, 4 or 8 a pixel, as far as the graphics card goes: smooth edges
    const Texture& Result() const { return _picture; } // stays the same object when the size changes

    void Begin();                                 // what is drawn from now on goes here
    void Clear(const glm::vec4& color);           // with depth and stencil
    void End();                                   // the picture is complete
    void CopyTo(unsigned frame, glm::ivec2 size); // for the window
    Picture Read();                               // empty without a window

private:
    struct Surfaces; // what is only needed while something is drawn
    void Make();
    void Release();
    unsigned DrawnFrame(); // where it is drawn to: with samples, not yet the picture

    Texture _picture;
    int _samples;
    GpuName _frame{GpuName::Kind::Frame};
    std::shared_ptr<Surfaces> _surfaces; // all targets of a size draw one after the other, and have the same ones
};
