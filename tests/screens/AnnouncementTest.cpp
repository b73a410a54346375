#include "screens/game/GameAnnouncementQueue.h"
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
    ASSERT_EQ(queue.Count(), 1);
    EXPECT_EQ(queue.Next()->player.Get(), &carl);
}
