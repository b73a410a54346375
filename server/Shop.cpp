/*
 * Works out what an account can get for gems or for nothing, shows it as JSON, and carries out the
 * purchase. What is on show isn't stored: Sections builds it from the content, the date and what
 * the account has, and Trade and Claim build it again to check what the game asks for, so showing
 * and selling must go through the same methods. A purchase finds the entry, compares the cost,
 * notes it where possession alone doesn't tell, pays, gives, and answers with the shop as it is
 * then. Two tables keep what can't be worked out again: what was bought, by name, and how many gem
 * bundles were taken. The lists of things are shared between accounts and built anew when the
 * second changes.
 */
#include "server/Shop.h"
#include "data/GameData.h"
#include "server/Services.h"
#include <algorithm>
#include <fmt/format.h>

namespace {
constexpr int unknownEntry = 4501, wrongPrice = 4510, dealOver = 4512, unknownItem = 4552, hasAlready = 4553;
// 1 January 1970 was a Thursday, so the first Monday begins four days later, at 345600.
constexpr int64_t day = 86400, week = 7 * day, firstMonday = 4 * day; // in seconds since 1970
enum Source { Scheduled = 1, ContentGroup = 4 };

// FNV-1a with a last mixing step. Draw sorts by the result, where the high bits count first, and
// the last letters hardly reach those by themselves: the upper half is folded into the lower, and
// the multiplication spreads it upwards again. It has to give the same in every run, which
// std::hash doesn't promise.
uint64_t Hash(std::string_view text)
{
    uint64_t hash = 14695981039346656037u;
    for (char letter : text) hash = (hash ^ uint8_t(letter)) * 1099511628211u;
    hash ^= hash >> 32; // texts that differ at their end alone
    return hash * 0x9E3779B97F4A7C15u;
}

Json Free()
{
    return Json::Object{{"currency", "free"}};
}

Json InGems(int64_t cost)
{
    return Json::Object{{"currency", "gem"}, {"cost", cost}};
}

Json Media(const Json& address)
{
    return Json::Object{{"type", "reference"}, {"source", address}};
}

// This text is the key in the table; another form of it would make offers that were taken look
// new.
std::string OfferName(const Json& offer) // among the purchases
{
    return fmt::format("offer {}", Whole(offer["id"]));
}
} // namespace

Shop::Shop(Services& services) : _services(services)
{
    // The primary keys hold the rules: one row for an account and a purchase, which NotePurchase
    // relies on, and one for an account and a bundle, which Trade replaces.
    _services.books.DoScript(R"(
        CREATE TABLE IF NOT EXISTS purchases (
            account INTEGER NOT NULL, what TEXT NOT NULL, PRIMARY KEY (account, what)
        ) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS gemsTaken (
            account INTEGER NOT NULL, bundle INTEGER NOT NULL, times INTEGER NOT NULL, PRIMARY KEY (account, bundle)
        ) WITHOUT ROWID;
    )");
    Operations& operations = _services.operations;
    operations.Add("ShopGetItems", [this](Request& request) { return Sections(request.account, request.time); });
    operations.Add("ShopTrade", [this](Request& request) { return Trade(request); });
    operations.Add("ShopClaim", [this](Request& request) { return Claim(request); });
    operations.Add("SessionRedeemCode", [this](Request& request) { return Redeem(request); });
}

// Whole-number division cuts off the time of day: 100000 gives 86400 to 172800. The end is the
// first second of the next day.
Shop::Time Shop::DayAt(int64_t now)
{
    const int64_t start = now / day * day;
    return {start, start + day};
}

// The first Monday is taken off before the division and put back after it, or weeks would begin on
// Thursdays. 1000000 - 345600 holds one whole week, so the week runs from 950400 to 1555200.
Shop::Time Shop::WeekAt(int64_t now)
{
    const int64_t start = (now - firstMonday) / week * week + firstMonday;
    return {start, start + week};
}

