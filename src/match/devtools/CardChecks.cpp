/*
 * Writes checks of the running match to the log: repeated or missing lands in the card pool,
 * repeated names on the board, and the bonuses of progressive sets. Cards are first reduced to
 * their lands by CountriesOf, and RepeatedNames then finds the repeats for both the deck and the
 * board. Nothing here changes the match.
 */
#include "match/devtools/CardChecks.h"
#include "core/settings/Config.h"
#include "engine/base/Log.h"
#include "match/GameManager.h"
#include "match/board/Map.h"
#include "match/board/MapManager.h"
#include "match/turns/GameControl.h"
#include "match/turns/GameControlCards.h"
#include <algorithm>
#include <fmt/format.h>
#include <set>

namespace {
// The first land of a name is only remembered and each later one is reported, so three of the same
// name give that name twice. The order is that of the input.
std::vector<std::string> RepeatedNames(std::span<Territory* const> countries)
{
    std::set<std::string> seen;
    std::vector<std::string> repeated;
    for (const Territory* country : countries)
        if (!seen.insert(country->TerritoryInfo()->name).second) repeated.push_back(country->TerritoryInfo()->name);
    return repeated;
}

// Drops cards without land, so the callers may follow every pointer they get.
std::vector<Territory*> CountriesOf(std::span<const Card> cards)
{
    std::vector<Territory*> countries;
    for (const Card& card : cards)
        if (card.territory) countries.push_back(card.territory);
    return countries;
}

std::string_view Answer(bool value)
{
    return value ? "True" : "False";
}
} // namespace

// Needs a running game, as the pool belongs to it. The summary is always logged; the two switches
// add the full list, where a card without land gets a placeholder, and the repeated names.
void UnitTestCardsOnMap::GetCards(bool printAllCards, bool printDuplicates)
{
    if (!GameManager::game())
        return Log::Error("Tried to debug while game manager hasn't been initialized (Perhaps your not in a game?)");
    const std::vector<Card>& cards = GameManager::game()->cards().CardsPool().Array();
    Log::Info("=====[ DEBUG: Cards Pool ]=====");
    Log::Info("-----Quick Info-----");
    Log::Info(fmt::format("Cards in pool? {}", cards.size()));
    Log::Info(fmt::format("Duplicates by name? {}", Answer(AnyDuplicateCountries_ByName(cards))));
    Log::Info(fmt::format("Duplicates by reference? {}", Answer(AnyDuplicateCountries_ByReference(cards))));
    Log::Info(fmt::format("Cards with null country reference? {}", NumberOfCardsWithNullCountry(cards)));
    Log::Info("Null Cards? 0"); // a deck has no empty places
    if (printAllCards) {
        Log::Info("-----List of Cards-----");
        for (std::size_t i = 0; i < cards.size(); ++i) {
            const Territory* country = cards[i].territory;
            Log::Info(fmt::format("({}) {}", i, country ? country->TerritoryInfo()->name : "COUNTRY IS NULL"));
        }
    }
    if (printDuplicates) {
        const std::vector<std::string> names = GetDuplicateCards_ByName(cards);
        Log::Info(fmt::format("Number of duplicates: {}", names.size()));
        Log::Info("-----Duplicate Cards-----");
        for (std::size_t i = 0; i < names.size(); ++i) Log::Info(fmt::format("({}) {}", i, names[i]));
    }
}

// Two different lands that share a name count here, but not in the check by reference.
bool UnitTestCardsOnMap::AnyDuplicateCountries_ByName(std::span<const Card> cards)
{
    return !GetDuplicateCards_ByName(cards).empty();
}

bool UnitTestCardsOnMap::AnyDuplicateCountries_ByReference(std::span<const Card> cards)
{
    const std::vector<Territory*> countries = CountriesOf(cards);
    // A set keeps equal pointers once: five cards on four different lands give 4 < 5, so there is
    // a duplicate.
    return std::set(countries.begin(), countries.end()).size() < countries.size();
}

int UnitTestCardsOnMap::NumberOfCardsWithNullCountry(std::span<const Card> cards)
{
    // What CountriesOf left out is the answer: 44 cards with 42 lands give 2.
    return int(cards.size() - CountriesOf(cards).size());
}

std::vector<std::string> UnitTestCardsOnMap::GetDuplicateCards_ByName(std::span<const Card> cards)
{
    return RepeatedNames(CountriesOf(cards));
}

// Looks at the board itself, not the deck, so it needs a loaded map but no cards.
void UnitTestDuplicateCountries::Check()
{
    if (!MapManager::Map()) return Log::Error("Failed to find map (Perhaps your in a game?)");
    Log::Info("=====[ DEBUG: Checking for duplicate countries ]=====");
    const std::vector<std::string> names = RepeatedNames(MapManager::Map()->Territories());
    for (const std::string& name : names) Log::Info("Duplicate detected: " + name);
    Log::Info(fmt::format("Duplicates: {}", names.size()));
}

void UnitTestProgressiveCardBonus::Test(int numbersToTest)
{
    if (numbersToTest == 0) return Log::Error("Tried to run test, but you didnt put in any numbers to test");
    Log::Info("=====[ DEBUG: Progressive Card Bonuses ]=====");
    // Counts sets from zero, so 3 logs the bonuses for 0, 1 and 2. A negative number logs the
    // heading alone.
    for (int sets = 0; sets < numbersToTest; ++sets)
        Log::Info(fmt::format("({}) : {}", sets, Config::GetProgressiveCardBonus(sets, true)));
}
