// The battles of a match, from the order to the conquest and the elimination.
#include "data/DMap.h"
#include "dice/SimulatorHelper.h"
#include "engine/base/Log.h"
#include "engine/scene/Loop.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchAccount.h"
#include "match/host/MatchAchievements.h"
#include "match/host/MatchAnalytics.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchBattle.h"
#include "match/host/MatchBattleLog.h"
#include "match/host/MatchMapFeedback.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchScreen.h"
#include "match/host/MatchSound.h"
#include "match/host/MatchTroopTray.h"
#include "match/turns/GameBattleDiceInfo.h"
#include "match/turns/GameControl.h"
#include "match/turns/GameControlCards.h"
#include "match/turns/GameControlDetection.h"
#include "match/turns/GameControlDice.h"
#include <algorithm>
#include <fmt/format.h>

using namespace Qel::Dice;

namespace {
// Some maps have an achievement for beating experts.
void CountBeaten(const Player& player)
{
    // Only the difficulty of the beaten player's current AI counts. A person, an easier AI or a
    // match without map data ends this at once.
    const AI* ai = player.currentAI();
    if (!ai || ai->GetDifficulty() != AI::Difficulty::expert || !MapManager::MapData()) return;
    for (auto [map, achievement] : {std::pair{"classic", "a_beat5expertAIclassic"},
                                    {"france", "a_beat5expertAIfrance"},
                                    {"pirate", "a_beat5expertAIpirate"},
                                    {"doom", "a_beat5expertAIpirate"}})
        if (MapManager::MapData()->id == map) MatchHost::Achievements().Increment(achievement);
}

// Both flags give "(Capital) (Wall)", one gives its own word in brackets, and neither gives an
// empty text.
std::string TextOf(DiceAugment augments)
{
    std::string text;
    if (Has(augments, DiceAugment::OnCapital)) text = "(Capital)";
    if (Has(augments, DiceAugment::IsBehindWall)) text += text.empty() ? "(Wall)" : " (Wall)";
    return text;
}
} // namespace

// A battle from its start until its dice have fallen, which takes some frames.
struct GameControl::Fight {
    // Tested after the wait for the dice, because the match may be gone by then.
    Ref<GameControl> game;
    // The defender is null when the target is unclaimed land, so whatever uses it has to allow for
    // that.
    Ref<::Player> attacker, defender;
    Ref<Territory> from, to;
    OnComplete onComplete;
    ConfirmUnits confirmUnitsOnWin;
    MoveUnitsAI moveUnitsAI;
    // BeginFight notes the augments and the loser's hand here; ReportFight fills in the rest on a
    // copy.
    MatchBattle report; // as far as it was known before
    // Null until BeginFight has run. It also keeps the unit counts from the start, against which
    // IsUndisturbed compares the board.
    std::shared_ptr<Simulator> simulation;
    // Must be set before FinishFight, which picks by it between one round and a whole blitz.
    bool isBlitz = false;
};

// Fights a single round with at most attackDiceCount dice. The call returns before the result is
// applied; FinishFight does that later as a routine of its own.
void GameControl::Attack(Territory* attackCountry, Territory* defendCountry, int attackDiceCount, OnComplete onComplete,
                         ConfirmUnits onConfirmUnitsIfWin, MoveUnitsAI moveUnitsAI)
{
    if (!CanAttack(attackCountry, defendCountry)) return Refuse(onComplete);
    Fight fight = NewFight(*attackCountry, *defendCountry, std::move(onComplete), std::move(onConfirmUnitsIfWin),
                           std::move(moveUnitsAI));
    RoundConfig round = _gameDices->GetRoundConfig(attackCountry, defendCountry, false);
    round.SetMaxAttackDice(attackDiceCount);
    BeginFight(fight, 0, round);
    RoutineHandle().Start(Loop::Host(), FinishFight(std::move(fight)));
    // Reached only by attacks that were accepted, and only when a single die was ordered.
    if (attackDiceCount == 1) _detection->CheckStalling();
}

