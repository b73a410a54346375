/*
 * Turns pictures, shapes and glyphs into quads of four vertices in canvas units, and gathers
 * neighbouring quads of the same look into batches. Begin must come before an element's drawing
 * calls, as it sets the transform, alpha and grey that they use. They get their vertices from
 * Quad, which decides whether a new batch is needed. End follows when all is drawn: it sends the
 * glyphs and takes references to textures and materials, from which IsWhole later tells whether
 * the kept batches can still be used.
 */
#include "engine/canvas/Brush.h"
#include "engine/base/Maths.h"
#include <algorithm>
#include <cmath>
#include <glm/gtc/packing.hpp>

namespace {
// What the shader makes of a quad.
enum Kind { PictureKind, SilhouetteKind, GlyphKind, FilledGlyphKind, OutlineKind, ShadowKind, ShapeKind = 8 };
constexpr float largestFont = 220; // pixels; larger glyphs are stretched

glm::vec4 ColorAt(const ShapeStyle& style, float share)
{
    int next = 1;
    while (next < style.stops - 1 && style.fill[next].at < share) ++next;
    // A single stop has no neighbour to mix with, so this must come before the two are read.
    if (style.stops < 2) return style.fill[0].color;
    const ShapeStyle::Stop &a = style.fill[next - 1], &b = style.fill[next];
    // With stops at 0.2 and 0.6, a share of 0.3 mixes in a quarter of the second colour. Stops at
    // the same place would divide by zero without the lower limit.
    return glm::mix(a.color, b.color, std::clamp((share - a.at) / std::max(b.at - a.at, 1e-5f), 0.0f, 1.0f));
}
} // namespace

Brush::Brush() : _material("interface"), _masking("interface")
{
    _masking.SetKeyword("MASK", true);
}

void Brush::Clear()
{
    _vertices.clear();
    _batches.clear();
    _look = {};
    _asksAgain = false;
}

void Brush::End()
{
    GlyphAtlas::Now().Send();
    for (::Material* material : {&_material, &_masking}) material->SetTexture("_Glyphs", &GlyphAtlas::Now().Picture());
    for (Batch& batch : _batches) {
        // Taken only now, because Quad can still give the last batch a texture while quads are
        // being added.
        batch.texture = batch.look.texture;
        batch.material = batch.look.material;
    }
}

bool Brush::IsWhole() const
{
    // A batch that had no texture from the start is whole without one; a missing material counts
    // as a loss in each batch.
    return std::all_of(_batches.begin(), _batches.end(),
                       [](const Batch& batch) { return batch.material && (batch.texture || !batch.look.texture); });
}

void Brush::Begin(const glm::mat4& toCanvas, const glm::vec2& shift, float alpha, float grey)
{
    // The matrix's first two columns are where one unit to the right and one up lead on the
    // canvas; the fourth is the origin.
    _across = toCanvas[0];
    _up = toCanvas[1];
    _origin = glm::vec2(toCanvas[3]) + shift;
    // Measured along the up axis alone. The lower limit keeps divisions by the scale possible when
    // an element is shrunk to nothing.
    _scale = std::max(glm::length(_up), 1e-4f);
    _isUpright = _across.y == 0 && _up.x == 0 && _across.x > 0 && _up.y > 0;
    _alpha = alpha;
    _grey = grey;
    // An element's own material ends with it: the next one has to call SetMaterial again.
    _own = nullptr;
    // Needs the new _scale, so it comes after it. Text settings of the element before are dropped
    // as well.
    SetText(PixelsPerUnit(), true);
}

uint32_t Brush::Packed(glm::vec4 color) const
{
    glm::vec3 seen(color);
    if (_grey > 0) seen = glm::mix(seen, glm::vec3(Maths::Brightness(seen)), _grey);
    return glm::packUnorm4x8({seen, color.a * _alpha});
}

void Brush::SetMaterial(const ::Material* material)
{
    _own = material;
}

// Quads that need no picture go along with whichever is at hand.
Painter::Vertex* Brush::Quad(const Texture* texture, const ::Material* material)
{
    Painter::Look look = _look;
    // A material given by the caller wins. Otherwise the stencil decides between the usual
    // material and the one with MASK.
    look.material = material ? material : look.stencil == Painter::Stencil::Show ? &_material : &_masking;
    look.texture = texture;
    if (!_batches.empty()) {
        Painter::Look& last = _batches.back().look;
        if (!look.texture)
            look.texture = last.texture;
        else if (!last.texture && !material)
            last.texture = look.texture;
    }
    // The batch notes where its vertices begin, so it must be added before they are.
    if (_batches.empty() || !(_batches.back().look == look)) _batches.push_back({look, _vertices.size(), 0});
    _batches.back().count += 4;
    _vertices.resize(_vertices.size() + 4);
    // Holds only until the next call, since growing the vector can move all vertices. Callers fill
    // the four at once.
    return &_vertices[_vertices.size() - 4];
}

