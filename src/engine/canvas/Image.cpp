/*
 * Draws a sprite or a plain texture into the rectangle of a canvas element. The setters store a
 * value and report a changed look or a changed size wish; Draw later works out the place with
 * Shown, picks the texture and its uvs, and hands the brush one picture, nine pieces, a part or a
 * fan. An outline is the same drawing done as shifted silhouettes beforehand. Setting a new sprite
 * drops the texture and the other way round; where the code has to choose, the sprite goes first.
 */
#include "engine/canvas/Image.h"
#include "engine/canvas/Brush.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/scene/Library.h"
#include <algorithm>
#include <numbers>

namespace {
// The part of a picture that lies between two shares of its place.
void DrawPart(Brush& brush, const Rect& place, Brush::Shown shown, glm::vec2 from, glm::vec2 to)
{
    // Both old corners are kept, as the second mix still needs the low one that the first
    // overwrites. With uvs from 0.2 to 0.6 and a part from 0 to 0.25, the new ones run from 0.2 to
    // 0.3; the place is cut at the same quarter, so the picture is clipped and not squeezed.
    glm::vec2 uvLow = shown.uvLow, uvHigh = shown.uvHigh;
    shown.uvLow = glm::mix(uvLow, uvHigh, from);
    shown.uvHigh = glm::mix(uvLow, uvHigh, to);
    brush.Picture({glm::mix(place.low, place.high, from), glm::mix(place.low, place.high, to)}, shown);
}

// Its borders keep their size, the rest is stretched.
void DrawSliced(Brush& brush, const Rect& place, const Brush::Shown& shown, const Sprite& sprite)
{
    const SpriteBorder& border = sprite.Border();
    glm::vec2 low(border.left, border.bottom), high(border.right, border.top), size = sprite.Size();
    // Where the borders need more than the place has, they shrink until they meet instead of
    // crossing: 30 + 30 in a width of 40 gives 2/3, so 20 each. The axes shrink apart from each
    // other, and 1e-3 avoids a division by zero without borders.
    glm::vec2 shrink = glm::min(place.Size() / glm::max(low + high, 1e-3f), 1.0f);
    const glm::vec2 places[] = {place.low, place.low + low * shrink, place.high - high * shrink, place.high};
    // Taken from the unshrunk borders, so a shrunk border still shows its whole part of the
    // sprite.
    const glm::vec2 shares[] = {glm::vec2(0), low / size, 1.0f - high / size, glm::vec2(1)};
    for (int y = 0; y < 3; ++y)
        for (int x = 0; x < 3; ++x) {
            Brush::Shown part = shown;
            part.uvLow = glm::mix(shown.uvLow, shown.uvHigh, glm::vec2(shares[x].x, shares[y].y));
            part.uvHigh = glm::mix(shown.uvLow, shown.uvHigh, glm::vec2(shares[x + 1].x, shares[y + 1].y));
            brush.Picture({{places[x].x, places[y].y}, {places[x + 1].x, places[y + 1].y}}, part);
        }
}

// A fan around the middle, clockwise from the top, by way of the corners.
void DrawRadial(Brush& brush, const Rect& place, const Brush::Shown& shown, float share)
{
    glm::vec2 center = place.Center(), half = place.Size() * 0.5f;
    // Where a ray from the middle meets the rectangle. Turn 0 points up and grows clockwise, hence
    // the sine for x; the nearer side ends the ray, and 1e-6 covers rays parallel to a side.
    auto edge = [&](float turn) {
        glm::vec2 way(std::sin(turn), std::cos(turn));
        return center +
               way * std::min(half.x / std::max(std::abs(way.x), 1e-6f), half.y / std::max(std::abs(way.y), 1e-6f));
    };
    constexpr float whole = 2 * std::numbers::pi_v<float>;
    float corner = std::atan2(half.x, half.y), end = share * whole, from = 0;
    // Stopping at the corners keeps the outer edge of each piece straight. A share of 0.25 in a
    // square ends at a quarter turn: one piece up to the corner, one from there to the right
    // middle, and the later stops add nothing.
    for (float next : {corner, whole / 2 - corner, whole / 2 + corner, whole - corner, whole}) {
        float to = std::min(next, end);
        if (to > from) brush.PictureQuad({center, edge(from), edge(to), edge(to)}, place, shown);
        from = std::max(from, to);
    }
}
} // namespace

void Image::SetSprite(Sprite* sprite)
{
    if (_sprite == sprite) return;
    _sprite = sprite;
    _texture = nullptr;
    // SizeWished follows the size of the picture, so more than the look may have changed.
    WishChanged();
}

void Image::SetSprite(std::string_view name)
{
    SetSprite(name.empty() ? nullptr : Library::Get<Sprite>(name));
}

void Image::SetTexture(const Texture* texture)
{
    _texture = texture;
    _sprite = nullptr;
    WishChanged();
}

