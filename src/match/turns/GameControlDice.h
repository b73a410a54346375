#pragma once
#include "dice/Simulator.h"
#include <memory>
#include <optional>

class Territory;

// The way from the match to the dice: which round two territories fight, with which balance, and who throws. What the
// panels show and the AI players reckon with comes from here too, so it is what battles are fought by.
class GameControlDice {
public:
    using Simulator = Qel::Dice::Simulator;
    using BattleConfig = Qel::Dice::BattleConfig;
    using RoundConfig = Qel::Dice::RoundConfig;
    using BalanceConfig = Qel::Dice::BalanceConfig;
    using DiceAugment = Qel::Dice::DiceAugment;
    using RNGConfig = Qel::Dice::RNG::RNGConfig;
    using IRNG = Qel::Dice::RNG::IRNG;

    explicit GameControlDice(const RNGConfig& rngConfig = RNGConfig::Default());
    virtual ~GameControlDice() = default;

    Simulator::BlitzMethod blitzMethod; // by the dice option of the match
    Simulator::RoundMethod roundMethod = Simulator::RoundMethod::DiceRoll;

    IRNG& RNG() const { return *_rng; }
    void SetRNG(const RNGConfig& rngConfig) { _rng = rngConfig.GetRNG(); }

    // A battle, and its dice: one round, or all until it is decided.
    std::shared_ptr<Simulator> Begin(const BattleConfig& battle, const RoundConfig& round) const;
    Routine DetermineRound(std::shared_ptr<Simulator> simulation) const;
    Routine DetermineBlitz(std::shared_ptr<Simulator> simulation) const;

    virtual BattleConfig GetBattleConfig(const Territory& countryAttack, const Territory& countryDefend,
                                         int stopUntil) const; // one unit stays at home
    // Either territory may be none. The units present limit the dice only when asked.
    virtual RoundConfig GetRoundConfig(const Territory* countryAttack, const Territory* countryDefend,
                                       bool applyBattleConfig) const;
    virtual std::optional<BalanceConfig> GetBalanceConfig() const; // none for true dice
    virtual void GetDiceAugments(const Territory* countryAttack, const Territory* countryDefend,
                                 DiceAugment& attackAugment, DiceAugment& defendAugment) const;

private:
    std::shared_ptr<IRNG> _rng;
};
