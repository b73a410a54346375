#pragma once
#include "engine/text/Font.h"
#include <glm/glm.hpp>
#include <string>
#include <string_view>
#include <vector>

class FontMaterial;
class Sprite;

// How a stretch of text looks.
struct TextLook {
    FontWeight weight = FontWeight::Regular;
    bool isItalic = false, isUnderlined = false, isStruck = false;
    float size = 1; // of the label's font size
    float rise = 0; // above the baseline, of the label's font size
    bool hasColor = false;
    glm::vec4 color{1};
    const FontMaterial* material = nullptr; // the label's own when none
    Sprite* sprite = nullptr;               // stands for its one character
    int link = -1;                          // place in RichText::links
    bool operator==(const TextLook&) const = default;
};

// A text without its tags, and what they said. Unclosed tags run to the end, unknown ones stay visible.
struct RichText {
    struct Span {
        uint32_t end; // byte behind it; it begins where the one before ends
        TextLook look;
    };
    struct Link {
        std::string id;
        uint32_t begin, end;
    };

    std::string text;
    std::vector<Span> spans;
    std::vector<Link> links;

    void Read(std::string_view source, const TextLook& look, float fontSize, bool readsTags = true);
    std::string_view LinkText(const Link& link) const
    {
        return std::string_view(text).substr(link.begin, link.end - link.begin);
    }
};
