/*
 * Keeps gems in the accounts table and things as rows in possessions, while what everybody has is
 * worked out from the "given" lists of the content and never stored. A reward starts as a row in
 * rewards only; ShopConfirm then moves it into what the player owns through Give. AddTo gathers
 * owned things, waiting rewards and gems into one reply, which is also the answer to a
 * confirmation.
 */
#include "server/Possessions.h"
#include "server/Catalogue.h"
#include "server/Services.h"
#include <algorithm>

namespace {
constexpr int tooFewGems = 4508;
}

Possessions::Possessions(Services& services) : _services(services)
{
    _services.books.DoScript(R"(
        CREATE TABLE IF NOT EXISTS possessions (
            account INTEGER NOT NULL, thing TEXT NOT NULL, since INTEGER NOT NULL, PRIMARY KEY (account, thing)
        ) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS rewards (
            id INTEGER PRIMARY KEY AUTOINCREMENT, account INTEGER NOT NULL, item TEXT NOT NULL, source INTEGER NOT NULL,
            reference INTEGER NOT NULL, time INTEGER NOT NULL
        );
        CREATE INDEX IF NOT EXISTS rewardsByAccount ON rewards (account);
    )");
    _services.operations.Add("ShopConfirm", [this](Request& request) { return Confirm(request); });
    _services.operations.Add("ShopGetGems", [](Request&) { return done; });
}

// The content has three lists: "things" names single ids, "all" names kinds given as a whole, and
// "unsold" names kinds of which only the things that can't be purchased are given. So a thing of
// an "unsold" kind with canPurchase set still needs a row in possessions.
bool Possessions::IsGiven(std::string_view kind, std::string_view id)
{
    const Json& given = _services.content["given"];
    auto holds = [&](std::string_view list, std::string_view value) {
        const Json::List& items = given[list].Items();
        return std::ranges::find(items, Json(value)) != items.end();
    };
    if (holds("things", id) || holds("all", kind)) return true;
    const Catalogue::Thing* thing = Catalogue::Find(id);
    return holds("unsold", kind) && thing && !thing->row->canPurchase;
}

// An id that the catalogue lacks is not owned, even if a row for it exists. What is given is
// decided before the table is asked, so it yields 0 even for a player who also has a row.
int64_t Possessions::OwnedSince(int64_t account, std::string_view id)
{
    const Catalogue::Thing* thing = Catalogue::Find(id);
    if (!thing) return -1;
    if (IsGiven(thing->kind, id)) return 0;
    Json row = _services.books.First("SELECT since FROM possessions WHERE account = ? AND thing = ?", account, id);
    return row.IsNull() ? -1 : Whole(row["since"]);
}

bool Possessions::Owns(int64_t account, std::string_view id)
{
    return OwnedSince(account, id) >= 0;
}

int64_t Possessions::Gems(int64_t account)
{
    return Whole(_services.books.First("SELECT gems FROM accounts WHERE id = ?", account)["gems"]);
}

void Possessions::Pay(int64_t account, int64_t gems)
{
    // Check and subtraction are one statement, so the balance can't drop below zero in between.
    // With 100 gems, a price of 120 matches no row and is refused, as is an unknown account; a
    // price of 0 matches and passes.
    _services.books.Do("UPDATE accounts SET gems = gems - ?1 WHERE id = ?2 AND gems >= ?1 AND ?1 >= 0", gems, account);
    if (!_services.books.Changes()) throw Refusal{tooFewGems}; // or an offer with a price below nothing
}

// Giving a thing twice keeps the first row and its date, but gems add up with each call, so a
// caller must not repeat it for the same reward.
void Possessions::Give(int64_t account, const Json& item)
{
    if (Text(item["type"]) == "gem")
        _services.books.Do("UPDATE accounts SET gems = gems + ? WHERE id = ?", Whole(item["amount"]), account);
    else
        _services.books.Do("INSERT OR IGNORE INTO possessions VALUES (?, ?, ?)", account, item["reference"],
                           Services::Now());
}

void Possessions::Reward(int64_t account, const Json& item, Source source, int64_t reference)
{
    _services.books.Do("INSERT INTO rewards (account, item, source, reference, time) VALUES (?, ?, ?, ?, ?)", account,
                       item, int(source), reference, Services::Now());
    _services.notices.Changed(account, Notices::List::Account);
}

// A reward that isn't there was confirmed before, and the answer got lost.
Json Possessions::Confirm(Request& request)
{
    // The game names a reward by the date and sourceRef that AddTo sent; type and amount or
    // reference then tell apart those that share both.
    for (const Json& row : _services.books.All("SELECT * FROM rewards WHERE account = ? AND time = ? AND reference = ?",
                                               request.account, request.Number("date"), request.Number("sourceRef"))) {
        Json item = Json::Read(Text(row["item"]));
        const bool isGem = Text(item["type"]) == "gem";
        if (Text(item["type"]) != request.Words("type")) continue;
        if (isGem ? Whole(item["amount"]) != request.Number("amount")
                  : Text(item["reference"]) != request.Words("reference"))
            continue;
        _services.books.Do("DELETE FROM rewards WHERE id = ?", row["id"]);
        Give(request.account, item);
        // One request confirms one reward, even if two alike were given at the same time.
        break;
    }
    Json reply;
    AddTo(reply, request.account);
    return reply;
}

// For account 0 "trades" stays an empty object. Otherwise the catalogue is walked, not the table,
// so each thing comes once under its kind, whether given, owned or both, and owned ids that the
// catalogue lacks are left out.
void Possessions::AddTo(Json& reply, int64_t account)
{
    Json trades = Json::Object{};
    if (account) {
        std::vector<std::string> owned;
        for (const Json& row : _services.books.All("SELECT thing FROM possessions WHERE account = ?", account))
            owned.push_back(Text(row["thing"]));
        for (const Catalogue::Thing& thing : Catalogue::All())
            if (IsGiven(thing.kind, thing.row->id) || std::ranges::find(owned, thing.row->id) != owned.end())
                trades[thing.kind].Add(thing.row->id);
    }
    reply["trades"] = trades;
    // Set before the loop, so that the key is there even when no reward waits.
    reply["tradesToConfirm"] = Json::List{};
    for (const Json& row : _services.books.All("SELECT * FROM rewards WHERE account = ? ORDER BY id", account)) {
        Json item = Catalogue::Describe(Json::Read(Text(row["item"])));
        item["sourceType"] = row["source"];
        item["sourceID"] = row["id"];
        item["sourceRef"] = row["reference"];
        item["date"] = row["time"];
        reply["tradesToConfirm"].Add(item);
    }
    reply["gems"] = Gems(account);
}
