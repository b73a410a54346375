/*
 * Tries out the question for a number of units: a request brings its limits, its lands and a
 * callback, and the callback gets the number once. Ask registers and opens a request and collects
 * the replies as text, which Answers hands over and empties. When a request is closed by force,
 * the phase decides the number: the most while deploying, the least in combat.
 */
#include "BoardInPlayFixture.h"
#include "engine/canvas/Label.h"
#include "ui/elements/UICopy.h"
#include "ui/widgets/NumberScroller.h"

class GameUnitsTest : public BoardInPlayFixture {
protected:
    void Ask(int min, int max, std::initializer_list<Territory*> countries, bool isCancelable = true)
    {
        units->Register(
            *UICopy::Row("ui_game_units_titleFortify"), min, max, isCancelable,
            [this](int count, std::span<Territory* const> lands, bool isAutomatic) {
                // The exclamation mark stands for isAutomatic. A forced close gives "4! ", while a
                // request with one possible number gives plain "4 ".
                answers += std::to_string(count) + (isAutomatic ? "! " : " ");
                if (onAnswer) onAnswer();
            },
            countries);
        units->Open();
    }
    std::string Answers() { return std::exchange(answers, ""); }
    std::string Shown(int land) const { return map->Label(Land(land))->Puck().UnitsLabel().Text(); }

    std::string answers;
    std::function<void()> onAnswer;
};

TEST_F(GameUnitsTest, TheWheelStartsAtTheMostAndTheBoardFollowsIt)
{
    GameManager::game()->SetMode(GameControl::eMode::fortify);
    Land(2).SetUnits(9);
    Land(4).SetUnits(1);
    Ask(1, 8, {&Land(2), &Land(4)});
    EXPECT_TRUE(units->isOpen());
    // The board shows the outcome in advance: with 8 moved, 9 - 8 = 1 and 1 + 8 = 9. With 3 it
    // becomes 6 and 4.
    EXPECT_EQ("1 9", Shown(2) + " " + Shown(4));
    units->Slider()->SetSelectedValue(3);
    units->OnUpdate();
    EXPECT_EQ("6 4", Shown(2) + " " + Shown(4));
    units->ClickOK();
    EXPECT_EQ("", Answers()) << "the click that opened it";
    Loop::RunFor(0.3);
    units->ClickOK();
    EXPECT_EQ("3 ", Answers());
    EXPECT_FALSE(units->isOpen());
}

TEST_F(GameUnitsTest, AnswersByItselfWhereThereIsNothingToChoose)
{
    GameManager::game()->SetMode(GameControl::eMode::deploy);
    Ask(4, 4, {&Land(0)});
    EXPECT_EQ("4 ", Answers());
    // A request that may not be cancelled stays open after the cancel click until it has an
    // answer.
    Ask(1, 4, {&Land(0)}, false);
    units->OnCancelClick();
    EXPECT_TRUE(units->isOpen());
    units->ForceClose(true, false);
    EXPECT_EQ("4! ", Answers());
    // The request has been answered, so closing again adds no second reply.
    units->ForceClose(true, false);
    EXPECT_EQ("", Answers());

    GameManager::game()->SetMode(GameControl::eMode::combat);
    Ask(1, 4, {&Land(0), &Land(1)});
    units->ForceClose(true, false);
    EXPECT_EQ("1! ", Answers());
    Ask(1, 4, {&Land(0), &Land(1)});
    units->OnCancelClick();
    EXPECT_FALSE(units->isOpen());

    GameManager::game()->SetPlayer(&Seat(1), false);
    Ask(2, 4, {&Land(1), &Land(3)});
    EXPECT_EQ("2! ", Answers()) << "somebody else's turn";
}

TEST_F(GameUnitsTest, ARequestOutlivesTheClosingOfTheOneBefore)
{
    GameManager::game()->SetMode(GameControl::eMode::deploy);
    onAnswer = [this] {
        onAnswer = nullptr;
        Ask(1, 5, {&Land(2)});
    };
    // This request answers itself, and its callback asks the next one while the first is still
    // closing. That closing must not take the new request along.
    Ask(3, 3, {&Land(0)});
    EXPECT_TRUE(units->isOpen());
    EXPECT_EQ(&Land(2), units->countries().at(0));
    units->ForceClose(true, false);
    EXPECT_EQ("3 5! ", Answers());
}

TEST_F(GameUnitsTest, WaitsBehindAnnouncements)
{
    struct Announcing final : MapScreen {
        bool isAnnouncing = true;
        bool HasAnnouncement() const override { return isAnnouncing; }
    } screen;
    BoardModules::SetScreen(&screen);
    GameManager::game()->SetMode(GameControl::eMode::deploy);
    Ask(1, 4, {&Land(0)});
    EXPECT_TRUE(units->isOpen() && !units->IsVisible());
    screen.isAnnouncing = false;
    // Once the announcement is over, opening again brings the waiting request into view.
    units->Open();
    EXPECT_TRUE(units->IsVisible());
    units->Hide();
    EXPECT_TRUE(units->isOpen());
    units->CloseIfOptional();
    EXPECT_FALSE(units->isOpen());
    EXPECT_EQ("", Answers());
}
