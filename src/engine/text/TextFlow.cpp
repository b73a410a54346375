/*
 * Turns the spans of a RichText into placed glyphs. Shape picks fonts and makes glyphs whose
 * advances don't depend on the room. Break gathers them into lines, for Measure as a trial and for
 * Place to keep; Place also cuts what doesn't fit and gives the glyphs their positions. PlaceOf
 * and ByteAt translate between bytes and caret positions on the placed lines. Shape comes first,
 * and the text has to outlive the calls after it, because _text is only a view.
 */
#include "engine/text/TextFlow.h"
#include "engine/base/Utf8.h"
#include "engine/drawing/Sprite.h"
#include <algorithm>
#include <memory>
#include <unicode/ubrk.h>
#include <unicode/utext.h>

namespace {
constexpr float tolerance = 0.05f; // a text fits into the width that it asked for
constexpr float spriteDrop = 0.2f; // below the baseline

bool IsUnseen(char32_t character) // controls and joiners take whichever font is at hand
{
    return character < 0x20 || (character >= 0x200b && character <= 0x200f) ||
           (character >= 0x2060 && character <= 0x2064) || character == 0xfeff ||
           (character >= 0xfe00 && character <= 0xfe0f);
}

bool IsSpace(std::string_view text, uint32_t at)
{
    return text[at] == ' ' || text[at] == '\t' || text[at] == '\n';
}
} // namespace

void TextFlow::Shape(const RichText& text, float fontSize, float stretch)
{
    _glyphs.clear();
    _lines.clear();
    _text = text.text;
    _fontSize = fontSize;
    _stretch = stretch;
    // The search for words waits until a width first asks for wrapping.
    _areWordsKnown = _isCut = false;
    uint32_t begin = 0;
    for (std::size_t i = 0; i < text.spans.size(); ++i) {
        ShapeSpan(text.text, begin, text.spans[i].end, text.spans[i].look, uint16_t(i));
        begin = text.spans[i].end;
    }
    _naturalWidth = 0;
    // Line ends don't count here: two lines of 60 give 120, so in a width of 100 Break looks
    // closer, though it then wraps neither.
    for (const Glyph& glyph : _glyphs) _naturalWidth += glyph.advance;
    _shaped = int(_glyphs.size());
    _ellipsisAt = -1;
}

void TextFlow::ShapeSpan(std::string_view text, uint32_t begin, uint32_t end, const TextLook& look, uint16_t span)
{
    float size = _fontSize * look.size;
    if (look.sprite) {
        glm::vec2 picture = look.sprite->Size();
        // A picture of 64 by 32 at size 20 becomes 22 high and 44 wide.
        float width = picture.y > 0 ? size * spriteHeight * picture.x / picture.y : size;
        _glyphs.push_back({nullptr, 0, begin, size, width, {}, {}, span, false});
        return;
    }
    const FontFace& main = Font::Face(look.weight, look.isItalic);
    const FontFace* face = &main;
    uint32_t runBegin = begin;
    for (uint32_t at = begin; at < end;) {
        uint32_t here = at;
        char32_t character = Utf8::Next(text, at);
        bool isBreak = character == '\n';
        // Unseen characters stay in the current run, so that a joiner doesn't tear apart
        // neighbours that have to be shaped together.
        const FontFace* wanted = IsUnseen(character) ? face
                                 : character < 0x80  ? &main
                                                     : &Font::FaceFor(character, look.weight, look.isItalic);
        if (wanted == face && !isBreak) continue;
        ShapeRun(text, runBegin, here, *face, size, span);
        face = wanted;
        runBegin = here;
        if (!isBreak) continue;
        // A line end gets a glyph without width, because Break recognises it by the byte that its
        // glyph points to.
        _glyphs.push_back({face, 0, here, size, 0, {}, {}, span, false});
        runBegin = at;
    }
    ShapeRun(text, runBegin, end, *face, size, span);
}

void TextFlow::ShapeRun(std::string_view text, uint32_t begin, uint32_t end, const FontFace& face, float size,
                        uint16_t span)
{
    if (begin >= end) return;
    // One buffer serves all flows, so only one thread may shape at a time.
    static std::vector<FontFace::Glyph> shaped;
    shaped.clear();
    face.Shape(text.substr(begin, end - begin), shaped);
    // Positions come back counted from the run's first byte, and measures as shares of the font
    // size. The stretch acts on horizontal ones only.
    for (const FontFace::Glyph& glyph : shaped)
        _glyphs.push_back({&face,
                           glyph.number,
                           begin + glyph.at,
                           size,
                           glyph.advance * size * _stretch,
                           glyph.offset * glm::vec2(size * _stretch, size),
                           {},
                           span,
                           false});
}

// No line ends with the first letter of "e-mail".
static bool IsAfterLetterAndHyphen(std::string_view text, std::size_t at)
{
    // A letter here is any byte but a blank. In "e-mail" nothing stands before the "e", so the
    // break behind the hyphen is refused; in "pre-war" an "r" does, and the break is kept.
    const auto isLetter = [&](std::size_t before) { return at >= before && !IsSpace(text, at - before); };
    return isLetter(2) && text[at - 1] == '-' && !isLetter(3);
}

