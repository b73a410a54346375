/*
 * Renders glyphs on demand into one square texture and remembers where they lie. Find looks a
 * glyph up in a hash table; on a miss, Render draws it into the copy in memory, in a spot that
 * RoomFor takes from rows filled left to right. The texture gets new glyphs only through Send,
 * which has to run after the last Find and before drawing. When no row is left, Empty drops
 * everything, and earlier places with it.
 */
#include "engine/text/GlyphAtlas.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Canvas.h"
#include "engine/text/DistanceField.h"
#include <algorithm>

namespace {
constexpr int widest = 8192;
constexpr double often = 5; // seconds
} // namespace

GlyphAtlas& GlyphAtlas::Now()
{
    static GlyphAtlas& now = *new GlyphAtlas;
    return now;
}

GlyphAtlas::GlyphAtlas() : _entries(1 << 13)
{
    Begin();
}

void GlyphAtlas::Begin()
{
    _texture = std::make_unique<Texture>(glm::ivec2(_width), Texture::Format::Cover);
    _pixels.assign(std::size_t(_width) * _width, 0);
    _firstUnsent = _width;
    _endOfUnsent = 0;
}

void GlyphAtlas::Send()
{
    const int rows = _endOfUnsent - _firstUnsent;
    if (rows <= 0) return;
    _texture->SetPart({0, _firstUnsent}, {_width, rows}, &_pixels[std::size_t(_firstUnsent) * _width]);
    _firstUnsent = _width;
    _endOfUnsent = 0;
}

void GlyphAtlas::Empty()
{
    std::fill(_entries.begin(), _entries.end(), Entry{});
    _count = 0;
    _free = glm::ivec2(0);
    _rowHeight = 0;
    ++_filling;
    // The new width must stand before Begin, which sizes the texture and its copy by it. Filled
    // again after 3 seconds, 2048 becomes 4096; after 10 it stays.
    if (Clock::Unscaled() - _begun < often) _width = std::min(_width * 2, widest);
    _begun = Clock::Unscaled();
    Begin();
    Canvas::Redraw();
}

GlyphAtlas::Entry& GlyphAtlas::EntryFor(uint64_t key)
{
    // The upper 24 bits of the product are masked to the table size, which has to stay a power of
    // two. Find grows the table once more than half is taken, so the search meets a free entry.
    std::size_t at = std::size_t(key * 0x9e3779b97f4a7c15u >> 40);
    for (;; ++at) {
        Entry& entry = _entries[at & (_entries.size() - 1)];
        if (entry.key == key || entry.key == 0) return entry;
    }
}

const GlyphAtlas::Place& GlyphAtlas::Find(const FontFace& face, uint32_t glyph, float pixels, int shift, Kind kind)
{
    // The glyph counts from 1, as a key of 0 marks a free entry. Sizes differ by quarters of a
    // pixel: 12.25 and 12.3 both give 49.
    uint64_t key = uint64_t(glyph + 1) | uint64_t(face.Number()) << 24 | uint64_t(pixels * 4 + 0.5f) << 32 |
                   uint64_t(shift) << 48 | uint64_t(kind) << 56;
    Entry* entry = &EntryFor(key);
    if (entry->key == key) return entry->place;
    if (_count > _entries.size() / 2) {
        std::vector<Entry> old(_entries.size() * 2);
        old.swap(_entries);
        for (const Entry& one : old)
            if (one.key) EntryFor(one.key) = one;
    }
    Place place;
    Render(face, glyph, pixels, shift, kind, place); // may empty the table
    // Looked up anew: growing moves the entries, and emptying can free a slot nearer to where
    // searches for this key start.
    entry = &EntryFor(key);
    entry->key = key;
    entry->place = place;
    ++_count;
    return entry->place;
}

void GlyphAtlas::Render(const FontFace& face, uint32_t glyph, float pixels, int shift, Kind kind, Place& place)
{
    if (kind == Kind::Distance) {
        static std::vector<FontFace::Edge> outline;
        face.Trace(glyph, pixels, outline);
        DistanceField::Make(outline, pixels * spread, _cover);
    } else {
        face.Render(glyph, pixels, float(shift) / shifts, _cover);
    }
    if (_cover.size.x == 0 || _cover.size.y == 0 || std::max(_cover.size.x, _cover.size.y) + 2 > _width) return;
    place.size = _cover.size;
    place.offset = _cover.corner;
    place.corner = RoomFor(_cover.size + 2) + 1; // a clear pixel around each
    for (int y = 0; y < place.size.y; ++y)
        std::copy_n(&_cover.pixels[std::size_t(y) * place.size.x], place.size.x,
                    &_pixels[std::size_t(place.corner.y + y) * _width + place.corner.x]);
    _firstUnsent = std::min(_firstUnsent, place.corner.y);
    _endOfUnsent = std::max(_endOfUnsent, place.corner.y + place.size.y);
}

glm::ivec2 GlyphAtlas::RoomFor(glm::ivec2 size)
{
    if (_free.x + size.x > _width) {
        _free = {0, _free.y + _rowHeight};
        _rowHeight = 0;
    }
    // After Empty the room fits, because Render turned away what is larger than the texture.
    if (_free.y + size.y > _width) Empty();
    glm::ivec2 corner = _free;
    _free.x += size.x;
    _rowHeight = std::max(_rowHeight, size.y);
    return corner;
}
