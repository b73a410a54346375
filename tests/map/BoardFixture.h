/*
 * Builds the game screen that the camera and input tests run on. SetUp loads the board data, goes
 * to the game state, builds the four modules from their layouts and lets Steps update them on each
 * frame of the loop. A test then calls Begin to deal the land and set the turn, and ShowBoard
 * first if it needs the land drawn and clickable. TearDown takes the display and the map away
 * before the screen itself.
 */
#pragma once
#include "Folders.h"
#include "assets/AssetComponents.h"
#include "core/settings/Config.h"
#include "engine/base/Clock.h"
#include "map/BoardModules.h"
#include "map/GameCamera.h"
#include "map/GameInput.h"
#include "map/GameMap.h"
#include "map/GameUnits.h"
#include "map/MapComponents.h"
#include "map/MapDisplay.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include "ui/ScreenFixture.h"

// The classic board under its camera, between two people, and the player's hands on it.
class BoardFixture : public ScreenFixture {
protected:
    // Steps the modules as their screen does.
    class Steps final : public CanvasComponent {
    public:
        // The order counts: input is handled first, so camera, units and map run after it within
        // the same frame.
        void Step() override
        {
            BoardModules::input->OnUpdate();
            BoardModules::camera->OnUpdate();
            BoardModules::units->OnUpdate();
            BoardModules::map->OnUpdate();
        }
    };

    void SetUp() override
    {
        // A static's initializer runs once for the whole process, so the components are registered
        // a single time however many tests use the fixture.
        static const bool isRegistered = (RegisterAssetComponents(), RegisterMapComponents(), true);
        (void)isRegistered;
        gameParts = "<Module name='status' size='1'/>"; // nothing else lies over the board
        ScreenFixture::SetUp();
        // Must come before the managers load, as the map data is looked up through this folder;
        // TearDown sets it back.
        MapsInfo::SetFolder(BuildFolder() + "/assets/boards");
        GameManager::Init();
        MapManager::Init();
        MapManager::Load();
        Config::SetSetupGameType(eGameSetupType::localGroup);
        GoTo(eState::game);
        AddTray(*UIManager::current, "status", eTray::gameStatus, {});
        for (const char* layout : {"game/camera", "game/input", "game/units", "game/map"}) {
            BaseModule& module = *Layout::Build(layout, &UIManager::current->Self()).Get<BaseModule>();
            module.Init();
            module.Enter();
        }
        // Added only after all four modules exist, because each step dereferences them without a
        // check.
        Object::New("steps", &UIManager::current->Self()).Add<Steps>();
        Loop::RunFor(1); // the camera has flown home
    }
    void TearDown() override
    {
        MapDisplay::Init();
        MapManager::Unload();
        GameManager::SetSeats({});
        MapsInfo::SetFolder({});
        ScreenFixture::TearDown();
    }

    // The board itself, with its land to click on.
    static void ShowBoard()
    {
        MapDisplay::Init();
        bool isThere = false;
        // The listener writes to a local by reference, so the token stays in scope until the wait
        // is over.
        const EventToken token = MapDisplay::MapReady.Add([&isThere](bool success) { isThere = success; });
        MapDisplay::Show(false, false);
        // Steps frames of 0.02 until the board reports, giving up after 120 seconds. The assertion
        // after it needs a function returning void and leaves only this helper.
        for (Stopwatch waiting; !isThere && waiting.Seconds() < 120;) Loop::RunFor(0.02); // the theme is being read
        ASSERT_TRUE(isThere);
    }

    static GameCamera& TheCamera() { return *BoardModules::camera; }
    static GameInput& TheInput() { return *BoardModules::input; }
    // The result is dereferenced at once, so the name must be one the loaded board has.
    static Territory& Land(std::string_view name) { return *MapManager::GetCountry(name); }
    static Player& Seat(int place) { return *GameManager::players.at(std::size_t(place)); }

    // All land is the first one's with three units each, but for these; it is the first one's turn.
    static void Begin(GameControl::eMode mode, std::initializer_list<std::string_view> landOfSecond)
    {
        GameManager::InitializeMode();
        GameManager::InitializeControl(MapManager::Map()->Territories());
        GameManager::Seats seats;
        for (int i = 0; i < 2; ++i) {
            seats.push_back(std::make_unique<Player>("Player " + std::to_string(i)));
            seats.back()->lobbyIndex = i;
        }
        // The seats have to be in place before any land is dealt, since Seat looks the players up
        // in GameManager.
        GameManager::SetSeats(std::move(seats));
        for (Territory* land : MapManager::Map()->Territories()) {
            land->SetPlayer(&Seat(0));
            land->SetUnits(3);
        }
        // Changes only the owner; these lands keep the three units given above.
        for (std::string_view name : landOfSecond) Land(name).SetPlayer(&Seat(1));
        GameManager::game()->SetPlayer(&Seat(0), false);
        GameManager::game()->SetMode(mode);
    }
};
