/*
 * Parses colour text through HexToColor and answers its std::invalid_argument with opaque white.
 */
#include "core/values/ToolsColor.h"
#include <stdexcept>

glm::vec4 ToolsColor::HexToColor_24bit(std::string_view hex)
{
    try {
        return HexToColor(hex);
    } catch (const std::invalid_argument&) {
        return glm::vec4(1);
    }
}
