#pragma once
#include "../ui/ScreenFixture.h"
#include "assets/AssetComponents.h"
#include "core/settings/Config.h"
#include "data/GameData.h"
#include "engine/base/Worker.h"
#include "map/MapComponents.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include "screens/Rooms.h"
#include "screens/game/GameScreen.h"

// The real match screen with the classic board; nothing is drawn.
class MatchScreenFixture : public InterfaceFixture {
protected:
    void SetUp() override
    {
        InterfaceFixture::SetUp();
        Preferences::DeleteAll();
        Platform::Init(*Platform::Profile("desktop"));
        Graphics::Init();
        Graphics::SetDrawing(false);
        RegisterAssetComponents();
        RegisterUIComponents();
        RegisterMapComponents();
        Rooms::Register();
        GameData::FindReferences();
        MapsInfo::SetFolder(BuildFolder() + "/assets/boards");
        MapManager::Init();
        GameManager::Init();
        Layout::Register<PlainScreen<BaseScreen::eState::background>>("TestBackground");
        // A name for each test: several run at once.
        const std::string name = std::string("back-") + testing::UnitTest::GetInstance()->current_test_info()->name();
        const std::string back = BuildFolder() + "/assets/layouts/" + name + ".xml";
        std::ofstream(back) << "<layout><TestBackground name='Back' anchor='fill' with='Group'/></layout>";
        UIManager::Build(std::array<std::string_view, 3>{name, "game/screen", "ui/overlay"},
                         std::array<std::string_view, 1>{"game/battleLog"});
        std::remove(back.c_str());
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
