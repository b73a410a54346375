/*
 * Checks the footer of a match: the status areas for round, capitals and percentage, which depend
 * on the mode, and the tab for trading cards. Each case sets up a new match and calls
 * OnUpdateState by hand, on one footer that lives through them all.
 */
#include "MatchScreenFixture.h"
#include "engine/canvas/Label.h"
#include "screens/game/hud/GameFooter.h"

TEST_F(MatchScreenFixture, TheFooterTellsHowFarTheMatchHasGot)
{
    GameFooter& footer = *Screen().Footer();
    // A hidden area gives an empty text, so one table can test both which areas show and what they
    // say.
    auto text = [&footer](const std::string& area) {
        const Object& found = *footer.Self().Find("status/" + area);
        return found.IsActive() ? found.Find("value")->Get<Label>()->Text() : "";
    };

    struct Case {
        eGameMode mode;
        int round;
        const char *area, *text;
    };
    // Rounds count from zero here and from one on the screen, so round 4 of 5 reads "5/5". In
    // CapitalConquest round 2 still shows its number, while in round 3 the capitals stand in its
    // place.
    for (const Case& one : {Case{eGameMode::RapidRound, 0, "round", "1/5"},
                            {eGameMode::RapidRound, 4, "round", "5/5"},
                            {eGameMode::CapitalConquest, 2, "round", "3"},
                            {eGameMode::CapitalConquest, 3, "capital", "1/3"},
                            {eGameMode::CapitalConquest, 3, "round", ""},
                            {eGameMode::RapidPercentage, 0, "percentage", "59%"},
                            {eGameMode::Speedy, 6, "round", "7"}}) {
        GameManager::Init();
        Config::SetSetupGameType(eGameSetupType::localSingle);
        GameManager::gameMode = one.mode;
        GameManager::roundLimit = 5;
        GameManager::Seats seats;
        for (int i = 0; i < 3; ++i) {
            seats.push_back(std::make_unique<Player>("Player " + std::to_string(i)));
            seats.back()->lobbyIndex = i;
        }
        ASSERT_TRUE(GameManager::Setup(false, std::move(seats)));
        const auto& land = MapManager::Map()->Territories();
        for (std::size_t i = 0; i < land.size(); ++i) {
            // 25 of 42 is 59.5 percent and must read "59%", so the share is cut, not rounded.
            land[i]->SetPlayer(GameManager::players[i < 25 ? 0 : 1 + i % 2]); // 25 of 42
            land[i]->SetIsCapital(i == 0);
        }
        GameManager::currentRound = one.round;
        footer.OnUpdateState();
        EXPECT_EQ(text(one.area), one.text) << int(one.mode) << " in round " << one.round;
    }
    // The last round of a former match was red.
    const Label& round = *footer.Self().Find("status/round/value")->Get<Label>();
    EXPECT_EQ(round.Material().Get().outlineColor, glm::vec4(0, 0, 0, 1));

    const Object& tab = *footer.Self().Find("tradeTab");
    EXPECT_FALSE(tab.IsActive());
    GameControl& game = *GameManager::game();
    game.SetPlayer(GameManager::players[0], false);
    game.player()->cards.assign(3, Card{Card::A, nullptr});
    game.SetMode(GameControl::eMode::deploy);
    footer.OnUpdateState();
    // The hand stays the same from here on, so it is the mode alone that hides the tab again.
    EXPECT_TRUE(tab.IsActive());
    game.SetMode(GameControl::eMode::combat);
    footer.OnUpdateState();
    EXPECT_FALSE(tab.IsActive());
}
