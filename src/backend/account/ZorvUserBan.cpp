/*
 * Derives none, suspension or ban from two fields of the reply and formats a suspension's end for
 * messages. The formatting methods read _type as it stands; only Type() lets a suspension run out,
 * so call it first.
 */
#include "backend/account/ZorvUserBan.h"
#include "core/device/NetworkTime.h"
#include "core/values/DateTimeHelpers.h"
#include "core/values/DictionaryUtil.h"
#include "data/TranslationData.h"
#include "engine/base/Culture.h"
#include <algorithm>

void ZorvUserBan::Parse(const Json& reply)
{
    Clear();
    _canPlayStrangers = DictionaryUtil::Get<bool>(reply, "canPlayStrangers");
    _timestamp = DictionaryUtil::Get<int64_t>(reply, "suspensionTimeEnds");
    if (_canPlayStrangers) return;
    // An end of 0 or less means a ban without end; from 1 on it is a suspension.
    _type = _timestamp < 1 ? BanType::Ban : BanType::Suspension;
    if (_type == BanType::Suspension)
        _suspensionTime = DateTimeHelpers::UnixTimestampToLocalDateTime(double(_timestamp));
}

void ZorvUserBan::Clear()
{
    *this = {};
    // The member's own default is false, which would forbid strangers.
    _canPlayStrangers = true;
}

ZorvUserBan::BanType ZorvUserBan::Type() const
{
    // _type is mutable so that this const getter can drop an ended suspension until the next
    // Parse.
    if (_type == BanType::Suspension && NetworkTime::LocalNow() > _suspensionTime) _type = BanType::None;
    return _type;
}

std::string ZorvUserBan::GetFormattedSuspensionDate() const
{
    return _type == BanType::Suspension ? Culture::Date(_suspensionTime, "MMMM dd, yyyy") : "";
}

std::string ZorvUserBan::GetFormattedSuspensionTime() const
{
    return _type == BanType::Suspension ? Culture::Date(_suspensionTime, "h:mma") : "";
}

std::string ZorvUserBan::GetFormattedSuspensionRemaining() const
{
    if (_type != BanType::Suspension) return "";
    const double minutes = (_suspensionTime - NetworkTime::LocalNow()).TotalSeconds() / 60;
    const bool isHours = minutes >= 60;
    const auto& texts = TranslationData::copy();
    // 150 minutes become 2 hours and 59.9 become 59 minutes; anything below one minute, even a
    // past end, shows as 1.
    return Culture::Number(std::max(1.0, std::trunc(isHours ? minutes / 60 : minutes))) +
           std::string((isHours ? texts.ui_friends_lastOnline_hour() : texts.ui_friends_lastOnline_minute())->copy());
}
