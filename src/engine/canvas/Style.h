#pragma once
#include "engine/canvas/ShapeStyle.h"
#include "engine/text/Font.h"
#include <glm/glm.hpp>
#include <optional>
#include <string>
#include <string_view>

// How a kind of text is written. What it leaves open stays as it was.
struct TextStyle {
    std::optional<float> size;  // canvas units
    std::optional<float> share; // or of the size around it
    std::optional<FontWeight> weight;
    std::optional<bool> isItalic, isUnderlined;
    std::optional<glm::vec4> color;
    std::string material;
    bool isLink = false; // named by a tag, it makes its text a link
};

// The style sheet, art/style.xml: colours, lengths, kinds of text and shapes that layouts and tags use by name.
class Style {
public:
    static std::optional<glm::vec4> Color(std::string_view name); // also "#RRGGBB" and the like
    static std::optional<float> Length(std::string_view name);
    static const TextStyle* Text(std::string_view name);
    static const ShapeStyle* Shape(std::string_view name);
};
