/*
 * Turns a source text, with or without tags, into glyphs and draws them on a canvas. The work has
 * two cached stages: Prepare parses and shapes the text at one font size, and Flow places the
 * glyphs in the room inside the insets, with Shrink trying smaller sizes. Both results lie in one
 * Shaped that const methods fill as well, so measuring, carets, links and Draw share them. Setters
 * that alter glyphs or line breaks go through Changed, which discards everything computed; a new
 * alignment or overflow is noticed by Flow, which compares the room.
 */
#include "engine/canvas/Label.h"
#include "engine/base/Log.h"
#include "engine/base/Utf8.h"
#include "engine/canvas/Brush.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/canvas/Style.h"
#include "engine/canvas/StyleSheet.h"
#include "engine/drawing/Sprite.h"
#include <algorithm>

// Can be computed anew from the settings at any time. A size of 0 means no glyphs yet, and
// isPlaced false means that the lines are missing or out of date.
struct Label::Shaped {
    RichText text;
    TextFlow flow;
    float size = 0;      // of the font now; 0: not shaped yet
    TextFlow::Room room; // that it was placed in
    bool isPlaced = false;
    float measuredWidth = 0;
    // Holds the answer for one width, the one in measuredWidth; x below 0 means that nothing is
    // measured.
    glm::vec2 measured{-1};

    // How it was drawn last: a text that moves or grows isn't rendered anew for each frame.
    glm::vec2 lastPlace{0};
    // A lastScale of 0 means never drawn. The scale that the glyphs were rendered for may lag
    // behind it while the text grows or shrinks.
    float lastScale = 0, rendered = 0;
};

Label::Label() : _material(&FontMaterial::Plain()), _shaped(std::make_unique<Shaped>())
{
    // Text lets the pointer through until SetText or Read finds a link tag in it.
    _takesPointer = false;
    _room.alignment = {0, 0.5f};
}

// Written by hand because of the two owning pointers: an own material is copied, so that changing
// one label leaves the other alone, a shared one stays shared, and the computed part starts empty.
// A new field must be added here, or copies lose it.
Label::Label(const Label& original)
    : Graphic(original), _source(original._source), _readsTags(original._readsTags), _fontSize(original._fontSize),
      _smallest(original._smallest), _stretch(original._stretch), _weight(original._weight),
      _isItalic(original._isItalic), _isUnderlined(original._isUnderlined), _room(original._room),
      _inset(original._inset), _material(original._material),
      _ownMaterial(original._ownMaterial ? std::make_unique<FontMaterial>(*original._ownMaterial) : nullptr),
      _shaped(std::make_unique<Shaped>())
{
}

void Label::Changed()
{
    // Prepare compares sizes, so 0 makes it shape again for the next real font size.
    _shaped->size = 0;
    _shaped->isPlaced = false;
    _shaped->measured.x = -1;
    WishChanged();
}

void Label::SetText(std::string_view text)
{
    if (text == _source) return;
    _source = text;
    if (_readsTags && _source.find("<link=") != _source.npos) _takesPointer = true;
    Changed();
}

void Label::SetReadsTags(bool reads)
{
    _readsTags = reads;
    Changed();
}

void Label::SetStyle(std::string_view name)
{
    const TextStyle* style = Style::Text(name);
    if (!style) return Log::Warning("There is no text style " + std::string(name), &Self());
    Apply(*style);
    Changed();
}

// Writes just what the style sets and keeps the rest. It reports no change itself: SetStyle does
// so afterwards, and Read uses it on the way through the settings.
void Label::Apply(const TextStyle& style)
{
    if (style.size) _fontSize = *style.size;
    if (style.weight) _weight = *style.weight;
    if (style.isItalic) _isItalic = *style.isItalic;
    if (style.isUnderlined) _isUnderlined = *style.isUnderlined;
    if (style.color) _color = *style.color;
    if (FontMaterial* material = style.material.empty() ? nullptr : FontMaterial::Find(style.material))
        _material = material;
}

void Label::SetFontSize(float size)
{
    if (size == _fontSize) return;
    _fontSize = size;
    Changed();
}

