#pragma once
#include "core/values/ExtensionsColor.h"

// The colour texts of rich text and of messages between devices.
class ToolsColor : public Qel::Extensions::ExtensionsColor {
public:
    // What another device sent may be anything: opaque white when it is no colour.
    static glm::vec4 HexToColor_24bit(std::string_view hex);
};
