/*
 * Reads the chance of an attack from a cached table and turns it into a percentage. If the table
 * isn't ready, Percentage starts its calculation, answers unknown and later reports through
 * _onKnown. Only one table is kept, so asking for another stops the calculation before it.
 */
#include "screens/game/battle/GameWinChance.h"
#include "dice/WinChanceCache.h"
#include "engine/scene/Loop.h"
#include "match/GameManager.h"
#include "screens/game/battle/GameAttackPlayers.h"
#include "screens/game/battle/GameAttackTray.h"
#include <algorithm>

int GameWinChance::Percentage(int attackers, int defenders, const RoundConfig& round, const BalanceConfig& balance)
{
    constexpr int most = GameAttackTray::MaxWinChanceThreshold;
    const int larger = std::max(attackers, defenders), smaller = std::min(attackers, defenders);
    if (larger > most && smaller >= most) return unknown;

    const Info info = Qel::Dice::WinChanceCache::Get(std::min(larger, most), round, balance);
    const bool isNew = info != _info;
    Keep(info);
    if (!info->IsReady()) {
        // Asking again for the same unfinished table must not start it a second time.
        if (isNew) _calculation.Start(Loop::Host(), Calculate(this, info));
        return unknown;
    }
    const eDiceRoll rolls = GameManager::diceRolls;
    // Armies beyond the table count as its largest size.
    const float chance = info->WinChances(std::min(attackers, most), std::min(defenders, most));
    const int percentage = GameAttackPlayers::GetDicePercentage(rolls, chance);
    // Of larger armies the table only tells whether it is decided.
    const bool isTold =
        larger <= most || GameAttackPlayers::IsPercentageAtLimit(rolls, percentage, defenders > attackers);
    return isTold ? percentage : unknown;
}

void GameWinChance::Keep(Info info)
{
    if (info == _info) return;
    _calculation.Stop();
    _calculation.Clear();
    _info = std::move(info);
}

Routine GameWinChance::Calculate(Ref<GameWinChance> chance, Info info)
{
    co_await Wait::Frame();
    co_await info->CalculateCoroutine();
    co_await Wait::Frame();
    // By now the asker may be gone or want another table, and then nobody is told.
    if (chance && chance->_info == info) chance->_onKnown();
}
