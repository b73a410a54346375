#pragma once
#include "data/DChat.h"

// A little picture, drawn with the sprite that has its id.
class DChatEmoji : public DChat {
public:
    std::string_view path;
};
