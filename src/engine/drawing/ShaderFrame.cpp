/*
 * Sends the values that shaders share through one uniform buffer at binding 0, to which Connect
 * points a program's block. It also keeps the last values sent and a white pixel for missing
 * textures.
 */
#include "engine/drawing/ShaderFrame.h"
#include "engine/base/Clock.h"
#include <epoxy/gl.h>
#include <memory>

namespace {
ShaderFrame last;
}

const ShaderFrame& ShaderFrame::Last()
{
    return last;
}

void ShaderFrame::Send()
{
    static GpuName& buffer = *new GpuName(GpuName::Kind::Buffer);
    // Has to be asked before Get, which makes the buffer.
    bool isNew = !buffer.IsMade();
    time = glm::vec4(Clock::SceneGame(), Clock::Unscaled(), 0, 0);
    // Kept before the depth is changed below, so sending it again doesn't change it twice.
    last = *this;
    glBindBuffer(GL_UNIFORM_BUFFER, buffer.Get());
    if (isNew) glBindBufferBase(GL_UNIFORM_BUFFER, 0, buffer.Get());
    static const bool hasClipControl = epoxy_has_gl_extension("GL_ARB_clip_control");
    ShaderFrame sent = *this;
    // Turns depth 0 to w into -w to w: with w 1, 0 becomes -1, 0.5 becomes 0 and 1 stays.
    if (!hasClipControl) // depth goes from -1 to 1 there
        for (int i = 0; i < 4; ++i) sent.toClip[i].z = 2 * sent.toClip[i].z - sent.toClip[i].w;
    glBufferData(GL_UNIFORM_BUFFER, sizeof sent, &sent, GL_STREAM_DRAW);
}

void ShaderFrame::Connect(unsigned program)
{
    unsigned block = glGetUniformBlockIndex(program, "Frame");
    if (block != GL_INVALID_INDEX) glUniformBlockBinding(program, block, 0);
}

const Texture& ShaderFrame::White()
{
    static std::unique_ptr<Texture> white;
    static int window = -1;
    // The texture belongs to a window's context, so it is made again when the window count
    // differs.
    if (window != GpuName::Windows()) {
        window = GpuName::Windows();
        Picture picture({1, 1});
        picture.pixels[0] = glm::u8vec4(255);
        white = std::make_unique<Texture>(std::move(picture));
    }
    return *white;
}