void Label::SetAlignment(glm::vec2 alignment)
{
    // Glyphs and wished size don't depend on the alignment, so nothing is discarded; Flow sees
    // that the room differs and places the lines again.
    _room.alignment = alignment;
    LookChanged();
}

void Label::SetWraps(bool wraps)
{
    _room.breaks = wraps;
    // Wrapping changes the height that the text wishes for, so this needs more than LookChanged.
    Changed();
}

void Label::SetOverflow(TextFlow::Overflow overflow)
{
    _room.overflow = overflow;
    LookChanged();
}

void Label::SetSmallestSize(float size)
{
    _smallest = size;
    // The smallest size isn't part of the room that Flow compares, so the lines must be marked as
    // out of date by hand.
    _shaped->isPlaced = false;
    LookChanged();
}

void Label::SetMaterial(FontMaterial& shared)
{
    // Material prefers the own copy, so it must go for the shared one to show. The shared one is
    // kept by address and has to outlive its use here.
    _ownMaterial.reset();
    _material = &shared;
    LookChanged();
}

const FontMaterial& Label::Material() const
{
    return _ownMaterial ? *_ownMaterial : *_material;
}

// The copy takes the shared values of this moment; later changes to the shared material no longer
// reach this label. The reference holds until SetMaterial drops the copy.
FontMaterial& Label::OwnMaterial()
{
    if (!_ownMaterial) _ownMaterial = std::make_unique<FontMaterial>(*_material);
    return *_ownMaterial;
}

const Label::Shaped& Label::Prepare(float size) const
{
    Shaped& shaped = *_shaped;
    if (shaped.size == size) return shaped;
    TextLook look;
    look.weight = _weight;
    look.isItalic = _isItalic;
    look.isUnderlined = _isUnderlined;
    // Tags are read against the set font size, while the glyphs are shaped at the size being
    // tried, which Shrink may have lowered.
    shaped.text.Read(_source, look, _fontSize, _readsTags);
    shaped.flow.Shape(shaped.text, size, _stretch);
    shaped.size = size;
    // Lines placed with the old glyphs no longer match the new ones.
    shaped.isPlaced = false;
    return shaped;
}

// Tries its font size and smaller ones until one fits.
template <class Fits> void Label::Shrink(Fits fits) const
{
    // Each step takes 5 percent off, and the last lands exactly on the smallest size: from 20 with
    // a smallest of 18.5 it tries 20, 19 and 18.5. It stops there even if that doesn't fit. As
    // fits runs at least once and shapes the text, the size tried last is the one left in the
    // cache.
    float size = _fontSize;
    while (!fits(size) && _smallest > 0 && size > _smallest) size = std::max(size * 0.95f, _smallest);
}

glm::vec2 Label::PreferredSize(float width) const
{
    Shaped& shaped = *_shaped;
    if (shaped.measured.x >= 0 && shaped.measuredWidth == width) return shaped.measured;
    const glm::vec2 around(_inset.x + _inset.z, _inset.y + _inset.w);
    // A negative width means no limit, so a width smaller than the insets must become 0: 10 with
    // insets of 8 and 8 would otherwise be -6 and measure an unwrapped text.
    const float inside = width < 0 ? -1 : std::max(width - around.x, 0.0f);
    Shrink([&](float size) {
        Prepare(size);
        shaped.measured = shaped.flow.Measure(inside, _room.breaks, _room.lineSpacing) + around;
        // The height is the answer here and no reason to shrink; a word broken in two is. If this
        // leaves another size than Flow had, Prepare has cleared isPlaced and Flow lays the text
        // out again.
        return !shaped.flow.BreaksWord();
    });
    shaped.measuredWidth = width;
    return shaped.measured;
}

const Label::Shaped& Label::Flow() const
{
    Shaped& shaped = *_shaped;
    TextFlow::Room room = _room;
    room.size = glm::max(Place().Size() - glm::vec2(_inset.x + _inset.z, _inset.y + _inset.w), 0.0f);
    // The room covers size, alignment, wrapping and overflow, so a resized label is placed anew
    // without any setter being called.
    if (shaped.isPlaced && shaped.size > 0 && shaped.room == room) return shaped;
    Shrink([&](float size) {
        Prepare(size);
        // Without a smallest size there is nothing to choose, so measuring is spared.
        if (_smallest <= 0) return true;
        glm::vec2 needed = shaped.flow.Measure(room.size.x, room.breaks, room.lineSpacing);
        // A tenth of a unit too much still fits, so that rounding alone doesn't make the text
        // smaller.
        return needed.x <= room.size.x + 0.1f && needed.y <= room.size.y + 0.1f && !shaped.flow.BreaksWord();
    });
    shaped.flow.Place(shaped.text, room);
    shaped.room = room;
    shaped.isPlaced = true;
    return shaped;
}

