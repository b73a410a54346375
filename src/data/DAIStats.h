#pragma once
#include <string_view>

// What an AI player of one character cares for: weights from 0 to 100 for its choices.
class DAIStats {
public:
    std::string_view id; // the name of the character

    float risky = 0, continentBonus = 0, cardBonus = 0, eliminatePlayer = 0, focusLeadingPlayer = 0;

    float claimContinentGain = 0, claimContinentSteal = 0, claimContinentBonus = 0, claimContinentSize = 0;
    float claimNearSelf = 0, claimNearEnemy = 0, claimNearUnclaimed = 0, claimContinentBorder = 0;

    float claimDeploySpread = 0, claimDeployStack = 0, claimDeployContinent = 0, claimDeployCounter = 0;
    float claimDeploySufficient = 0, claimDeployAbandon = 0;

    float capitalContinentOwnership = 0, capitalEnemyStrength = 0, capitalNeighbourStrength = 0, capitalUnitCount = 0;

    float deployContinentOwnership = 0, deployBorderWeakness = 0, deployEnemyStrength = 0;

    float attackFromContinentOwnership = 0, attackToContinentOwnership = 0, attackContinentLoss = 0;
    float attackEnemyStrength = 0;
    float attackSuccessThreshold = 0, attackSuccessDesperateThreshold = 0; // chance to win from which it attacks

    float fortifyNoEnemiesPower = 0, fortifyBorderWeakness = 0, fortifyContinentOwnership = 0, fortifyHumanRatio = 0;
    float fortifyEnemyStrength = 0, fortifyUnitCount = 0;

    float objectiveZombieFocus = 0, objectiveRapidPercentage = 0, objectiveRapidRound = 0;
    float objectiveCapitalDefence = 0, objectiveCapitalAttack = 0;
};
