/*
 * Brings a match onto the real game screen for the tests that build on it. SetUp loads the boards
 * and builds the screen before it chooses the map; StartMatch then seats the players, opens the
 * screen and uses Wait to let loading and animations go on.
 */
#pragma once
#include "RealScreensFixture.h"
#include "core/settings/Config.h"
#include "engine/base/Worker.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include "screens/game/GameScreen.h"

// The real match screen with the classic board; nothing is drawn.
class MatchScreenFixture : public RealScreensFixture {
protected:
    void SetUp() override
    {
        RealScreensFixture::SetUp();
        MapsInfo::SetFolder(BuildFolder() + "/assets/boards");
        MapManager::Init();
        GameManager::Init();
        BuildScreens({"game/screen"}, {"game/battleLog"});
        MapManager::SetMap(GameData::map().classic());
    }
    static void Wait(double seconds)
    {
        for (; seconds > 0; seconds -= 1.0 / 20) {
            // Pending work is finished before each step, so the frame finds its results there.
            // Five seconds take about 100 steps.
            Worker::FinishAll();
            FinishBackground();
            Loop::Step(1.0 / 20);
        }
    }
    // One person against AI players, or a localGroup of people, some seconds after the start.
    static void StartMatch(eGameSetupType type, int players, double seconds)
    {
        Config::SetSetupGameType(type);
        GameManager::Seats seats;
        for (int i = 0; i < players; ++i) {
            seats.push_back(std::make_unique<Player>("Player " + std::to_string(i)));
            seats.back()->lobbyIndex = i;
            if (i && type == eGameSetupType::localSingle)
                seats.back()->SetupAI(AI::Type::classic, AI::Difficulty::easy, AI::Persona::none);
        }
        // The seats are moved away here; from now on the players are reached through
        // GameManager::players.
        ASSERT_TRUE(GameManager::Setup(false, std::move(seats)));
        UIManager::Goto(BaseScreen::eState::game);
        Wait(seconds);
    }
    static GameScreen& Screen() { return *UIManager::game<GameScreen>(); }
};