// Marks the glyphs before which a line may break, by the rules of all scripts.
void TextFlow::FindWords(std::string_view text)
{
    if (_areWordsKnown) return;
    _areWordsKnown = true;
    static UBreakIterator* const breaks = [] {
        UErrorCode error = U_ZERO_ERROR;
        return ubrk_open(UBRK_LINE, "en", nullptr, 0, &error);
    }();
    static UText* source = nullptr;
    UErrorCode error = U_ZERO_ERROR;
    source = utext_openUTF8(source, text.data(), int64_t(text.size()), &error);
    ubrk_setUText(breaks, source, &error);
    // Break then finds no marks and breaks before the glyph that no longer fits.
    if (U_FAILURE(error)) return;
    // Boundaries and glyphs are walked forward together, which needs the glyphs in the order of
    // their bytes.
    std::size_t glyph = 0;
    for (int32_t at = ubrk_next(breaks); at != UBRK_DONE; at = ubrk_next(breaks)) {
        if (IsAfterLetterAndHyphen(text, std::size_t(at))) continue;
        while (glyph < _glyphs.size() && _glyphs[glyph].at < uint32_t(at)) ++glyph;
        if (glyph < _glyphs.size()) _glyphs[glyph].startsWord = true;
    }
}

void TextFlow::EndLine(int begin, int end, bool isWrapped, float lineSpacing, std::vector<Line>& lines) const
{
    float width = 0, size = 0;
    int last = end;
    if (isWrapped) // blanks at a break hang beyond the line
        while (last > begin && IsSpace(_text, _glyphs[last - 1].at)) --last;
    for (int i = begin; i < last; ++i) width += _glyphs[i].advance;
    for (int i = begin; i < end; ++i) size = std::max(size, _glyphs[i].size);
    // An empty line, such as the one behind a final line end, takes the size of the last glyph.
    if (size == 0) size = _glyphs.empty() ? _fontSize : _glyphs[std::min(std::size_t(begin), _glyphs.size() - 1)].size;
    float top = lines.empty() ? 0 : lines.back().baseline - lines.back().height * descent / (ascent + descent);
    float height = size * (ascent + descent) * (lines.empty() ? 1 : lineSpacing);
    lines.push_back({begin, end, width, 0, top - height * ascent / (ascent + descent), height});
}

void TextFlow::Break(float width, float lineSpacing, std::vector<Line>& lines)
{
    lines.clear();
    _breaksWord = false;
    bool wraps = width >= 0 && _naturalWidth > width + tolerance;
    if (wraps) FindWords(_text);
    int begin = 0, word = 0;
    float length = 0;
    for (int i = 0; i < _shaped; ++i) {
        const Glyph& glyph = _glyphs[i];
        if (_text[glyph.at] == '\n') {
            EndLine(begin, i + 1, false, lineSpacing, lines);
            begin = word = i + 1;
            length = 0;
            continue;
        }
        if (glyph.startsWord) word = i;
        length += glyph.advance;
        if (!wraps || length <= width + tolerance || IsSpace(_text, glyph.at)) continue;
        if (i == begin) continue; // at least one
        // With a width of 100 and glyphs of 30, "ab cd" reaches 120 at "c". The line ends before
        // it, 60 wide without its blank, and "c" begins the next one. A word is broken only if it
        // began with the line.
        int next = word > begin ? word : i;
        _breaksWord |= word <= begin;
        EndLine(begin, next, true, lineSpacing, lines);
        begin = word = next;
        length = 0;
        for (int j = begin; j <= i; ++j) length += _glyphs[j].advance;
    }
    // Runs even for an empty text, so there is at least one line, which Place relies on.
    EndLine(begin, _shaped, false, lineSpacing, lines);
}

glm::vec2 TextFlow::Measure(float width, bool breaks, float lineSpacing)
{
    // The result goes into a list of its own, so the lines of the last Place stay.
    Break(breaks ? width : -1, lineSpacing, _measured);
    glm::vec2 size(0);
    for (const Line& line : _measured) {
        size.x = std::max(size.x, line.width);
        size.y += line.height;
    }
    return size;
}

