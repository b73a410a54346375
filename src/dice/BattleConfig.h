#pragma once

namespace Qel::Dice {

namespace Utility {
class ByteBuffer;
}

// How many units fight, and when the attacker stops.
class BattleConfig {
public:
    constexpr BattleConfig() = default;
    constexpr BattleConfig(int attackUnitCount, int defendUnitCount, int stopUntil)
        : _attackUnitCount(attackUnitCount), _defendUnitCount(defendUnitCount), _stopUntil(stopUntil)
    {
    }

    constexpr int AttackUnitCount() const { return _attackUnitCount; } // without the one that stays at home
    constexpr int DefendUnitCount() const { return _defendUnitCount; }
    constexpr int StopUntil() const { return _stopUntil; } // the attack ends with so many attackers left; 0 is never
    constexpr bool IsEarlyStop() const { return _stopUntil > 0; }

    constexpr BattleConfig WithNewUnits(int attackUnitCount, int defendUnitCount) const
    {
        return {attackUnitCount, defendUnitCount, _stopUntil};
    }
    // The same fight to the end: one that stops at s units goes like one with s attackers less.
    constexpr BattleConfig WithoutStopUntil() const { return {_attackUnitCount - _stopUntil, _defendUnitCount, 0}; }

    int GetHashCode() const;
    constexpr bool operator==(const BattleConfig&) const = default;

    int GetByteLength() const;
    void WriteBytes(Utility::ByteBuffer& buffer) const;
    void ReadBytes(Utility::ByteBuffer& buffer);

private:
    int _attackUnitCount = 0;
    int _defendUnitCount = 0;
    int _stopUntil = 0;
};

} // namespace Qel::Dice