void GameControl::Blitz(Territory* attackCountry, Territory* defendCountry, int stopUntil, OnComplete onComplete,
                        ConfirmUnits onConfirmUnitsIfWin, MoveUnitsAI moveUnitsAI)
{
    // BlitzCoroutine makes the same check but ends silently. It is made here too so that a refused
    // order still gets its onComplete(false) and clears the last battle info.
    if (!CanAttack(attackCountry, defendCountry)) return Refuse(onComplete);
    RoutineHandle().Start(Loop::Host(), BlitzCoroutine(attackCountry, defendCountry, stopUntil, std::move(onComplete),
                                                       std::move(onConfirmUnitsIfWin), std::move(moveUnitsAI)));
}

// Blitz and Attack differ in three ways: the dice run until the battle is decided or stopUntil
// applies, the losses are shown on the map, and the caller can await the end. When this returns to
// an awaiting AI, the board has changed and onComplete has been called.
Routine GameControl::BlitzCoroutine(Territory* attackCountry, Territory* defendCountry, int stopUntil,
                                    OnComplete onComplete, ConfirmUnits onConfirmUnitsIfWin, MoveUnitsAI moveUnitsAI)
{
    if (!CanAttack(attackCountry, defendCountry)) co_return;
    Fight fight = NewFight(*attackCountry, *defendCountry, std::move(onComplete), std::move(onConfirmUnitsIfWin),
                           std::move(moveUnitsAI));
    fight.isBlitz = true;
    BeginFight(fight, stopUntil, _gameDices->GetRoundConfig(attackCountry, defendCountry, false));
    co_await FinishFight(std::move(fight));
}

GameControl::Fight GameControl::NewFight(Territory& from, Territory& to, OnComplete onComplete,
                                         ConfirmUnits confirmUnitsOnWin, MoveUnitsAI moveUnitsAI)
{
    // The values follow the order of the fields in Fight, so a new field has to be added at the
    // same place in both. The report, the simulation and isBlitz keep their defaults until later
    // steps set them.
    return {this,
            _player,
            to.Player(),
            &from,
            &to,
            std::move(onComplete),
            std::move(confirmUnitsOnWin),
            std::move(moveUnitsAI)};
}

// Neither a refused nor a lapsed attack has a battle to show.
void GameControl::Refuse(const OnComplete& onComplete)
{
    // Cleared before the callback runs, so that a listener asking for the last battle doesn't find
    // an older one. This is also how it can tell a refusal from a lost attack, as both answer
    // false.
    _lastBattleInfo.reset();
    if (onComplete) onComplete(false);
}

bool GameControl::CanAttack(Territory* attackCountry, Territory* defendCountry)
{
    if (!attackCountry || !defendCountry) return false;
    if (defendCountry->Player() && defendCountry->Units() < 1) defendCountry->SetUnits(1);
    if (!attackCountry->Player()) return false;
    _player = attackCountry->Player();

    // One unit has to stay behind, so two are the least: 2 units attack with 1. Unclaimed land
    // passes the owner test, since its player is null. The link must exist in both directions; a
    // one-way link isn't enough.
    return _mode == eMode::combat && attackCountry != defendCountry && defendCountry->Player() != _player &&
           attackCountry->Units() >= 2 && attackCountry->IsLinked(*defendCountry) &&
           defendCountry->IsLinked(*attackCountry);
}

// Fixes everything that must be known from before the dice fall. The battle config records the
// unit counts of this moment, and the rest of the report is noted while the defender still has
// land and cards.
void GameControl::BeginFight(Fight& fight, int stopUntil, const RoundConfig& round)
{
    Territory &from = *fight.from, &to = *fight.to;
    fight.simulation = _gameDices->Begin(_gameDices->GetBattleConfig(from, to, stopUntil), round);
    DiceAugment attackAugment, defendAugment;
    _gameDices->GetDiceAugments(&from, &to, attackAugment, defendAugment);
    fight.report.defendAugments = TextOf(defendAugment);
    // DefeatedPlayer empties the loser's hand, so counting it after the battle would give 0.
    fight.report.cardsSeized = fight.defender ? int(fight.defender->cards.size()) : 0;
    MatchHost::TroopTray().Clear();
}

