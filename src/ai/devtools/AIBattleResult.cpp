/*
 * Turns the standing of a match into a ranked list of counters per player, and that list into rich
 * text or one line of words that can pass between processes. Take fills the list in the order of
 * the ranking, so the position in it is the place a player reached, and GetPlayerRank and
 * GetPlayerScore derive from that position alone. Write and Read have to go through the fields in
 * the same order, because only spaces stand between them.
 */
#include "ai/devtools/AIBattleResult.h"
#include "ai/AIController.h"
#include "ai/AIPersona.h"
#include "core/values/StringUtil.h"
#include "match/GameManager.h"
#include <algorithm>
#include <fmt/format.h>
#include <sstream>

void AIBattlePlayer::operator+=(const AIBattlePlayer& other)
{
    // A sum over battles with different personas ends at none and stays there, since none differs
    // from whatever real persona comes next; Text shows it as "Any".
    if (persona != other.persona) persona = AI::Persona::none;
    turns += other.turns;
    unitsKilled += other.unitsKilled;
    unitsLost += other.unitsLost;
    countriesConquered += other.countriesConquered;
    countriesLost += other.countriesLost;
    for (std::size_t face = 0; face < dice.size(); ++face) dice[face] += other.dice[face];
}

std::string AIBattlePlayer::Text() const
{
    return fmt::format("<b>{}</b> - <i>{}</i> - <i>{}</i>", name, StringUtil::ToDisplayString(difficulty),
                       persona == AI::Persona::none ? "Any" : StringUtil::ToDisplayString(persona));
}

AIBattleResult AIBattleResult::Take(int index, Player* winner)
{
    AIBattleResult result{index, GameManager::currentRound, {}};
    for (const Player* player : GameManager::GetPlayerRanking(winner)) {
        AIBattlePlayer& one = result.players.emplace_back();
        one.seat = player->lobbyIndex;
        one.name = player->Name();
        // These two values stay only for a player without a current AI.
        one.difficulty = AI::Difficulty::expert; // as the assistant judges
        one.persona = AI::Persona::continental;
        if (const AI* ai = player->currentAI()) {
            one.difficulty = ai->GetDifficulty();
            one.persona = ai->FirstPersona();
        }
        one.turns = player->statsMoved;
        one.unitsKilled = player->statsDefeated;
        one.unitsLost = player->statsLost;
        one.countriesConquered = player->statsCountriesConquered;
        one.countriesLost = player->statsCountriesLost;
        one.dice = player->statsDice;
    }
    return result;
}

int AIBattleResult::GetPlayerRank(int seat) const
{
    auto found = std::ranges::find(players, seat, &AIBattlePlayer::seat);
    return found == players.end() ? -1 : int(found - players.begin());
}

int AIBattleResult::GetPlayerScore(int seat) const
{
    int rank = GetPlayerRank(seat);
    // Counts the players ranked below: of six, the first gets 5 and the last 0. An unknown seat
    // also gets 0.
    return rank < 0 ? 0 : int(players.size()) - 1 - rank;
}

std::string AIBattleResult::GetResult() const
{
    std::string text = fmt::format("<b>BATTLE {}</b>\n", index + 1);
    for (std::size_t i = 0; i < players.size(); ++i)
        text += fmt::format("#{} - {} - <i>{} points</i>\n", i + 1, players[i].Text(), GetPlayerScore(players[i].seat));
    return text;
}

std::string AIBattleResult::Write() const
{
    // Index and rounds come first, then 15 words for each player: nine single values and six dice
    // counts. Enums travel as their numbers.
    std::string line = fmt::format("{} {}", index, rounds);
    for (const AIBattlePlayer& player : players)
        line += fmt::format(" {} {} {} {} {} {} {} {} {} {}", player.seat, player.name, int(player.difficulty),
                            int(player.persona), player.turns, player.unitsKilled, player.unitsLost,
                            player.countriesConquered, player.countriesLost, fmt::join(player.dice, " "));
    return line + "\n";
}

AIBattleResult AIBattleResult::Read(std::string_view line)
{
    std::istringstream words{std::string(line)};
    AIBattleResult result;
    words >> result.index >> result.rounds;
    AIBattlePlayer player;
    int difficulty, persona;
    // The loop ends when no further seat can be read. One player object serves for all rounds, as
    // each round overwrites all its fields before the copy goes into the list.
    while (words >> player.seat >> player.name >> difficulty >> persona >> player.turns >> player.unitsKilled >>
           player.unitsLost >> player.countriesConquered >> player.countriesLost) {
        for (int& count : player.dice) words >> count;
        player.difficulty = AI::Difficulty(difficulty);
        player.persona = AI::Persona(persona);
        result.players.push_back(player);
    }
    return result;
}
