/*
 * Collects dice rounds by attack: each round joins the newest package, and the first opens one
 * itself if none exists. A later attack needs its own DebugAddPackage call, or its rounds join the
 * previous one.
 */
#include "match/devtools/DiceDebug.h"
#include "match/board/Territory.h"
#include "match/players/Player.h"

void DiceDebug::DebugAddPackage(const Territory& countryBase, const Territory& countryTarget)
{
    // Both lands must have an owner at this moment.
    const Player &attacker = *countryBase.Player(), &defender = *countryTarget.Player();
    diceDebugPackages.push_back({attacker.Name(), defender.Name(), attacker.isAi(), defender.isAi(), {}});
}

void DiceDebug::DebugDiceStats(int round, const Territory& countryBase, const Territory& countryTarget,
                               int countDiceAttack, int countDiceDefend, bool didWin, int lossAttack, int lossDefense,
                               std::span<const Die> dices)
{
    // The defender's dice start at index 3 even if the attacker rolled fewer: with two each, 0, 1,
    // 3 and 4 are read.
    constexpr std::size_t firstOfDefender = 3;
    const auto rolls = [dices](std::size_t first, int count) {
        std::vector<int> fallen;
        for (const Die& die : dices.subspan(first, std::size_t(count))) fallen.push_back(die.LastRoll());
        return fallen;
    };
    if (diceDebugPackages.empty()) DebugAddPackage(countryBase, countryTarget);
    diceDebugPackages.back().diceDebugData.push_back(
        {round, countryBase.Units(), countryTarget.Units(), rolls(0, countDiceAttack),
         rolls(firstOfDefender, countDiceDefend), lossAttack, lossDefense, didWin});
}
