#pragma once
#include "core/values/EnumUtil.h"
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

template <> inline constexpr auto EnumNames<ContentItemType> = std::to_array<EnumName<ContentItemType>>({
    {ContentItemType::None, "None"},
    {ContentItemType::MapPack, "MapPack"},
    {ContentItemType::Avatar, "Avatar"},
    {ContentItemType::Emote, "Emote"},
    {ContentItemType::Dice, "Dice"},
    {ContentItemType::Troop, "Troop"},
    {ContentItemType::Frame, "Frame"},
    {ContentItemType::IAP, "IAP"},
    {ContentItemType::Gem, "Gem"},
    {ContentItemType::Color, "Color"},
    {ContentItemType::Function, "Function"},
});

std::string_view GetName(ContentItemType type); // in the current language; empty for what players don't wear or send
