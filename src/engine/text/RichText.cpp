/*
 * Turns a source with tags into plain text, spans of one look each, and links. Read copies the
 * text and hands what stands in angle brackets to Reader::Take, which splits it with ReadTag,
 * applies it to a copy of the current look and puts it on the stack of open tags. A change of look
 * first ends the span before it, so spans follow each other without gaps. Closing a tag works the
 * look out again from the label's own and the tags still open.
 */
#include "engine/text/RichText.h"
#include "engine/base/NumberText.h"
#include "engine/canvas/Style.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Library.h"
#include "engine/text/FontMaterial.h"
#include <algorithm>
#include <optional>

namespace {
enum class Tag { Bold, Italic, Underlined, Struck, Color, Size, Rise, Material, Style, Link };

// Both are views into the source and last only as long as it does.
struct Attribute {
    std::string_view name, value;
};

// What stands between "<" and ">": a name that may have a value, then more attributes.
struct Written {
    bool isClosing = false;
    std::vector<Attribute> parts;
};

std::optional<Written> ReadTag(std::string_view inside)
{
    Written tag;
    if (inside.starts_with('/')) {
        tag.isClosing = true;
        inside.remove_prefix(1);
    }
    while (!inside.empty()) {
        std::size_t end = std::min(inside.find_first_of("= "), inside.size());
        // There is no name here, as when a blank or "=" comes first, so the whole stays visible as
        // text.
        if (end == 0) return {};
        Attribute part{inside.substr(0, end), {}};
        inside.remove_prefix(end);
        if (inside.starts_with('=')) {
            inside.remove_prefix(1);
            bool isQuoted = inside.starts_with('"');
            if (isQuoted) inside.remove_prefix(1);
            std::size_t close = inside.find(isQuoted ? '"' : ' ');
            // A quote without its end makes this no tag. That also happens when a closing bracket
            // stands within the quotes, as Read cuts at the first one.
            if (isQuoted && close == inside.npos) return {};
            close = std::min(close, inside.size());
            part.value = inside.substr(0, close);
            inside.remove_prefix(std::min(close + isQuoted, inside.size()));
        }
        tag.parts.push_back(part);
        while (inside.starts_with(' ')) inside.remove_prefix(1);
    }
    if (tag.parts.empty() || (tag.isClosing && tag.parts.size() > 1)) return {};
    return tag;
}

std::optional<Tag> KindOf(std::string_view name)
{
    static constexpr std::pair<std::string_view, Tag> names[] = {
        {"b", Tag::Bold},      {"i", Tag::Italic},  {"u", Tag::Underlined}, {"s", Tag::Struck},
        {"color", Tag::Color}, {"size", Tag::Size}, {"voffset", Tag::Rise}, {"material", Tag::Material},
        {"style", Tag::Style}, {"link", Tag::Link},
    };
    for (const auto& [known, tag] : names)
        if (known == name) return tag;
    return {};
}

// "65%", "-0.55em" or canvas units: as a share of the font size.
std::optional<float> ShareOf(std::string_view text, float fontSize)
{
    // At a font size of 36, "18" gives 0.5, "65%" gives 0.65 and "-0.55em" gives -0.55. The font
    // size must not be 0, which Read sees to.
    float unit = 1 / fontSize;
    if (text.ends_with('%')) {
        unit = 0.01f;
        text.remove_suffix(1);
    } else if (text.ends_with("em")) {
        unit = 1;
        text.remove_suffix(2);
    }
    std::optional<float> number = NumberText::ReadFloat(text);
    return number ? std::optional(*number * unit) : std::nullopt;
}

bool Apply(const TextStyle& style, TextLook& look, float fontSize)
{
    if (style.size) look.size = *style.size / fontSize;
    // A share multiplies the size that holds so far, while a size replaces it: a share of 0.5
    // within a size tag of 50% gives 0.25.
    if (style.share) look.size *= *style.share;
    if (style.weight) look.weight = *style.weight;
    if (style.isItalic) look.isItalic = *style.isItalic;
    if (style.isUnderlined) look.isUnderlined = *style.isUnderlined;
    if (style.color) {
        look.color = *style.color;
        look.hasColor = true;
    }
    if (!style.material.empty()) look.material = FontMaterial::Find(style.material);
    return true;
}

// Whether the tag makes sense with this value; only then it isn't seen.
bool Apply(Tag tag, std::string_view value, TextLook& look, float fontSize)
{
    switch (tag) {
    case Tag::Bold:
        // Text that is already heavier stays so. The look may change even when the result is
        // false, since Take then drops its copy.
        look.weight = std::max(look.weight, FontWeight::Bold);
        return value.empty();
    case Tag::Italic:
        look.isItalic = true;
        return value.empty();
    case Tag::Underlined:
        look.isUnderlined = true;
        return value.empty();
    case Tag::Struck:
        look.isStruck = true;
        return value.empty();
    case Tag::Color: {
        std::optional<glm::vec4> color = Style::Color(value);
        look.hasColor = true;
        if (color) look.color = *color;
        return color.has_value();
    }
    case Tag::Size: {
        std::optional<float> size = ShareOf(value, fontSize);
        if (size && *size > 0) look.size = *size;
        return size && *size > 0;
    }
    case Tag::Rise: {
        std::optional<float> rise = ShareOf(value, fontSize);
        if (rise) look.rise = *rise;
        return rise.has_value();
    }
    case Tag::Material:
        // An unknown material leaves the look as it is, yet the tag is still hidden.
        if (FontMaterial* material = FontMaterial::Find(value)) look.material = material;
        return !value.empty();
    case Tag::Style: {
        const TextStyle* style = Style::Text(value);
        return style && Apply(*style, look, fontSize);
    }
    case Tag::Link:
        return !value.empty();
    }
    return false;
}

class Reader {
public:
    Reader(RichText& text, const TextLook& look, float fontSize)
        : _text(text), _plain(look), _look(look), _fontSize(fontSize)
    {
    }