const std::string& Label::VisibleText() const
{
    // The text without tags is the same at each tried size, so whatever was shaped last will do,
    // and no lines need placing.
    return (_shaped->size > 0 ? *_shaped : Prepare(_fontSize)).text.text;
}

// From the upper left of its text's room to its own space.
glm::vec2 Label::TextOrigin() const
{
    // Up is positive: the top is high.y, and the lines lie below this origin at negative heights.
    Rect inside = Place().Inside();
    return {inside.low.x + _inset.x, inside.high.y - _inset.y};
}

Rect Label::DrawnBounds() const
{
    Rect bounds = Flow().flow.Bounds();
    glm::vec2 origin = TextOrigin();
    return {bounds.low + origin, bounds.high + origin};
}

int Label::VisibleCharacters() const
{
    const Shaped& shaped = Flow();
    uint32_t end = uint32_t(shaped.text.text.size());
    // In a cut text the last glyph of the last line stands for the ellipsis, so counting ends at
    // its byte. Cut at byte 5 of plain ASCII, that is 5 characters and 1 for the ellipsis, 6 in
    // all.
    if (shaped.flow.IsCut()) end = shaped.flow.Glyphs()[shaped.flow.Lines().back().end - 1].at;
    int count = shaped.flow.IsCut(); // the ellipsis
    for (uint32_t at = 0; at < end; ++count) Utf8::Next(shaped.text.text, at);
    return count;
}

bool Label::IsCut() const
{
    return Flow().flow.IsCut();
}

int Label::LineCount() const
{
    return int(Flow().flow.Lines().size());
}

std::optional<Label::Link> Label::LinkAt(glm::vec2 pixel) const
{
    const Shaped& shaped = Flow();
    glm::vec2 point = Place().FromPixel(pixel) - TextOrigin();
    for (const TextFlow::Line& line : shaped.flow.Lines()) {
        // A line reaches from a fifth of its height below the baseline to four fifths above: with
        // baseline -20 and height 30, from -26 to 4.
        if (point.y > line.baseline + line.height * 0.8f || point.y < line.baseline - line.height * 0.2f) continue;
        for (int i = line.begin; i < line.end; ++i) {
            const TextFlow::Glyph& glyph = shaped.flow.Glyphs()[i];
            int link = shaped.text.spans[glyph.span].look.link;
            if (link < 0 || point.x < glyph.place.x || point.x > glyph.place.x + glyph.advance) continue;
            // Links keeps the order of the parsed links, so the index in the look fits its result.
            return Links()[std::size_t(link)];
        }
    }
    return {};
}

std::vector<Label::Link> Label::Links() const
{
    const RichText& text = Flow().text;
    std::vector<Link> links;
    for (const RichText::Link& link : text.links)
        links.push_back({link.id, std::string(text.LinkText(link)), int(links.size())});
    return links;
}

glm::vec2 Label::CaretPlace(uint32_t byte) const
{
    return Flow().flow.PlaceOf(byte) + TextOrigin();
}

uint32_t Label::CaretAt(glm::vec2 place) const
{
    return Flow().flow.ByteAt(place - TextOrigin());
}

SizeWish Label::SizeWished(Axis axis) const
{
    if (axis == Axis::Horizontal) return {0, PreferredSize().x, 0};
    // The height depends on the width the label has now, so widths must be settled before heights
    // are asked for.
    return {0, PreferredSize(Place().Width()).y, 0};
}

glm::vec4 Label::ColorOf(const TextLook& look) const
{
    // A coloured tag replaces the colour but not the label's transparency: 0.5 in the tag and 0.5
    // in the label give 0.25. The tint applies either way.
    return look.hasColor ? glm::vec4(glm::vec3(look.color), look.color.a * _color.a) * _tint : _color * _tint;
}