// Sorts by a hash of seed and id and keeps the first ones. A thing's hash depends on nothing else,
// so the order of the input doesn't matter, and one more thing in the content pushes out one of
// those drawn at the most. With fewer things than asked for, all of them come.
std::vector<const Catalogue::Thing*> Shop::Draw(std::vector<const Catalogue::Thing*> things, std::size_t count,
                                                const std::string& seed)
{
    std::vector<std::pair<uint64_t, const Catalogue::Thing*>> order;
    for (const Catalogue::Thing* thing : things) order.emplace_back(Hash(seed + std::string(thing->row->id)), thing);
    std::ranges::sort(order);
    things.clear();
    for (std::size_t i = 0; i < std::min(count, order.size()); ++i) things.push_back(order[i].second);
    return things;
}

// Looks the list up once a second at most, since PriceOf asks for it with one thing after another.
// A new second also empties _ofTheWeek, which was drawn from the old list. The reference therefore
// shows other contents after a later call; callers that go on calling take a copy.
const std::vector<const Catalogue::Thing*>& Shop::ThingsForSale()
{
    const int64_t now = Services::Now();
    if (now == _looked) return _forSale;
    _looked = now;
    _forSale.clear();
    _ofTheWeek.clear();
    const Json::List& kinds = _services.content["store"]["things"]["kinds"].Items();
    for (const Catalogue::Thing& thing : Catalogue::All())
        if (thing.row->canPurchase && std::ranges::find(kinds, Json(thing.kind)) != kinds.end() &&
            _services.possessions.OwnedSince(0, thing.row->id) < 0) // not what everybody has
            _forSale.push_back(&thing);
    return _forSale;
}

// Drawn once for a week's start and kept until ThingsForSale begins a new second, so the look into
// the map has to come after that call.
const std::vector<const Catalogue::Thing*>& Shop::ThingsOfTheWeek(int64_t now)
{
    const std::vector<const Catalogue::Thing*>& things = ThingsForSale(); // may empty what was drawn
    const int64_t start = WeekAt(now).start;
    auto place = _ofTheWeek.find(start);
    if (place != _ofTheWeek.end()) return place->second;
    const std::size_t count = std::size_t(Whole(_services.content["store"]["things"]["aWeek"]));
    return _ofTheWeek[start] = Draw(things, count, fmt::format("week {} ", start));
}

// The base cost, and the sale price if the thing is on sale in the week of now. Map packs are
// priced one by one in the content, other things by rarity.
Shop::Price Shop::PriceOf(const Catalogue::Thing& thing, int64_t now)
{
    const Json& store = _services.content["store"];
    const Json::List& packs = store["mapPack"].Items();
    const int64_t percent = 100 - Whole(store["salePercent"]);
    if (thing.kind == "mappack") {
        for (std::size_t i = 0; i < packs.size(); ++i) {
            if (packs[i]["reference"] != Json(thing.row->id)) continue;
            Price price{Whole(packs[i]["cost"]), {}};
            // One pack is on sale each week, in the order of the content. Week starts divided by
            // the length of a week give consecutive numbers, so with three packs week 7 picks
            // index 1, and week 8 index 2. At 30 percent off, 500 becomes 500 * 70 / 100 = 350,
            // rounded down.
            if (std::size_t(WeekAt(now).start / week) % packs.size() == i) price.sale = price.cost * percent / 100;
            return price;
        }
        return {};
    }
    const std::vector<const Catalogue::Thing*>& forSale = ThingsForSale();
    if (std::ranges::find(forSale, &thing) == forSale.end()) return {};
    constexpr const char* rarities[] = {"common", "rare", "legendary"};
    // A rarity outside the three names is priced as the nearest one.
    Price price{Whole(store["things"][rarities[std::clamp(int(thing.row->rarity), 0, 2)]]), {}};
    const std::vector<const Catalogue::Thing*>& shown = ThingsOfTheWeek(now);
    // The first onSale things of the week's draw are reduced. For a thing that isn't drawn, find
    // gives the end, whose distance is the size of the list, and that is not below the minimum of
    // the two.
    if (std::ranges::find(shown, &thing) - shown.begin() <
        std::min<int64_t>(std::ssize(shown), Whole(store["things"]["onSale"])))
        price.sale = price.cost * percent / 100;
    return price;
}

