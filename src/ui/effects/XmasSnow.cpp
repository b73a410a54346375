/*
 * Builds a row of snow sprites in a container of its own and rebuilds it when the element's size
 * or a setting changes. Enabled and LateStep call Layout, which clears the old row, lets Choose
 * pick the pieces, places them and notes in _last what they were made for. LateStep compares
 * against that note, so a change shows without anyone reporting it.
 */
#include "ui/effects/XmasSnow.h"
#include "engine/base/Random.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/scene/Library.h"
#include "ui/elements/UIExtension.h"
#include <algorithm>

namespace {
using Sprites = std::vector<Sprite*>;

// Sprites that are not found are left out, so the result can be shorter than three or empty.
Sprites SpritesOf(std::string_view kind)
{
    Sprites sprites;
    for (char number : {'1', '2', '3'})
        if (Sprite* sprite = Library::Get<Sprite>("xmas_snow_" + std::string(kind) + "_" + number))
            sprites.push_back(sprite);
    return sprites;
}

float Widest(const Sprites& sprites)
{
    float widest = 0;
    for (const Sprite* sprite : sprites) widest = std::max(widest, sprite->Size().x);
    return widest;
}
} // namespace

void XmasSnow::Created()
{
    _container = Object::New("Snow", &Self());
    Rectangle& place = _container->Add<Rectangle>();
    place.SetAnchors({0, 0}, {1, 1});
    place.Fill();
    // The container fills the element but takes no part in its layout, so the snow does not push
    // the content about.
    place.SetInLayout(false);
}

void XmasSnow::Enabled()
{
    if (_container) Layout();
}

// A cap at either end and as many pieces between them as there is room for.
std::vector<XmasSnow::SnowSegment> XmasSnow::Choose() const
{
    const Sprites caps = SpritesOf("cap"), middles = SpritesOf("middle");
    // Without a cap or a middle piece there is no snow at all, and Layout then places nothing.
    if (caps.empty() || middles.empty()) return {};
    const float middleWidth = Widest(middles) * scaleFactor;
    std::vector<SnowSegment> segments{{Random::Element(caps), false}};
    // Room is counted with the widest sprites, so any random choice fits. With a width of 1000,
    // caps of 60, middles of 100, a scale of 2.2 and no padding, 736 remain and each middle takes
    // 220: three fit and 76 are left over. A narrow element still gets both caps.
    for (float room = Place().Width() - Widest(caps) * 2 * scaleFactor - padding; room > middleWidth;
         room -= middleWidth)
        segments.push_back({Random::Element(middles), Random::Range(0, 2) == 1});
    segments.push_back({Random::Element(caps), true});
    return segments;
}

void XmasSnow::Layout()
{
    Clear();
    UIExtension::SetScale(*_container->OwnRectangle(), scaleFactor);
    const std::vector<SnowSegment> segments = Choose();
    float left = 0;
    // Half the total width to the left centres the row. Widths of 60, 100 and 60 start at -110 and
    // have their middles at -80, 0 and 80. These are unscaled sizes, as the container carries the
    // scale.
    for (const SnowSegment& segment : segments) left -= segment.sprite->Size().x / 2;
    for (const SnowSegment& segment : segments) {
        Image& image = Object::New("Segment", _container.Get()).Add<Image>();
        image.SetSprite(segment.sprite);
        image.SetNativeSize();
        image.SetTakesPointer(false);
        const float width = segment.sprite->Size().x;
        UIExtension::SetScaleX(image, segment.isMirrored ? -1 : 1);
        UIExtension::SetPosition(image, left + width / 2, height);
        left += width;
    }
    _last = Look{Place().Size(), scaleFactor, padding, height};
}

void XmasSnow::LateStep()
{
    const glm::vec2 grown = Place().Size() - _last->size;
    // The size is compared by its squared distance, so tiny rounding differences do not rebuild
    // the row every frame.
    if (scaleFactor != _last->scaleFactor || padding != _last->padding || height != _last->height ||
        glm::dot(grown, grown) >= 1e-10f)
        Layout();
}

void XmasSnow::Clear()
{
    _container->DestroyChildren();
}

void XmasSnow::Disabled()
{
    if (_container) Clear();
}

void XmasSnow::Destroyed()
{
    if (_container) _container->Destroy();
}

void XmasSnow::Read(const LayoutNode& settings)
{
    settings.Read("scale-factor", scaleFactor);
    settings.Read("snow-padding", padding);
    settings.Read("snow-height", height);
}