void Brush::Picture(const Rect& place, const Shown& shown)
{
    PictureQuad({place.low, glm::vec2(place.low.x, place.high.y), place.high, glm::vec2(place.high.x, place.low.y)},
                place, shown);
}

void Brush::PictureQuad(const std::array<glm::vec2, 4>& corners, const Rect& place, const Shown& shown)
{
    // An empty place would also make the share below divide by zero.
    if (!shown.texture || place.IsEmpty()) return;
    Painter::Vertex* vertex = Quad(shown.texture, _own);
    uint32_t color = Packed(shown.color), grey = glm::packUnorm4x8(glm::vec4(_grey));
    glm::vec4 third(shown.whole.Size() * 0.5f, shown.corner, shown.isSilhouette ? SilhouetteKind : PictureKind);
    for (int i = 0; i < 4; ++i, ++vertex) {
        // A corner halfway across the place gets the middle of the texture's range, so cut pieces
        // of a picture fit together.
        glm::vec2 share = (corners[i] - place.low) / place.Size();
        Corner(*vertex, corners[i]);
        vertex->uv = glm::mix(shown.uvLow, shown.uvHigh, share);
        // Measured from the middle of the whole, not of this piece, so that rounding applies to
        // the whole's corners and not to each cut.
        vertex->second = corners[i] - shown.whole.Center();
        vertex->color = color;
        vertex->third = third;
        vertex->thirdColor = grey;
    }
}

void Brush::PictureOn(const std::array<glm::vec2, 4>& corners, const Shown& shown)
{
    if (!shown.texture) return;
    Painter::Vertex* vertex = Quad(shown.texture, _own);
    // In the order of the corners. Here the texture follows the corners themselves, whatever form
    // the quad has.
    const glm::vec2 uvs[] = {
        shown.uvLow, {shown.uvLow.x, shown.uvHigh.y}, shown.uvHigh, {shown.uvHigh.x, shown.uvLow.y}};
    for (int i = 0; i < 4; ++i, ++vertex) {
        Corner(*vertex, corners[i]);
        vertex->uv = uvs[i];
        vertex->color = Packed(shown.color);
        vertex->third = glm::vec4(0, 0, 0, PictureKind);
        vertex->thirdColor = glm::packUnorm4x8(glm::vec4(_grey));
    }
}

