#pragma once
#include <string_view>

// Where the stores show the game.
class DLink {
public:
    std::string_view id;
    std::string_view androidLink, amazonLink, iosLink, tvosLink, steamLink;

    std::string_view PlatformLink() const; // empty where no store sells this build
};
