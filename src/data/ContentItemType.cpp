/*
 * Maps a kind of content to a translation key and fetches its text from TranslationData at each
 * call.
 */
#include "data/ContentItemType.h"
#include "data/TranslationData.h"

std::string_view GetName(ContentItemType type)
{
    auto name = [](std::string_view key) { return TranslationData::copy().Text(key); };
    switch (type) {
    case ContentItemType::Avatar:
        return name("content_avatar");
    case ContentItemType::Emote:
        return name("content_emote");
    case ContentItemType::Dice:
        return name("content_dice");
    case ContentItemType::Troop:
        return name("content_troop");
    case ContentItemType::Frame:
        return name("content_frame");
    case ContentItemType::Color:
        return name("content_color");
    // Covers None, MapPack, IAP, Gem and Function, and numbers that the enumeration doesn't have.
    default:
        return {};
    }
}
