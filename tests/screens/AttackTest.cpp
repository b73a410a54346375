#include "MatchScreenFixture.h"
#include "engine/controls/Button.h"
#include "map/GameInput.h"
#include "map/GameUnits.h"
#include "screens/game/GameAction.h"
#include "screens/game/battle/AttackLimit.h"
#include "screens/game/battle/GameAttackPlayers.h"
#include "screens/game/battle/GameAttackTray.h"
#include <cmath>

TEST(Attack, LimitCommitsWholeUnitsAndLeavesOneAtHome)
{
    struct Case {
        int units;
        float share;
        int committed, stopUntil;
    };
    for (const Case& one : {Case{2, 1, 1, 0},
                            {2, 0, 1, 0},
                            {3, 0.5f, 1, 1},
                            {3, 0.74f, 1, 1},
                            {3, 0.75f, 2, 0},
                            {11, 0.25f, 2, 8},
                            {11, 0.35f, 4, 6},
                            {12, 1, 11, 0}}) {
        const AttackLimit limit(one.units, one.share);
        EXPECT_EQ(limit.Committed(), one.committed) << one.units << " " << one.share;
        EXPECT_EQ(limit.StopUntil(), one.stopUntil) << one.units << " " << one.share;
    }
    EXPECT_FALSE(AttackLimit(2, 1).IsChoice());
    EXPECT_TRUE(AttackLimit(11, 1).ShowsLeast());
    EXPECT_FALSE(AttackLimit(12, 1).ShowsLeast());
}

TEST(Attack, OnlyBalancedDiceAreEverCertain)
{
    struct Case {
        float chance;
        int balanced, trueRandom;
    };
    for (const Case& one : {Case{0, 0, 1},
                            {4e-5f, 0, 1},
                            {0.003f, 1, 1},
                            {0.5f, 50, 50},
                            {0.998f, 99, 99},
                            {1 - 5e-5f, 100, 99},
                            {1, 100, 99},
                            {-1, -1, -1},
                            {NAN, -1, -1}}) {
        EXPECT_EQ(GameAttackPlayers::GetDicePercentage(eDiceRoll::BalancedBlitz, one.chance), one.balanced);
        EXPECT_EQ(GameAttackPlayers::GetDicePercentage(eDiceRoll::TrueRandom, one.chance), one.trueRandom);
    }
}

TEST_F(MatchScreenFixture, WhoFoughtSlidesAwayOnceTheLandIsTaken)
{
    StartMatch(eGameSetupType::localSingle, 2, 12);
    Territory &from = *MapManager::Map()->Territories().front(), &to = *from.Links().front();
    from.SetPlayer(GameManager::players[0]), to.SetPlayer(GameManager::players[1]);
    from.SetUnits(40), to.SetUnits(1);
    GameManager::game()->SetMode(GameControl::eMode::combat);
    GameManager::UpdateState();
    for (Territory* land : {&from, &to}) {
        Wait(1);
        Screen().Input()->OnClickCountry(land, {}, true);
    }
    Wait(1);
    Screen().AttackTray()->AttackButton()->Clicked.Raise();
    for (int i = 0; i < 100 && !Screen().Units()->isOpen(); ++i) Wait(0.05);
    ASSERT_TRUE(Screen().Units()->isOpen());
    const Object& face = *Screen().AttackPlayers()->Get("left/side");
    EXPECT_TRUE(face.IsActive());
    Wait(1);
    EXPECT_FALSE(face.IsActive());
}

TEST_F(MatchScreenFixture, WhatOthersSelectedGoesWithTheirMatch)
{
    StartMatch(eGameSetupType::localSingle, 2, 1);
    GameManager::game()->SetPlayer(GameManager::players[1], false);
    GameAction& action = *Screen().Action();
    action.TriggerSelection(false, MapManager::Map()->Territories());
    ASSERT_FALSE(action.countrySelection().empty());
    Screen().Exit(BaseScreen::eState::home, true);
    EXPECT_TRUE(action.countrySelection().empty());
}