void Brush::Shape(const Rect& place, const ShapeStyle& style, const glm::vec4& tint, float pressed)
{
    bool isSeen = style.shadow.a > 0 || style.line.a > 0 || style.footHeight > 0;
    for (int i = 0; i < style.stops; ++i) isSeen |= style.fill[i].color.a > 0;
    if (place.IsEmpty() || !isSeen || tint.a * _alpha <= 0) return;
    // At most half of the shorter side, without the foot: 100 by 40 with a foot of 8 allows 16,
    // even if the style asks for 30.
    float radius = std::min(style.corner, std::min(place.Width(), place.Height() - style.footHeight) * 0.5f);
    auto tinted = [&](const glm::vec4& color) { return Packed(color * tint); };
    // A quad around the rectangle, between two heights of it or two places across.
    auto put = [&](const Rect& shape, float margin, int kind, glm::vec4 third, float from, float to, bool across,
                   uint32_t first, uint32_t last) {
        Rect quad = shape.Grown(margin);
        if (across)
            quad = {{from, quad.low.y}, {to, quad.high.y}};
        else
            quad = {{quad.low.x, from}, {quad.high.x, to}};
        const glm::vec2 corners[] = {quad.low, {quad.low.x, quad.high.y}, quad.high, {quad.high.x, quad.low.y}};
        Painter::Vertex* vertex = Quad(nullptr, nullptr);
        third.w = float(kind);
        for (int i = 0; i < 4; ++i, ++vertex) {
            Corner(*vertex, corners[i]);
            vertex->uv = corners[i] - shape.Center();
            vertex->second = shape.Size() * 0.5f;
            vertex->third = third;
            // Corners 2 and 3 are the right ones, 1 and 2 the upper ones; they take the last
            // colour, the others the first.
            vertex->color = (across ? i >= 2 : i == 1 || i == 2) ? last : first;
        }
        // Back to the quad's first vertex, so that the body can add its further colours. It holds
        // until the next quad.
        return vertex - 4;
    };
    // Shadow, foot and body are added in this order, from back to front. While the stencil does
    // anything but show, the shadow is left out, so it doesn't become part of a mask.
    if (style.shadow.a > 0 && _look.stencil == Painter::Stencil::Show) {
        // Fully pressed, the shadow keeps 40 percent of its offset and softness.
        float down = 1 - pressed * 0.6f;
        Rect shadow{place.low + style.shadowOffset * down, place.high + style.shadowOffset * down};
        float soft = style.shadowSoftness * down;
        uint32_t color = tinted(style.shadow);
        put(shadow, soft, ShadowKind, {radius, soft, 0, 0}, shadow.low.y - soft, shadow.high.y + soft, false, color,
            color);
    }
    int square = 0;
    // One bit for each corner that is not round, added to ShapeKind: square corners 0 and 2 make
    // 5, and so kind 13.
    for (int i = 0; i < 4; ++i) square |= style.isRound[i] ? 0 : 1 << i;
    float smooth = 1 / PixelsPerUnit(); // room for the smooth edge
    Rect body = place;
    if (style.footHeight > 0) {
        uint32_t color = tinted(style.foot);
        // With a height of 40 and a foot of 10, the foot reaches up to 39 at rest and to 30 when
        // pressed, which stays just below the body's top.
        Rect foot{place.low, {place.high.x, place.high.y - style.footHeight * std::max(pressed, 0.1f)}};
        put(foot, smooth, ShapeKind + square, {radius, 0, 0, 0}, foot.low.y - smooth, foot.high.y + smooth, false,
            color, color);
        float sunk = style.footHeight * (1 - pressed * 0.8f);
        // The body keeps its height and only slides: in the same example from 10 to 40 at rest,
        // and from 2 to 32 when pressed.
        body = {{place.low.x, place.low.y + sunk}, {place.high.x, place.high.y - style.footHeight + sunk}};
    }
    int axis = style.fillsAcross ? 0 : 1;
    float length = body.Size()[axis];
    auto placeOf = [&](float share) {
        // Shares run from left to right or from top to bottom, so downwards the place falls as the
        // share grows.
        return style.fillsAcross ? body.low.x + share * length : body.high.y - share * length;
    };
    uint32_t line = tinted(style.line), light = tinted(style.light), shade = tinted(style.shade);
    // One quad from each colour to the next.
    float before = 0;
    for (int stop = 1; stop <= std::max(style.stops - 1, 1); ++stop) {
        // The last quad goes to the end wherever its stop lies, so the body is covered in full. A
        // single stop gives one quad of one colour.
        float at = stop >= style.stops - 1 ? 1 : style.fill[stop].at;
        uint32_t begin = tinted(ColorAt(style, before)), end = tinted(ColorAt(style, at));
        float from = placeOf(before), to = placeOf(at), out = style.fillsAcross ? smooth : -smooth;
        // Only the two outer ends get room for the smooth edge. Where quads meet inside the body
        // they must not overlap, or half transparent colours would show twice.
        if (before == 0) from -= out;
        if (at == 1) to += out;
        // Downwards, the start lies above the end. Places and colours change over together, as put
        // expects the lower place first.
        if (from > to) std::swap(from, to), std::swap(begin, end);
        Painter::Vertex* vertex = put(body, smooth, ShapeKind + square, {radius, style.lineWidth, style.edgeWidth, 0},
                                      from, to, style.fillsAcross, begin, end);
        for (int i = 0; i < 4; ++i, ++vertex) {
            vertex->secondColor = line;
            vertex->thirdColor = light;
            vertex->fourthColor = shade;
        }
        before = at;
    }
}

