/*
 * Keeps the state of one room: its members and host, its properties and the calls kept for later.
 * Change and Merge take in what a message asks for and return only what really became different.
 * Enter, Leave and SetHost keep the members and the host in step, and Write and Read turn the
 * lasting part into a text and back. Two marks run through all this: isChanged is set when the
 * saved text is out of date, and _listing is emptied when what the lobby sees may have changed.
 */
#include "server/Room.h"
#include <algorithm>

namespace {
constexpr double longestEmptyTime = 300;

bool IsFlat(const Json& value)
{
    return !value.IsList() && !value.IsObject();
}

template <class T> bool Take(const Json& message, std::string_view key, T& value, Json& changes)
{
    // Json is asked for whole numbers as int64_t, so an int is read as that and narrowed. Without
    // a fitting value the field stays as it was.
    const auto* given = message[key].As<std::conditional_t<std::is_same_v<T, int>, int64_t, T>>();
    if (!given || T(*given) == value) return false;
    value = T(*given);
    changes[key] = value;
    return true;
}
} // namespace

Json Room::Merge(Json& properties, const Json& changes)
{
    if (changes.Members().size() > mostProperties) return {}; // each is looked up
    // Works on a copy, so that a merge refused at the end leaves the properties untouched.
    Json::Object merged = properties.Members(), taken;
    for (const Json::Member& change : changes.Members()) {
        auto place = std::ranges::find(merged, change.first, &Json::Member::first);
        const bool isThere = place != merged.end();
        // Passes over lists, objects and whatever changes nothing. With {a: 1, b: 2} and the
        // changes {a: 1, b: null, c: null, d: [3]}, only b is taken away, and the result is {b:
        // null}.
        if (!IsFlat(change.second) || (isThere ? place->second == change.second : change.second.IsNull())) continue;
        if (!isThere)
            merged.push_back(change);
        else if (change.second.IsNull())
            merged.erase(place);
        else
            place->second = change.second;
        taken.push_back(change);
    }
    Json next(std::move(merged));
    // All or nothing: one change too many refuses the others with it. The limits hold for the
    // merged result, 200 properties and 16 KiB as text, not for the changes alone.
    if (taken.empty() || next.Members().size() > mostProperties || next.Write().size() > mostPropertyBytes) return {};
    properties = std::move(next);
    return taken;
}

Json Room::Change(const Json& message)
{
    Json changes;
    Take(message, "open", isOpen, changes);
    Take(message, "visible", isVisible, changes);
    int places = maxPlayers;
    // Clamped before it is narrowed to int: 0 becomes 1, and 9 becomes 6. Members who are in
    // already stay, even when there are more of them than the new limit.
    if (const int64_t* given = message["maxPlayers"].As<int64_t>())
        places = int(std::clamp<int64_t>(*given, 1, mostMembers));
    if (places != maxPlayers) changes["maxPlayers"] = maxPlayers = places;
    Json merged = Merge(properties, message["properties"]);
    if (!merged.IsNull()) changes["properties"] = std::move(merged);
    // Only ever adds to the mark, or a message without changes would hide an earlier one that
    // isn't saved yet.
    isChanged |= !changes.IsNull();
    _listing.clear();
    return changes;
}

// The reference points into the vector of members, so it holds only until somebody enters or
// leaves.
Room::Member& Room::Enter(int line, const RelayHost::Player& player, const Json& own, double now)
{
    Member member{++lastNumber, line, player, Json::Object(), now};
    Merge(member.properties, own);
    // Set after the merge, so that they replace any userId or deviceId the member has sent itself.
    member.properties["userId"] = player.userId;
    member.properties["deviceId"] = player.deviceId;
    accounts.insert(player.userId);
    members.push_back(std::move(member));
    if (members.size() == 1) SetHost(members.back());
    emptySince.reset();
    isChanged = true;
    _listing.clear();
    return members.back();
}

void Room::Leave(int number)
{
    auto place = std::ranges::find(members, number, &Member::number);
    if (place == members.end()) return;
    place = members.erase(place);
    _listing.clear();
    // After erase, place is the next member. Of 3, 5 and 8, host 5 hands over to 8, and host 8 to
    // 3, as the end wraps round to the first. The last one to leave stays noted in host and
    // hostAccount.
    if (number == host && !members.empty()) SetHost(*(place == members.end() ? members.begin() : place));
}

