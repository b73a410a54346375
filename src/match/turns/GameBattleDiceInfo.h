/*
 * Records one battle as an attacker and a defender and offers both by role or by position on the
 * panel. The left and right getters go through Left() and Right(), which choose the side by
 * _isAttackerLeft.
 */
#pragma once
#include "engine/base/Ref.h"
#include <vector>

class Player;
class Territory;
namespace Qel::Dice {
class Simulator;
}

// The last battle, for the panel that shows attacker and defender side by side. A copy outlives the match.
class GameBattleDiceInfo {
public:
    using Rolls = std::vector<int>; // faces from 0, highest first

    GameBattleDiceInfo(const Qel::Dice::Simulator& simulation, Territory* attackCountry, Territory* defendCountry,
                       Player* attackPlayer, Player* defendPlayer, bool isAttackerLeft);

    Territory* AttackCountry() const { return _attacker.country.Get(); }
    Territory* DefendCountry() const { return _defender.country.Get(); }
    Player* AttackPlayer() const { return _attacker.player.Get(); } // the owners when it was fought
    Player* DefendPlayer() const { return _defender.player.Get(); }
    bool IsAttackerLeft() const { return _isAttackerLeft; }

    Territory* LeftCountry() const { return Left().country.Get(); }
    Territory* RightCountry() const { return Right().country.Get(); }
    Player* LeftPlayer() const { return Left().player.Get(); }
    Player* RightPlayer() const { return Right().player.Get(); }
    // A reference into this object, so it must not be kept longer than the object itself.
    const Rolls& LastLeftDiceRolls() const { return Left().lastDiceRolls; }
    const Rolls& LastRightDiceRolls() const { return Right().lastDiceRolls; }
    int LeftLossCount() const { return Left().lossCount; }
    int RightLossCount() const { return Right().lossCount; }

private:
    // Land and player are references to the match's objects, while rolls and losses are values of
    // their own.
    struct Side {
        Ref<Territory> country;
        Ref<Player> player;
        Rolls lastDiceRolls;
        int lossCount;
    };
    // If the attacker is on the right, Left() is the defender. Right() tests the same flag the
    // other way round, so the two never give the same side.
    const Side& Left() const { return _isAttackerLeft ? _attacker : _defender; }
    const Side& Right() const { return _isAttackerLeft ? _defender : _attacker; }

    Side _attacker, _defender;
    bool _isAttackerLeft;
};
