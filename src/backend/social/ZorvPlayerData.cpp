/*
 * Builds players from backend records, directly or from a record wrapped in a text, and resolves
 * country, rating and friendship on request rather than storing them. Friendship is looked up in
 * the current friends list, so the same player object can give another answer after that list
 * changes.
 */
#include "backend/social/ZorvPlayerData.h"
#include "backend/social/ZorvFriends.h"
#include "core/values/DateTimeHelpers.h"
#include "core/values/DictionaryUtil.h"
#include "data/DCountry.h"
#include "data/DPlayerRating.h"

ZorvPlayerData::ZorvPlayerData(const Json& reply)
    : _userID(DictionaryUtil::Get<int64_t>(reply, "userID")),
      _userRef(DictionaryUtil::Get<std::string>(reply, "userRef")),
      _displayName(DictionaryUtil::Get<std::string>(reply, "displayName")),
      _language(EnumUtil::Parse(DictionaryUtil::Get<std::string>(reply, "language"), eLanguage::en)),
      _rank(DictionaryUtil::Get<float>(reply, "rank")), _online(DictionaryUtil::Get<int>(reply, "online") == 1),
      _lastOnline(DictionaryUtil::Get<int64_t>(reply, "lastOnline")),
      _hasPremium(DictionaryUtil::Get<int>(reply, "hasPremium") == 1),
      _country(DictionaryUtil::Get<std::string>(reply, "country"))
{
    _customization.Parse(reply["custom"]);
    _vip.Parse(reply["vip"]);
    for (int platform : DictionaryUtil::GetArray<int>(reply, "platforms")) _platforms.push_back(Platform(platform));
}

ZorvPlayerData ZorvPlayerData::Unknown()
{
    ZorvPlayerData player;
    // Differs from the 0 of a default player, which a friend query would take for no number at
    // all.
    player._userID = -1;
    player._userRef = "UNKNOWN";
    player._displayName = "Unknown";
    player._customization.Parse({});
    player._country = "XX";
    return player;
}

// The text's own quotes and backslashes were escaped once more on their way into the record.
std::optional<ZorvPlayerData> ZorvPlayerData::FromText(const std::string& text)
{
    if (text.empty()) return {};
    std::optional<Json> record = Json::TryRead(text);
    if (!record || !record->IsObject()) {
        // Put between quotes, the escaped text becomes a JSON string whose value is the record:
        // {\"userID\":7} can't be read as it stands, but unescapes to {"userID":7}, which can.
        // Plain records have been read in the first attempt and skip this.
        const std::optional<Json> unescaped = Json::TryRead('"' + text + '"');
        record = Json::TryRead(unescaped ? unescaped->To<std::string>().value_or("") : "");
    }
    if (!record || !record->IsObject()) return {};
    return ZorvPlayerData(*record);
}

DateTime ZorvPlayerData::GetLastOnlineTime() const
{
    return DateTimeHelpers::UnixTimestampToUTCDateTime(double(_lastOnline));
}

const DCountry* ZorvPlayerData::Country() const
{
    return DCountry::GetCountry(_country);
}

bool ZorvPlayerData::IsFriend() const
{
    // For a player with number 0 the query names nobody, so the answer is false.
    return Zorv::Friends().IsFriend(ZorvFriends::UserQueryInfo::ByUserID(_userID));
}

ZorvLeaderboardPlayerData::ZorvLeaderboardPlayerData(const Json& reply)
    : ZorvPlayerData(reply), _points(DictionaryUtil::Get<float>(reply, "points")),
      _position(DictionaryUtil::Get<int>(reply, "posn"))
{
}

const DPlayerRating* ZorvLeaderboardPlayerData::Rating() const
{
    return DPlayerRating::GetRatingFromRank(_points);
}
