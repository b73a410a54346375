/*
 * Keeps a period of sale and compares it with the network's clock at each call. The sent seconds
 * are kept beside the dates made from them, because an end of 0 has a meaning that the date alone
 * doesn't show.
 */
#include "store/catalogue/ZorvStoreTime.h"
#include "core/device/NetworkTime.h"
#include "core/values/DateTimeHelpers.h"
#include "core/values/DictionaryUtil.h"

TimeSpan ZorvStoreTime::Remaining() const
{
    return _end - NetworkTime::UtcNow();
}

TimeSpan ZorvStoreTime::RemainingToStart() const
{
    return _start - NetworkTime::UtcNow();
}

bool ZorvStoreTime::IsActive() const
{
    // One reading serves both comparisons.
    const DateTime now = NetworkTime::UtcNow();
    // IsIndefinite is asked first: an end sent as 0 becomes the start of 1970, which would look
    // long over.
    return now > _start && (IsIndefinite() || now < _end);
}

bool ZorvStoreTime::IsComingSoon() const
{
    return NetworkTime::UtcNow() < _start;
}

void ZorvStoreTime::Initialize(const Json& data)
{
    if (!data.IsObject()) return;
    _startTicks = DictionaryUtil::Get<int64_t>(data, "start");
    _endTicks = DictionaryUtil::Get<int64_t>(data, "end");
    _announceComingSoon = DictionaryUtil::Get<bool>(data, "comingSoon");
    _start = DateTimeHelpers::UnixTimestampToUTCDateTime(double(_startTicks));
    _end = DateTimeHelpers::UnixTimestampToUTCDateTime(double(_endTicks));
}

void ZorvStoreTime::Initialize(DateTime startDate)
{
    *this = {};
    _start = startDate;
    _startTicks = startDate.Ticks();
}
