/*
 * Measures frames of the 3D board, from plain boxes through real maps to a whole match, and also
 * rays that pick land. A Scene opens the one window, resets the loop and offers boards to show; a
 * Match builds on a Scene and adds the players, pieces and interface of a game. Most benchmarks
 * give Run a frame that makes its changes and then steps the loop, which does the drawing. Window,
 * loop and match managers are shared by the whole program, so Scene and Match clear up behind them
 * for the next benchmark.
 */
#include "Allocations.h"
#include "assets/AssetComponents.h"
#include "data/DPlayerColor.h"
#include "data/GameData.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Shapes.h"
#include "engine/controls/Controls.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/Pick.h"
#include "engine/drawing/PickShape.h"
#include "engine/drawing/RenderTarget.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Resources.h"
#include "map/BoardView.h"
#include "map/GameCamera.h"
#include "map/GameMap.h"
#include "map/MapComponents.h"
#include "map/MapDisplay.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include "ui/screens/UIComponents.h"
#include <cstdlib>
#include <deque>

// What a frame costs our own processor time: everything is sent to the graphics driver, which is told to draw nothing
// (Mesa's GALLIUM_NOOP), so its software rasteriser isn't counted. GALLIUM_NOOP=0 counts that too.
namespace {
struct Scene {
    std::vector<std::unique_ptr<Mesh>> meshes;
    std::vector<MeshRenderer*> lands;
    Material land{"land"};

    Scene()
    {
        // The last argument 0 keeps a value that is already set, so both can be chosen from
        // outside. They must be set before the window opens, because that is when the video and
        // graphics drivers are loaded.
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        setenv("GALLIUM_NOOP", "1", 0);
        Loop::Reset();
        Window::Settings settings;
        settings.size = {1920, 1080};
        if (!Window::IsOpen()) Window::Open(settings); // one for all: sprites stay on the graphics card
        Graphics::Init();
    }
    // A destructor's body runs before its members go, so the loop is reset while the meshes and
    // the material that renderers point to still exist.
    ~Scene() { Loop::Reset(); }

    BoardView& ShowMap(const std::string& id)
    {
        // The reader comes first, as the load below is for a board file. The id must be one that
        // MapsInfo knows, since what it returns is dereferenced at once.
        RegisterBoardReader();
        Object::New("camera").Add<GameCamera>().Init();
        BoardView& board = BoardView::Create(*MapsInfo::GetMapInfo(id), Resources::Load<BoardAsset>("boards/" + id));
        return board;
    }

    // 100 bodies of 700 triangles, each in its own colour.
    void AddBoard()
    {
        Object& pivot = Object::New("pivot");
        pivot.SetLocalEuler({72.5f, 0, 0});
        Camera& camera = Object::New("camera", &pivot).Add<Camera>();
        camera.Self().SetLocalPosition({0, 0, -900});
        camera.farClip = 2000;
        camera.light.shadow = 0.5f;
        for (int i = 0; i < 100; ++i) {
            // Each land gets a mesh of its own, though all have the same shape, so that a
            // benchmark can recolour one without the others. The Scene owns the meshes; renderers
            // and pick shapes only get pointers.
            meshes.push_back(Shapes::RoundedBox({100, 8, 70}, 3, 3));
            meshes.back()->SetColor(glm::vec4(1));
            Object& object = Object::New("land");
            // A grid of ten by ten. Steps of 110 and 80 leave gaps of 10 between boxes of 100 by
            // 70.
            object.SetPosition({i % 10 * 110 - 500, 0, i / 10 * 80 - 360});
            MeshRenderer& renderer = object.Add<MeshRenderer>();
            renderer.SetMesh(meshes.back().get());
            renderer.SetMaterial(&land);
            // The material is shared by all 100, so a colour of one land has to go into the
            // overrides of its renderer.
            renderer.Overrides().SetColor("_Color", {i % 10 / 10.0f, 0.5f, 0.5f, 1});
            lands.push_back(&renderer);
            object.Add<PickShape>().SetMesh(meshes.back().get());
        }
    }
};
} // namespace

