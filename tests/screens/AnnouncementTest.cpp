/*
 * Checks the order in which announcements are told and how they share the screen with pauses,
 * reports, popups and the board. The first tests drive a bare queue. The others start a match, let
 * simulated time pass with Wait and look at which call or tray is up. LastLandTest prepares a
 * conquest that beats a player, where the notice of defeat, the seized cards and the choice of
 * troops must follow one another.
 */
#include "MatchScreenFixture.h"
#include "engine/canvas/Graphic.h"
#include "engine/controls/Button.h"
#include "engine/scene/LifeCycle.h"
#include "map/BoardModules.h"
#include "map/GameInput.h"
#include "map/GameUnits.h"
#include "match/MatchHost.h"
#include "match/host/MatchAnnouncements.h"
#include "match/turns/CardTradeResult.h"
#include "screens/game/announcements/GameAnnouncement.h"
#include "screens/game/battle/GameAttackTray.h"
#include "screens/game/hud/GameFooter.h"
#include "screens/game/hud/GameHeader.h"
#include "screens/game/players/GameReport.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include <gmock/gmock.h>

using enum GameAnnouncementCall::eType;
using testing::ElementsAre;

namespace {
struct AnnouncementTest : testing::Test {
    GameAnnouncementQueue queue;
    Player anna{"Anna"}, ben{"Ben"}, carl{"Carl"};

