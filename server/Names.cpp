/*
 * Draws players' names from the lists in the content, holds them for a while and stores the chosen
 * one. Reserve offers a page of free names and remembers in memory who was offered which; Set
 * rebuilds the name from the numbers sent back and writes it to the account. A name is free when
 * no account bears it and no other account holds a running reservation.
 */
#include "server/Names.h"
#include "engine/base/SecureRandom.h"
#include "server/Services.h"
#include <fmt/format.h>

namespace {
constexpr int hasNameAlready = 401, noSuchName = 1618, nameTaken = 1619, tooManyTries = 105;
constexpr int namesAPage = 20, pagesAnHour = 100, highestVersion = 9999;
constexpr int64_t secondsReserved = 900;

int64_t Random(int64_t below)
{
    uint32_t number;
    SecureRandom::Fill({reinterpret_cast<uint8_t*>(&number), sizeof number});
    // Gives 0 to below - 1, and 0 for an empty range, so that the caller's 1 + Random(0) points
    // past an empty list and Written refuses it.
    return below > 0 ? number % below : 0;
}
} // namespace

Names::Names(Services& services) : _services(services)
{
    _services.operations.Add("NameReserve", [this](Request& request) { return Reserve(request); });
    _services.operations.Add("ProfileSetName", [this](Request& request) { return Set(request); });
    _services.operations.Add("NameGet", [](Request&) { return done; });
}

std::string Names::Written(const Name& name)
{
    const Json &content = _services.content["names"], &first = content["first"], &last = content["last"];
    // The numbers may come straight from a request, so they are tested before they become an
    // index. They count from 1: first 2 takes Items()[1].
    if (name.first < 1 || name.first > int64_t(first.Items().size())) return {};
    if (name.last < 1 || name.last > int64_t(last.Items().size())) return {};
    if (name.version < 0 || name.version > highestVersion) return {};
    std::string text =
        Text(first.Items()[std::size_t(name.first - 1)]) + " " + Text(last.Items()[std::size_t(name.last - 1)]);
    return name.version ? fmt::format("{} {}", text, name.version) : text;
}

bool Names::IsFree(const std::string& name, int64_t account)
{
    auto place = _reserved.find(name);
    // One's own reservation and one that has run out don't stand in the way.
    if (place != _reserved.end() && place->second.account != account && place->second.until > Services::Now())
        return false;
    return _services.books.First("SELECT 1 FROM accounts WHERE name = ?", name).IsNull();
}

Names::Name Names::Draw(int64_t account)
{
    const Json& content = _services.content["names"];
    Name name;
    do {
        // The bare name is tried first, and a number is added only when that is taken. 2 +
        // Random(9998) gives 2 to 9999. If the numbered name is taken too, both parts are drawn
        // anew.
        name.first = 1 + Random(int64_t(content["first"].Items().size()));
        name.last = 1 + Random(int64_t(content["last"].Items().size()));
        name.version = 0;
        name.text = Written(name);
        if (name.text.empty()) throw std::runtime_error("The content holds no names");
        if (IsFree(name.text, account)) break;
        name.version = 2 + Random(highestVersion - 1);
        name.text = Written(name);
    } while (!IsFree(name.text, account));
    return name;
}

std::string Names::Free()
{
    // Nothing is reserved here, so the name stays free for others until the caller stores it.
    return Draw(0).text;
}

Json Names::Reserve(Request& request)
{
    if (!_services.limits.Allow(fmt::format("names {}", request.account), pagesAnHour, 3600))
        throw Refusal{tooManyTries};
    const int64_t now = Services::Now();
    // Clears out what has expired, so the map doesn't keep old offers.
    std::erase_if(_reserved, [now](const auto& one) { return one.second.until <= now; });
    Json reply;
    reply["results"] = Json::List{};
    for (int i = 0; i < namesAPage; ++i) {
        Name name = Draw(request.account);
        // Held for 15 minutes. A name this account already holds counts as free in Draw, and
        // drawing it again renews the time.
        _reserved[name.text] = {request.account, now + secondsReserved};
        Json row;
        row["display"] = name.text;
        row["firstID"] = name.first;
        row["lastID"] = name.last;
        row["versionID"] = name.version;
        reply["results"].Add(row);
    }
    return reply;
}

Json Names::Set(Request& request)
{
    const std::string name =
        Written({request.Number("firstID"), request.Number("lastID"), request.Number("versionID"), {}});
    if (name.empty()) throw Refusal{noSuchName};
    Json account = _services.books.First("SELECT name, hasChosenName FROM accounts WHERE id = ?", request.account);
    if (Whole(account["hasChosenName"])) { // sent again, when the first answer got lost
        if (account["name"] != Json(name)) throw Refusal{hasNameAlready};
    } else {
        // The account's present name may be kept: IsFree would find it in the account's own row
        // and call it taken. A reservation isn't required, only that nobody else has the name.
        if (account["name"] != Json(name) && !IsFree(name, request.account)) throw Refusal{nameTaken};
        _services.books.Do("UPDATE accounts SET name = ?, hasChosenName = 1 WHERE id = ?", name, request.account);
    }
    return _services.accounts.UserData(request);
}
