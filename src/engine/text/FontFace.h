#pragma once
#include <cstdint>
#include <glm/glm.hpp>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// One font file: shapes runs of text and renders glyphs. All lengths but the pixels are shares of the font size.
class FontFace {
public:
    struct Glyph {
        uint32_t number;
        uint32_t at; // first byte of its characters in the run
        float advance;
        glm::vec2 offset;
    };
    // One byte a pixel, rows from the lowest up; the corner is seen from the pen's place.
    struct Cover {
        glm::ivec2 corner{0}, size{0};
        std::vector<uint8_t> pixels;
    };

    struct Edge {
        glm::vec2 from, to; // pixels from the pen's place
    };

    FontFace(const std::string& file, int index); // throws when it can't be read
    ~FontFace();

    bool Has(char32_t character) const;
    void Shape(std::string_view run, std::vector<Glyph>& glyphs) const; // adds them
    // Rendered for a font size in pixels, the pen a part of a pixel to the right.
    void Render(uint32_t glyph, float pixels, float shift, Cover& cover) const;
    void Trace(uint32_t glyph, float pixels, std::vector<Edge>& outline) const; // the same, in straight pieces

    int Number() const { return _number; } // of this run of the program
    float Ascent() const { return _ascent; }
    float Descent() const { return _descent; } // below the baseline, positive
    float CapHeight() const { return _capHeight; }

private:
    struct Handles;
    bool Load(uint32_t glyph, float pixels) const;
    std::unique_ptr<Handles> _handles;
    int _number;
    float _ascent = 0, _descent = 0, _capHeight = 0;
};
