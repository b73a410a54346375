#pragma once
#include <glm/glm.hpp>
#include <string>
#include <string_view>

// Colours from and to texts such as "#FF8000", lighter and darker ones, and edits of the strongest and weakest channel.
class ColorUtil {
public:
    static glm::vec4 FromHexString(std::string_view text); // transparent black when it is no colour
    static glm::vec4 FromHexString(std::string_view text, float alpha);
    static std::string GetHexString(const glm::vec4& color); // rounded; without alpha

    static glm::vec4 SetAlpha(const glm::vec4& color, float alpha);
    static glm::vec4 Lighten(const glm::vec4& color, float amount); // toward opaque white
    static glm::vec4 Darken(const glm::vec4& color, float amount);  // toward opaque black
    static glm::vec4 Readable(const glm::vec4& color);        // on dark panels: no darker than writing there may be
    static glm::vec4 ReadableOnPaper(const glm::vec4& color); // no lighter than that

    // Of red, green and blue. Of equal channels the first one is set.
    static float GetMinComponent(const glm::vec4& color);
    static float GetMiddleComponent(const glm::vec4& color);
    static float GetMaxComponent(const glm::vec4& color);
    static glm::vec4 SetMinComponent(const glm::vec4& color, float value);
    static glm::vec4 SetMiddleComponent(const glm::vec4& color, float value);
    static glm::vec4 SetMaxComponent(const glm::vec4& color, float value);
};