Json Shop::Written(const Price& price, int64_t now)
{
    Json written = InGems(price.cost);
    if (!price.sale) return written;
    Json sale;
    sale["cost"] = *price.sale;
    sale["time"] = Json::Object{{"start", WeekAt(now).start}, {"end", WeekAt(now).end}};
    written["sales"].Add(sale);
    return written;
}

// The id is the number by which Trade finds the thing again, and the source is what leads Trade to
// look among the things instead of the offers.
Json Shop::Entry(const Catalogue::Thing& thing, int64_t account, int64_t now)
{
    Json entry;
    entry["id"] = thing.number;
    entry["content"] = Catalogue::Describe(Json::Object{{"type", thing.kind}, {"reference", thing.row->id}});
    entry["title"] = entry["content"]["name"];
    entry["source"] = int(ContentGroup);
    entry["price"] = Written(PriceOf(thing, now), now);
    entry["purchased"] = _services.possessions.Owns(account, thing.row->id);
    return entry;
}

// Bundles that are there once for everybody.
Json Shop::Offers(int64_t account, const Json& taken)
{
    Json offers = Json::List{};
    for (const Json& written : _services.content["store"]["offer"].Items()) {
        const Json::List& things = written["contents"].Items();
        auto owns = [&](const Json& item) { return _services.possessions.Owns(account, Text(item["reference"])); };
        const bool isFree = !Whole(written["cost"]);
        // Having got the contents elsewhere counts as a purchase too. An offer without contents
        // also counts as bought, since all_of is true for an empty list.
        const bool isPurchased = HasBought(account, OfferName(written)) || std::ranges::all_of(things, owns);
        // A free offer vanishes once it was taken, except in the answer to that very request. One
        // with a price stays and is marked as purchased.
        if (isFree && isPurchased) {
            if (taken["id"] == written["id"]) offers.Add(taken);
            continue;
        }
        // The copy keeps the plain cost from the content, against which Trade compares what the
        // game sends.
        Json offer = written;
        offer["source"] = int(Scheduled);
        offer["price"] = isFree ? Free() : InGems(Whole(written["cost"]));
        for (const char* picture : {"backgroundMedia", "screenBackground"})
            if (written.Find(picture)) offer[picture] = Media(written[picture]);
        Json contents = Json::List{};
        for (const Json& item : things) contents.Add(Catalogue::Describe(item));
        offer["contents"] = contents;
        offer["content"] = contents.Items().empty() ? Json() : contents.Items().front();
        offer["purchased"] = isPurchased;
        offers.Add(offer);
    }
    return offers;
}

// The pay for playing: a bundle for every so many matches that were completed. What is due several times comes as one.
Json Shop::GemsFor(int64_t account, const Json& taken)
{
    Json all = Json::List{};
    const int64_t completed = _services.statistics.Paid(account);
    for (const Json& written : _services.content["store"]["gems"].Items()) {
        // Trade has noted the bundle as taken by now, so nothing would be due and the entry would
        // be missing from its answer.
        if (taken["id"] == written["id"]) {
            all.Add(taken);
            continue;
        }
        const Json row = _services.books.First("SELECT times FROM gemsTaken WHERE account = ? AND bundle = ?", account,
                                               written["id"]);
        // Bundles earned since the beginning, not since the last time. With one for every 5
        // matches, 17 matches earn 3; if 1 was taken, 2 are due, and an amount of 100 comes as
        // 200. The 2 matches left over count towards the next. The lower bound of 1 prevents a
        // division by zero.
        const int64_t earned = completed / std::max<int64_t>(1, Whole(written["everyMatches"]));
        const int64_t due = earned - Whole(row["times"]);
        if (due <= 0) continue;
        Json entry = written;
        // The total, which Trade writes into gemsTaken.
        entry["earned"] = earned;
        entry["source"] = int(Scheduled);
        entry["price"] = Free();
        for (const char* picture : {"thumbnail", "thumbnailLarge"})
            if (written.Find(picture)) entry[picture] = Media(written[picture]);
        entry["content"] =
            Json::Object{{"type", "gem"}, {"name", written["title"]}, {"amount", due * Whole(written["amount"])}};
        all.Add(entry);
    }
    return all;
}

