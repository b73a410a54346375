/*
 * Packs small pictures into shared pages, row by row. Add lets PageFor find a page whose free
 * corner fits the picture, uploads it there and moves the corner on. When PageFor empties an idle
 * page it raises the page's filling, and by that number a Place knows that its picture is gone.
 */
#include "engine/drawing/SpriteAtlas.h"
#include "engine/base/Clock.h"
#include <algorithm>

namespace {
constexpr int pageSize = 2048;
constexpr double idleSeconds = 20;
} // namespace

Picture SpriteAtlas::WithMargin(const Picture& picture)
{
    Picture wider(picture.size + 2);
    for (int y = 0; y < wider.size.y; ++y)
        for (int x = 0; x < wider.size.x; ++x)
            wider.At(x, y) =
                picture.At(std::clamp(x - 1, 0, picture.size.x - 1), std::clamp(y - 1, 0, picture.size.y - 1));
    return wider;
}

SpriteAtlas::Place SpriteAtlas::Add(const Picture& withMargin)
{
    Page& page = PageFor(withMargin.size);
    glm::ivec2 corner = page.free;
    page.free.x += withMargin.size.x;
    page.rowHeight = std::max(page.rowHeight, withMargin.size.y);
    page.lastUse = Clock::Unscaled();
    page.texture->SetPart(corner, withMargin);
    // Skips the margin: a 10x10 picture arrives as 12x12, and put at (0, 0) its place is (1, 1),
    // still 10x10.
    return {&page, page.filling, corner + 1, withMargin.size - 2};
}

SpriteAtlas::Page& SpriteAtlas::PageFor(glm::ivec2 size)
{
    auto fits = [size](Page& page) {
        glm::ivec2 room = page.texture->Size();
        // A row too full for the picture is closed, and the next begins above its tallest one.
        if (page.free.x + size.x > room.x && size.x <= room.x) {
            if (page.free.y + page.rowHeight + size.y > room.y) return false;
            page.free = {0, page.free.y + page.rowHeight};
            page.rowHeight = 0;
        }
        return page.free.x + size.x <= room.x && page.free.y + size.y <= room.y;
    };
    for (auto& page : _pages)
        if (fits(*page)) return *page;
    for (auto& page : _pages) {
        if (Clock::Unscaled() - page->lastUse < idleSeconds) continue;
        page->free = {0, 0};
        page->rowHeight = 0;
        ++page->filling;
        if (fits(*page)) return *page;
    }
    auto page = std::make_unique<Page>();
    // A picture larger than a usual page gets one of its own size.
    page->texture = std::make_unique<Texture>(glm::max(size, pageSize), Texture::Unfilled());
    _pages.push_back(std::move(page));
    return *_pages.back();
}
