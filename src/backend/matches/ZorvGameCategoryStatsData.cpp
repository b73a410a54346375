/*
 * Counts what a player did in one kind of match, adds such records up and converts them to and
 * from JSON. A finished match comes in through AddGameStats, the backend's figures through
 * FromReply and stored ones through Read. The table of fields ties each counter to its stored key,
 * and the summing and the conversions loop over it. Fastest, slowest and least values are
 * extremes, not sums, and 0 in them means that there is none yet.
 */
#include "backend/matches/ZorvGameCategoryStatsData.h"
#include "core/values/DictionaryUtil.h"
#include "match/players/Player.h"
#include <algorithm>
#include <cmath>

using Stats = ZorvGameCategoryStatsData;

// A new counter needs a row here and a larger array size. Without the row it would be neither
// summed nor written nor read.
const std::array<Stats::Field, 22> Stats::fields = {{
    {"_gamesCompleted", &Stats::_gamesCompleted},
    {"_gamesWon", &Stats::_gamesWon},
    {"_fastestWinTime", &Stats::_fastestWinTime},
    {"_fastestWinMoves", &Stats::_fastestWinMoves},
    {"_slowestWinTime", &Stats::_slowestWinTime},
    {"_slowestWinMoves", &Stats::_slowestWinMoves},
    {"_leastTroopsLostWin", &Stats::_leastTroopsLostWin},
    {"_timePlayed", &Stats::_timePlayed},
    {"_rolled1", &Stats::_rolled1},
    {"_rolled2", &Stats::_rolled2},
    {"_rolled3", &Stats::_rolled3},
    {"_rolled4", &Stats::_rolled4},
    {"_rolled5", &Stats::_rolled5},
    {"_rolled6", &Stats::_rolled6},
    {"_rolledTotal", &Stats::_rolledTotal},
    {"_totalMoves", &Stats::_totalMoves},
    {"_automatedMoves", &Stats::_automatedMoves},
    {"_offlineMoves", &Stats::_offlineMoves},
    {"_troopsLost", &Stats::_troopsLost},
    {"_troopsDefeated", &Stats::_troopsDefeated},
    {"_cardsEarned", &Stats::_cardsEarned},
    {"_cardsTraded", &Stats::_cardsTraded},
}};

Stats::ZorvGameCategoryStatsData(std::span<const Stats* const> parts) : _category("Total")
{
    for (const Stats* part : parts) {
        // The loop below adds up every field, the extremes too, so their old values are kept here
        // to work them out afterwards. With fastest wins of 120 and 90 seconds the loop leaves
        // 210, and MinNonZero(120, 90) then puts 90 in its place.
        const Stats before = *this;
        for (const Field& field : fields) this->*field.value += part->*field.value;
        _fastestWinTime = MinNonZero(before._fastestWinTime, part->_fastestWinTime);
        _fastestWinMoves = MinNonZero(before._fastestWinMoves, part->_fastestWinMoves);
        _leastTroopsLostWin = MinNonZero(before._leastTroopsLostWin, part->_leastTroopsLostWin);
        _slowestWinTime = std::max(before._slowestWinTime, part->_slowestWinTime);
        _slowestWinMoves = std::max(before._slowestWinMoves, part->_slowestWinMoves);
    }
}

int Stats::GetDiceRollCount(int index) const
{
    const int counts[] = {_rolled1, _rolled2, _rolled3, _rolled4, _rolled5, _rolled6};
    return index >= 0 && index < int(std::size(counts)) ? counts[index] : 0;
}

float Stats::GetDiceRollPercetage(int index) const
{
    // Without dice the share is 0 instead of a division by zero. 5 sixes among 20 dice give 0.25
    // for index 5.
    return _rolledTotal < 1 ? 0 : float(GetDiceRollCount(index)) / float(_rolledTotal);
}

void Stats::AddGameStats(const Player& player, bool isWin)
{
    // Rounded up, 61.2 seconds count as 62. A win of less than a second still counts as 1, which
    // MinNonZero doesn't take for a missing value.
    const int time = int(std::ceil(player.statsTimePlayed));
    ++_gamesCompleted;
    if (isWin) {
        ++_gamesWon;
        _fastestWinTime = MinNonZero(_fastestWinTime, time);
        _fastestWinMoves = MinNonZero(_fastestWinMoves, player.statsMoved);
        _slowestWinTime = std::max(_slowestWinTime, time);
        _slowestWinMoves = std::max(_slowestWinMoves, player.statsMoved);
        _leastTroopsLostWin = MinNonZero(_leastTroopsLostWin, player.statsLost);
    }
    _timePlayed += time;
    // The order matters: statsDice[0] goes to _rolled1 and statsDice[5] to _rolled6.
    int* faces[] = {&_rolled1, &_rolled2, &_rolled3, &_rolled4, &_rolled5, &_rolled6};
    for (std::size_t i = 0; i < std::size(faces); ++i) *faces[i] += player.statsDice[i];
    // Taken from the faces again instead of being increased, so the shares of the six faces fit
    // the total.
    _rolledTotal = _rolled1 + _rolled2 + _rolled3 + _rolled4 + _rolled5 + _rolled6;
    _totalMoves += player.statsMoved;
    _automatedMoves += player.statsMovedAutomated;
    _offlineMoves += player.statsMovedOffline;
    _troopsLost += player.statsLost;
    _troopsDefeated += player.statsDefeated;
    _cardsEarned += player.statsCardsEarned;
    _cardsTraded += player.statsCardsTraded;
}

int Stats::MinNonZero(int current, int other)
{
    // (50, 0) gives 50, (0, 50) gives 50 and (70, 50) gives 50. Only if neither is above 0 does
    // the result stay without a value.
    if (other <= 0) return current;
    return current <= 0 ? other : std::min(current, other);
}

Json Stats::Write() const
{
    Json text;
    text["_category"] = _category;
    for (const Field& field : fields) text[field.key] = this->*field.value;
    return text;
}

Stats Stats::FromReply(const Json& reply)
{
    Stats found;
    found._category = DictionaryUtil::Get<std::string>(reply, "category");
    for (const Field& field : fields) {
        std::string key(field.key.substr(1)); // "_rolled1" is "rolled_1" there
        if (key.starts_with("rolled")) key.insert(key.size() - 1, "_");
        found.*field.value = DictionaryUtil::Get<int>(reply, key);
    }
    // The loop above puts the underscore before the last letter of "rolledTotal" as well, so
    // whatever it read for the total is replaced by the sum of the faces.
    found._rolledTotal =
        found._rolled1 + found._rolled2 + found._rolled3 + found._rolled4 + found._rolled5 + found._rolled6;
    return found;
}

Stats Stats::Read(const Json& stored)
{
    Stats found;
    found._category = stored["_category"].To<std::string>().value_or("");
    for (const Field& field : fields) found.*field.value = stored[field.key].To<int>().value_or(0);
    return found;
}