Json Shop::MapPacks(int64_t account, int64_t now)
{
    Json packs = Json::List{};
    for (const Json& written : _services.content["store"]["mapPack"].Items()) {
        const Catalogue::Thing* thing = Catalogue::Find(Text(written["reference"]));
        if (!thing) continue;
        Json entry = Entry(*thing, account, now);
        // Trade gives the same present under the same condition, so a change here belongs there
        // too.
        if (entry["price"].Find("sales") && written["bonus"].IsObject()) { // with what is on sale comes a present
            Json bonus;
            bonus["id"] = 0;
            bonus["content"] = Catalogue::Describe(written["bonus"]);
            bonus["title"] = bonus["content"]["name"];
            bonus["price"] = Free();
            bonus["time"] = Json::Object{{"start", WeekAt(now).start}, {"end", WeekAt(now).end}};
            entry["bonus"].Add(bonus);
        }
        packs.Add(entry);
    }
    return packs;
}

// What an account had before this day is none of its deals.
std::vector<Shop::Deal> Shop::Deals(int64_t account, int64_t now)
{
    const Time today = DayAt(now);
    const Json& daily = _services.content["store"]["daily"];
    auto isClaimed = [&](int slot) { return HasBought(account, fmt::format("daily {} {}", today.start, slot)); };
    std::vector<Deal> deals;
    // Slot 1 is the free gems; the drawn things follow from slot 2.
    deals.push_back({1, Json::Object{{"type", "gem"}, {"amount", Whole(daily["gems"])}}, 0, isClaimed(1)});

    std::vector<const Catalogue::Thing*> things = ThingsForSale();
    // What was got today stays in the list. If it were left out, the draw would move up and the
    // other slots would change their things in the middle of the day. Bought at noon, slot 2
    // remains slot 2 and shows as claimed.
    std::erase_if(things, [&](const Catalogue::Thing* thing) {
        const int64_t since = _services.possessions.OwnedSince(account, thing->row->id);
        return since >= 0 && since < today.start;
    });
    for (const Catalogue::Thing* thing :
         Draw(things, std::size_t(Whole(daily["things"])), fmt::format("day {} ", today.start))) {
        const int slot = int(deals.size()) + 1;
        // Taken off the base cost, not off the sale price of the week: 300 with 20 percent off is
        // 240.
        const int64_t cost = PriceOf(*thing, now).cost * (100 - Whole(daily["percentOff"])) / 100;
        deals.push_back({slot, Json::Object{{"type", thing->kind}, {"reference", thing->row->id}}, cost,
                         isClaimed(slot) || _services.possessions.Owns(account, thing->row->id)});
    }
    return deals;
}

Json Shop::Sections(int64_t account, int64_t now, const Json& taken)
{
    Json shop;
    shop["offers"] = Offers(account, taken);
    shop["daily"] = Json::List{};
    for (const Deal& deal : Deals(account, now)) {
        Json entry;
        entry["id"] = deal.slot;
        entry["content"] = Catalogue::Describe(deal.item);
        entry["title"] = entry["content"]["name"];
        entry["source"] = int(Scheduled);
        entry["price"] = deal.cost ? InGems(deal.cost) : Free();
        entry["time"] = Json::Object{{"start", DayAt(now).start}, {"end", DayAt(now).end}};
        entry["claimed"] = deal.isClaimed;
        shop["daily"].Add(entry);
    }
    shop["custom"] = Json::List{};
    // Copies, because Entry and the call for the next week may empty the map that holds the lists.
    const std::vector<const Catalogue::Thing*> things = ThingsOfTheWeek(now);
    for (const Catalogue::Thing* thing : things) shop["custom"].Add(Entry(*thing, account, now));
    const std::vector<const Catalogue::Thing*> next = ThingsOfTheWeek(now + week);
    for (const Catalogue::Thing* thing : next) { // one of the next week is announced
        // A thing drawn for both weeks is no news, so the first that isn't on show yet is
        // announced.
        if (std::ranges::find(things, thing) != things.end()) continue;
        Json entry = Entry(*thing, account, now);
        entry["time"] = Json::Object{{"start", WeekAt(now).end}, {"end", 0}, {"comingSoon", true}};
        shop["custom"].Add(entry);
        break;
    }
    shop["mapPacks"] = MapPacks(account, now);
    shop["gems"] = GemsFor(account, taken);
    return shop;
}

