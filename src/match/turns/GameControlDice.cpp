/*
 * Turns two territories and the dice option of the match into the settings of a simulated battle,
 * and wraps its rounds in routines that can outlive this object. Begin makes the simulation from a
 * battle and a round setting; DetermineRound or DetermineBlitz then plays it. Balance and augments
 * come from virtual methods, so a derived class can change them without touching the flow.
 */
#include "match/turns/GameControlDice.h"
#include "data/GameData.h"
#include "dice/BattleCache.h"
#include "dice/EstimatorCache.h"
#include "dice/RoundCache.h"
#include "dice/util/CompressionUtil.h"
#include "engine/base/Log.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"

using namespace Qel::Dice;

namespace {
constexpr double frameTimeBudget = 0.02; // seconds

// Odds of common armies are read, not calculated. Once for the program.
void LoadPreCaches()
{
    static bool isLoaded = false;
    if (isLoaded) return;
    // Set before the attempt, so that a failed load isn't repeated for each new match.
    isLoaded = true;
    if (!Utility::CompressionUtil::Validate()) return;
    try {
        RoundCache::LoadPreCache();
        BattleCache::LoadPreCache();
    } catch (const std::exception& failure) {
        Log::Error(std::string("The prepared odds are damaged: ") + failure.what());
        // The first cache may be filled when the second one fails, so both are emptied rather than
        // leaving half of the prepared odds in use.
        RoundCache::Clear();
        BattleCache::Clear();
    }
    EstimatorCache::Clear();
}

// The routines keep what they need, for the match may end before the battle does.
Routine FightRound(std::shared_ptr<Simulator> simulation, std::shared_ptr<RNG::IRNG> rng, Simulator::RoundMethod method)
{
    // The generator isn't named here, yet it has to stay a parameter by value: the coroutine keeps
    // its copy until it ends, and with it the object that the simulation draws from.
    co_await simulation->NextRoundCoroutine(method);
}

Routine FightBattle(std::shared_ptr<Simulator> simulation, std::shared_ptr<RNG::IRNG> rng,
                    Simulator::BlitzMethod method)
{
    co_await simulation->BlitzCoroutine(method, TimeSpan::FromSeconds(frameTimeBudget));
}
} // namespace

// The blitz method is chosen once, here, while GetBalanceConfig reads the dice option anew for
// each battle.
GameControlDice::GameControlDice(const RNGConfig& rngConfig)
    : blitzMethod(GameManager::diceRolls == eDiceRoll::BalancedBlitz ? Simulator::BlitzMethod::Smart
                                                                     : Simulator::BlitzMethod::DiceRoll),
      _rng(rngConfig.GetRNG())
{
    LoadPreCaches();
}

std::shared_ptr<Simulator> GameControlDice::Begin(const BattleConfig& battle, const RoundConfig& round) const
{
    // The simulation gets the generator itself and no share in its ownership. The routines keep
    // the current _rng alive, so it must still be the one used here when they start.
    return std::make_shared<Simulator>(battle, round, GetBalanceConfig(), *_rng);
}

Routine GameControlDice::DetermineRound(std::shared_ptr<Simulator> simulation) const
{
    return FightRound(std::move(simulation), _rng, roundMethod);
}

Routine GameControlDice::DetermineBlitz(std::shared_ptr<Simulator> simulation) const
{
    return FightBattle(std::move(simulation), _rng, blitzMethod);
}

BattleConfig GameControlDice::GetBattleConfig(const Territory& countryAttack, const Territory& countryDefend,
                                              int stopUntil) const
{
    // An attacker with 5 units against 3 fights as 4 against 3.
    return {countryAttack.Units() - 1, countryDefend.Units(), stopUntil};
}

RoundConfig GameControlDice::GetRoundConfig(const Territory* countryAttack, const Territory* countryDefend,
                                            bool applyBattleConfig) const
{
    DiceAugment attackAugment, defendAugment;
    GetDiceAugments(countryAttack, countryDefend, attackAugment, defendAugment);
    RoundConfig round = RoundConfig::Default().WithAugments(attackAugment, defendAugment);
    // The battle limits the round only when there is one to fight: the attacker needs a unit
    // besides the one that stays, the defender at least one. Otherwise the round keeps its default
    // dice.
    bool isLimited = applyBattleConfig && countryAttack && countryDefend && countryAttack->Units() > 1 &&
                     countryDefend->Units() >= 1;
    return isLimited ? round.WithBattle(GetBattleConfig(*countryAttack, *countryDefend, 0)) : round;
}

std::optional<BalanceConfig> GameControlDice::GetBalanceConfig() const
{
    if (GameManager::diceRolls == eDiceRoll::TrueRandom) return {};
    return BalanceConfig::Default();
}

void GameControlDice::GetDiceAugments(const Territory* countryAttack, const Territory* countryDefend,
                                      DiceAugment& attackAugment, DiceAugment& defendAugment) const
{
    // Both results are cleared first, since the lines below only add flags; a walled capital ends
    // up with both.
    attackAugment = defendAugment = DiceAugment::None;

    // The great wall stands between the land outside it and the two regions that it protects.
    bool hasWall = MapManager::Map() && MapManager::MapData() == GameData::map().qingDynasty();
    // Only attacks from region 1 into region 3 or 4 meet the wall; the other way round it gives
    // nothing.
    if (hasWall && countryAttack && countryDefend && countryAttack->Region()->ID() == 1) {
        int defendRegion = countryDefend->Region()->ID();
        if (defendRegion == 3 || defendRegion == 4) defendAugment |= DiceAugment::IsBehindWall;
    }
    if (countryAttack && countryAttack->IsCapital()) attackAugment |= DiceAugment::OnCapital;
    if (countryDefend && countryDefend->IsCapital()) defendAugment |= DiceAugment::OnCapital;
}
