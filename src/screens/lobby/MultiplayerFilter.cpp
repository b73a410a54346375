/*
 * Holds the player's choice of matches in static members and tests relay listings against it. Load
 * and Save copy the choice from and to Settings; until Save runs, an edit exists in memory alone.
 * CheckAll joins its tests with a logical and, so one failing rule rejects a listing. Zero means
 * no limit for the enum filters, while the two rating limits use the ends of the rating table for
 * that.
 */
#include "screens/lobby/MultiplayerFilter.h"
#include "core/settings/Settings.h"
#include "data/DCustom.h"
#include "data/DPlayerRating.h"
#include "network/room/RoomInfoExtentions.h"
#include <algorithm>

using Filter = MultiplayerFilter;
using Info = RoomInfoExtentions;

FilterGameMode Filter::gameMode = FilterGameMode::All;
FilterSetup Filter::setup = FilterSetup::All;
FilterCardBonus Filter::cardBonus = FilterCardBonus::All;
FilterMap Filter::map = FilterMap::All;
FilterDifficulty Filter::difficulty = FilterDifficulty::All;
FilterTurnTimer Filter::turnTime = FilterTurnTimer::All;
FilterFogOfWar Filter::fogOfWar = FilterFogOfWar::All;
FilterBlockers Filter::blockers = FilterBlockers::All;
int Filter::minimumRank = Settings::lowestRankFilter, Filter::maximumRank = Settings::highestRankFilter;
FilterAlliance Filter::alliance = FilterAlliance::All;
FilterRanked Filter::ranked = FilterRanked::All;
FilterDiceRolls Filter::diceRoll = FilterDiceRolls::All;
FilterMaxTroops Filter::maxTroops = FilterMaxTroops::All;
FilterPortals Filter::portals = FilterPortals::All;

// Overwrites what is in memory, so it also serves to drop edits that were not saved.
void Filter::Load()
{
    gameMode = Settings::filterGameMode();
    setup = Settings::filterSetup();
    cardBonus = Settings::filterCardBonus();
    map = Settings::filterMap();
    difficulty = Settings::filterDifficulty();
    turnTime = Settings::filterTurnTime();
    fogOfWar = Settings::filterFogOfWar();
    blockers = Settings::filterBlockers();
    minimumRank = Settings::filterMinimumRank();
    maximumRank = Settings::filterMaximumRank();
    alliance = Settings::filterAlliance();
    ranked = Settings::filterRanked();
    diceRoll = Settings::filterDiceRolls();
    maxTroops = Settings::FilterMaxTroops();
    portals = Settings::filterPortals();
}

void Filter::Save()
{
    Settings::SetFilterGameMode(gameMode);
    Settings::SetFilterSetup(setup);
    Settings::SetFilterCardBonus(cardBonus);
    Settings::SetFilterMap(map);
    Settings::SetFilterDifficulty(difficulty);
    Settings::SetFilterTurnTime(turnTime);
    Settings::SetFilterFogOfWar(fogOfWar);
    Settings::SetFilterBlockers(blockers);
    Settings::SetFilterMinimumRank(minimumRank);
    Settings::SetFilterMaximumRank(maximumRank);
    Settings::SetFilterAlliance(alliance);
    Settings::SetFilterRanked(ranked);
    Settings::SetFilterDiceRolls(diceRoll);
    Settings::SetFilterMaxTroops(maxTroops);
    Settings::SetFilterPortals(portals);
}

void Filter::Reset()
{
    gameMode = {};
    setup = {};
    cardBonus = {};
    map = {};
    difficulty = {};
    turnTime = {};
    fogOfWar = {};
    blockers = {};
    // The neutral limits are the table's ends, not zero. HasFilters and CheckRankFilter compare
    // with the same two values, so another start would count as a set filter.
    minimumRank = DPlayerRating::MinRating()->rankFilter;
    maximumRank = DPlayerRating::MaxRating()->rankFilter;
    alliance = {};
    ranked = {};
    diceRoll = {};
    maxTroops = {};
    portals = {};
    // Stored at once, so a later Load can't bring the old choice back.
    Save();
}

