/*
 * Keeps the lists of unlisted games and blocked users in the preferences and checks a match
 * against them. Replies of the backend replace a stored list as a whole, while AddBlockedUser
 * appends to one. IsGameBlockedOrUnlisted reads the stored lists, so a change takes effect at the
 * next check.
 */
#include "backend/matches/ZorvGame.h"
#include "backend/Zorv.h"
#include "core/ZorvErrorCode.h"
#include "core/values/DictionaryUtil.h"
#include "data/GameData.h"
#include <algorithm>

template <class List, class T> static bool Contains(const List& list, const T& value)
{
    return std::ranges::find(list, value) != list.end();
}

void ZorvGame::UpdateGamesList(DServerApi::delegateLoaded callback)
{
    GameData::serverApi().GameList()->Call(
        [this, callback](const DServerApi& item, int error) {
            // The names are stored before the callback runs, so it can already filter by the new
            // list. After a failed call the old list stays.
            if (error == SUCCESS && item.LoadedData()) ParseGamesList(*item.LoadedData());
            if (callback) callback(item, error);
        },
        Json::List());
}

void ZorvGame::ParseGamesList(const Json& reply)
{
    // Without a list in the reply the stored names stay; an empty list clears them.
    if (!reply["gamesUnlisted"].IsList()) return;
    std::vector<std::string> names;
    for (const Json& name : reply["gamesUnlisted"].Items())
        if (const std::string* text = name.As<std::string>(); text && !text->empty()) names.push_back(*text);
    CachedPrefs::Set(ZorvGamePrefs::UnlistedGamesKey, names);
}

void ZorvGame::ParseBlockedUserList(const Json& reply)
{
    if (reply.Find("doNotPlayAgainst"))
        CachedPrefs::Set(ZorvGamePrefs::BlockedUsersKey, DictionaryUtil::GetArray<int>(reply, "doNotPlayAgainst"));
}

void ZorvGame::AddBlockedUser(int32_t userID)
{
    std::vector<int> users = ZorvGamePrefs::BlockedUsers();
    if (Contains(users, userID)) return;
    users.push_back(userID);
    CachedPrefs::Set(ZorvGamePrefs::BlockedUsersKey, users);
}

bool ZorvGame::IsGameBlockedOrUnlisted(const std::string& room, int64_t hostUserID,
                                       std::span<const int> blockedUsers) const
{
    // One match is enough to hide the room: its name is unlisted, its host is blocked here, or
    // this player is among those whom the host blocks. A room without a name skips the first test.
    return (!room.empty() && Contains(ZorvGamePrefs::UnlistedGames(), room)) ||
           Contains(ZorvGamePrefs::BlockedUsers(), int32_t(hostUserID)) ||
           Contains(blockedUsers, int32_t(Zorv::UserID()));
}
