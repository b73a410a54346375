#include "engine/drawing/RenderTarget.h"
#include <algorithm>
#include <epoxy/gl.h>

RenderTarget::RenderTarget(glm::ivec2 size, int samples) : _picture(size, Texture::Unfilled()), _samples(samples) {}

void RenderTarget::SetSize(glm::ivec2 size)
{
    if (size == Size()) return;
    _picture._size = size;
    _picture._name.Free();
    _frame.Free();
}

void RenderTarget::SetSamples(int samples)
{
    if (samples == _samples) return;
    _samples = samples;
    _frame.Free();
}

void RenderTarget::Make()
{
    for (GpuName* old : {&_depth, &_sampledFrame, &_sampledColors}) old->Free();
    GLint most = 1;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    int samples = _samples > 1 ? std::min(_samples, most) : 0;
    glm::ivec2 size = Size();
    glBindRenderbuffer(GL_RENDERBUFFER, _depth.Get());
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH32F_STENCIL8, size.x, size.y);

    unsigned picture = _picture.Name();
    glBindFramebuffer(GL_FRAMEBUFFER, _frame.Get());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, picture, 0);
    if (samples) {
        glBindRenderbuffer(GL_RENDERBUFFER, _sampledColors.Get());
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, size.x, size.y);
        glBindFramebuffer(GL_FRAMEBUFFER, _sampledFrame.Get());
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, _sampledColors.Get());
    }
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, _depth.Get());
}

void RenderTarget::Begin()
{
    if (!GpuName::CanDraw()) return;
    if (!_frame.IsMade()) Make();
    glBindFramebuffer(GL_FRAMEBUFFER, _sampledFrame.IsMade() ? _sampledFrame.Get() : _frame.Get());
    glViewport(0, 0, Size().x, Size().y);
}

void RenderTarget::Clear(const glm::vec4& color)
{
    if (!GpuName::CanDraw()) return;
    glDisable(GL_SCISSOR_TEST);
    glDepthMask(GL_TRUE);
    glStencilMask(0xff);
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void RenderTarget::End()
{
    if (!_sampledFrame.IsMade()) return;
    glDisable(GL_SCISSOR_TEST);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _sampledFrame.Get());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _frame.Get());
    glBlitFramebuffer(0, 0, Size().x, Size().y, 0, 0, Size().x, Size().y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void RenderTarget::CopyTo(unsigned frame, glm::ivec2 size)
{
    if (!_frame.IsMade()) return;
    glDisable(GL_SCISSOR_TEST);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _frame.Get());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, frame);
    glBlitFramebuffer(0, 0, Size().x, Size().y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT, GL_LINEAR);
}

Picture RenderTarget::Read()
{
    if (!_frame.IsMade()) return {};
    Picture picture(Size());
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _frame.Get());
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, Size().x, Size().y, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    return picture;
}
