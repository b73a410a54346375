/*
 * Gives the texture and corners to draw a sprite with at a size in pixels. One cut from a sheet
 * has a fixed answer; one made from a drawing is rendered in the background for a size and put
 * into a shared atlas. Until then At answers with the nearest size there is, marked as not final,
 * so it has to be asked again in later frames.
 */
#include "engine/drawing/Sprite.h"
#include "engine/base/Clock.h"
#include "engine/base/Worker.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/SpriteAtlas.h"
#include <algorithm>

namespace {
SpriteAtlas& Atlas()
{
    static SpriteAtlas& atlas = *new SpriteAtlas;
    return atlas;
}
} // namespace

// Background work holds a share of this, so the sprite may be destroyed while a size is being
// rendered.
struct Sprite::Rendered : std::enable_shared_from_this<Rendered> {
    explicit Rendered(Drawing drawing) : drawing(std::move(drawing)) {}

    struct Size {
        glm::ivec2 pixels;
        SpriteAtlas::Place place;
        int asked; // last frame
        bool isUnderWay = false;
    };
    const Drawing drawing;
    std::vector<Size> sizes;

    Size& For(glm::ivec2 pixels);
    void Begin(Size& size);
    const SpriteAtlas::Place* Nearest(glm::ivec2 pixels) const;
};

// The reference holds until the next call, which may move or drop entries.
Sprite::Rendered::Size& Sprite::Rendered::For(glm::ivec2 pixels)
{
    for (Size& size : sizes)
        if (size.pixels == pixels) return size;
    // Drops sizes passed through while growing or shrinking that were never rendered. Those under
    // way stay, to receive their result.
    std::erase_if(sizes, [](const Size& size) {
        return !size.isUnderWay && !size.place.IsThere() && size.asked < Clock::Frame() - 1;
    });
    // With -2 a new size doesn't look asked for in the previous frame, not even in frame 0.
    sizes.push_back({pixels, {}, -2});
    return sizes.back();
}

void Sprite::Rendered::Begin(Size& size)
{
    size.isUnderWay = true;
    glm::ivec2 pixels = size.pixels;
    BackgroundResult(
        [self = shared_from_this(), pixels] { return SpriteAtlas::WithMargin(self->drawing.Render(pixels)); },
        [self = shared_from_this(), pixels](Picture picture) {
            // isUnderWay stays set, which keeps At from beginning it again.
            if (picture.IsEmpty()) return; // it failed, and would again
            // Looked up anew, as the list may have changed during the rendering.
            Size& size = self->For(pixels);
            size.isUnderWay = false;
            size.place = Atlas().Add(picture);
            FreeInBackground(std::move(picture));
        });
}

// Takes the narrowest that is wide enough, or else the widest: of 40, 80 and 120, a wish for 60
// gets 80 and one for 200 gets 120. Heights aren't compared.
const SpriteAtlas::Place* Sprite::Rendered::Nearest(glm::ivec2 pixels) const
{
    const SpriteAtlas::Place* best = nullptr;
    for (const Size& size : sizes) {
        if (!size.place.IsThere()) continue;
        bool isLargeEnough = size.pixels.x >= pixels.x;
        bool isBestLargeEnough = best && best->size.x >= pixels.x;
        if (!best ||
            (isLargeEnough != isBestLargeEnough ? isLargeEnough : (size.pixels.x < best->size.x) == isLargeEnough))
            best = &size.place;
    }
    return best;
}

Sprite::Sprite(std::string name, Drawing drawing)
    : _name(std::move(name)), _size(drawing.Size()),
      _border{drawing.Border().x, drawing.Border().y, drawing.Border().z, drawing.Border().w},
      _rendered(std::make_shared<Rendered>(std::move(drawing)))
{
}

Sprite::Sprite(std::string name, const Texture& sheet, glm::vec2 corner, glm::vec2 size, SpriteBorder border)
    : _name(std::move(name)), _size(size), _border(border)
{
    glm::vec2 whole(sheet.Size());
    // Corners are fractions of the sheet: 32 pixels from 64 on, in a sheet 256 wide, run from 0.25
    // to 0.375. The sheet is kept by pointer and must outlive the sprite.
    _cut = {&sheet, corner / whole, (corner + size) / whole};
}

Sprite::~Sprite() = default;

Sprite::Cut Sprite::At(glm::vec2 pixels)
{
    if (!_rendered) return _cut;
    // Mirrored sizes count as positive ones: -31.6 becomes 32, and 0.2 becomes 1.
    glm::ivec2 wanted = glm::clamp(glm::ivec2(glm::round(glm::abs(pixels))), 1, 4096);
    Rendered::Size& size = _rendered->For(wanted);
    const SpriteAtlas::Place* place = size.place.IsThere() ? &size.place : _rendered->Nearest(wanted);
    // While it grows or shrinks the nearest size will do; it is rendered anew when it rests.
    if (place != &size.place && !size.isUnderWay && (!place || size.asked == Clock::Frame() - 1))
        _rendered->Begin(size);
    // Set after the test above, which needs the frame of the previous call: a size asked for in
    // two frames running is at rest. With nothing at all to show, rendering begins at once.
    size.asked = Clock::Frame();
    bool isFinal = place == &size.place;
    // The texture is null until a first size is ready.
    if (!place) return {nullptr, {}, {}, isFinal};
    place->page->lastUse = Clock::Unscaled();
    glm::vec2 whole(place->page->texture->Size());
    return {place->page->texture.get(), glm::vec2(place->corner) / whole,
            glm::vec2(place->corner + place->size) / whole, isFinal};
}