Json Shop::Purchasable(int64_t account, int64_t now)
{
    Json all = Json::Object{};
    // A copy, since map packs are added to it here and PriceOf may fill the shared list anew.
    std::vector<const Catalogue::Thing*> things = ThingsForSale();
    for (const Json& pack : _services.content["store"]["mapPack"].Items())
        if (const Catalogue::Thing* thing = Catalogue::Find(Text(pack["reference"]))) things.push_back(thing);
    for (const Catalogue::Thing* thing : things) {
        if (thing->kind == "emote" || _services.possessions.Owns(account, thing->row->id)) continue;
        Json item;
        item["id"] = thing->number;
        item["stringID"] = thing->row->id;
        item["category"] = thing->kind == "mappack" ? "mapPacks" : "custom";
        item["startDate"] = 0;
        item["price"] = Written(PriceOf(*thing, now), now);
        all[thing->kind][thing->row->id].Add(item);
    }
    return all;
}

void Shop::AddTo(Json& data, int64_t account)
{
    const int64_t now = Services::Now();
    // Account 0 gets empty objects, so the keys are there in either case.
    data["shop"] = account ? Sections(account, now) : Json(Json::Object{});
    data["purchasable"] = account ? Purchasable(account, now) : Json(Json::Object{});
    data["maps"] = Json::Object{};
    for (const DMap* map : GameData::map()) data["maps"][map->id] = 1;
    const Json::List& free = _services.content["store"]["freeMaps"].Items(); // one after the other, a week each
    data["mapsFree"] = Json::List{};
    if (!free.empty()) data["mapsFree"].Add(free[std::size_t(WeekAt(now).start / week) % free.size()]);
}

bool Shop::HasBought(int64_t account, const std::string& what)
{
    return !_services.books.First("SELECT 1 FROM purchases WHERE account = ? AND what = ?", account, what).IsNull();
}

void Shop::NotePurchase(int64_t account, const std::string& what)
{
    // The primary key makes a second insert do nothing, and no changed row means that it was
    // bought before. Callers do this before Pay, so a repeated request is refused before it costs
    // gems.
    _services.books.Do("INSERT OR IGNORE INTO purchases VALUES (?, ?)", account, what);
    if (!_services.books.Changes()) throw Refusal{hasAlready};
}

Json Shop::Bought(int64_t account, Json taken)
{
    // Given for what was free: Sections puts this entry back in the place from which it has just
    // vanished.
    if (!taken.IsNull()) {
        taken["purchased"] = true;
        taken["price"] = Json(); // nothing free waits there any more
    }
    Json reply;
    _services.possessions.AddTo(reply, account);
    reply["shop"] = Sections(account, Services::Now(), taken);
    return reply;
}