    void Add(GameAnnouncementCall::eType type, Player& player) { queue.Add({.type = type, .player = player}); }
    // Empties the queue. A frozen queue hands out nothing but keeps its calls, so an empty list
    // doesn't mean that nothing waits.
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
    // Added in exactly the reverse of the expected order, so the result can't come from the order
    // of arrival.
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
    // A call counts as a repeat when both type and player match: Anna's second one is dropped,
    // Ben's is kept, which makes two.
    Add(defeated, anna);
    Add(defeated, anna);
    Add(defeated, ben);
    EXPECT_EQ(queue.Count(), 2);
    // The queue remembers the call it handed out last, here Ben's, and refuses the same one until
    // ForgetLast.
    TakeAll();
    Add(defeated, ben); // it is still shown
    EXPECT_EQ(queue.Count(), 0);
    queue.ForgetLast();
    Add(defeated, ben);
    EXPECT_EQ(queue.Count(), 1);
}

TEST_F(AnnouncementTest, OnlyTheNewestReinforcementsWait)
{
    // A newer call of this type replaces the waiting one even for another player, so four
    // additions leave one, the last.
    for (Player* player : {&anna, &ben, &carl}) Add(unitsReceived, *player);
    Add(unitsReceived, carl);
    ASSERT_EQ(queue.Count(), 1);
    EXPECT_EQ(queue.Next()->player.Get(), &carl);
}

TEST_F(MatchScreenFixture, OnASharedDeviceNobodySeesTheBoardOfTheNextPlayer)
{
    GameManager::isFogOfWar = true;
    StartMatch(eGameSetupType::localGroup, 2, 3);
    GameAnnouncement& announcement = *Screen().Announcement();
    auto isHidden = [&announcement] { return announcement.Get<Graphic>("background")->Alpha() == 1; };
    ASSERT_TRUE(announcement.IsCall(getReady));

    auto sleep = [] { // the computer does
        // Pausing and resuming at once leaves the pause tray open. The eight seconds after it
        // would outlast an announcement if time ran on for it, and the back key then closes the
        // tray.
        LifeCycle::SetPaused(true);
        LifeCycle::SetPaused(false);
        Wait(8);
        EXPECT_EQ(Screen().CurrentTray(), BaseTray::eTray::gamePause);
        EXPECT_TRUE(GameManager::isPaused());
        Screen().OnBackKeyPressed();
    };
    // What was up before the pause isn't repeated: getReady gives way to nextPlayer here, and
    // further down phaseChange to unitsReceived.
    sleep();
    ASSERT_TRUE(announcement.IsCall(nextPlayer));
    EXPECT_TRUE(isHidden());
    Wait(1);
    EXPECT_TRUE(HoverManager::IsFocused(UIManager::overlay()->BtnNext())) << "keys lead on, too";

    announcement.OnNextPressed();
    Wait(2);
    ASSERT_TRUE(announcement.IsCall(phaseChange));
    sleep();
    EXPECT_TRUE(announcement.IsCall(unitsReceived));
    Wait(4);
    ASSERT_FALSE(announcement.HasAny());
    Player& next = *GameManager::players[1];
    // Open shows its call at once, while the two others wait their turn. When phaseChange comes
    // up, nextPlayer is still waiting, so the board must already be covered: the device hasn't
    // changed hands yet.
    announcement.Open({.type = capital, .player = next, .capital = GameAnnouncementCapitalInfo{}});
    announcement.AddQueue({.type = phaseChange, .player = next});
    announcement.AddQueue({.type = nextPlayer, .player = next});
    Wait(3.1);
    ASSERT_TRUE(announcement.IsCall(phaseChange));
    EXPECT_TRUE(isHidden());
}

TEST_F(MatchScreenFixture, AReportHasItsTitleAgainAfterAnAnnouncement)
{
    StartMatch(eGameSetupType::localSingle, 3, 3);
    GameAnnouncement& announcement = *Screen().Announcement();
    // Waits for the opening announcements to end, 20 seconds at most, so that the report isn't
    // opened beneath them.
    for (int i = 0; i < 200 && announcement.HasAny(); ++i) Wait(0.1);
    Screen().Report()->SetCheater(*GameManager::players[1]);
    Screen().Report()->Open();
    announcement.Open({.type = defeated, .player = *GameManager::players[2]});
    ASSERT_TRUE(announcement.IsCall(defeated));
    // The announcement takes the overlay's title away from the open report, which has to get it
    // back afterwards.
    EXPECT_FALSE(UIManager::overlay()->Title()->isOpen());
    for (int i = 0; i < 200 && announcement.HasAny(); ++i) Wait(0.1);
    EXPECT_TRUE(UIManager::overlay()->Title()->isOpen());
}

TEST_F(MatchScreenFixture, LandIsChosenWhileAnAnnouncementStillFades)
{
    StartMatch(eGameSetupType::localSingle, 2, 12);
    GameAnnouncement& announcement = *Screen().Announcement();
    Player& own = *GameManager::players[0];
    announcement.Open({.type = phaseChange, .player = own});
    while (announcement.HasAny()) Wait(0.05);
    // HasAny is already false while the object is still active: this is the fade the test is
    // about. Without this check the click might come after it and prove nothing.
    ASSERT_TRUE(announcement.Self().IsActiveInTree());
    const Territory& land = **std::ranges::find(MapManager::Map()->Territories(), &own, &Territory::Player);
    Point(UIManager::MainCamera()->ToPixel(land.StartPosition()));
    Press(true);
    Press(false);
    EXPECT_TRUE(land.Selected());
}

TEST_F(MatchScreenFixture, TheBackKeyDoesNothingWhileAMatchIsAboutToBegin)
{
    struct Card final : OverlayModule {
        int BackKeyOrder() const override { return 1; }
    };
    // The card shows whether the key got through: it stays open while getReady is up and is closed
    // by the same key later.
    Card& card = Object::New("card", &UIManager::overlay()->Self()).Add<Card>();
    UIManager::overlay()->AddModule(&card);
    StartMatch(eGameSetupType::localSingle, 2, 3);
    ASSERT_TRUE(Screen().Announcement()->IsCall(getReady));
    Tap(KeyCode::Escape);
    EXPECT_TRUE(card.IsModuleOpen());
    EXPECT_TRUE(Screen().Announcement()->IsCall(getReady));
    Wait(9);
    ASSERT_FALSE(Screen().Announcement()->IsCall(getReady));
    Tap(KeyCode::Escape);
    EXPECT_FALSE(card.IsModuleOpen());
}

namespace {
// The person at this device is about to take the last land of the first AI player.
class LastLandTest : public MatchScreenFixture {
protected:
    void SetUp() override
    {
        MatchScreenFixture::SetUp();
        StartMatch(eGameSetupType::localSingle, 3, 12);
        Player &own = *GameManager::players[0], &loser = *GameManager::players[1];
        ASSERT_EQ(GameManager::game()->player(), &own);
        ASSERT_FALSE(Screen().Announcement()->HasAny());

        Territory &from = *MapManager::GetCountry("Alaska"), &to = *MapManager::GetCountry("Northwest Territory");
        // The loser's lands go to the third player before the target is handed back, so that the
        // target is the last one. Fifty units against one make the conquest as good as certain.
        for (Territory* land : MapManager::Map()->Territories())
            if (land->Player() == &loser) land->SetPlayer(GameManager::players[2]);
        from.SetPlayer(&own);
        from.SetUnits(50);
        to.SetPlayer(&loser);
        to.SetUnits(1);
        // With no units left to place, the turn can move on from reinforcement to the attack.
        own.SetUnits(0);
        ASSERT_TRUE(GameManager::game()->Next(false));
        Wait(3);
    }
    static void Attack()
    {
        // The order counts: the first click picks the land that attacks, the second its target,
        // and then the attack tray opens.
        for (const char* name : {"Alaska", "Northwest Territory"}) {
            Territory* land = MapManager::GetCountry(name);
            BoardModules::input->OnClickCountry(land, land->StartPosition(), false);
            Wait(2);
        }
        ASSERT_EQ(Screen().CurrentTray(), BaseTray::eTray::gameAttackTray);
        Screen().AttackTray()->AttackButton()->Clicked.Raise();
    }
    static void Sleep() // the computer does
    {
        LifeCycle::SetPaused(true);
        LifeCycle::SetPaused(false);
    }
};
} // namespace

TEST_F(LastLandTest, WhoBeatsAPlayerHearsSoThenGetsTheCardsThenMovesIn)
{
    GameAnnouncement& announcement = *Screen().Announcement();
    GameManager::players[1]->cards = {{.type = Card::Wild}, {.type = Card::Wild}};
    Attack();
    std::vector<GameAnnouncementCall::eType> told;
    // Samples ten seconds in steps of 0.05 and notes a type when it differs from the last one
    // noted. In none of these steps may the choice of troops be active beside an announcement.
    for (int i = 0; i < 200; ++i) {
        Wait(0.05);
        for (auto type : {defeated, cardsSeized, cardsSeizedLimit})
            if (announcement.IsCall(type) && (told.empty() || told.back() != type)) told.push_back(type);
        EXPECT_FALSE(announcement.HasAny() && BoardModules::units->Self().IsActive());
    }
    EXPECT_THAT(told, ElementsAre(defeated, cardsSeized));
    EXPECT_EQ(GameManager::players[0]->cards.size(), 2u);
    EXPECT_TRUE(BoardModules::units->Self().IsActive());
}

TEST_F(LastLandTest, NothingThatIsAskedForMeanwhileCoversTheMoveIn)
{
    Attack();
    // Stops as soon as the defeat is announced, so that the click on the settings falls into the
    // announcement.
    for (int i = 0; i < 100 && !Screen().Announcement()->IsCall(defeated); ++i) Wait(0.05);
    Click(*Screen().Header()->Self().Find("buttons/settings"));
    Wait(5);
    EXPECT_TRUE(BoardModules::units->Self().IsActive());
    EXPECT_NE(Screen().CurrentTray(), BaseTray::eTray::gameSettings);
    EXPECT_LT(Screen().Footer()->Place().AnchoredPosition().y, -100) << "the button for cards is there";
}

TEST_F(LastLandTest, APauseDuringTheRollHoldsAndTheMoveInFollowsIt)
{
    MapManager::GetCountry("Brazil")->SetPlayer(GameManager::players[1]); // who isn't beaten then
    Attack();
    // Half a second in, the dice are still rolling. The next eight seconds let the battle end
    // behind the pause, which must neither close nor let the choice of troops appear.
    Wait(0.5);
    Sleep();
    Wait(8);
    EXPECT_EQ(Screen().CurrentTray(), BaseTray::eTray::gamePause);
    EXPECT_FALSE(BoardModules::units->Self().IsActive());
    Screen().OnBackKeyPressed();
    Wait(8);
    EXPECT_TRUE(BoardModules::units->Self().IsActive());
}

TEST_F(LastLandTest, ThatAPlayerIsOutIsToldAfterTheNoticeOfTheWinnersTradeAndAfterAPause)
{
    GameAnnouncement& announcement = *Screen().Announcement();
    CardTradeResult trade;
    trade.player = GameManager::players[2];
    MatchHost::Announcements().ShowCardsTraded(trade);
    ASSERT_TRUE(UIManager::overlay()->Popup()->IsOpen());
    // The open popup holds this call back, so it isn't shown yet. It has to survive the pause as
    // well and be up as soon as the back key closes the pause, without any further wait.
    announcement.Open({.type = defeated, .player = *GameManager::players[1]});
    EXPECT_FALSE(announcement.IsCall(defeated));
    Sleep();
    Wait(3);
    EXPECT_EQ(Screen().CurrentTray(), BaseTray::eTray::gamePause);
    Screen().OnBackKeyPressed();
    EXPECT_TRUE(announcement.IsCall(defeated));
}