// Waits for the dice; then the board changes and everybody hears of it.
Routine GameControl::FinishFight(Fight fight)
{
    co_await (fight.isBlitz ? _gameDices->DetermineBlitz(fight.simulation)
                            : _gameDices->DetermineRound(fight.simulation));
    // No member may be touched between the wait and this test. If the match is gone, nobody gets
    // an answer and no event is raised.
    if (!fight.game) co_return;
    // The check has to come before OnAttack, which changes the very owners and units it compares.
    // It also guarantees that attacker, from and to aren't null, so OnAttack uses them untested.
    // ReportFight comes after OnAttack because it looks at how much land the defender has left.
    if (IsUndisturbed(fight)) {
        OnAttack(fight);
        ReportFight(fight);
        if (fight.isBlitz && !isSkipUi()) ShowLosses(fight);
        if (fight.onComplete) fight.onComplete(fight.simulation->IsAttackerWin());
    } else {
        // Also reached when the turn is the same but an owner or a unit count has changed.
        Log::Warning(fmt::format("{} cancelled successfully due to switch in active players",
                                 fight.isBlitz ? "Blitz" : "Attack"));
        Refuse(fight.onComplete);
    }
    GameStateChanged.Raise();
}

// The result counts only while both sides are still where they were, with all their units: whoever orders a second
// attack before the dice of the first have fallen doesn't fight with the same army twice.
bool GameControl::IsUndisturbed(const Fight& fight) const
{
    // The config counts the attackers without the unit that stays. With 5 units the battle is
    // fought by 4, so 5 must still stand there. If another battle has meanwhile cost one, 4 is not
    // 4 + 1 and this attack lapses. For unclaimed land both the owner and the noted defender are
    // null, which counts as unchanged.
    const BattleConfig& battle = fight.simulation->BattleConfig();
    return fight.attacker && fight.attacker == _player && fight.from && fight.to && fight.from->Player() == _player &&
           fight.to->Player() == fight.defender.Get() && fight.from->Units() == battle.AttackUnitCount() + 1 &&
           fight.to->Units() == battle.DefendUnitCount();
}

// Battles won in a row by whoever defends at this device.
static void CountDefence(bool hasHeld)
{
    for (const char* achievement : {"a_defend5", "a_defend10", "a_defend15"}) {
        if (hasHeld)
            MatchHost::Achievements().Increment(achievement);
        else
            MatchHost::Achievements().SetValue(achievement, 0);
    }
}

// Runs after OnAttack, so the unit counts come from the battle config, not from the territories,
// which already hold the result.
void GameControl::ReportFight(const Fight& fight) const
{
    const Simulator& simulation = *fight.simulation;
    MatchBattle report = fight.report;
    report.round = GameManager::currentRound;
    report.attacker = fight.attacker.Get();
    report.defender = fight.defender.Get();
    report.winner = simulation.IsAttackerWin() ? report.attacker : report.defender;
    report.attackCountry = fight.from.Get();
    report.defendCountry = fight.to.Get();
    report.attackUnits = simulation.BattleConfig().AttackUnitCount();
    report.defendUnits = simulation.BattleConfig().DefendUnitCount();
    report.attackLoss = simulation.AttackLossCount();
    report.defendLoss = simulation.DefendLossCount();
    // Relies on the conquered land having changed hands already. Unclaimed land has no defender to
    // put out.
    report.isDefenderOut = report.defender && !report.defender->CountriesOwnCount();
    // The hand was counted for every battle, but cards go over only with an elimination. A
    // defender with 3 cards and land left is reported with 0, one who lost the last territory with
    // 3.
    if (!report.isDefenderOut) report.cardsSeized = 0;
    MatchHost::Relay().AttackResults(report);
}