const FontMaterial::Values& Label::MaterialOf(const TextLook& look) const
{
    return look.material ? look.material->Get() : Material().Get();
}

void Label::Draw(Brush& brush)
{
    const Shaped& shaped = Flow();
    if (shaped.text.text.empty()) return;
    Shaped& last = *_shaped;
    float scale = brush.PixelsPerUnit();
    glm::vec2 place = brush.ToCanvas(glm::vec2(0));
    // The first drawing counts as still, so a text that never moves is rendered for its exact
    // scale at once.
    bool isStill = last.lastScale == 0 || (place == last.lastPlace && scale == last.lastScale);
    last.lastPlace = place;
    last.lastScale = scale;
    // A moving text keeps its rendered glyphs while they are roughly right: rendered for 2, they
    // serve at a scale of 2.8 and are renewed at 3.
    if (isStill || last.rendered < scale * 0.7f || last.rendered > scale * 1.4f) last.rendered = scale;
    // One more drawing is needed after the movement ends, as only a still one brings the glyphs
    // back to the exact scale.
    if (!isStill) brush.AskAgain();
    brush.SetText(last.rendered, isStill);

    // Each copy runs through the whole text before the next, so the outline of one glyph can't
    // cover the face of its neighbour.
    for (Copy copy : {Copy::Underlay, Copy::Outline})
        if (Has(shaped, copy)) DrawCopy(brush, shaped, copy);
    DrawCopy(brush, shaped, Copy::Face);
    DrawLines(brush, shaped);
}

bool Label::Has(const Shaped& shaped, Copy copy) const
{
    // Tags can give a span its own material, so one span is enough to need the copy; DrawCopy then
    // skips the others.
    return std::any_of(shaped.text.spans.begin(), shaped.text.spans.end(), [&](const RichText::Span& span) {
        const FontMaterial::Values& material = MaterialOf(span.look);
        return copy == Copy::Underlay ? material.hasUnderlay : material.outlineWidth > 0;
    });
}

void Label::DrawCopy(Brush& brush, const Shaped& shaped, Copy copy) const
{
    constexpr float widest = 0.125f; // share of the font size that a width or spread of 1 means
    glm::vec2 origin = TextOrigin();
    Brush::GlyphLook look;
    int span = -1;
    for (const TextFlow::Line& line : shaped.flow.Lines())
        for (int i = line.begin; i < line.end; ++i) {
            const TextFlow::Glyph& glyph = shaped.flow.Glyphs()[i];
            const TextLook& written = shaped.text.spans[glyph.span].look;
            const FontMaterial::Values& material = MaterialOf(written);
            glm::vec2 place = origin + glyph.place;
            // A glyph without a face is a sprite within the text. It has no underlay or outline
            // and is drawn once, with the faces.
            if (!glyph.face) {
                if (copy == Copy::Face) DrawSprite(brush, written, place, glyph);
                continue;
            }
            if (shaped.text.text[glyph.at] == '\n') continue;
            if (copy == Copy::Underlay && !material.hasUnderlay) continue;
            if (copy == Copy::Outline && material.outlineWidth <= 0) continue;
            // The look is the same for a whole span and is worked out when the span changes; just
            // the fill differs from glyph to glyph.
            if (span != glyph.span) {
                span = glyph.span;
                glm::vec4 color = ColorOf(written);
                look = {color * material.topColor, color * material.bottomColor, 0, 0, nullptr, {}, {}};
                if (copy == Copy::Outline) {
                    look.top = look.bottom = {glm::vec3(material.outlineColor), material.outlineColor.a * color.a};
                    look.edge = material.outlineWidth * widest;
                    look.softness = 0.001f;
                } else if (copy == Copy::Underlay) {
                    look.top = look.bottom = {glm::vec3(material.underlayColor), material.underlayColor.a * color.a};
                    look.edge = material.underlaySpread * widest;
                    look.softness = std::max(material.underlaySoftness * widest * 2, 0.001f);
                }
            }
            // Offsets are shares of the glyph's size: 0.1 at size 30 moves the underlay by 3.
            if (copy == Copy::Underlay) place += material.underlayOffset * glyph.size;
            if (copy == Copy::Face && material.fill) {
                Sprite::Cut cut = material.fill->At(glm::vec2(line.width, line.height) * brush.PixelsPerUnit());
                if (!cut.isFinal) brush.AskAgain();
                glm::vec2 whole(std::max(line.width, 1.0f), line.height), uvs = cut.uvHigh - cut.uvLow;
                look.fill = cut.texture;
                look.fillAt =
                    cut.uvLow + uvs * glm::vec2(glyph.place.x - line.left, glyph.size * TextFlow::descent) / whole;
                look.fillStep = uvs * glyph.size / whole;
            }
            brush.Glyph(*glyph.face, glyph.number, place, glyph.size, look);
        }
}

