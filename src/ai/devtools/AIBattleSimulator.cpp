/*
 * Keeps battle results sorted by index and boils them down to one total per seat, from which all
 * parts of the report are written. Report computes the totals once and hands the same sorted list
 * to each part, so "#1" means the same player in the leaderboard, the stats and the places. Within
 * a single battle's text the numbers follow that battle's own ranking instead.
 */
#include "ai/devtools/AIBattleSimulator.h"
#include <algorithm>
#include <fmt/format.h>

namespace {
// The counters of a player in the order of the report, each divided by the given number.
std::string Counters(const AIBattlePlayer& player, double divisor, bool isWhole, bool withTurns)
{
    // Whole counters ignore the divisor. Otherwise 45 units in 20 turns give 2.25, and a divisor
    // of 0, as for a player who had no turn, gives 0.00 instead of a division by zero.
    auto number = [&](int count) {
        return isWhole ? fmt::format("{}", count) : fmt::format("{:.2f}", divisor > 0 ? count / divisor : 0);
    };
    std::string text = withTurns ? fmt::format("Turns: <i>{}</i> - ", number(player.turns)) : "";
    text += fmt::format("Units Killed: <i>{}</i> - Units Lost: <i>{}</i>\n", number(player.unitsKilled),
                        number(player.unitsLost));
    text += fmt::format("Territories Conquered: <i>{}</i> - Territories Lost: <i>{}</i>\n",
                        number(player.countriesConquered), number(player.countriesLost));
    // The array starts with the ones, so the sixes are at index 5.
    return text + fmt::format("Sixes: {} - Fives: {} - Fours: {} - Threes: {} - Twos: {} - Ones: {}\n",
                              number(player.dice[5]), number(player.dice[4]), number(player.dice[3]),
                              number(player.dice[2]), number(player.dice[1]), number(player.dice[0]));
}

std::string_view PlaceSuffix(std::size_t place)
{
    return place == 1 ? "st" : place == 2 ? "nd" : place == 3 ? "rd" : "th";
}
} // namespace

void AIBattleSimulator::Add(AIBattleResult result)
{
    // Results may come in blocks, such as battles 0, 2, 4 and then 1, 3, 5; each goes in before
    // the first whose index isn't lower, which keeps the list sorted.
    auto place = std::ranges::lower_bound(_results, result.index, {}, &AIBattleResult::index);
    _results.insert(place, std::move(result));
}

std::vector<AIBattleSimulator::Total> AIBattleSimulator::GetTotals() const
{
    std::vector<Total> totals;
    for (const AIBattleResult& result : _results)
        for (std::size_t rank = 0; rank < result.players.size(); ++rank) {
            const AIBattlePlayer& player = result.players[rank];
            // Players are matched by seat and not by name, so two seats with equal names stay
            // apart.
            auto total = std::ranges::find(totals, player.seat, [](const Total& one) { return one.player.seat; });
            // The first result of a seat is itself the start of its sum; adding it again would
            // count it twice. The list of ranks gets its length here, so later battles need the
            // same number of players.
            if (total == totals.end())
                total = totals.insert(total, {player, 0, std::vector<int>(result.players.size())});
            else
                total->player += player;
            // First and third place among six players give 5 + 3 = 8 points.
            total->score += result.GetPlayerScore(player.seat);
            ++total->ranks[rank];
        }
    // The negated score puts the highest first, and equal scores go by the lower seat, so the
    // order doesn't depend on who was met first.
    std::ranges::sort(totals, {}, [](const Total& one) { return std::pair(-one.score, one.player.seat); });
    return totals;
}

std::string AIBattleSimulator::GetLeaderboard(const std::vector<Total>& totals)
{
    std::string text = "<b>LEADERBOARD</b>\n";
    for (std::size_t i = 0; i < totals.size(); ++i)
        text += fmt::format("#{} - {} - <i>{} points</i>\n", i + 1, totals[i].player.Text(), totals[i].score);
    return text;
}

std::string AIBattleSimulator::GetStats(const std::vector<Total>& totals) const
{
    std::string total = "<b>STATS TOTAL</b>\n", perBattle = "\n<b>STATS PER BATTLE</b>\n",
                perTurn = "\n<b>STATS PER TURN</b>\n";
    for (std::size_t i = 0; i < totals.size(); ++i) {
        const AIBattlePlayer& player = totals[i].player;
        std::string head = fmt::format("#{} - <b>{}</b> - ", i + 1, player.name);
        total += head + Counters(player, 1, true, true);
        perBattle += head + Counters(player, BattleCount(), false, true);
        // Turns are left out here, as they are the divisor themselves.
        perTurn += head + Counters(player, player.turns, false, false);
    }
    return total + perBattle + perTurn;
}

std::string AIBattleSimulator::GetRanks(const std::vector<Total>& totals)
{
    std::string text;
    // Places count from 1 and the ranks from 0. The inner loop lists all players for each place,
    // including those with 0 times.
    for (std::size_t place = 1; place <= totals.size(); ++place) {
        text += fmt::format("<b>{}{} PLACE</b>\n", place, PlaceSuffix(place));
        for (std::size_t i = 0; i < totals.size(); ++i)
            text += fmt::format("#{} - <b>{}</b> - <i>{} times</i>\n", i + 1, totals[i].player.name,
                                totals[i].ranks[place - 1]);
        text += "\n";
    }
    return text;
}

std::string AIBattleSimulator::Report(bool withStatistics) const
{
    std::vector<Total> totals = GetTotals();
    std::string text = fmt::format("<b>Total Battles: {}</b>\n", BattleCount());
    // The line appears only if at least one battle reached the limit of rounds.
    if (auto undecided = std::ranges::count_if(_results, &AIBattleResult::IsUndecided))
        text +=
            fmt::format("{} undecided after {} rounds, ranked as they stood\n", undecided, AIBattleResult::mostRounds);
    text += "\n" + GetLeaderboard(totals);
    if (!withStatistics) return text;
    text += "\n" + GetStats(totals) + "\n" + GetRanks(totals) + "\n";
    for (const AIBattleResult& result : _results) text += result.GetResult() + "\n";
    return text;
}