void GameControl::OnAttackResults(const MatchBattle& battle)
{
    MatchHost::BattleLog().AddBattle(battle);
    // Only battles against the player of this device touch the streak; those between others leave
    // it as it is.
    if (battle.defender && battle.defender->isDevice()) CountDefence(battle.winner == battle.defender);
}

void GameControl::ShowLosses(const Fight& fight) const
{
    auto show = [](Territory& territory, const ::Player* player, int loss) {
        if (!player || loss < 1) return;
        MatchHost::MapFeedback().ShowExplosion(territory, player->Color());
        MatchHost::MapFeedback().ShowLabel(territory, fmt::format("-{}", loss), player->Color());
    };
    // The players come from the fight, not from the territories: after a conquest the target
    // belongs to the attacker, but its losses must appear in the defender's colour.
    show(*fight.from, fight.attacker.Get(), fight.simulation->AttackLossCount());
    show(*fight.to, fight.defender.Get(), fight.simulation->DefendLossCount());
}

// Applies the result in a fixed order: units, statistics, ownership, elimination, move-in. Each
// step builds on the one before, so they can't be swapped freely. It must only run for a fight
// that IsUndisturbed has accepted.
void GameControl::OnAttack(const Fight& fight)
{
    Territory &attackCountry = *fight.from, &defendCountry = *fight.to;
    const Simulator& simulation = *fight.simulation;
    ::Player& attacker = *fight.attacker;
    ::Player* defender = fight.defender.Get();
    // Adds back the unit that stayed out of the battle: of 8 units 7 fight, and if 4 survive, 5
    // stand here. The clamp keeps a battle from ever adding units.
    attackCountry.SetUnits(std::clamp(simulation.RemainingAttackCount() + 1, 0, attackCountry.Units()));
    defendCountry.SetUnits(std::clamp(simulation.RemainingDefendCount(), 0, defendCountry.Units()));
    _lastBattleInfo = std::make_unique<GameBattleDiceInfo>(simulation, &attackCountry, &defendCountry, &attacker,
                                                           defender, MatchHost::Screen().IsAttackerLeft());
    // Against unclaimed land no dice or losses are recorded, for the attacker either.
    if (defender) {
        defender->AddAttackedBy(&attacker);
        TrackFight(simulation, attacker, *defender);
    }

    if (simulation.IsAttackerWin()) {
        // Has to precede the count of the defender's land below, or the loss of a last territory
        // wouldn't be noticed. The target has a new owner but no units until the move-in.
        defendCountry.SetPlayer(&attacker);
        if (isDevicePlayer())
            for (const char* achievement : conquestAchievements) MatchHost::Achievements().Increment(achievement);
        attacker.countriesConquered.push_back(&defendCountry);
        attacker.TrackCountryConquered();
        MatchHost::Relay().CountriesConquered(attacker);
        if (defender) {
            defender->TrackCountryLost();
            // Comes before MoveIn, so that seized cards are in the winner's hand when the settled
            // move-in checks for a forced trade.
            if (!defender->CountriesOwnCount()) DefeatedPlayer(attacker, *defender);
            MatchHost::TroopTray().SetArguments(attacker, *defender, simulation.AttackLossCount(),
                                                simulation.DefendLossCount());
        }
        MoveIn(fight);
    }

    const BattleConfig& battle = simulation.BattleConfig();
    const RoundConfig& round = simulation.RoundConfig();
    MatchHost::Analytics().SendBattle({
        .isBalanced = GameManager::diceRolls == eDiceRoll::BalancedBlitz,
        .attackerWins = simulation.IsAttackerWin(),
        .attackerStart = battle.AttackUnitCount(),
        .attackerEnd = simulation.RemainingAttackCount(),
        .attackerDice = round.AttackDiceCount(),
        .defenderStart = battle.DefendUnitCount(),
        .defenderEnd = simulation.RemainingDefendCount(),
        .defenderDice = round.DefendDiceCount(),
        .defenderFavour = round.FavourDefenderOnDraw(),
    });
    if (defender) MatchHost::Relay().SyncPlayerTracking(attacker, *defender);
}

