#pragma once
#include <functional>
#include <glm/glm.hpp>
#include <map>
#include <string>
#include <string_view>
#include <vector>

// Reads the text of SVG drawings as drawing programs write them; no general reader.
class SvgTools {
public:
    using Variables = std::map<std::string, std::string, std::less<>>;

    static std::string RemoveUnwatnedTags(std::string svg); // styles, groups, fonts and comments
    static std::string RemoveAll(std::string svg, std::string_view keyA, std::string_view keyB);
    static std::string RemoveAll(std::string svg, std::string_view key);
    static std::vector<std::string> GetElements(std::string_view svg, std::string_view keyA, std::string_view keyB);
    // Around each occurrence of the first key: from the last keyA before it to the first keyB after it.
    static std::vector<std::string> GetElements(std::string_view svg, std::string_view keyVolume, std::string_view keyA,
                                                std::string_view keyB);
    static int GetCount(std::string_view svg, std::string_view key);
    static float GetOpacity(const Variables& variables, std::string_view key);
    static Variables GetVariables(std::string_view svg); // the element's attributes
    static std::vector<float> GetTransformMatrix(std::string_view svg);
    static glm::vec4 GetTransformRect(std::string_view svg); // x, y, width and the height below zero
};