void Room::SetHost(const Member& member)
{
    host = member.number;
    hostAccount = member.player.userId;
    isChanged = true;
}

Room::Member* Room::Find(int number)
{
    auto place = std::ranges::find(members, number, &Member::number);
    return place == members.end() ? nullptr : &*place;
}

void Room::Keep(int64_t account, std::string call)
{
    calls.push_back({account, std::move(call)});
    isChanged = true;
    // A short call takes as much room as one of a thousand.
    auto size = [](const Kept& one) { return std::max(one.call.size(), mostCallBytes / mostCalls); };
    std::map<int64_t, std::size_t> taken;
    std::size_t all = 0;
    for (const Kept& one : calls) taken[one.account] += size(one), all += size(one);
    while (all > mostCallBytes) {
        auto most = std::ranges::max_element(taken, {}, [](const auto& one) { return one.second; });
        // New calls go to the back, so the first one found is the account's oldest. There is one,
        // since the largest share is above 0 while the sum is over the limit.
        auto oldest = std::ranges::find(calls, most->first, &Kept::account);
        // Has to come before erase, which makes oldest invalid.
        most->second -= size(*oldest), all -= size(*oldest);
        calls.erase(oldest);
    }
}

const std::string& Room::Listing()
{
    if (!_listing.empty()) return _listing;
    Json seen = Json::Object(), listing;
    std::size_t left = mostListedBytes;
    for (const std::string& key : listed) {
        const Json* value = properties.Find(key);
        const std::size_t size = value ? key.size() + value->Write().size() : 0;
        // A property that doesn't fit is left out, but later ones are still tried: with 96 bytes
        // left, one of 200 is skipped and one of 50 goes in.
        if (!value || size > left) continue;
        seen[key] = *value;
        left -= size;
    }
    listing["name"] = name;
    listing["open"] = isOpen;
    listing["players"] = members.size();
    listing["maxPlayers"] = maxPlayers;
    listing["properties"] = std::move(seen);
    return _listing = listing.Write();
}

Json Room::Describe(const Member& member)
{
    Json description;
    description["number"] = member.number;
    description["device"] = member.player.deviceId;
    description["properties"] = member.properties;
    return description;
}

// Members and events aren't part of the text, nor is the name, which Read gets separately.
std::string Room::Write() const
{
    Json text;
    text["lobby"] = lobby;
    text["open"] = isOpen;
    text["visible"] = isVisible;
    text["maxPlayers"] = maxPlayers;
    text["emptyTime"] = emptyTime;
    text["properties"] = properties;
    text["listed"] = Json::List(listed.begin(), listed.end());
    text["lastNumber"] = lastNumber;
    text["hostAccount"] = hostAccount;
    text["accounts"] = Json::List(accounts.begin(), accounts.end());
    text["calls"] = Json::List();
    for (const Kept& one : calls) text["calls"].Add(Json::List{one.account, one.call});
    return text.Write();
}

std::optional<Room> Room::Read(std::string_view name, std::string_view text)
{
    const std::optional<Json> json = Json::TryRead(text);
    const std::string* lobby = json ? (*json)["lobby"].As<std::string>() : nullptr;
    if (!lobby) return {};
    Room room{std::string(name), *lobby};
    // The stored text has the keys of a message, so it goes through the same limits as one.
    room.Change(*json);
    room.emptyTime = (*json)["emptyTime"].To<double>().value_or(longestEmptyTime);
    room.lastNumber = (*json)["lastNumber"].To<int>().value_or(0);
    for (const Json& key : (*json)["listed"].Items()) room.listed.push_back(key.To<std::string>().value_or(""));
    room.hostAccount = (*json)["hostAccount"].To<int64_t>().value_or(0);
    for (const Json& account : (*json)["accounts"].Items()) room.accounts.insert(account.To<int64_t>().value_or(0));
    for (const Json& one : (*json)["calls"].Items())
        if (const Json::List& kept = one.Items(); kept.size() == 2)
            room.Keep(kept[0].To<int64_t>().value_or(0), kept[1].To<std::string>().value_or(""));
    // Change and Keep have set the mark, though the room is just as it was stored.
    room.isChanged = false;
    return room;
}