void GameControl::TrackFight(const Simulator& simulation, ::Player& attacker, ::Player& defender)
{
    auto trackDice = [this](::Player& player, const std::vector<int>& rolls, int simulatedCount) {
        // Faces are counted from zero, so they can index the tallies directly.
        constexpr int one = 0, six = 5;
        bool isOwn = &player == devicePlayer();
        for (int face : rolls) {
            player.TrackDice(face);
            if (!isOwn) continue;
            if (face == six)
                MatchHost::Achievements().Increment("a_rollSixes4");
            else if (face == one)
                MatchHost::Achievements().Increment("a_rollOnes4");
            else
                for (const char* streak : {"a_rollSixes4", "a_rollOnes4"})
                    MatchHost::Achievements().SetValue(streak, 0);
        }
        // Dice that odds decided get the faces that came too rarely so far.
        std::array<int, 6> tally = player.statsDice;
        // The lifetime rolls belong to the account on this device, so they are added only for its
        // own player. With 2 of a face in this match and 30 before, the tally starts at 32.
        if (isOwn && player.userId == MatchHost::Account().UserID())
            for (int face = 0; face < int(tally.size()); ++face)
                tally[std::size_t(face)] += MatchHost::Account().LifetimeDiceRolls(face);
        // The tally is a copy, so it has to be raised alongside the player's statistics; otherwise
        // several dice of one battle would all be chosen from the same state. These faces don't
        // count for the achievements.
        for (int i = 0; i < simulatedCount; ++i) {
            int face = SimulatorHelper::GetBalancedDiceRoll(_gameDices->RNG(), tally);
            ++tally[std::size_t(face)];
            player.TrackDice(face);
        }
    };
    trackDice(attacker, simulation.AttackDiceRolls(), simulation.SimulatedAttackDiceRollCount());
    trackDice(defender, simulation.DefendDiceRolls(), simulation.SimulatedDefendDiceRollCount());

    // What one side loses the other has won. If the attacker loses 2 and the defender 3, the
    // attacker gets 3 won and 2 lost, and the defender the reverse.
    attacker.TrackWon(simulation.DefendLossCount());
    attacker.TrackLost(simulation.AttackLossCount());
    defender.TrackWon(simulation.AttackLossCount());
    defender.TrackLost(simulation.DefendLossCount());
}

void GameControl::MoveIn(const Fight& fight)
{
    Territory &from = *fight.from, &to = *fight.to;
    // One unit has to stay: with 5 left, up to 4 can move.
    const int most = from.Units() - 1;
    if (fight.moveUnitsAI) {
        Territory* countries[] = {&from, &to};
        // The AI's number is cut to what can move. This branch leaves the territories alone and
        // passes the number to the callback, marked as executed automatically.
        int units = std::min(fight.moveUnitsAI(*fight.simulation), most);
        if (fight.confirmUnitsOnWin) fight.confirmUnitsOnWin(units, countries, true);
        return;
    }
    // A person starts from the move of all and may take units back. Then a forced trade that the conquest brought
    // begins.
    ProcessUnitsAfterAttack(from, to, most);
    // At least as many as the dice of the attack must move in, unless fewer are there: 3 dice and
    // 6 movable units give 3, but with 2 movable units it is 2.
    int least = std::min(fight.simulation->RoundConfig().AttackDiceCount(), most);
    // Runs when the move-in is confirmed, which may be long after the fight has ended. So it holds
    // copies of what it needs and tests the match before using it. The units are confirmed first,
    // then the trade is checked.
    auto settle = [game = fight.game, confirm = fight.confirmUnitsOnWin](
                      int units, std::span<Territory* const> countries, bool autoExecuted) {
        if (confirm) confirm(units, countries, autoExecuted);
        if (game) game->cards().CheckForceTradeCards();
    };
    MatchHost::TroopTray().Register(least, most, settle, from, to);
}

