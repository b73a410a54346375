/*
 * Puts a started match and the two modules that show it on one canvas. A test changes the match,
 * calls Refresh and reads what glows, without the full game screen. The resource root and the
 * match must be ready before the layouts are built from them.
 */
#pragma once
#include "Folders.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Layout.h"
#include "engine/controls/Controls.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Resources.h"
#include "map/BoardModules.h"
#include "map/GameMap.h"
#include "map/GameUnits.h"
#include "map/MapComponents.h"
#include "map/MapScreen.h"
#include "match/MatchFixture.h"
#include "ui/screens/UIComponents.h"

// Six territories in a row that belong in turn to two players, with their labels and the unit picker. The first player
// sits here.
class BoardInPlayFixture : public MatchFixture {
protected:
    void SetUp() override
    {
        Controls::Init();
        Graphics::Init();
        Resources::SetRoot(BuildFolder() + "/assets");
        Window::SetSize({1920, 1080});
        static const bool isRegistered = (RegisterUIComponents(), RegisterMapComponents(), true);
        (void)isRegistered;
        LoadRow(6);
        StartMatch({"Ann", "Bot"});
        DealLand();
        Object& canvas = Object::New("canvas");
        canvas.Add<Canvas>();
        map = Layout::Build("game/map", &canvas).Get<GameMap>();
        units = Layout::Build("game/units", &canvas).Get<GameUnits>();
        // Both modules are initialised before either is entered, so neither enters while the other
        // is half set up.
        units->Init();
        map->Init();
        units->Enter();
        map->Enter();
    }
    void TearDown() override
    {
        BoardModules::SetScreen(nullptr);
        Loop::Reset();
    }
    // Asks the map for an update and carries it out at once, so that a test needn't step the loop.
    static void Refresh()
    {
        BoardModules::map->OnUpdateState();
        BoardModules::map->CheckUpdateState();
    }
    // Joins the id texts of the glowing lands in map order with nothing between them; empty if
    // none glows.
    static std::string Glowing()
    {
        std::string lands;
        for (const Territory* land : MapManager::Map()->Territories())
            if (land->Highlighted()) lands += land->IDText();
        return lands;
    }

    Ref<GameMap> map;
    Ref<GameUnits> units;
};
