/*
 * Reads one purchasable entry from the backend's data, tells whether its start has passed and
 * wraps it in a store item on request.
 */
#include "store/ZorvPurchasableItem.h"
#include "core/device/NetworkTime.h"
#include "core/values/DateTimeHelpers.h"
#include "core/values/DictionaryUtil.h"
#include "store/ZorvStore.h"

bool ZorvPurchasableItem::IsActive() const
{
    // A default date means there is no start to wait for. Otherwise the start must be past: at
    // that very moment it is not active yet.
    return _startDate == DateTime() || NetworkTime::UtcNow() > _startDate;
}

std::shared_ptr<ZorvStoreItem> ZorvPurchasableItem::GetStoreItem(const DContent& content) const
{
    // Each call makes a new item, so two calls for the same content don't return the same object.
    auto item = std::make_shared<ZorvStoreItem>();
    item->Initialize(*this, content);
    return item;
}

void ZorvPurchasableItem::Initialize(std::string_view reference, const Json& data, ContentItemType type)
{
    _reference = reference;
    _type = type;
    _id = DictionaryUtil::Get<int>(data, "id");
    _stringID = DictionaryUtil::Get<std::string>(data, "stringID");
    _category = ZorvStore::GetCategory(DictionaryUtil::Get<std::string>(data, "category"));
    _startDate = DateTimeHelpers::UnixTimestampToUTCDateTime(double(DictionaryUtil::Get<int64_t>(data, "startDate")));
    _price.Initialize(data["price"]);
}