static void BoardAtRest(benchmark::State& state)
{
    Scene scene;
    scene.AddBoard();
    Run(state, [] { Loop::Step(1.0 / 60); });
}
BENCHMARK(BoardAtRest)->Unit(benchmark::kMillisecond);

static void BoardWithTenLandsFlashing(benchmark::State& state)
{
    Scene scene;
    scene.AddBoard();
    float time = 0;
    Run(state, [&] {
        // Time moves on in every frame, so mesh colour, override and position all get new values
        // and none can be skipped as unchanged.
        time += 0.01f;
        for (int i = 0; i < 10; ++i) {
            scene.meshes[i]->SetColor({time, 1, 1, 1});
            scene.lands[i]->Overrides().SetColor("_Color", {time, 0, 0, 1});
            scene.lands[i]->Self().SetLocalPosition({0, time, 0});
        }
        Loop::Step(1.0 / 60);
    });
}
BENCHMARK(BoardWithTenLandsFlashing)->Unit(benchmark::kMillisecond);

static void TwoThousandQuads(benchmark::State& state)
{
    Scene scene;
    // A deque leaves its elements where they are as it grows, so the pointers to textures that the
    // painter gets stay valid.
    std::deque<Texture> textures;
    for (int i = 0; i < 4; ++i) textures.emplace_back(glm::ivec2(64));
    EventToken drawing = Graphics::DrawingInterface().Add([&](Painter& painter) {
        for (int i = 0; i < 2000; ++i) {
            // 50 columns and 40 rows: the last quad ends at 1892 by 1044, inside the window. The
            // texture changes with each row, so neighbours in a row can share a batch but rows
            // can't.
            glm::vec2 low(i % 50 * 38, i / 50 * 26);
            painter.Rectangle({&textures[i / 50 % 4]}, low, low + 30.0f, glm::vec4(1, 1, 1, 0.5f));
        }
    });
    Run(state, [] { Loop::Step(1.0 / 60); });
}
BENCHMARK(TwoThousandQuads)->Unit(benchmark::kMillisecond);

static void MapAtRest(benchmark::State& state, const char* id)
{
    Scene scene;
    scene.ShowMap(id);
    Run(state, [] { Loop::Step(1.0 / 60); });
}
BENCHMARK_CAPTURE(MapAtRest, classic, "classic")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(MapAtRest, moscowAdvanced, "moscowAdvanced")->Unit(benchmark::kMillisecond);

// A match of four players, as its screen shows it: with pieces, names and all that can be chosen.
struct Match {
    // Made before the constructor's body runs, so window and graphics are ready for all that it
    // sets up, and destroyed last, after the references to camera and map.
    std::unique_ptr<Scene> scene = std::make_unique<Scene>();
    Ref<GameMap> map;
    Ref<GameCamera> camera;

