/*
 * Fills an empty server with 500 invented accounts and their statistics, and gives a single
 * account friends, requests and messages. Fill does nothing once there is any account, so it can
 * run at every start. Welcome draws on the accounts that are there, so it finds company only after
 * Fill or when others have joined.
 */
#include "server/Sample.h"
#include "server/Services.h"
#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <random>

namespace {
constexpr int players = 500, friends = 8, requests = 3;

// The list must not be empty, or the remainder divides by zero.
template <class Things> const auto& Any(const Things& things, std::mt19937& random)
{
    return things[random() % things.size()];
}
} // namespace

void Sample::Fill(Services& all)
{
    if (!all.books.First("SELECT 1 FROM accounts").IsNull()) return;
    // Every draw moves the sequence on, so one added in the loop changes all the players after it.
    std::mt19937 random(1); // the same ones each time
    const int64_t now = Services::Now();
    constexpr const char* countries[] = {"GB", "DE", "FR", "US", "ES", "IT", "BR", "TR", "PL", "NL", "SE", "JP", "IN"};
    // Goes by the same index as the countries: 4 is ES and es. Both lists need the same length and
    // order.
    constexpr const char* languages[] = {"en", "de", "fr", "en", "es", "it", "pt", "tr", "en", "en", "en", "en", "en"};
    std::vector<const Catalogue::Thing*> byKind[5];
    constexpr std::string_view kinds[] = {"avatar", "colour", "frame", "dice", "troop"};
    for (const Catalogue::Thing& thing : Catalogue::All())
        for (int i = 0; i < 5; ++i)
            if (thing.kind == kinds[i]) byKind[i].push_back(&thing);
    for (int i = 0; i < players; ++i) {
        Json looks;
        for (int kind = 0; kind < 5; ++kind) looks[kinds[kind]] = Any(byKind[kind], random)->row->id;
        const std::size_t country = random() % std::size(countries);
        const double rating = std::normal_distribution(1040.0, 70.0)(random);
        // From 10 to 309 matches, of which at most half are won: with 10 completed, 0 to 5.
        const int completed = int(random() % 300) + 10, won = int(random() % unsigned(completed / 2 + 1));
        // Created 90 days ago and last online within 14, so nobody was online before the account
        // began. The rating scatters around 1040 and is held at 600 or above.
        all.books.Do(
            "INSERT INTO accounts (ref, name, hasChosenName, age, country, language, rating, ratedMatches, looks, "
            "created, lastOnline) VALUES (?, ?, 1, 22, ?, ?, ?, ?, ?, ?, ?)",
            fmt::format("SAMPLE{:03}", i + 1), all.names.Free(), countries[country], languages[country],
            std::max(600.0, rating), completed / 2 + 1, looks, now - 86400 * 90,
            now - int64_t(random() % (86400 * 14)));
        Json totals, single;
        totals["gamesCompleted"] = single["gamesCompleted"] = completed;
        totals["gamesWon"] = single["gamesWon"] = won;
        totals["winStreak"] = int(random() % 5);
        totals["lossStreak"] = 0;
        single["category"] = "Multiplayer (With Strangers)";
        single["timePlayed"] = completed * 1500;
        for (int face = 1; face <= 6; ++face)
            single[fmt::format("rolled_{}", face)] = completed * 60 + int(random() % 200);
        // Has to be read before the next INSERT, as it is the id of the account just added.
        const int64_t account = all.books.LastId();
        all.books.Do("INSERT INTO statistics VALUES (?, 'Total', 0, ?), (?, 'Multiplayer (With Strangers)', 0, ?)",
                     account, totals, account, single);
    }
}

void Sample::Welcome(Services& all, int64_t account)
{
    int met = 0;
    for (const Json& row : all.books.All("SELECT id FROM accounts WHERE id <> ? ORDER BY RANDOM() LIMIT ?", account,
                                         friends + requests)) {
        // The first 8 become friends, and up to 3 more ask the account to be theirs. With fewer
        // than 11 others, the requests run short first.
        if (met++ < friends)
            all.friends.Join(account, Whole(row["id"]));
        else
            all.friends.Ask(Whole(row["id"]), account);
    }
    const int64_t now = Services::Now();
    // Two hours ago, and the next one an hour ago, so that the welcome is the older message.
    all.notices.Write(account, "server_sample_welcome", "server_sample_name", now - 7200);
    all.notices.Write(account, "server_sample_match", "server_sample_name", now - 3600);
}
