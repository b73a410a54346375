/*
 * Fills a catalogue entry either from the backend's data or from a purchasable item with its
 * content, and remembers on the device whether the player has seen it. The seen mark is stored
 * under a key made of category and number, so it also holds for a new entry with the same two.
 */
#include "store/catalogue/ZorvStoreItem.h"
#include "backend/Zorv.h"
#include "core/values/DictionaryUtil.h"
#include "data/DTranslation.h"
#include "store/ZorvPurchasableItem.h"
#include <fmt/format.h>

bool ZorvStoreItem::HasSeen() const
{
    return CachedPrefs::Get(SeenByPlayerStorageKey(), false);
}

void ZorvStoreItem::SetHasSeen(bool value)
{
    CachedPrefs::Set(SeenByPlayerStorageKey(), value);
}

void ZorvStoreItem::Initialize(const Json& data, StoreCategoryType category)
{
    _category = category;
    _id = DictionaryUtil::Get<int>(data, "id");
    _title = DictionaryUtil::Get<std::string>(data, "title");
    _source = DictionaryUtil::Get<StoreSourceType>(data, "source");
    _rewardID = data.Find("reward") ? DictionaryUtil::Get<int>(data, "reward") : -1;
    // Content and target group are created only from objects; otherwise Content() and Target()
    // return null.
    if (const Json& content = data["content"]; content.IsObject()) _content.emplace().Initialize(content);
    _price.Initialize(data["price"]);
    _time.Initialize(data["time"]);
    if (const Json& target = data["targetGroup"]; target.IsObject()) _target.emplace().Initialize(target);
    _isPurchased = DictionaryUtil::Get<bool>(data, "purchased");
}

// Sets the same fields as the other form, and clears the reward, target and purchase that such an
// item doesn't have.
void ZorvStoreItem::Initialize(const ZorvPurchasableItem& purchasableItem, const DContent& content)
{
    _category = purchasableItem.Category();
    _id = purchasableItem.ID();
    _title = content.name ? content.name->copy() : "";
    _source = StoreSourceType::ContentGroup;
    _content.emplace().Initialize(purchasableItem.Type(), content);
    _rewardID = -1;
    _price = purchasableItem.Price();
    _time.Initialize(purchasableItem.StartDate());
    _target.reset();
    _isPurchased = false;
}

int ZorvStoreItem::GetGemContentAmount() const
{
    return _content && _content->Type() == ContentItemType::Gem ? _content->Amount() : 0;
}

// Who used the device first, or signed out last, has the short keys; all others have keys of their own.
std::string ZorvStoreItem::SeenByPlayerStorageKey() const
{
    const int64_t last = CachedPrefs::Get("Logout_UserID", int64_t(0));
    const std::string entry = fmt::format("{}_{}", EnumUtil::ToString(_category), _id);
    // If user 7 signed out last and user 9 plays, gem item 3 has the key "Store_9_Gem_3". For user
    // 7, or when no sign-out is stored, it is "Store_Gem_3".
    return last != 0 && last != Zorv::UserID() ? fmt::format("Store_{}_{}", Zorv::UserID(), entry) : "Store_" + entry;
}
