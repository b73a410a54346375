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
            Worker::FinishAll();
            FinishBackground();
            Loop::Step(1.0 / 20);
        }
    }
    static GameScreen& Screen() { return *UIManager::game<GameScreen>(); }
};