void Brush::Glyph(const FontFace& face, uint32_t glyph, glm::vec2 place, float size, const GlyphLook& look)
{
    bool isOutline = look.softness > 0;
    auto kind = isOutline ? GlyphAtlas::Kind::Distance : GlyphAtlas::Kind::Cover;
    // Rounded to quarters of a pixel, so that sizes close to each other share their glyphs: 17.3
    // becomes 17.25.
    float pixels = std::min(std::round(size * _textScale * 4) / 4, largestFont);
    if (pixels < 1) return;
    glm::vec2 pen = ToCanvas(place);
    // Only text that stands still, unturned, at a density of 1 and below the largest size can
    // match the screen's pixels one to one.
    bool isSharp = _isTextStill && _isUpright && pixels < largestFont && _density == 1;
    int shift = 0;
    if (isSharp) {
        constexpr float largest = 40; // pixels: beyond, nobody sees parts of one
        float shifts = pixels < largest ? float(GlyphAtlas::shifts) : 1;
        float right = std::floor(pen.x * shifts + 0.5f) / shifts;
        pen = {isOutline ? right : std::floor(right), std::round(pen.y)}; // distances can lie between pixels
        // The part of a pixel that the quad itself can't show picks the glyph's shifted picture.
        // If there were four shifts, a pen at 10.3 would go to 10.25: the quad at 10 with shift 1.
        // An outline's pen keeps that part, so its shift is 0.
        shift = int((right - pen.x) * GlyphAtlas::shifts);
    }
    GlyphAtlas& atlas = GlyphAtlas::Now();
    const GlyphAtlas::Place& found = atlas.Find(face, glyph, pixels, shift, kind);
    if (found.size.x == 0) return;

    // One pixel of the atlas on one of the screen, or as it is turned and stretched.
    float stretch = size * _scale / pixels;
    // Both directions get the same stretch, taken from the up axis, so glyphs keep their
    // proportions. A size of 440 on the canvas, rendered at 220, is stretched by 2.
    glm::vec2 across = isSharp ? glm::vec2(1, 0) : _across / glm::length(_across) * stretch;
    glm::vec2 up = isSharp ? glm::vec2(0, 1) : _up / _scale * stretch;
    glm::vec2 low(found.offset), high(found.offset + found.size);
    glm::vec2 whole(atlas.Picture().Size());
    glm::vec2 uvLow = glm::vec2(found.corner) / whole, uvHigh = glm::vec2(found.corner + found.size) / whole;
    const glm::vec2 corners[] = {low, {low.x, high.y}, high, {high.x, low.y}};
    const glm::vec2 uvs[] = {uvLow, {uvLow.x, uvHigh.y}, uvHigh, {uvHigh.x, uvLow.y}};
    auto colorAt = [&](float height) { // between the baseline and the top of the capitals
        glm::vec4 color = look.top == look.bottom
                              ? look.top
                              : glm::mix(look.bottom, look.top, std::clamp(height / (pixels * 0.72f), 0.0f, 1.0f));
        return Packed(color);
    };
    uint32_t top = colorAt(high.y), bottom = look.top == look.bottom ? top : colorAt(low.y);
    glm::vec2 second(0);
    // The glyph's own edge is at 0.5, and an outline as wide as the spread comes to 0. The
    // softness is at least what one pixel of the rendered size takes, so that the edge stays
    // smooth.
    if (isOutline)
        second = {0.5f - look.edge / GlyphAtlas::spread * 0.5f,
                  std::max(look.softness / GlyphAtlas::spread * 0.5f, 0.5f / (GlyphAtlas::spread * pixels))};
    Painter::Vertex* vertex = Quad(look.fill, nullptr);
    for (int i = 0; i < 4; ++i, ++vertex) {
        // The pen is on the canvas already, so the corners don't go through ToCanvas again.
        vertex->position = pen + across * corners[i].x + up * corners[i].y;
        vertex->uv = uvs[i];
        // With a fill, this holds the place in its texture instead of the outline's values: a
        // corner one font size from the pen lies one fillStep further on.
        vertex->second = look.fill ? look.fillAt + look.fillStep * corners[i] / pixels : second;
        vertex->color = i == 1 || i == 2 ? top : bottom;
        vertex->third = {0, 0, 0, isOutline ? OutlineKind : look.fill ? FilledGlyphKind : GlyphKind};
    }
}

void Brush::Ring(const Rect& place, float corner)
{
    constexpr float gap = 4, width = 3.5f;
    ShapeStyle style;
    style.fill[0].color = glm::vec4(0);
    style.line = {1, 0.95f, 0.8f, 1};
    style.lineWidth = width;
    // The radius grows by as much as the rectangle does, 7.5, so the ring runs parallel to rounded
    // corners.
    style.corner = corner + gap + width;
    Shape(place.Grown(gap + width), style, glm::vec4(1));
}

void Brush::Line(glm::vec2 from, glm::vec2 to, float width, const glm::vec4& color)
{
    ShapeStyle style;
    style.fill[0].color = color;
    // At least one pixel thick, so that a thin line doesn't vanish on a small canvas.
    float half = std::max(width, 1 / PixelsPerUnit()) * 0.5f;
    // Widened in height only, which suits a level line from left to right.
    Shape({from - glm::vec2(0, half), to + glm::vec2(0, half)}, style, glm::vec4(1));
}