void Image::SetKeepsAspect(bool keeps)
{
    Change(_keepsAspect, keeps);
}
void Image::SetCorner(float radius)
{
    Change(_corner, radius);
}
void Image::SetMaterial(const Material* material)
{
    _material = material;
    LookChanged();
}

void Image::SetOutline(float width, const glm::vec4& color)
{
    Change(_outline, width);
    Change(_outlineColor, color);
}

void Image::SetFilledShare(float share)
{
    // Whole would ignore the share, so it becomes a filling from the left; Vertical and Radial
    // stay.
    if (_filling == Filling::Whole) _filling = Filling::Horizontal;
    Change(_share, std::clamp(share, 0.0f, 1.0f));
}

void Image::SetNativeSize()
{
    if (_sprite)
        Place().SetSize(_sprite->Size());
    else if (_texture)
        Place().SetSize(_texture->Size());
}

SizeWish Image::SizeWished(Axis axis) const
{
    float length = _sprite ? _sprite->Size()[int(axis)] : _texture ? float(_texture->Size()[int(axis)]) : 0;
    return {0, length, 0};
}

Rect Image::Shown() const
{
    Rect inside = Place().Inside();
    glm::vec2 size = _sprite ? _sprite->Size() : _texture ? glm::vec2(_texture->Size()) : glm::vec2(0);
    if (!_keepsAspect || size.x <= 0 || size.y <= 0) return inside;
    // The smaller factor wins: a picture of 200 by 100 in a square of 100 gets 0.5 and lies
    // centred as 100 by 50.
    glm::vec2 half = size * std::min(inside.Width() / size.x, inside.Height() / size.y) * 0.5f;
    return {inside.Center() - half, inside.Center() + half};
}

void Image::Draw(Brush& brush)
{
    Rect place = Shown();
    bool isSliced = _sprite && (_sprite->Border().left > 0 || _sprite->Border().bottom > 0 ||
                                _sprite->Border().right > 0 || _sprite->Border().top > 0);
    Brush::Shown shown;
    if (_sprite) {
        // A sliced sprite is asked for at its own size, not that of the place, because its borders
        // aren't stretched.
        Sprite::Cut cut = _sprite->At((isSliced ? _sprite->Size() : place.Size()) * brush.PixelsPerUnit());
        if (!cut.isFinal) brush.AskAgain();
        shown.texture = cut.texture;
        shown.uvLow = cut.uvLow;
        shown.uvHigh = cut.uvHigh;
    } else {
        shown.texture = _texture.Get();
    }
    if (!shown.texture) return;
    shown.corner = _corner;
    shown.whole = place;
    brush.SetMaterial(_material.Get());

    // Takes shown by reference, so the colour and silhouette set below reach it. A filling goes
    // before slicing: a partly filled sprite is stretched as a whole.
    auto draw = [&](const Rect& at) {
        if (_filling == Filling::Horizontal)
            DrawPart(brush, at, shown, {0, 0}, {_share, 1});
        else if (_filling == Filling::Vertical)
            DrawPart(brush, at, shown, {0, 0}, {1, _share});
        else if (_filling == Filling::Radial)
            DrawRadial(brush, at, shown, _share);
        else if (isSliced)
            DrawSliced(brush, at, shown, *_sprite);
        else
            brush.Picture(at, shown);
    };
    if (_outline > 0) {
        shown.isSilhouette = true;
        // The outline keeps its own colour but fades along with the picture.
        shown.color = {glm::vec3(_outlineColor), _outlineColor.a * _color.a * _tint.a};
        // Twelve copies, 30 degrees apart on a circle as wide as the outline; the picture itself
        // comes last and covers their middle.
        for (int i = 0; i < 12; ++i) {
            float turn = float(i) * std::numbers::pi_v<float> / 6;
            glm::vec2 by = glm::vec2(std::cos(turn), std::sin(turn)) * _outline;
            draw({place.low + by, place.high + by});
        }
        shown.isSilhouette = false;
    }
    shown.color = _color * _tint;
    draw(place);
}

void Image::Read(const LayoutNode& settings)
{
    Graphic::Read(settings);
    std::string name;
    if (settings.Read("sprite", name) && !name.empty()) {
        _sprite = Library::Get<Sprite>(name);
        if (!_sprite) settings.Fail("there is no sprite " + name);
    }
    settings.Read("keeps-aspect", _keepsAspect);
    settings.Read("corner", _corner);
    settings.Read("outline", _outline);
    settings.ReadColor("outline-color", _outlineColor);
    settings.Read("filling", _filling,
                  {{"whole", Filling::Whole},
                   {"horizontal", Filling::Horizontal},
                   {"vertical", Filling::Vertical},
                   {"radial", Filling::Radial}});
    settings.Read("share", _share);
}
