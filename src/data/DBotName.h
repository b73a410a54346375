#pragma once
#include <string_view>

// A first name or a surname for computer players.
class DBotName {
public:
    std::string_view id, name;
};