    // Whether this was a tag.
    bool Take(std::string_view inside)
    {
        std::optional<Written> tag = ReadTag(inside);
        if (!tag) return false;
        const Attribute& main = tag->parts[0];
        if (main.name == "sprite" && !tag->isClosing) return PlaceSprite(tag->parts);
        std::optional<Tag> kind = KindOf(main.name);
        if (!kind || tag->parts.size() > 1) return false;
        // A known closing tag vanishes even when nothing is open that it could close.
        if (tag->isClosing) return Close(*kind), true;
        TextLook look = _look;
        if (!Apply(*kind, main.value, look, _fontSize)) return false;
        // Has to come before _look changes, because the text so far belongs to the old look.
        EndSpan();
        Open open{*kind, std::string(main.value)};
        if (*kind == Tag::Link || (*kind == Tag::Style && Style::Text(main.value)->isLink)) {
            // Taken before the push, the size is the index of the new link. The link's end is
            // provisional until Close or End sets it.
            look.link = open.link = int(_text.links.size());
            _text.links.push_back({open.value, At(), At()});
        }
        _open.push_back(open);
        _look = look;
        return true;
    }

    void End()
    {
        EndSpan();
        for (const Open& open : _open)
            if (open.link >= 0) _text.links[open.link].end = At();
    }

private:
    struct Open {
        Tag tag;
        std::string value;
        int link = -1; // that it began
    };
    uint32_t At() const { return uint32_t(_text.text.size()); }

    void EndSpan()
    {
        // A span begins where the last one ended. Without new text none is added, so tags that
        // enclose nothing leave no empty span.
        uint32_t begun = _text.spans.empty() ? 0 : _text.spans.back().end;
        if (At() > begun) _text.spans.push_back({At(), _look});
    }

    // The others stay open, whatever their order.
    void Close(Tag tag)
    {
        auto last = std::find_if(_open.rbegin(), _open.rend(), [&](const Open& open) { return open.tag == tag; });
        if (last == _open.rend()) return;
        EndSpan();
        if (last->link >= 0) _text.links[last->link].end = At();
        // The step by one makes base() point at the found element itself. Its link had to be ended
        // before, as the entry is gone after this.
        _open.erase(std::next(last).base());
        // Several tags may have set the same field, so the look is rebuilt instead of undone. With
        // "b" opened before "i", closing "b" leaves italics and the label's own weight. Apply sets
        // no link, so that index comes from the stack.
        _look = _plain;
        for (const Open& open : _open) {
            Apply(open.tag, open.value, _look, _fontSize);
            if (open.link >= 0) _look.link = open.link;
        }
    }

    bool PlaceSprite(const std::vector<Attribute>& parts)
    {
        TextLook look = _look;
        std::string_view name = parts[0].value;
        // The colour of the text around it doesn't carry over: the sprite gets white unless its
        // tag has a readable colour.
        look.color = glm::vec4(1);
        look.hasColor = true;
        for (std::size_t i = 1; i < parts.size(); ++i) {
            if (parts[i].name == "name")
                name = parts[i].value;
            else if (parts[i].name != "color")
                return false;
            else if (std::optional<glm::vec4> color = Style::Color(parts[i].value))
                look.color = *color;
        }
        if (name.empty()) return false;
        look.sprite = Library::Get<Sprite>(name);
        // A name that no sprite has still counts as a tag: it vanishes and adds nothing to the
        // text.
        if (!look.sprite) return true;
        EndSpan();
        // One character of three bytes with a span of its own, for which TextFlow makes a single
        // glyph. _look is untouched, so the text behind goes on as before.
        _text.text += "\ufffc";
        _text.spans.push_back({At(), look});
        return true;
    }

    RichText& _text;
    const TextLook _plain;
    TextLook _look;
    float _fontSize;
    std::vector<Open> _open;
};
} // namespace

void RichText::Read(std::string_view source, const TextLook& look, float fontSize, bool readsTags)
{
    // The source must not be a view of this text, which is cleared before anything is read.
    text.clear();
    spans.clear();
    links.clear();
    Reader reader(*this, look, std::max(fontSize, 0.01f));
    while (!source.empty()) {
        std::size_t open = readsTags ? source.find('<') : source.npos;
        text += source.substr(0, open);
        if (open == source.npos) break;
        source.remove_prefix(open);
        std::size_t close = source.find('>');
        if (close != source.npos && reader.Take(source.substr(1, close - 1))) {
            source.remove_prefix(close + 1);
        } else {
            text += '<';
            // Only the bracket is copied and the search goes on right behind it, so a real tag
            // further on is still found.
            source.remove_prefix(1);
        }
    }
    reader.End();
}
