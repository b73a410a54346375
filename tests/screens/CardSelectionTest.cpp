/*
 * Checks how three cards are picked from a hand, and how the tray of cards behaves in a running
 * match. The first two tests work on GameCardSelection alone. The others start a match through the
 * fixture, change players and modes directly and let Wait run the game before they look at the
 * screen.
 */
#include "MatchScreenFixture.h"
#include "engine/scene/LifeCycle.h"
#include "map/GameInput.h"
#include "map/GameUnits.h"
#include "map/MapDisplay.h"
#include "match/turns/GameControlCards.h"
#include "screens/game/cards/GameCard.h"
#include "screens/game/cards/GameCardSelection.h"
#include "screens/game/cards/GameCards.h"
#include "screens/game/hud/GameFooter.h"
#include "screens/game/hud/GameHeader.h"
#include "ui/screens/OverlayScreen.h"
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

TEST(CardSelectionTest, HoldsThreePlacesInTheOrderPicked)
{
    const std::vector<Card> hand = {{Card::A}, {Card::B}, {Card::C}, {Card::Wild}};
    GameCardSelection chosen;
    // The order 3, 0, 2 differs from that of the hand, so a selection that sorted its places would
    // fail below.
    for (int place : {3, 0, 2}) EXPECT_TRUE(chosen.Toggle(place));
    EXPECT_FALSE(chosen.Toggle(1));
    EXPECT_THAT(chosen.CardsOf(hand), ElementsAre(hand[3], hand[0], hand[2]));
    // Slots count from zero: place 0 was picked second, hence 1.
    EXPECT_EQ(chosen.SlotOf(0), 1);
    // The shorter hand ends at place 2, so place 3 lies outside. The answer is empty, not the two
    // cards that are still there.
    EXPECT_THAT(chosen.CardsOf(std::span(hand).first(3)), IsEmpty()); // one of them has gone

    EXPECT_TRUE(chosen.Toggle(0)); // back into the hand
    EXPECT_THAT(chosen.Places(), ElementsAre(3, 2));
    EXPECT_THAT(chosen.CardsOf(hand), IsEmpty());
}

TEST(CardSelectionTest, FindsEqualCardsOneByOne)
{
    const std::vector<Card> hand = {{Card::B}, {Card::Wild}, {Card::A}, {Card::Wild}};
    GameCardSelection chosen;
    // The two wild cards are equal, so the second must not find place 1 again: it gets 3, and A
    // gets 2.
    chosen.Choose(hand, std::vector<Card>{{Card::Wild}, {Card::Wild}, {Card::A}});
    EXPECT_THAT(chosen.Places(), ElementsAre(1, 3, 2));
}

TEST_F(MatchScreenFixture, CardsAreCalledAsTheirThemeDrawsThem)
{
    StartMatch(eGameSetupType::localSingle, 2, 1);
    EXPECT_EQ(Card::GetTypeCopy(Card::A), "Infantry");
    GameManager::gameMode = eGameMode::ZombieApocalypse;
    MapDisplay::Show(true, true);
    Wait(1);
    EXPECT_EQ(Card::GetTypeCopy(Card::A), "Soldier");
    EXPECT_EQ(Card::GetTypeCopy(Card::C), "Truck");
}

TEST_F(MatchScreenFixture, CardsTakeThePlaceOfTheUnitPicker)
{
    StartMatch(eGameSetupType::localSingle, 2, 12);
    Screen().Input()->OnClickCountry(GameManager::players[0]->countriesOwn().front(), {}, true);
    Wait(1);
    // If the picker weren't open first, finding it closed after the click on the cards would prove
    // nothing.
    ASSERT_TRUE(Screen().Units()->isOpen());
    Screen().Footer()->OnCardsClick();
    Wait(1);
    EXPECT_FALSE(Screen().Units()->isOpen());
    EXPECT_TRUE(UIManager::overlay()->Title()->isOpen()) << "that of the cards";
    EXPECT_FALSE(Screen().Header()->IsShowingButtons());
}

TEST_F(MatchScreenFixture, CardsCanBeLookedAtWhileSomebodyElseMustTrade)
{
    StartMatch(eGameSetupType::localSingle, 2, 12);
    GameControl& game = *GameManager::game();
    GameManager::players[0]->cards = {{Card::A}, {Card::B}};
    game.SetPlayer(GameManager::players[0], false);
    game.cards().StartForceTradeCards();
    game.SetPlayer(GameManager::players[1], false);
    Screen().OpenTray(BaseTray::eTray::gameCards);
    Wait(1);
    // The two cards are those of players[0], though the turn has passed to players[1] by now.
    EXPECT_EQ(Screen().Cards()->Self().GetBelow<GameCard>().size(), 2u);
}

TEST_F(MatchScreenFixture, CardsThatMustBeTradedWaitForTheEndOfAPause)
{
    StartMatch(eGameSetupType::localSingle, 2, 12);
    GameControl& game = *GameManager::game();
    Player& own = *GameManager::players[0];
    own.cards.assign(5, {Card::A, MapManager::Map()->Territories().front()});
    // With no units left to place, it is the five cards that make Next return false.
    own.SetUnits(0);
    game.SetPlayer(&own, false);
    game.SetMode(GameControl::eMode::deploy);
    EXPECT_FALSE(game.Next(false));
    LifeCycle::SetPaused(true); // the computer sleeps
    LifeCycle::SetPaused(false);
    Wait(3);
    EXPECT_EQ(Screen().CurrentTray(), BaseTray::eTray::gamePause);
    EXPECT_FALSE(UIManager::overlay()->Popup()->IsOpen());
    // Leaving the pause is enough: the cards come up without being opened here.
    Screen().OnBackKeyPressed();
    Wait(1.3);
    EXPECT_EQ(Screen().CurrentTray(), BaseTray::eTray::gameCards);
}
