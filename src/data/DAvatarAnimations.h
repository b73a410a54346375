#pragma once
#include <string_view>

// One movement of an avatar.
class DAvatarAnimations {
public:
    std::string_view id;
    std::string_view avatar; // the id of whose it is
    std::string_view clipName;
    float blendInTime = 0;
    bool backToIdle = false; // afterwards
};
