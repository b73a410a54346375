/*
 * Collects flat triangles from Begin on and draws them all in End, in the order they came.
 * Triangles and Quads append vertices and corners to shared lists and lengthen the batch that
 * BatchFor picks; Rectangle goes through Quads. End uploads the lists once with Send, then draws
 * each batch as a range of the corners. Begin has to come first, as it sets the target and the
 * first matrix.
 */
#include "engine/drawing/Painter.h"
#include "engine/drawing/RenderTarget.h"
#include "engine/drawing/Shader.h"
#include "engine/drawing/ShaderFrame.h"
#include <algorithm>
#include <epoxy/gl.h>
#include <glm/gtc/packing.hpp>

Painter::Painter() : _plain("canvas"), _mask("mask") {}

Painter::~Painter() = default;

void Painter::Begin(RenderTarget& target)
{
    _target = &target;
    _matrices.clear();
    _vertices.clear();
    _corners.clear();
    _batches.clear();
    // Comes after the clearing, so that matrix 0 exists before the first batch refers to it.
    SetPixels();
}

void Painter::SetMatrix(const glm::mat4& toClip)
{
    // Added rather than replaced, since earlier batches still refer to theirs by index until End.
    _matrices.push_back(toClip);
}

void Painter::SetPixels()
{
    glm::vec2 size(_target->Size());
    glm::mat4 toClip(1);
    // Stretches 0..size to -1..1: on a target 800 wide, x = 0 goes to -1, 400 to 0 and 800 to 1. A
    // depth of 0 lands at 0.5.
    toClip[0][0] = 2 / size.x;
    toClip[1][1] = 2 / size.y;
    toClip[3] = glm::vec4(-1, -1, 0.5f, 1);
    SetMatrix(toClip);
}

Painter::Batch& Painter::BatchFor(const Look& look)
{
    int matrix = int(_matrices.size()) - 1;
    // Only the last batch can be continued; joining an earlier one would change what covers what.
    if (_batches.empty() || _batches.back().matrix != matrix || !(_batches.back().look == look))
        _batches.push_back({look, matrix, _corners.size(), 0});
    return _batches.back();
}

void Painter::Triangles(const Look& look, std::span<const Vertex> vertices, std::span<const uint16_t> corners)
{
    if (look.clip.IsEmpty() || corners.empty()) return;
    // Has to precede the appending, as a new batch starts at the present end of the corners.
    BatchFor(look).count += corners.size();
    uint32_t first = uint32_t(_vertices.size());
    _vertices.insert(_vertices.end(), vertices.begin(), vertices.end());
    std::size_t place = _corners.size();
    _corners.resize(place + corners.size());
    // The caller's corners count from its own first vertex: with 100 vertices already there, 2
    // becomes 102.
    std::transform(corners.begin(), corners.end(), _corners.begin() + place,
                   [first](uint16_t corner) { return first + corner; });
}

void Painter::Quads(const Look& look, std::span<const Vertex> vertices)
{
    if (look.clip.IsEmpty() || vertices.size() < 4) return;
    // Vertices left over from an unfinished quad are dropped: 10 make two quads and 12 corners.
    std::size_t count = vertices.size() / 4;
    BatchFor(look).count += count * 6;
    uint32_t first = uint32_t(_vertices.size());
    _vertices.insert(_vertices.end(), vertices.begin(), vertices.begin() + count * 4);
    std::size_t place = _corners.size();
    _corners.resize(place + count * 6);
    // Two triangles share the diagonal from lower left to upper right: a quad starting at vertex 4
    // gives 4 5 6 and 4 6 7.
    for (uint32_t* corner = &_corners[place]; count; --count, first += 4, corner += 6) {
        corner[0] = corner[3] = first;
        corner[1] = first + 1;
        corner[2] = corner[4] = first + 2;
        corner[5] = first + 3;
    }
}

void Painter::Rectangle(const Look& look, const glm::vec2& low, const glm::vec2& high, const glm::vec4& color,
                        const glm::vec2& uvLow, const glm::vec2& uvHigh)
{
    uint32_t packed = glm::packUnorm4x8(color);
    const Vertex corners[] = {
        {low, uvLow, {}, packed},
        {{low.x, high.y}, {uvLow.x, uvHigh.y}, {}, packed},
        {high, uvHigh, {}, packed},
        {{high.x, low.y}, {uvHigh.x, uvLow.y}, {}, packed},
    };
    Quads(look, corners);
}

