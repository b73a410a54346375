/*
 * Makes sure that lands of different players can be told apart by colour in every map theme. One
 * land is drawn from above for each player colour in three states, each picture is reduced to one
 * average colour, and the results are compared across players. Seen changes the shared land, its
 * owner and the spotlight, so it sets all of them anew at each call.
 */
#include "Folders.h"
#include "assets/AssetComponents.h"
#include "data/DMapTheme.h"
#include "data/DPlayerColor.h"
#include "data/GameData.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Resources.h"
#include "map/BoardView.h"
#include "map/MapComponents.h"
#include "map/MapThemeInfo.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include <array>
#include <cstdlib>
#include <gtest/gtest.h>
#include <map>

namespace {
// Looks from above at one land, which belongs to players of every colour in turn.
class LandColorTest : public testing::Test {
protected:
    enum State { resting, glowing, dark }; // dark: while others get their reinforcements

    void SetUp() override
    {
        // The zero keeps a driver that the environment has already chosen.
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        Loop::Reset();
        Resources::SetRoot(BuildFolder() + "/assets");
        Window::Settings settings;
        settings.size = {64, 64};
        settings.samples = 1;
        Window::Open(settings);
        Graphics::Init();
        // SetUp runs for each test, but the component types are to be registered once per process,
        // which the static takes care of.
        static const bool isRegistered = (RegisterAssetComponents(), RegisterMapComponents(), true);
        (void)isRegistered;
        MapsInfo::SetFolder({});
        GameManager::Init();
        MapManager::Init();
        MapManager::Load();
        GameManager::InitializeMode();
        GameManager::InitializeControl(MapManager::Map()->Territories());
        GameManager::Seats seats;
        // The first seat owns the land; the second is there to receive the spotlight in the dark
        // state.
        for (int place = 0; place < 2; ++place) seats.emplace_back(std::make_unique<Player>(""))->lobbyIndex = place;
        GameManager::SetSeats(std::move(seats));
        board = BoardView::Create(*MapsInfo::GetMapInfo("classic"), Resources::Load<BoardAsset>("boards/classic"));
        board->Watch(MapManager::Map());
        land = MapManager::GetCountry("Ukraine");
        Object& eye = Object::New("eye");
        eye.SetPosition(land->StartPosition() + glm::vec3(0, 60, 0));
        eye.SetLocalEuler({90, 0, 0});
        eye.Add<Camera>();
    }
    void TearDown() override
    {
        MapManager::Unload();
        GameManager::SetSeats({});
        Loop::Reset();
        Window::Close();
    }

    // What is seen on average: lightness 0 to 100, and two axes of colour, so that distances are as people see them.
    glm::vec3 Seen(const DPlayerColor& color, State state) const
    {
        Player &owner = *GameManager::players[0], &other = *GameManager::players[1];
        owner.colorID = color.id;
        land->SetPlayer(&owner);
        land->SetHighlighted(state == glowing);
        board->GetTerritoryByID(land->ID())->SetSpotlight(state == dark ? &other : nullptr);
        // Lets a second pass undrawn, so that the colours reach their final value without the cost
        // of drawing, and then draws the one frame that is read.
        Graphics::SetDrawing(false);
        Loop::RunFor(1);
        Graphics::SetDrawing(true);
        Loop::Step(0.01);
        const Picture picture = Window::Shot();
        glm::vec3 sum(0);
        for (int y = 0; y < 64; ++y)
            for (int x = 0; x < 64; ++x) sum += glm::vec3(picture.At(x, y)) / 255.0f;
        // 4096 is the number of pixels, 64 by 64. The power turns screen values into amounts of
        // light.
        const glm::vec3 light = glm::pow(sum / 4096.0f, glm::vec3(2.2f));
        // glm takes the matrix by columns, one each for red, green and blue. Each row adds up to
        // 1, so white stays (1, 1, 1) and comes out as lightness 100 with both axes at 0.
        const glm::mat3 toEye(0.4339f, 0.2126f, 0.0178f, 0.3762f, 0.7152f, 0.1095f, 0.1899f, 0.0722f, 0.8727f);
        const glm::vec3 eye = glm::pow(toEye * light, glm::vec3(1 / 3.0f));
        return {116 * eye.y - 16, 500 * (eye.x - eye.y), 200 * (eye.y - eye.z)};
    }

    Ref<BoardView> board;
    Territory* land = nullptr;
};
} // namespace

TEST_F(LandColorTest, NobodysLandLooksLikeSomebodyElses)
{
    // No pair needs its reverse, such as {resting, glowing}: the loops below visit any two colours
    // in both orders.
    constexpr std::pair<State, State> together[] = {
        {resting, resting}, {glowing, resting}, {glowing, dark}, {dark, dark}, {glowing, glowing}};
    constexpr float clear = 12;
    for (const DMapTheme* theme : GameData::mapTheme()) {
        board->SetTheme(*Resources::Load<MapThemeInfo>("themes/" + std::string(theme->id)));
        std::map<std::string, std::array<glm::vec3, 3>> seen;
        // The three results stand in the order of State, whose values index the array. All
        // pictures are taken before comparing, so each is drawn once per theme.
        for (const DPlayerColor* color : GameData::playerColor())
            seen[std::string(color->id)] = {Seen(*color, resting), Seen(*color, glowing), Seen(*color, dark)};
        for (const auto& [one, its] : seen)
            for (const auto& [other, others] : seen)
                for (const auto& [here, there] : together)
                    if (one != other)
                        EXPECT_GT(glm::distance(its[here], others[there]), clear)
                            << theme->id << ": " << one << " " << here << ", " << other << " " << there;
    }
}
