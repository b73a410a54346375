/*
 * Reads an item together with where it came from and when, keeping the date as Unix seconds.
 */
#include "backend/inventory/ZorvStoreUnconfirmedContentItem.h"
#include "core/values/DateTimeHelpers.h"
#include "core/values/DictionaryUtil.h"

DateTime ZorvStoreUnconfirmedContentItem::Date() const
{
    return DateTimeHelpers::UnixTimestampToUTCDateTime(double(_date));
}

void ZorvStoreUnconfirmedContentItem::Initialize(const Json& data)
{
    if (!data.IsObject()) return;
    // The base must be named: a bare Initialize(data) would call this method again without end.
    ZorvStoreContentItem::Initialize(data);
    _sourceType = DictionaryUtil::Get<ContentSourceItemType>(data, "sourceType");
    _sourceID = DictionaryUtil::Get<int>(data, "sourceID");
    _sourceRef = DictionaryUtil::Get<int>(data, "sourceRef");
    _date = DictionaryUtil::Get<int64_t>(data, "date");
}
