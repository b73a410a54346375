/*
 * Plays the attack phase of a computer player, one attack for each call of ExecuteAction. The
 * persona weighs the territories, the helper picks a source and then a target by those weights,
 * and the game fights the battle, calling back for the units to move in and for the result.
 * Without a target the phase ends. StartNewTurn has to run first in each turn, as it clears the
 * count of attacks and the refused targets.
 */
#include "ai/AIAttack.h"
#include "ai/AIController.h"
#include "ai/AITime.h"
#include "ai/devtools/AIDebugger.h"
#include "core/values/ArrayUtil.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchMapFeedback.h"
#include "match/host/MatchRelay.h"
#include "match/turns/GameControlDice.h"

void AIAttack::StartNewTurn()
{
    _attackCount = 0;
    _refused.clear();
}

Territory* AIAttack::ChooseSource() const
{
    return helper().GetChoice(AIHelper::GetCountries(player(), 2, false),
                              [this](Territory* country) { return persona().GetAttackSourceCountry(*country); });
}

Territory* AIAttack::ChooseTarget(Territory& source) const
{
    return helper().GetChoice(source.Enemies(), [&](Territory* country) {
        // A target that the rules refused this turn weighs 0, whatever the persona thinks of it.
        return ArrayUtil::Contains(_refused, country) ? 0 : persona().GetAttackTargetCountry(source, *country);
    });
}

int AIAttack::ChooseMoveUnits(Territory& source, Territory& target) const
{
    // One unit stays behind. From 10 units the choice is 3 to 9; from 3 units both bounds are 2.
    int most = source.Units() - 1, least = std::min(3, most);
    int units = helper().GetChoice(AIHelper::GetIterativeArray(least, most),
                                   persona().GetAttackMoveUnitsAmount(least, most, source, target));
    // A result below the least means that no amount was chosen, and then all that can move do so.
    return units < least ? most : units;
}

void AIAttack::MoveIn(Territory& source, Territory& target, int units, Player* defender, const Losses& losses) const
{
    GameManager::game()->ProcessUnitsAfterAttack(source, target, units);
    if (defender) MatchHost::Relay().Attack(source, target, player(), *defender, losses.attacker, losses.defender);
    MatchHost::Relay().RefreshState();
    GameManager::UpdateState();
}

Routine AIAttack::ExecuteAction()
{
    Ref<Territory> source = ChooseSource();
    if (source && AIDebugger::IsEnabled()) co_await WaitForDebugger("GetAttackSourceCountry");
    Ref<Territory> target = source ? ChooseTarget(*source) : nullptr;
    if (target && AIDebugger::IsEnabled()) co_await WaitForDebugger("GetAttackTargetCountry");
    if (!target) {
        co_await EndPhase();
        co_return;
    }
    ++_attackCount;
    ShowSelection({source.Get(), target.Get()});
    co_await PauseBeforeAction();
    // The AI may have been stopped during the pause, so nothing of the match is changed before
    // this check.
    if (!_ai.isStillActive()) co_return;

    Territory::activeCountries = {source.Get(), target.Get()};
    if (!isFastForward()) MatchHost::MapFeedback().ShowExplosion(*target, player().Color());
    Ref<Player> defender = target->Player();
    std::optional<bool> isWon; // stays empty when the rules refuse the attack
    Losses losses;
    // The callbacks use local variables by reference, which stay alive because this routine waits
    // for the battle. MoveIn passes on the losses that the last callback notes, so that one has to
    // run first.
    co_await GameManager::game()->BlitzCoroutine(
        source.Get(), target.Get(), 0, [&isWon](bool attackerWon) { isWon = attackerWon; },
        [&, defender](int units, std::span<Territory* const> countries, bool) {
            MoveIn(*countries[0], *countries[1], units, defender.Get(), losses);
        },
        [&, source, target](const Qel::Dice::Simulator& battle) {
            losses = {battle.AttackLossCount(), battle.DefendLossCount()};
            return ChooseMoveUnits(*source, *target);
        });

    if (!isWon) {
        // Remembered for the rest of the turn; otherwise the same choice could come up again and
        // again.
        _refused.push_back(target.Get());
    } else if (!*isWon) {
        MatchHost::Relay().RefreshState();
    } else if (AIController::IsMatchOver()) {
        _ai.StopAction();
        co_return; // the end of the match takes over
    } else {
        GameManager::UpdateState();
        // Comes after the units have moved in, when the defender may have no territory left.
        GameManager::CheckIfPlayerLost(defender.Get());
        co_await OnConquest(target, losses.defender);
    }
    MatchHost::Announcements().CheckQueue();
}

// Nothing more follows a conquest here.
Routine AIAttack::OnConquest(Ref<Territory>, int)
{
    co_return;
}
