#pragma once
#include "dice/BattleConfig.h"
#include "dice/DiceAugment.h"
#include <algorithm>

namespace Qel::Dice {

// How one round of dice is thrown and compared. Nothing checks the counts: callers keep them positive.
class RoundConfig {
public:
    constexpr RoundConfig() = default;
    constexpr RoundConfig(int diceFaceCount, int attackDiceCount, int defendDiceCount, bool favourDefenderOnDraw)
        : _diceFaceCount(diceFaceCount), _attackDiceCount(attackDiceCount), _defendDiceCount(defendDiceCount),
          _favourDefenderOnDraw(favourDefenderOnDraw)
    {
    }
    static constexpr RoundConfig Default() { return {6, 3, 2, true}; }

    constexpr int DiceFaceCount() const { return _diceFaceCount; }     // faces are numbered from 0
    constexpr int AttackDiceCount() const { return _attackDiceCount; } // at most
    constexpr int DefendDiceCount() const { return _defendDiceCount; }
    constexpr bool FavourDefenderOnDraw() const { return _favourDefenderOnDraw; }
    // Pairs of dice that are compared, which is also the number of units lost by both sides together.
    constexpr int ChallengeCount() const { return std::min(_attackDiceCount, _defendDiceCount); }

    void SetMaxAttackDice(int maxAttackDice); // 0 or less changes nothing
    constexpr void ApplyAugments(DiceAugment attackAugment, DiceAugment defendAugment)
    {
        if (Has(attackAugment, DiceAugment::IsZombie)) _attackDiceCount = std::max(_attackDiceCount - 1, 1);
        if (Has(defendAugment, DiceAugment::OnCapital)) ++_defendDiceCount;
        if (Has(defendAugment, DiceAugment::IsBehindWall)) ++_defendDiceCount;
        if (Has(defendAugment, DiceAugment::IsZombie)) _favourDefenderOnDraw = false;
    }
    constexpr RoundConfig WithAugments(DiceAugment attackAugment, DiceAugment defendAugment) const
    {
        RoundConfig changed = *this;
        changed.ApplyAugments(attackAugment, defendAugment);
        return changed;
    }
    constexpr RoundConfig WithDiceCounts(int attackDiceCount, int defendDiceCount) const
    {
        return {_diceFaceCount, attackDiceCount, defendDiceCount, _favourDefenderOnDraw};
    }
    // The round that is really thrown with these units: nobody throws more dice than it has units to lose.
    constexpr RoundConfig WithBattle(const BattleConfig& battle) const
    {
        return WithDiceCounts(std::min(battle.AttackUnitCount() - battle.StopUntil(), _attackDiceCount),
                              std::min(battle.DefendUnitCount(), _defendDiceCount));
    }

    int GetHashCode() const;
    constexpr bool operator==(const RoundConfig&) const = default;

    int GetByteLength() const;
    void WriteBytes(Utility::ByteBuffer& buffer) const;
    void ReadBytes(Utility::ByteBuffer& buffer);

private:
    int _diceFaceCount = 0;
    int _attackDiceCount = 0;
    int _defendDiceCount = 0;
    bool _favourDefenderOnDraw = false;
};

} // namespace Qel::Dice
