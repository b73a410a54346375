#include "backend/inventory/ZorvStoreUnconfirmedContentItem.h"
#include "engine/base/Log.h"
#include <fmt/format.h>

namespace {
constexpr std::pair<ContentItemType, std::string_view> names[] = {
    {ContentItemType::MapPack, "mappack"}, {ContentItemType::Avatar, "avatar"}, {ContentItemType::Emote, "emote"},
    {ContentItemType::Dice, "dice"},       {ContentItemType::Troop, "troop"},   {ContentItemType::Frame, "frame"},
    {ContentItemType::Gem, "gem"},         {ContentItemType::Color, "colour"},
};

ContentItemType GetType(std::string_view kind)
{
    for (const auto& [value, text] : names)
        if (text == kind) return value;
    if (kind == "color") return ContentItemType::Color;
    Log::Error(fmt::format("[GetType] Invalid content item type: {}", kind));
    return ContentItemType::MapPack;
}
} // namespace

void ZorvStoreUnconfirmedContentItem::Initialize(const Json& reply)
{
    type = GetType(DictionaryUtil::Get<std::string>(reply, "type"));
    name = DictionaryUtil::Get<std::string>(reply, "name");
    reference = DictionaryUtil::Get<std::string>(reply, "reference");
    amount = DictionaryUtil::Get<int>(reply, "amount");
    sourceType = DictionaryUtil::Get<int>(reply, "sourceType");
    sourceID = DictionaryUtil::Get<int>(reply, "sourceID");
    sourceRef = DictionaryUtil::Get<int>(reply, "sourceRef");
    date = DictionaryUtil::Get<int64_t>(reply, "date");
}

std::string_view ZorvStoreUnconfirmedContentItem::GetTypeString() const
{
    for (const auto& [value, text] : names)
        if (value == type) return text;
    Log::Error(fmt::format("[GetTypeString] Invalid content item type: {}", int(type)));
    return "unknown";
}