void Label::DrawSprite(Brush& brush, const TextLook& written, glm::vec2 place, const TextFlow::Glyph& glyph) const
{
    Rect at{place, place + glm::vec2(glyph.advance, glyph.size * TextFlow::spriteHeight)};
    Sprite::Cut cut = written.sprite->At(at.Size() * brush.PixelsPerUnit());
    if (!cut.isFinal) brush.AskAgain();
    Brush::Shown shown;
    shown.texture = cut.texture;
    shown.uvLow = cut.uvLow;
    shown.uvHigh = cut.uvHigh;
    shown.color = ColorOf(written);
    shown.whole = at;
    brush.Picture(at, shown);
}

// Below and through the text, in one piece for each stretch of a line.
void Label::DrawLines(Brush& brush, const Shaped& shaped) const
{
    glm::vec2 origin = TextOrigin();
    for (const TextFlow::Line& line : shaped.flow.Lines())
        for (int i = line.begin; i < line.end;) {
            const TextFlow::Glyph& first = shaped.flow.Glyphs()[i];
            const TextLook& look = shaped.text.spans[first.span].look;
            int end = i;
            while (end < line.end && shaped.flow.Glyphs()[end].span == first.span) ++end;
            const TextFlow::Glyph& last = shaped.flow.Glyphs()[end - 1];
            // Moves on before the continue below, or a stretch without lines would be visited
            // forever.
            i = end;
            if (!look.isUnderlined && !look.isStruck) continue;
            glm::vec2 from = origin + first.place, to = origin + last.place + glm::vec2(last.advance, 0);
            // Follows the baseline of the line and not the height at which single glyphs were
            // placed.
            from.y = to.y = origin.y + line.baseline;
            auto draw = [&](float height) {
                brush.Line(from + glm::vec2(0, height * first.size), to + glm::vec2(0, height * first.size),
                           first.size * 0.065f, ColorOf(look));
            };
            // Heights and thickness are shares of the font size: at 30 the underline lies 3.9
            // below the baseline, the strike 7.8 above, both 1.95 thick.
            if (look.isUnderlined) draw(-0.13f);
            if (look.isStruck) draw(0.26f);
        }
}

void Label::Read(const LayoutNode& settings)
{
    std::string text;
    // The style comes first, so that what the element itself sets replaces it.
    if (settings.Read("style", text)) {
        const TextStyle* style = Style::Text(text);
        if (!style) settings.Fail("there is no text style " + text + " in the style sheet");
        Apply(*style);
    }
    Graphic::Read(settings);
    if (settings.Read("text", text)) {
        _source = text;
        if (_source.find("<link=") != _source.npos) _takesPointer = true;
    }
    settings.Read("reads-tags", _readsTags);
    settings.Read("font-size", _fontSize);
    settings.Read("weight", _weight, StyleSheet::weights);
    settings.Read("wraps", _room.breaks);
    settings.Read("overflow", _room.overflow,
                  {{"free", TextFlow::Overflow::Free}, {"ellipsis", TextFlow::Overflow::Ellipsis}});
    settings.Read("line-spacing", _room.lineSpacing);
    settings.Read("smallest-size", _smallest);
    settings.Read("inset", _inset);
    if (settings.Read("material", text)) {
        FontMaterial* material = FontMaterial::Find(text);
        if (!material) settings.Fail("there is no font material " + text);
        _material = material;
    }
    settings.ReadAlignment("align", _room.alignment);
}
