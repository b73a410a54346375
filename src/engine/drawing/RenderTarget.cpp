/*
 * Draws into a texture, by way of multisampled renderbuffers when more than one sample is wanted.
 * Begin makes the GPU objects at first use and binds them, End resolves the samples into the
 * texture, and CopyTo and Read take the picture from there. A change of size or samples just frees
 * things, and the next Begin makes them anew. Targets of equal size and samples share their depth
 * and multisampled colours, so one has to reach End before the next begins.
 */
#include "engine/drawing/RenderTarget.h"
#include <algorithm>
#include <array>
#include <epoxy/gl.h>
#include <map>

struct RenderTarget::Surfaces {
    static std::shared_ptr<Surfaces> For(glm::ivec2 size, int samples);
    void Make(glm::ivec2 size, int samples);

    GpuName depth{GpuName::Kind::Surface};
    GpuName frame{GpuName::Kind::Frame}, colors{GpuName::Kind::Surface}; // only with samples
};

std::shared_ptr<RenderTarget::Surfaces> RenderTarget::Surfaces::For(glm::ivec2 size, int samples)
{
    // Weak pointers: the targets own the surfaces, which go when the last one releases them. The
    // key uses the samples after limiting, so targets asking for 1 and 0 share.
    static std::map<std::array<int, 3>, std::weak_ptr<Surfaces>> all;
    std::erase_if(all, [](const auto& one) { return one.second.expired(); });
    std::weak_ptr<Surfaces>& known = all[{size.x, size.y, samples}];
    std::shared_ptr<Surfaces> surfaces = known.lock();
    if (!surfaces) known = surfaces = std::make_shared<Surfaces>();
    if (!surfaces->depth.IsMade()) surfaces->Make(size, samples);
    return surfaces;
}

void RenderTarget::Surfaces::Make(glm::ivec2 size, int samples)
{
    glBindRenderbuffer(GL_RENDERBUFFER, depth.Get());
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH32F_STENCIL8, size.x, size.y);
    // Without samples the depth is attached to the target's own frame in RenderTarget::Make, and
    // colours go straight into its texture.
    if (!samples) return;
    glBindRenderbuffer(GL_RENDERBUFFER, colors.Get());
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, size.x, size.y);
    glBindFramebuffer(GL_FRAMEBUFFER, frame.Get());
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, colors.Get());
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth.Get());
}

RenderTarget::RenderTarget(glm::ivec2 size, int samples) : _picture(size, Texture::Unfilled()), _samples(samples) {}

void RenderTarget::SetSize(glm::ivec2 size)
{
    if (size == Size()) return;
    _picture._size = size;
    // Just the GPU name goes. The Texture object stays, so references from Result hold.
    _picture._name.Free();
    Release();
}

void RenderTarget::SetSamples(int samples)
{
    if (samples == _samples) return;
    _samples = samples;
    Release();
}

void RenderTarget::Release()
{
    _frame.Free();
    _surfaces.reset();
}

void RenderTarget::Make()
{
    GLint most = 1;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    // Asked for 8 where the card has 4 this gives 4; asked for 1 it gives 0, which means plain
    // storage.
    const int samples = _samples > 1 ? std::min(_samples, most) : 0;
    const unsigned picture = _picture.Name();
    _surfaces = Surfaces::For(Size(), samples);
    // Making the surfaces may have left their frame bound, so this has to come after For.
    glBindFramebuffer(GL_FRAMEBUFFER, _frame.Get());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, picture, 0);
    if (!samples)
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, _surfaces->depth.Get());
}

unsigned RenderTarget::DrawnFrame()
{
    // Needs _surfaces. Make sets it before naming _frame and Release drops both, so callers check
    // _frame first.
    return _surfaces->frame.IsMade() ? _surfaces->frame.Get() : _frame.Get();
}

void RenderTarget::Begin()
{
    if (!GpuName::CanDraw()) return;
    if (!_frame.IsMade()) Make();
    glBindFramebuffer(GL_FRAMEBUFFER, DrawnFrame());
    glViewport(0, 0, Size().x, Size().y);
}

void RenderTarget::Clear(const glm::vec4& color)
{
    if (!GpuName::CanDraw()) return;
    // A clear obeys the scissor and the write masks, so what an earlier draw left set would keep
    // old contents.
    glDisable(GL_SCISSOR_TEST);
    glDepthMask(GL_TRUE);
    glStencilMask(0xff);
    // The picture holds colours multiplied by alpha: (1, 0.5, 0) at alpha 0.5 is cleared to (0.5,
    // 0.25, 0, 0.5).
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void RenderTarget::End()
{
    if (!_frame.IsMade() || DrawnFrame() == _frame.Get()) return;
    glDisable(GL_SCISSOR_TEST);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, DrawnFrame());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _frame.Get());
    // Resolving samples needs rectangles of equal size. Depth and stencil aren't copied.
    glBlitFramebuffer(0, 0, Size().x, Size().y, 0, 0, Size().x, Size().y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void RenderTarget::CopyTo(unsigned frame, glm::ivec2 size)
{
    if (!_frame.IsMade()) return;
    glDisable(GL_SCISSOR_TEST);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _frame.Get());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, frame);
    // Stretches when the sizes differ. With samples, this shows what the last End resolved.
    glBlitFramebuffer(0, 0, Size().x, Size().y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT, GL_LINEAR);
}

Picture RenderTarget::Read()
{
    if (!_frame.IsMade()) return {};
    Picture picture(Size());
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _frame.Get());
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    // OpenGL gives the lowest row first, as Picture wants it. The call waits until the drawing is
    // done.
    glReadPixels(0, 0, Size().x, Size().y, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    return picture;
}