void Painter::End()
{
    if (!GpuName::CanDraw() || _batches.empty()) return;
    _target->Begin();
    ShaderFrame before = ShaderFrame::Last(); // a camera may be in the middle of its own drawing
    Send();
    // Matches no batch, so the first one sends its frame in any case.
    int matrix = -1;
    for (const Batch& batch : _batches) {
        if (batch.matrix != matrix) {
            matrix = batch.matrix;
            ShaderFrame frame;
            frame.toClip = _matrices[matrix];
            glm::vec2 size(_target->Size());
            frame.target = glm::vec4(size, 1.0f / size);
            frame.Send();
        }
        Draw(batch);
    }
    before.Send();
    glDisable(GL_STENCIL_TEST);
    glDisable(GL_SCISSOR_TEST);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
}

void Painter::Send()
{
    // Asked before Get is called. The vertex layout remembers the attributes and their buffer, so
    // later calls only fill the buffers anew.
    bool isNew = !_layout.IsMade();
    glBindVertexArray(_layout.Get());
    glBindBuffer(GL_ARRAY_BUFFER, _vertexBuffer.Get());
    glBufferData(GL_ARRAY_BUFFER, _vertices.size() * sizeof(Vertex), _vertices.data(), GL_STREAM_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _cornerBuffer.Get());
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, _corners.size() * sizeof(uint32_t), _corners.data(), GL_STREAM_DRAW);
    if (!isNew) return;
    auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
    // Each pointer takes the array buffer bound at this moment, which is why the binding above
    // comes first.
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, position)));
    glVertexAttribPointer(2, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, uv)));
    glVertexAttribPointer(3, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, second)));
    glVertexAttribPointer(4, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, color)));
    glVertexAttribPointer(5, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, secondColor)));
    glVertexAttribPointer(6, 4, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, third)));
    glVertexAttribPointer(7, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, thirdColor)));
    glVertexAttribPointer(8, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, fourthColor)));
    for (int i : {0, 2, 3, 4, 5, 6, 7, 8}) glEnableVertexAttribArray(i);
}

void Painter::Draw(const Batch& batch)
{
    const Look& look = batch.look;
    glm::ivec2 size = _target->Size();
    // The upper bounds are clamped from the lower ones, so they can't cross: a clip from 900 to
    // 1000 on a target 800 wide becomes 800 to 800 and draws nothing.
    glm::ivec2 low(std::clamp(look.clip.left, 0, size.x), std::clamp(look.clip.bottom, 0, size.y));
    glm::ivec2 high(std::clamp(look.clip.right, low.x, size.x), std::clamp(look.clip.top, low.y, size.y));
    if (low.x == high.x || low.y == high.y) return;
    glEnable(GL_SCISSOR_TEST);
    glScissor(low.x, low.y, high.x - low.x, high.y - low.y);

    bool isShown = look.stencil == Stencil::Show;
    const Material& material = look.material ? *look.material : isShown ? _plain : _mask;
    static const PropertyName mainTexture("_MainTex");
    // A texture from an earlier batch stays in here, so without one a null is passed below
    // instead.
    if (look.texture) _texture.SetTexture(mainTexture, look.texture);
    if (!Shader::Use(material, nullptr, look.texture ? &_texture : nullptr)) return;

    // Always on: a mask may lie below something that is drawn at level 0.
    glEnable(GL_STENCIL_TEST);
    // The level in the look is the one before the mask: at level 0, Raise finds 0 and leaves 1,
    // Show at level 1 draws there, and Lower finds 1 and leaves 0.
    int level = look.stencil == Stencil::Lower ? look.level + 1 : look.level;
    glStencilFunc(GL_EQUAL, level, 0xff);
    // Where triangles of one mask overlap, only the first counts, since the value it leaves no
    // longer equals the level.
    glStencilOp(GL_KEEP, GL_KEEP, isShown ? GL_KEEP : look.stencil == Stencil::Raise ? GL_INCR : GL_DECR);
    glColorMask(isShown, isShown, isShown, isShown);
    glDrawElements(GL_TRIANGLES, GLsizei(batch.count), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(batch.first * sizeof(uint32_t)));
}
