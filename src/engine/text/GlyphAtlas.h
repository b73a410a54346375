#pragma once
#include "engine/drawing/Texture.h"
#include "engine/text/FontFace.h"

// The glyphs on the screen, each rendered for just its size, on one texture. When that is full it begins anew with
// those that are still needed, and larger if that happens often.
class GlyphAtlas {
public:
    enum class Kind : uint8_t {
        Cover,    // the glyph itself
        Distance, // how far each pixel is from its edge: 0.5 on it, 1 and 0 Spread away from it
    };
    static constexpr float spread = 0.2f; // share of the font size
    static constexpr int shifts = 4;      // places of the pen within a pixel, for the Cover of small texts

    struct Place {
        glm::ivec2 corner{0}, size{0}; // on the texture, in pixels
        glm::ivec2 offset{0};          // from the pen to the lower left corner
    };

    static GlyphAtlas& Now();
    const Place& Find(const FontFace& face, uint32_t glyph, float pixels, int shift, Kind kind);
    const Texture& Picture() const { return *_texture; } // another one after it began anew
    void Send();                                         // new glyphs to the graphics card, all at once
    int Filling() const { return _filling; }             // counts how often it began anew: places from before are void

private:
    struct Entry {
        uint64_t key = 0; // 0 is free
        Place place;
    };
    GlyphAtlas();
    Entry& EntryFor(uint64_t key);
    void Render(const FontFace& face, uint32_t glyph, float pixels, int shift, Kind kind, Place& place);
    glm::ivec2 RoomFor(glm::ivec2 size);
    void Begin();
    void Empty();

    int _width = 2048;
    std::unique_ptr<Texture> _texture;
    std::vector<uint8_t> _pixels;                // of the texture
    int _firstUnsent = _width, _endOfUnsent = 0; // rows
    double _begun = -100;                        // when it last began anew
    std::vector<Entry> _entries;                 // by hash
    std::size_t _count = 0;
    glm::ivec2 _free{0};
    int _rowHeight = 0, _filling = 0;
    FontFace::Cover _cover;
};