    explicit Match(std::string_view id)
    {
        Controls::Init();
        RegisterAssetComponents();
        RegisterUIComponents();
        RegisterMapComponents();
        MapManager::Init();
        MapManager::SetMap(GameData::map().Item(id));
        MapManager::Load();
        GameManager::Init();
        GameManager::InitializeMode();
        GameManager::InitializeControl(MapManager::Map()->Territories());
        GameManager::Seats seats;
        for (int place = 0; place < 4; ++place) {
            seats.push_back(std::make_unique<Player>(std::to_string(place)));
            seats.back()->lobbyIndex = place;
            seats.back()->colorID = DPlayerColor::GetOriginalColor(place)->id;
        }
        GameManager::SetSeats(std::move(seats));
        int land = 0;
        for (Territory* territory : MapManager::Map()->Territories()) {
            // Three lands in a row go to each player: 0 to 2 to the first, 3 to 5 to the second,
            // and 12 to 14 to the first again. Units run from 1 to 30 and start over.
            territory->SetPlayer(GameManager::players[std::size_t(land / 3 % 4)]);
            territory->SetUnits(1 + land++ % 30);
        }
        GameManager::game()->SetPlayer(GameManager::players.front(), false);
        GameManager::game()->SetMode(GameControl::eMode::combat);

        Object& canvas = Object::New("canvas");
        canvas.Add<Canvas>();
        camera = Layout::Build("game/camera", &canvas).Get<GameCamera>();
        map = Layout::Build("game/map", &canvas).Get<GameMap>();
        camera->Init();
        map->Init();
        // The theme may take some frames to arrive, so the loop is stepped until there is one.
        // Only then is the map entered.
        MapDisplay::Show(false, false);
        while (!MapDisplay::MapTheme()) Loop::Step(1.0 / 60);
        map->Enter();
        map->OnUpdateState();
    }
    // Clears what the managers keep beyond this object. The map goes before the seats, because its
    // territories were given their players.
    ~Match()
    {
        MapDisplay::Init();
        MapManager::Unload();
        GameManager::SetSeats({});
    }
    void Frame()
    {
        // Camera and map are brought up to date before the step, so that it draws what they
        // changed in the same frame.
        camera->OnUpdate();
        map->OnUpdate();
        map->CheckUpdateState();
        Loop::Step(1.0 / 60);
    }
};

static void MatchAtRest(benchmark::State& state)
{
    Match match("moscowAdvanced");
    Run(state, [&] { match.Frame(); });
}
BENCHMARK(MatchAtRest)->Unit(benchmark::kMillisecond);

// From near, with the names of its land.
static void MatchWhileTheBoardIsDragged(benchmark::State& state)
{
    Match match("moscowAdvanced");
    match.camera->SetCameraPosition({0, 0, -400}, true);
    float time = 0;
    Run(state, [&] {
        time += 0.02f;
        // Swings 100 units to either side. At 0.02 a frame, a full swing takes about 314 frames,
        // so the board moves in nearly every one.
        match.camera->SetPivotPosition({100 * std::sin(time), 0, 0}, true);
        match.Frame();
    });
}
BENCHMARK(MatchWhileTheBoardIsDragged)->Unit(benchmark::kMillisecond);

// All that the main thread does for a board whose files are read: its objects, and the first frame.
static void MapAppears(benchmark::State& state)
{
    Scene scene;
    // One board is shown and removed before the clock starts, so that what only the first one
    // costs isn't counted.
    BoardView& first = scene.ShowMap("classic");
    Loop::Step(1.0 / 60);
    first.Self().Destroy();
    for (auto _ : state) {
        state.PauseTiming();
        const Asset<BoardAsset> files = Resources::Load<BoardAsset>("boards/classic");
        state.ResumeTiming();
        BoardView& board = BoardView::Create(*MapsInfo::GetMapInfo("classic"), files);
        Loop::Step(1.0 / 60);
        state.PauseTiming();
        // Removing the board, with a step to follow, happens off the clock, so each iteration
        // starts without the board of the one before.
        board.Self().Destroy();
        Loop::Step(1.0 / 60);
        state.ResumeTiming();
    }
}
BENCHMARK(MapAppears)->Unit(benchmark::kMillisecond);

// As often as keyboard lighting asks for its picture of the board.
static void HundredThirtyTwoRays(benchmark::State& state)
{
    Scene scene;
    scene.AddBoard();
    Run(state, [] {
        // 22 columns and 6 rows of rays straight down from a height of 100: x from -500 to 550, z
        // from -350 to 250.
        for (int i = 0; i < 132; ++i)
            benchmark::DoNotOptimize(
                Pick::Ray({{i % 22 * 50.0f - 500, 100, i / 22 * 120.0f - 350}, {0, -1, 0}}).size());
    });
}
BENCHMARK(HundredThirtyTwoRays)->Unit(benchmark::kMicrosecond);
