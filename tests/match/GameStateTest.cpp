#include "MatchFixture.h"

class GameStateTest : public MatchFixture {};

TEST_F(GameStateTest, Smoke)
{
    StartMatch({"P", "Ann", "Bob"});
    DealLand();
    std::string text = GameState::complete();
    std::cout << text << "\n";
    ASSERT_TRUE(GameState::Validate(text));
    EXPECT_EQ(text, GameState::complete());
    for (auto& l : log) std::cout << l << "\n";
}
