#pragma once
#include <string_view>

// A call to the backend.
class DServerApi {
public:
    std::string_view id;
};
