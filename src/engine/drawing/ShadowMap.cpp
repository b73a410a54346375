/*
 * Draws the depth of things that cast shadows, seen from the light, into a texture that shaders
 * compare with. Update sums up the casters, their shape versions and the light's direction, and
 * draws again when that sum or the map's size has changed; Fit lays the light's view around the
 * casters. When it draws, it leaves its own framebuffer, viewport and ShaderFrame set, so a view
 * has to set its own afterwards.
 */
#include "engine/drawing/ShadowMap.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/ShaderFrame.h"
#include <algorithm>
#include <epoxy/gl.h>
#include <functional>
#include <glm/gtc/matrix_transform.hpp>

namespace {
// The order counts: the same casters in another order give another sum, and the map is drawn
// again.
std::size_t Mix(std::size_t sum, std::size_t value)
{
    return (sum ^ value) * 0x100000001b3 + (sum >> 29);
}
} // namespace

void ShadowMap::Make(int size)
{
    _size = size;
    // The new texture is still empty, so Update must not take it for drawn.
    _drawn = 0;
    _depth.Free();
    glActiveTexture(GL_TEXTURE0 + ShaderFrame::shadowUnit);
    glBindTexture(GL_TEXTURE_2D, _depth.Get());
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, size, size, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT, nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    // Nearest to the light is 1, so a point is lit when its depth is at least the stored one: with
    // 0.7 stored, 0.7 is lit and 0.4 lies in shadow.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_GEQUAL);
    glBindFramebuffer(GL_FRAMEBUFFER, _frame.Get());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, _depth.Get(), 0);
    // There is no colour attachment, and without these two lines the framebuffer could count as
    // incomplete.
    glDrawBuffer(GL_NONE);
    glReadBuffer(GL_NONE);
}

void ShadowMap::Fit(const glm::vec3& toLight, const Bounds& bounds)
{
    _origin = bounds.Centre();
    // With a light almost straight above or below, the cross product with the y axis would be
    // nearly zero and couldn't be normalized. toLight must have length 1.
    glm::vec3 aside = std::abs(toLight.y) > 0.99f ? glm::vec3(0, 0, 1) : glm::vec3(0, 1, 0);
    glm::vec3 x = glm::normalize(glm::cross(aside, toLight)), y = glm::cross(toLight, x);
    glm::mat4 turn =
        glm::transpose(glm::mat4(glm::vec4(x, 0), glm::vec4(y, 0), glm::vec4(toLight, 0), glm::vec4(0, 0, 0, 1)));
    Bounds seen = Bounds{bounds.low - _origin, bounds.high - _origin}.Transformed(turn);
    // The box is even around the origin: reaching 5 to one side and 3 to the other gives 5.11. The
    // added 0.01 also keeps a flat box from dividing by zero.
    glm::vec3 half = glm::max(seen.high, -seen.low) * 1.02f + 0.01f; // some room for the soft edge
    _toClip = glm::scale(glm::mat4(1), glm::vec3(1.0f / half.x, 1.0f / half.y, 0.5f / half.z)) * turn;
    _toClip[3].z = 0.5f; // the nearest to the light at 1
    _toMap = glm::translate(glm::mat4(1), glm::vec3(0.5f, 0.5f, 0)) *
             glm::scale(glm::mat4(1), glm::vec3(0.5f, 0.5f, 1)) * _toClip;
}

void ShadowMap::Update(const View& view, const glm::vec3& toLight, std::span<Renderer* const> casters)
{
    Bounds all;
    std::size_t shown = 1;
    for (Renderer* caster : casters) {
        Bounds bounds = caster->GetBounds();
        all.Add(bounds);
        shown = Mix(Mix(shown, std::size_t(caster)), caster->ShapeVersion());
    }
    for (int i = 0; i < 3; ++i) shown = Mix(shown, std::hash<float>()(toLight[i]));
    // Follows the target's longer side: 1920 by 1080 gives 1920, 3840 gives 2048.
    int size = std::clamp(std::max(view.target.Size().x, view.target.Size().y), 256, 2048);
    if (!_frame.IsMade() || size != _size) Make(size);
    if (shown == _drawn) return;
    _drawn = shown;
    // With nothing to enclose the old matrices stay, but the map is still cleared, so old shadows
    // go.
    if (!all.IsEmpty()) Fit(toLight, all);

    glBindFramebuffer(GL_FRAMEBUFFER, _frame.Get());
    glViewport(0, 0, _size, _size);
    glDisable(GL_SCISSOR_TEST);
    glDepthMask(GL_TRUE);
    glClear(GL_DEPTH_BUFFER_BIT);
    ShaderFrame frame;
    frame.toClip = _toClip;
    frame.Send();
    static const Material& shape = *new Material("shadow");
    // Its eye is the box's centre, since _toClip takes positions relative to that.
    View fromLight{view.camera, view.target, _origin, _toClip};
    for (Renderer* caster : casters) caster->DrawShape(fromLight, shape);
}

void ShadowMap::Bind() const
{
    glActiveTexture(GL_TEXTURE0 + ShaderFrame::shadowUnit);
    glBindTexture(GL_TEXTURE_2D, const_cast<GpuName&>(_depth).Get());
}
