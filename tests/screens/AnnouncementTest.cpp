#include "MatchScreenFixture.h"
#include "engine/canvas/Graphic.h"
#include "engine/scene/LifeCycle.h"
#include "screens/game/GameAnnouncement.h"
#include <gmock/gmock.h>

using enum GameAnnouncementCall::eType;
using testing::ElementsAre;

namespace {
struct AnnouncementTest : testing::Test {
    GameAnnouncementQueue queue;
    Player anna{"Anna"}, ben{"Ben"}, carl{"Carl"};

    void Add(GameAnnouncementCall::eType type, Player& player) { queue.Add({.type = type, .player = player}); }
    std::vector<GameAnnouncementCall::eType> TakeAll()
    {
        std::vector<GameAnnouncementCall::eType> types;
        while (auto call = queue.Next()) types.push_back(call->type);
        return types;
    }
};
} // namespace

TEST_F(AnnouncementTest, WhatMattersMostComesFirst)
{
    queue.isFrozen = true;
    for (auto type : {phaseChange, zombieOutbreak, capital, getReady}) Add(type, anna);
    EXPECT_THAT(TakeAll(), ElementsAre());
    queue.isFrozen = false;
    EXPECT_THAT(TakeAll(), ElementsAre(getReady, capital, zombieOutbreak, phaseChange));

    Add(cardsSeized, anna);
    Add(defeated, ben);
    EXPECT_THAT(TakeAll(), ElementsAre(defeated, cardsSeized));
}

TEST_F(AnnouncementTest, NothingIsToldTwice)
{
    Add(defeated, anna);
    Add(defeated, anna);
    Add(defeated, ben);
    EXPECT_EQ(queue.Count(), 2);
    TakeAll();
    Add(defeated, ben); // it is still shown
    EXPECT_EQ(queue.Count(), 0);
    queue.ForgetLast();
    Add(defeated, ben);
    EXPECT_EQ(queue.Count(), 1);
}

TEST_F(AnnouncementTest, OnlyTheNewestReinforcementsWait)
{
    for (Player* player : {&anna, &ben, &carl}) Add(unitsReceived, *player);
    Add(unitsReceived, carl);
    ASSERT_EQ(queue.Count(), 1);
    EXPECT_EQ(queue.Next()->player.Get(), &carl);
}

TEST_F(MatchScreenFixture, OnASharedDeviceNobodySeesTheBoardOfTheNextPlayer)
{
    Config::SetSetupGameType(eGameSetupType::localGroup);
    GameManager::isFogOfWar = true;
    GameManager::Seats seats;
    for (int i = 0; i < 2; ++i) {
        seats.push_back(std::make_unique<Player>("Player " + std::to_string(i)));
        seats.back()->lobbyIndex = i;
    }
    ASSERT_TRUE(GameManager::Setup(false, std::move(seats)));
    UIManager::Goto(BaseScreen::eState::game);
    Wait(3);
    GameAnnouncement& announcement = *Screen().Announcement();
    auto isHidden = [&announcement] { return announcement.Get<Graphic>("background")->Alpha() == 1; };
    ASSERT_TRUE(announcement.IsCall(getReady));

    auto sleep = [] { // the computer does
        LifeCycle::SetPaused(true);
        LifeCycle::SetPaused(false);
        Wait(8);
        EXPECT_EQ(Screen().CurrentTray(), BaseTray::eTray::gamePause);
        EXPECT_TRUE(GameManager::isPaused());
        Screen().OnBackKeyPressed();
    };
    sleep();
    ASSERT_TRUE(announcement.IsCall(nextPlayer));
    EXPECT_TRUE(isHidden());

    announcement.OnNextPressed();
    Wait(2);
    ASSERT_TRUE(announcement.IsCall(phaseChange));
    sleep();
    EXPECT_TRUE(announcement.IsCall(unitsReceived));
    Wait(4);
    ASSERT_FALSE(announcement.HasAny());
    Player& next = *GameManager::players[1];
    announcement.Open({.type = capital, .player = next, .capital = GameAnnouncementCapitalInfo{}});
    announcement.AddQueue({.type = phaseChange, .player = next});
    announcement.AddQueue({.type = nextPlayer, .player = next});
    Wait(3.1);
    ASSERT_TRUE(announcement.IsCall(phaseChange));
    EXPECT_TRUE(isHidden());
}
