#pragma once
#include <string_view>

// A picture that is packed with the program, for Resources::Load.
class DResource {
public:
    std::string_view id, path;
};
