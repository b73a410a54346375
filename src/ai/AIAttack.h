#pragma once
#include "ai/AIPhase.h"

// Fights one whole battle with every step, until no attack is worth it.
class AIAttack : public AIPhase {
public:
    using AIPhase::AIPhase;
    Routine ExecuteAction() override;

    int AttackCount() const { return _attackCount; } // in this turn
    void StartNewTurn();

protected:
    virtual Routine OnConquest(Ref<Territory> target, int defenderLoss); // once all else is settled

private:
    struct Losses {
        int attacker = 0, defender = 0;
    };
    Territory* ChooseSource() const;
    Territory* ChooseTarget(Territory& source) const;
    int ChooseMoveUnits(Territory& source, Territory& target) const;
    void MoveIn(Territory& source, Territory& target, int units, Player* defender, const Losses& losses) const;

    int _attackCount = 0;
    std::vector<const Territory*> _refused; // targets that the rules kept it from in this turn
};
