/*
 * Adds units to a conquered territory after a short pause.
 */
#include "ai/ZombieAIAttack.h"
#include "ai/AIController.h"
#include "ai/AITime.h"
#include "match/GameManager.h"

Routine ZombieAIAttack::OnConquest(Ref<Territory> target, int defenderLoss)
{
    co_await _ai.time().Pause(1.5 * _ai.time().GetBeforeActionTime());
    // Rounds up: 5 lost give 3, 1 gives 1, 0 gives none.
    int turned = (defenderLoss + 1) / 2;
    target->SetUnits(target->Units() + turned);
    ShowLabel(*target, '+', turned);
    GameManager::UpdateState();
}