// The price that the game names only tells what the player saw.
Json Shop::Trade(Request& request)
{
    const int64_t account = request.account, id = request.Number("scheduleID"), cost = request.Number("cost");
    if (request.Number("source") == ContentGroup) {
        const Catalogue::Thing* thing = Catalogue::Find(int(id));
        const Price price = thing ? PriceOf(*thing, request.time) : Price();
        // A cost of 0 covers both a number that no thing has and a thing that isn't for sale.
        if (!price.cost) throw Refusal{unknownEntry};
        if (_services.possessions.Owns(account, thing->row->id)) throw Refusal{hasAlready};
        // After this check cost is the server's own price, so it can be handed to Pay.
        if (cost != price.sale.value_or(price.cost)) throw Refusal{wrongPrice};
        _services.possessions.Pay(account, cost);
        _services.possessions.Give(account, Json::Object{{"type", thing->kind}, {"reference", thing->row->id}});
        if (price.sale)
            for (const Json& pack : _services.content["store"]["mapPack"].Items())
                if (pack["reference"] == Json(thing->row->id) && pack["bonus"].IsObject())
                    _services.possessions.Give(account, pack["bonus"]);
        return Bought(account);
    }
    // Offers are searched before gems, so an id found in both would lead to the offer. Free offers
    // that were taken are not in the list and end as an unknown entry.
    const Json offers = Offers(account), gems = GemsFor(account);
    for (const Json& offer : offers.Items()) {
        if (offer["id"] != Json(id)) continue;
        if (offer["purchased"] == Json(true)) throw Refusal{hasAlready};
        if (cost != Whole(offer["cost"])) throw Refusal{wrongPrice};
        NotePurchase(account, OfferName(offer));
        _services.possessions.Pay(account, cost);
        for (const Json& item : offer["contents"].Items()) _services.possessions.Give(account, item);
        return cost ? Bought(account) : Bought(account, offer);
    }
    for (const Json& entry : gems.Items()) {
        if (entry["id"] != Json(id)) continue;
        if (cost != 0) throw Refusal{wrongPrice};
        // Stores the total earned, not what was paid out now. With 3 stored and 5 earned later, 2
        // are due; matches finished since the game last looked are included.
        _services.books.Do("INSERT OR REPLACE INTO gemsTaken VALUES (?, ?, ?)", account, id, entry["earned"]);
        _services.possessions.Give(account, entry["content"]);
        return Bought(account, entry);
    }
    throw Refusal{unknownEntry};
}

Json Shop::Claim(Request& request)
{
    const int64_t account = request.account;
    // The game names the day whose deals it showed. After midnight the same slot may hold
    // something else, so a date other than the start of the request's day is refused.
    if (request.Number("date") != DayAt(request.time).start) throw Refusal{dealOver};
    for (const Deal& deal : Deals(account, request.time)) {
        if (deal.slot != request.Number("slot")) continue;
        if (deal.isClaimed) throw Refusal{hasAlready};
        if (request.Number("cost") != deal.cost) throw Refusal{wrongPrice};
        // The day is part of the name, so the same slot is free again tomorrow. Deals looks for
        // exactly this text.
        NotePurchase(account, fmt::format("daily {} {}", DayAt(request.time).start, deal.slot));
        _services.possessions.Pay(account, deal.cost);
        _services.possessions.Give(account, deal.item);
        return Bought(account);
    }
    throw Refusal{unknownEntry};
}

// Once an account. The same code again is the same call, sent twice.
Json Shop::Redeem(Request& request)
{
    std::string code = request.Words("code");
    for (char& letter : code)
        if (letter >= 'a' && letter <= 'z') letter = char(letter - 'a' + 'A');
    // Counted before the search, so wrong codes use up the 20 an hour as well. The refusal is the
    // same as for an unknown code.
    if (!_services.limits.Allow(fmt::format("redeem {}", request.account), 20, 3600)) throw Refusal{unknownItem};
    for (const Json& written : _services.content["codes"]["code"].Items()) {
        if (code.empty() || Text(written["code"]) != code) continue;
        const std::string what = "code " + code;
        // Looked up before the expiry, so a repeated call still gets its answer when the code has
        // run out in between.
        if (HasBought(request.account, what)) return _services.accounts.UserData(request);
        // A code entered in time may arrive later, but the game's clock is believed for a week
        // back at the most. If the code ended three days ago and the game names a time before
        // that, it counts; if it ended eight days ago, no time helps. An until of 0 has no end.
        const int64_t entered = std::max(request.time, Services::Now() - week); // the game says when
        if (Whole(written["until"]) && Whole(written["until"]) < entered) throw Refusal{dealOver};
        NotePurchase(request.account, what);
        for (const Json& item : written["rewards"].Items())
            _services.possessions.Reward(request.account, item, Possessions::Source::Operator, 0);
        return _services.accounts.UserData(request);
    }
    throw Refusal{unknownItem};
}