bool Filter::HasFilters()
{
    const auto isSet = [](auto... filters) { return (... || (int(filters) != 0)); };
    return isSet(gameMode, setup, cardBonus, map, difficulty, turnTime, fogOfWar, blockers, alliance, ranked, diceRoll,
                 maxTroops, portals) ||
           minimumRank != DPlayerRating::MinRating()->rankFilter ||
           maximumRank != DPlayerRating::MaxRating()->rankFilter;
}

// A filter lists its values after "All" as the option has them, or the other way round.
template <class T> static bool Fits(T filter, int value)
{
    // Zero lets any value pass. For a yes/no rule, false is 0 and needs filter 1, true is 1 and
    // needs filter 2.
    return int(filter) == 0 || int(filter) == value + 1;
}

bool Filter::CheckAll(const RelayListing& room)
{
    // Setup and card bonus are negated because their filters list the true case first: an
    // automatic setup becomes 0 and fits filter 1, a manual one becomes 1 and fits filter 2.
    return Fits(setup, !Info::GetIsSetupAuto(room)) && Fits(gameMode, int(Info::GetGameMode(room))) &&
           Fits(cardBonus, !Info::GetIsCardsFixed(room)) && CheckMap(room) && CheckDifficulty(room) &&
           Fits(turnTime, int(Info::GetTurnTime(room))) && Fits(fogOfWar, Info::GetIsFogOfWar(room)) &&
           Fits(blockers, Info::GetIsBlockers(room)) && CheckRankFilter(room) &&
           Fits(alliance, Info::GetIsAlliance(room)) && Fits(ranked, Info::GetIsRanked(room)) &&
           Fits(diceRoll, int(Info::GetDiceRolls(room))) && CheckMaxTroops(room) &&
           Fits(portals, int(Info::GetPortals(room)));
}

bool Filter::CheckMap(const RelayListing& room)
{
    // Any value but All asks for a pack that belongs to an available custom game; a listing
    // without a known pack then fails.
    if (map == FilterMap::All) return true;
    const DMap* pack = Info::GetPack(room);
    const DCustom* game = pack ? DCustom::GetCustomFromMap(pack) : nullptr;
    return game && game->IsAvailable();
}

bool Filter::CheckDifficulty(const RelayListing& room)
{
    using enum AI::Difficulty;
    // The position in this array is compared, not the enum's own number, so the order here must
    // follow the filter's. Medium is at 2 and fits filter 3; a difficulty that isn't listed gives
    // 5, which would need filter 6.
    constexpr AI::Difficulty inOrder[] = {beginner, easy, medium, hard, expert};
    return Fits(difficulty, int(std::ranges::find(inOrder, Info::GetDifficulty(room)) - inOrder));
}

bool Filter::CheckMaxTroops(const RelayListing& room)
{
    using enum eMaxTroops;
    constexpr eMaxTroops inOrder[] = {Unlimited, Max15, Max30, Max60};
    return Fits(maxTroops, int(std::ranges::find(inOrder, Info::GetMaxTroops(room)) - inOrder));
}

bool Filter::CheckRankFilter(const RelayListing& room)
{
    const int lowest = Info::GetMinimumRank(room), highest = Info::GetMaximumRank(room);
    const int own = DPlayerRating::GetRatingFromRank(Settings::rank())->rankFilter;
    // The listing must admit the player's own rating even when no filter is set. A chosen limit
    // must equal the listing's: if 1 is the table's lowest and the minimum is set to 2, a player
    // of rating 3 sees a listing for 2 to 5 but not one for 1 to 5.
    return lowest <= own && own <= highest && minimumRank <= maximumRank &&
           (minimumRank == DPlayerRating::MinRating()->rankFilter || minimumRank == lowest) &&
           (maximumRank == DPlayerRating::MaxRating()->rankFilter || maximumRank == highest);
}