// Keeps the lines and glyphs that fit, and an ellipsis behind them.
void TextFlow::Cut(const RichText& text, const Room& room)
{
    float height = 0;
    std::size_t fitting = 0;
    while (fitting < _lines.size() && (height += _lines[fitting].height) <= room.size.y + 1) ++fitting;
    // The first line stays even when the room is too low for it.
    fitting = std::max<std::size_t>(fitting, 1);
    bool isTooHigh = fitting < _lines.size();
    _lines.resize(std::min(fitting, _lines.size()));
    Line& last = _lines.back();
    if (!isTooHigh && last.width <= room.size.x + tolerance) return;
    _isCut = true;
    const Glyph& model = _glyphs[std::max(std::min(last.end, _shaped) - 1, 0)];
    const TextLook& look = text.spans[model.span].look;
    static std::vector<FontFace::Glyph> dots;
    dots.clear();
    const FontFace& face = Font::FaceFor(U'\u2026', look.weight, look.isItalic);
    face.Shape("\u2026", dots);
    float size = model.size, dotsWidth = dots.empty() ? 0 : dots[0].advance * size * _stretch;
    int end = last.end;
    float width = 0;
    // Counted anew, since the line's width leaves out blanks at a break. With glyphs of 10, dots
    // of 12 and a room of 100, ten glyphs shrink to eight: 80 + 12 = 92.
    for (int i = last.begin; i < end; ++i) width += _glyphs[i].advance;
    while (end > last.begin && (width + dotsWidth > room.size.x || IsSpace(_text, _glyphs[end - 1].at)))
        width -= _glyphs[--end].advance;
    if (dots.empty()) return;
    Glyph ellipsis{&face, dots[0].number, end < _shaped ? _glyphs[end].at : uint32_t(_text.size() - 1),
                   size,  dotsWidth,      {},
                   {},    model.span,     false};
    _glyphs.insert(_glyphs.begin() + end, ellipsis);
    _ellipsisAt = end;
    last.end = end + 1;
    last.width = width + dotsWidth;
}

void TextFlow::Place(const RichText& text, const Room& room)
{
    _text = text.text;
    // Break takes the first _shaped glyphs for those from Shape, so an earlier ellipsis has to go
    // first. The text must be the one that was shaped, as glyphs name its spans by number.
    if (_ellipsisAt >= 0) _glyphs.erase(_glyphs.begin() + _ellipsisAt);
    _ellipsisAt = -1;
    _isCut = false;
    Break(room.breaks ? room.size.x : -1, room.lineSpacing, _lines);
    if (room.overflow == Overflow::Ellipsis && _shaped > 0) Cut(text, room);

    // In the middle means the capitals' middle: what hangs below the last line doesn't lift the text.
    float height = 0;
    for (const Line& line : _lines) height += line.height;
    float first = _lines.front().height / (ascent + descent), last = _lines.back().height / (ascent + descent);
    // In a room 100 high, lines of 24 in all move by 0 for the top and by -76 for the bottom.
    float shift = (room.size.y - height) * (room.alignment.y - 1);
    if (room.alignment.y == 0.5f) {
        float capTop = _lines.front().baseline + first * capHeight;
        // At size 20 the capitals reach from -19 up to -4.6. A shift of -38.2 brings their middle
        // to -50, half of a room of 100.
        shift = -room.size.y * 0.5f - (capTop + _lines.back().baseline) * 0.5f;
    }
    _bounds = {glm::vec2(1e9f), glm::vec2(-1e9f)};
    for (Line& line : _lines) {
        line.left = (room.size.x - line.width) * room.alignment.x;
        line.baseline += shift;
        float x = line.left;
        for (int i = line.begin; i < line.end; ++i) {
            Glyph& glyph = _glyphs[i];
            const TextLook& look = text.spans[glyph.span].look;
            glyph.place = glyph.offset + glm::vec2(x, line.baseline + look.rise * _fontSize -
                                                          (glyph.face ? 0 : glyph.size * spriteDrop));
            x += glyph.advance;
        }
        if (line.end == line.begin) continue;
        _bounds.low = glm::min(_bounds.low, {line.left, line.baseline - last * 0.2f});
        _bounds.high = glm::max(_bounds.high, {line.left + line.width, line.baseline + first * 0.75f});
    }
    // Without glyphs the starting values would remain, with low above high.
    if (_shaped == 0) _bounds = {};
}

float TextFlow::MiddleOf(const Line& line)
{
    return line.baseline + line.height / (ascent + descent) * capHeight * 0.5f;
}

glm::vec2 TextFlow::PlaceOf(uint32_t byte) const
{
    if (_lines.empty()) return glm::vec2(0);
    int next = 0; // the glyph behind it
    while (next < _shaped && _glyphs[next].at < byte) ++next;
    // The last line that begins at or before that glyph; there is one, as the first begins at 0.
    // At a break this is the lower line, and the caret stands at its left.
    const Line& line = *std::prev(std::ranges::upper_bound(_lines, next, {}, &Line::begin));
    const bool isFirst = next == line.begin;
    return {isFirst ? line.left : _glyphs[next - 1].place.x + _glyphs[next - 1].advance, MiddleOf(line)};
}

// What stands behind the last character of a line belongs to the next one.
uint32_t TextFlow::ByteAt(glm::vec2 place) const
{
    if (_lines.empty()) return 0;
    const Line* line = &_lines.front();
    // Lines go downwards, so the last one whose upper edge is above the place wins. Above them all
    // it is the first.
    for (const Line& one : _lines)
        if (MiddleOf(one) + one.height * 0.5f > place.y) line = &one;
    const int end = line == &_lines.back() ? _shaped : line->end - 1;
    // A glyph at 40 with an advance of 10 gives its own byte below 45, and from there on the next
    // one's.
    for (int i = line->begin; i < end; ++i)
        if (place.x < _glyphs[i].place.x + _glyphs[i].advance * 0.5f) return _glyphs[i].at;
    return end < _shaped ? _glyphs[end].at : uint32_t(_text.size());
}
