/*
 * Turns the backend's description of an item, or an entry of the game's own catalogue, into one
 * item, and finds its catalogue entry again by type and reference. One table links each type to
 * the backend's word and to the key of its translated name, so reading and writing types stay in
 * step.
 */
#include "backend/inventory/ZorvStoreContentItem.h"
#include "core/values/DictionaryUtil.h"
#include "core/values/EnumUtil.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/base/Log.h"

namespace {
struct Kind {
    ContentItemType type;
    std::string_view name, copy;
};
// A type missing here is logged as invalid in both directions: GetType falls back to a map pack,
// and the two text methods give "unknown".
constexpr Kind kinds[] = {
    {ContentItemType::MapPack, "mappack", "store_contentType_mapPack"},
    {ContentItemType::Avatar, "avatar", "store_contentType_avatar"},
    {ContentItemType::Emote, "emote", "store_contentType_emote"},
    {ContentItemType::Dice, "dice", "store_contentType_dice"},
    {ContentItemType::Troop, "troop", "store_contentType_troop"},
    {ContentItemType::Frame, "frame", "store_contentType_frame"},
    {ContentItemType::Gem, "gem", "store_contentType_gems"},
    {ContentItemType::Color, "colour", "store_contentType_color"},
};

// The member pointer chooses the column: for Gem, &Kind::name gives "gem" and &Kind::copy gives
// "store_contentType_gems".
std::string Of(ContentItemType type, std::string_view Kind::* text)
{
    for (const Kind& kind : kinds)
        if (kind.type == type) return std::string(kind.*text);
    Log::Error("[GetTypeString] Invalid content item type: " + EnumUtil::ToString(type));
    return {};
}
} // namespace

void ZorvStoreContentItem::Initialize(const Json& data)
{
    if (!data.IsObject()) return;
    _type = GetType(DictionaryUtil::Get<std::string>(data, "type"));
    _name = DictionaryUtil::Get<std::string>(data, "name");
    _minVersion = DictionaryUtil::Get<std::string>(data, "minVersion");
    _reference = DictionaryUtil::Get<std::string>(data, "reference");
    _amount = DictionaryUtil::Get<int>(data, "amount");
    _media.Initialize(data["media"]);
    // Needs the type and reference read above. Gems and colours find no entry here, so their
    // rarity stays as it was.
    if (const DContent* content = GetData()) _rarity = content->rarity;
}

void ZorvStoreContentItem::Initialize(ContentItemType type, const DContent& content)
{
    _type = type;
    _rarity = content.rarity;
    // A catalogue entry may have no name, which leaves the item's name empty.
    _name = content.name ? content.name->copy() : "";
    _reference = content.id;
}

const DContent* ZorvStoreContentItem::GetData() const
{
    switch (_type) {
    case ContentItemType::MapPack:
        return GameData::mapPack().Item(_reference);
    case ContentItemType::Avatar:
        return GameData::avatars().Item(_reference);
    case ContentItemType::Emote:
        return GameData::chatEmote().Item(_reference);
    case ContentItemType::Dice:
        return GameData::dice().Item(_reference);
    case ContentItemType::Troop:
        return GameData::troopPiece().Item(_reference);
    case ContentItemType::Frame:
        return GameData::frame().Item(_reference);
    default:
        return nullptr;
    }
}

const DContent* ZorvStoreContentItem::GetShown() const
{
    // Colours are looked up here and not in GetData, so their rarity isn't taken over when an item
    // is read from JSON.
    return _type == ContentItemType::Color ? GameData::playerColor().Item(_reference) : GetData();
}

ContentItemType ZorvStoreContentItem::GetType(std::string_view value)
{
    for (const Kind& kind : kinds)
        if (kind.name == value) return kind.type;
    // The table holds "colour", which is what GetTypeString gives back; this second spelling is
    // understood only when reading.
    if (value == "color") return ContentItemType::Color;
    Log::Error("[GetType] Invalid content item type: " + std::string(value));
    return ContentItemType::MapPack;
}

std::string ZorvStoreContentItem::GetTypeString() const
{
    const std::string name = Of(_type, &Kind::name);
    return name.empty() ? "unknown" : name;
}

std::string ZorvStoreContentItem::GetTypeDisplay() const
{
    const std::string key = Of(_type, &Kind::copy);
    return key.empty() ? "unknown" : std::string(TranslationData::copy().Text(key));
}
