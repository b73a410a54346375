#pragma once
#include "engine/canvas/Graphic.h"
#include "engine/text/FontMaterial.h"
#include "engine/text/TextFlow.h"
#include <memory>
#include <optional>

// A text on a canvas. It reads tags unless told otherwise; what people wrote must go through Literal.
class Label final : public Graphic {
public:
    struct Link {
        std::string id, text; // the text as it is seen
        int index;            // among the links of the label
    };

    const std::string& Text() const { return _source; } // as it was set, with its tags
    void SetText(std::string_view text);
    const std::string& VisibleText() const; // without tags
    void SetReadsTags(bool reads);

    void SetStyle(std::string_view name); // of the style sheet: size, weight, colour, material
    float FontSize() const { return _fontSize; }
    void SetFontSize(float size);
    glm::vec2 Alignment() const { return _room.alignment; } // 0 left and bottom, 1 right and top
    void SetAlignment(glm::vec2 alignment);
    void SetWraps(bool wraps); // breaks lines at its width
    void SetOverflow(TextFlow::Overflow overflow);
    // Where the text would leave its rectangle or break within a word, it gets smaller, down to this size; 0 keeps it.
    void SetSmallestSize(float size);

    const FontMaterial& Material() const;
    void SetMaterial(FontMaterial& shared);
    FontMaterial& OwnMaterial(); // a copy for this label alone, made when first asked for

    // All of these lay the text out first if need be.
    glm::vec2 PreferredSize(float width = -1) const; // below 0: of a text that never wraps
    Rect DrawnBounds() const;                        // in its own space
    int VisibleCharacters() const;
    bool IsCut() const;
    int LineCount() const;
    std::optional<Link> LinkAt(glm::vec2 pixel) const;
    std::vector<Link> Links() const;

    // For a caret: places count bytes of the visible text.
    glm::vec2 CaretPlace(uint32_t byte) const; // its middle, in the label's own space
    uint32_t CaretAt(glm::vec2 place) const;   // in that space, too

    SizeWish SizeWished(Axis axis) const override;
    void Draw(Brush& brush) override;
    void Read(const LayoutNode& settings) override;
    Label();
    Label(const Label& original);

private:
    struct Shaped; // what is computed from the settings
    void Changed();
    void Apply(const struct TextStyle& style);
    const Shaped& Prepare(float size) const; // the text in glyphs
    const Shaped& Flow() const;              // and in lines
    template <class Fits> void Shrink(Fits fits) const;
    glm::vec2 TextOrigin() const;
    void DrawSprite(Brush& brush, const TextLook& written, glm::vec2 place, const TextFlow::Glyph& glyph) const;
    enum class Copy { Underlay, Outline, Face };
    bool Has(const Shaped& shaped, Copy copy) const;
    void DrawCopy(Brush& brush, const Shaped& shaped, Copy copy) const;
    void DrawLines(Brush& brush, const Shaped& shaped) const;
    const FontMaterial::Values& MaterialOf(const TextLook& look) const;
    glm::vec4 ColorOf(const TextLook& look) const;

    std::string _source;
    bool _readsTags = true;
    float _fontSize = 27, _smallest = 0;
    float _stretch = 1; // horizontal scale
    FontWeight _weight = FontWeight::Regular;
    bool _isItalic = false, _isUnderlined = false;
    TextFlow::Room _room;
    glm::vec4 _inset{0};                        // room between its rectangle and the text: left, top, right, bottom
    FontMaterial* _material;                    // shared ones stay
    std::unique_ptr<FontMaterial> _ownMaterial; // or this
    mutable std::unique_ptr<Shaped> _shaped;
};
