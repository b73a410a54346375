#pragma once
#include "engine/base/Rect.h"
#include "engine/text/RichText.h"

// The glyphs of a text in lines. First the text is shaped, which doesn't depend on any width, then it is placed.
class TextFlow {
public:
    // All fonts share these, so that a line is as high in every script. Shares of the font size.
    static constexpr float ascent = 0.95f, descent = 0.25f, capHeight = 0.72f;
    static constexpr float spriteHeight = 1.1f;

    struct Glyph {
        const FontFace* face; // none is a sprite
        uint32_t number;
        uint32_t at;         // first byte of its characters
        float size, advance; // canvas units
        glm::vec2 offset;    // from the pen, for marks
        glm::vec2 place;     // from the upper left of the room, y up
        uint16_t span;
        bool startsWord; // a line may begin here
    };
    struct Line {
        int begin, end; // glyphs
        float width, left, baseline, height;
    };
    enum class Overflow { Free, Ellipsis };
    struct Room {
        glm::vec2 size{0};         // lines break at its width, unless they may not
        glm::vec2 alignment{0, 1}; // 0 left and bottom, 1 right and top
        bool breaks = true;
        Overflow overflow = Overflow::Free;
        float lineSpacing = 1;
        bool operator==(const Room&) const = default;
    };

    void Shape(const RichText& text, float fontSize, float stretch = 1); // stretch: horizontal scale
    glm::vec2 Measure(float width, bool breaks, float lineSpacing);      // below 0: without an end
    bool BreaksWord() const { return _breaksWord; } // in its middle, when last measured: it is longer than a line
    void Place(const RichText& text, const Room& room);

    const std::vector<Glyph>& Glyphs() const { return _glyphs; }
    const std::vector<Line>& Lines() const { return _lines; }
    bool IsCut() const { return _isCut; }
    Rect Bounds() const { return _bounds; } // of what is seen; y is 0 at the top of the room and falls
    glm::vec2 PlaceOf(uint32_t byte) const; // the middle of a caret that stands there
    uint32_t ByteAt(glm::vec2 place) const; // the nearest place for a caret

private:
    void ShapeSpan(std::string_view text, uint32_t begin, uint32_t end, const TextLook& look, uint16_t span);
    void ShapeRun(std::string_view text, uint32_t begin, uint32_t end, const FontFace& face, float size, uint16_t span);
    void FindWords(std::string_view text);
    void Break(float width, float lineSpacing, std::vector<Line>& lines);
    void EndLine(int begin, int end, bool isWrapped, float lineSpacing, std::vector<Line>& lines) const;
    void Cut(const RichText& text, const Room& room);
    static float MiddleOf(const Line& line); // of its capitals

    std::vector<Glyph> _glyphs;
    std::vector<Line> _lines, _measured;
    std::string_view _text;
    float _fontSize = 0, _stretch = 1;
    float _naturalWidth = 0;
    bool _areWordsKnown = false, _isCut = false, _breaksWord = false;
    int _shaped = 0;      // glyphs without the ellipsis
    int _ellipsisAt = -1; // among them
    Rect _bounds;
};
