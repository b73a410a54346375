/*
 * Finds sprites by name and gives the piece of texture to draw for a size in pixels. A sprite from
 * a file keeps its drawing and renders it in the background for each size that is needed, into an
 * atlas shared by all; meanwhile the nearest finished size stands in. A sprite cut from a sheet
 * has one fixed piece for every size. The frame in which a size was last asked for decides when
 * rendering starts and when an entry may go.
 */
#include "engine/Sprite.h"
#include "engine/AssetFile.h"
#include "engine/Clock.h"
#include "engine/Drawing.h"
#include "engine/Log.h"
#include "engine/SpriteAtlas.h"
#include "engine/Worker.h"
#include <algorithm>
#include <filesystem>
#include <map>

namespace {
SpriteAtlas& Atlas()
{
    static SpriteAtlas& atlas = *new SpriteAtlas;
    return atlas;
}
} // namespace

struct Sprite::Rendered {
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

// Finds the entry for a size or adds one. Adding may move the list, so references from earlier
// calls no longer hold.
Sprite::Rendered::Size& Sprite::Rendered::For(glm::ivec2 pixels)
{
    for (Size& size : sizes)
        if (size.pixels == pixels) return size;
    // Drops sizes passed through while growing or shrinking that were never begun. One under way
    // must stay, since its result comes back to it.
    std::erase_if(sizes, [](const Size& size) {
        return !size.isUnderWay && !size.place.IsThere() && size.asked < Clock::Frame() - 1;
    });
    // With -2 a new size doesn't count as asked for in the last frame.
    sizes.push_back({pixels, {}, -2});
    return sizes.back();
}

void Sprite::Rendered::Begin(Size& size)
{
    size.isUnderWay = true;
    glm::ivec2 pixels = size.pixels;
    // The work holds the pixels instead of the entry, which may have moved by the time the picture
    // arrives, and looks it up again.
    BackgroundResult([this, pixels] { return drawing.Render(pixels); },
                     [this, pixels](Picture picture) {
                         // The flag stays set, so At won't begin this size again.
                         if (picture.IsEmpty()) return; // it failed, and would again
                         Size& size = For(pixels);
                         size.isUnderWay = false;
                         size.place = Atlas().Add(picture);
                     });
}

const SpriteAtlas::Place* Sprite::Rendered::Nearest(glm::ivec2 pixels) const
{
    const SpriteAtlas::Place* best = nullptr;
    for (const Size& size : sizes) {
        if (!size.place.IsThere()) continue;
        bool isLargeEnough = size.pixels.x >= pixels.x;
        bool isBestLargeEnough = best && best->size.x >= pixels.x;
        // Takes the smallest width that is large enough, otherwise the largest there is. For 50
        // wanted, 32, 64 and 128 give 64, while 16 and 32 give 32.
        if (!best || (isLargeEnough != isBestLargeEnough ? isLargeEnough : (size.pixels.x < best->size.x) == isLargeEnough))
            best = &size.place;
    }
    return best;
}

Sprite* Sprite::Find(std::string_view name)
{
    static auto& sprites = *new std::map<std::string, std::unique_ptr<Sprite>, std::less<>>;
    auto known = sprites.find(name);
    // A name that failed before is found here as null, so its file isn't read, nor the warning
    // written, a second time.
    if (known != sprites.end()) return known->second.get();
    std::unique_ptr<Sprite> sprite;
    std::string path = AssetFile("sprites/" + std::string(name) + ".svg");
    try {
        sprite.reset(new Sprite(std::string(name)));
        sprite->_rendered = std::make_unique<Rendered>(Drawing::Load(path));
        const Drawing& drawing = sprite->_rendered->drawing;
        sprite->_size = drawing.Size();
        sprite->_border = {drawing.Border().x, drawing.Border().y, drawing.Border().z, drawing.Border().w};
    } catch (const std::exception& failure) {
        Log::Warning("There is no sprite " + std::string(name) + ": " + failure.what());
        sprite.reset();
    }
    return sprites.emplace(name, std::move(sprite)).first->second.get();
}

Sprite::Sprite(std::string name, const Texture& sheet, glm::vec2 corner, glm::vec2 size, SpriteBorder border)
    : _name(std::move(name)), _size(size), _border(border)
{
    glm::vec2 whole(sheet.Size());
    // The cut is in fractions of the sheet: a corner at 32 on a sheet 128 wide is 0.25.
    _cut = {&sheet, corner / whole, (corner + size) / whole};
}

Sprite::Sprite(std::string name) : _name(std::move(name)) {}

// Stands here because Rendered must be complete where its owner is destroyed.
Sprite::~Sprite() = default;

Sprite::Cut Sprite::At(glm::vec2 pixels)
{
    if (!_rendered) return _cut;
    // Mirrored sizes are negative and need the same picture; at least one pixel keeps the
    // rendering from being empty.
    glm::ivec2 wanted = glm::clamp(glm::ivec2(glm::round(glm::abs(pixels))), 1, 4096);
    Rendered::Size& size = _rendered->For(wanted);
    const SpriteAtlas::Place* place = size.place.IsThere() ? &size.place : _rendered->Nearest(wanted);
    // While it grows or shrinks the nearest size will do; it is rendered anew when it rests.
    if (place != &size.place && !size.isUnderWay && (!place || size.asked == Clock::Frame() - 1)) _rendered->Begin(size);
    size.asked = Clock::Frame();
    // Nothing is finished yet, so the caller gets an empty cut for now.
    if (!place) return {};
    place->page->lastUse = Clock::Unscaled();
    glm::vec2 whole(place->page->texture->Size());
    return {place->page->texture.get(), glm::vec2(place->corner) / whole, glm::vec2(place->corner + place->size) / whole};
}
