#pragma once
#include "engine/drawing/Texture.h"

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
    void Make();

    Texture _picture;
    int _samples;
    GpuName _frame{GpuName::Kind::Frame};
    GpuName _depth{GpuName::Kind::Surface};
    GpuName _sampledFrame{GpuName::Kind::Frame};
    GpuName _sampledColors{GpuName::Kind::Surface};
};
