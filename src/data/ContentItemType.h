#pragma once
#include <string_view>

// What kind of thing the store sells. There is no 8.
enum class ContentItemType {
    None = 0,
    MapPack = 1,
    Avatar = 2,
    Emote = 3,
    Dice = 4,
    Troop = 5,
    Frame = 6,
    IAP = 7,
    Gem = 9,
    Color = 10,
    Function = 11,
};

std::string_view GetName(ContentItemType type); // in the current language; empty for what players don't wear or send
