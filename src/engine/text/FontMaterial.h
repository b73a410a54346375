#pragma once
#include "engine/base/Ref.h"
#include <glm/glm.hpp>
#include <memory>
#include <string>
#include <string_view>

class LayoutNode;
class Sprite;

// What surrounds and fills the glyphs of texts. The presets of the style sheet are shared by all labels that name them;
// a label can take a copy of its own. Widths and spreads go from 0 to 1, which is an eighth of the font size.
class FontMaterial : public Referable {
public:
    struct Values {
        float outlineWidth = 0;
        glm::vec4 outlineColor{0, 0, 0, 1};

        // A second copy behind the glyphs: a shadow, or a wider outline.
        bool hasUnderlay = false;
        glm::vec4 underlayColor{0, 0, 0, 0.5f};
        float underlaySpread = 0;    // how much wider than the glyphs
        float underlaySoftness = 0;  // of its edge
        glm::vec2 underlayOffset{0}; // shares of the font size

        // Multiply the text's colour.
        glm::vec4 topColor{1}, bottomColor{1};
        Sprite* fill = nullptr; // runs along the line
        bool operator==(const Values&) const = default;
    };

    static FontMaterial& Plain();
    static FontMaterial* Find(std::string_view name); // a preset; a missing one is none and a warning

    FontMaterial(std::string name, const Values& values) : _name(std::move(name)), _values(values) {}
    FontMaterial(const FontMaterial& original) : _name(original._name + " (own)"), _values(original._values) {}

    const std::string& Name() const { return _name; }
    const Values& Get() const { return _values; }
    void Set(const Values& values); // seen on all texts that use it

    void SetOutline(float width, const glm::vec4& color);
    void SetUnderlay(bool on);
    void SetUnderlayColor(const glm::vec4& color);
    void SetUnderlaySpread(float spread);

    static Values Read(const LayoutNode& settings);

private:
    std::string _name;
    Values _values;
};