void GameControl::ProcessUnitsAfterAttack(Territory& sourceCountry, Territory& targetCountry, int units)
{
    // Counts both territories together, so it can be called again with another number while a
    // person adjusts the move. From 5 and 0, a move of 4 gives 1 and 4; changing it to 3 then
    // gives 2 and 3. The cap of all - 1 keeps one unit at the source.
    const int all = sourceCountry.Units() + targetCountry.Units();
    units = std::min(units, all - 1); // some may have gone since they were counted
    targetCountry.SetUnits(units);
    sourceCountry.SetUnits(all - units);
}

void GameControl::DefeatedPlayer(::Player& playerAttacking, ::Player& playerDefending)
{
    // Takes the whole hand in one step, so the loser holds nothing while the cards are passed on.
    const std::vector<Card> cards = std::exchange(playerDefending.cards, {});
    const int count = int(cards.size());
    if (CanHaveCards(playerAttacking)) {
        playerAttacking.TrackCardEarned(count);
        playerAttacking.cards.insert(playerAttacking.cards.end(), cards.begin(), cards.end());
    } else {
        // Where the variant lets the winner hold no cards, they go back to the pool, the last one
        // first.
        for (auto card = cards.rbegin(); card != cards.rend(); ++card) _cards->CardsPool().Return(*card);
    }
    CountBeaten(playerDefending);
    if (isDevicePlayer()) {
        MatchHost::Achievements().Increment("a_claimCardsEnemy50", count);
        MatchHost::Sound().Play("sfx_GameTerritoryCardsWon");
    }
    // An empty hand brings no announcement and no trade.
    if (count) DemandTradeOfSeized(playerAttacking, cards);
}

void GameControl::DemandTradeOfSeized(::Player& player, const std::vector<Card>& cards)
{
    constexpr double timeGivenBack = 30;
    // The full hand is judged with the seized cards already in it. isOwn and isAI can both be
    // true, when an AI plays for the player of this device; the cards are then announced, but the
    // AI trades them.
    const bool isOwn = isDevicePlayer(), isAI = player.isCurrentlyAI(), isTooMany = player.HasFullHand();
    if (isTooMany && (isOwn || isAI)) {
        // Gives time for the trade without going below the start of the turn: 50 seconds passed
        // become 20, and 12 become 0. The relay is told only after the change.
        SetTimePassed(std::max(0.0, timePassed() - timeGivenBack));
        MatchHost::Relay().SyncTime();
    }
    if (isOwn) {
        // A person trades once the move-in is settled.
        bool mustTrade = isTooMany && !isAI;
        if (mustTrade) {
            _cards->SetIsForcingCardTrade(true);
            _cards->StartForceTradeCards();
        }
        using enum MatchAnnouncements::Type;
        MatchHost::Announcements().AddQueue(mustTrade ? cardsSeizedLimit : cardsSeized, &player, cards,
                                            int(cards.size()));
    }
    if (isAI && isTooMany) {
        // Attacks are accepted only in the combat phase, so an AI can't order another one until it
        // has gone through the deploy phase again. The move-in of this conquest still follows, as
        // it doesn't depend on the phase.
        SetMode(eMode::deploy);
        _cards->ResetLastTradeData();
        // Makes a single trade, with the best match in the hand, and none where the variant
        // forbids cards.
        if (CanHaveCards(player)) _cards->TradeCards(_cards->GetBestCardMatch(player));
        _cards->RPCIfGotBonusTroops();
    }
}
