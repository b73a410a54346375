/*
 * Renders one territory of a real board twice for each player colour, with and without its glowing
 * rim, and counts the pixels that changed. The window is opened off-screen, the board is built
 * without the game around it, and a camera is hung before the land. The shots must follow a loop
 * step, since that is what draws the new state.
 */
#include "Folders.h"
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
#include <cstdlib>
#include <gtest/gtest.h>

// Draws a board off-screen and looks at the pixels.
class BoardPictureTest : public testing::Test {
protected:
    void SetUp() override
    {
        // The last argument 0 keeps a driver already set in the environment. This has to happen
        // before the window is opened.
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        Loop::Reset();
        Resources::SetRoot(BuildFolder() + "/assets");
        Window::Settings settings;
        settings.size = {640, 360};
        Window::Open(settings);
        Graphics::Init();
        static const bool isRegistered = (RegisterMapComponents(), true);
        (void)isRegistered;
    }
    void TearDown() override
    {
        Loop::Reset();
        Window::Close();
    }
};

TEST_F(BoardPictureTest, OnFrozenBoardsTheRimStandsOutFromEveryOwnersColour)
{
    const std::string id = "frozenClassic";
    const MapInfo& info = *MapsInfo::GetMapInfo(id);
    const MapThemeInfo theme(BuildFolder() + "/assets/themes/frozen.json");
    BoardView& board = BoardView::Create(info, Resources::Load<BoardAsset>("boards/" + id));
    board.SetTheme(theme);
    const int brazil = info.GetTerritoryByName("Brazil")->id;
    TerritoryView& land = *board.GetTerritoryByID(brazil);
    // The pivot sits on the land and is tilted by 72.5 degrees; the camera, its child, stands 200
    // back along the tilted axis and so keeps the land in the middle.
    Object& pivot = Object::New("pivot");
    pivot.SetLocalPosition(land.Position());
    pivot.SetLocalEuler({72.5f, 0, 0});
    Camera& camera = Object::New("camera", &pivot).Add<Camera>();
    camera.Self().SetLocalPosition({0, 0, -200});
    camera.farClip = 2000;

    const auto shot = [&](float glow) {
        land.Self().Get<MeshRenderer>()->Overrides().SetFloat("_Glow", glow);
        Loop::Step(0.02);
        return Window::Shot();
    };
    for (int seat = 0; seat < GameData::playerColor().Count(); ++seat) {
        const DPlayerColor& row = *GameData::playerColor().Item(seat);
        land.SetTilingColor(
            TerritoryView::Shifted(row.game, row.HighlightStateSaturation(), row.HighlightStateBrightness()));
        // Both shots share one colour and differ only in glow, so whatever differs between them is
        // the rim.
        const auto plain = shot(0), rimmed = shot(1);
        int clear = 0; // pixels
        for (int y = 0; y < 360; ++y)
            for (int x = 0; x < 640; ++x) {
                // A pixel counts if its colour moved by more than 100 over all channels together:
                // a change of 60 in each of three gives about 104 and counts, 50 gives about 87
                // and doesn't.
                clear += glm::distance(glm::vec3(plain.At(x, y)), glm::vec3(rimmed.At(x, y))) > 100;
            }
        EXPECT_GT(clear, 1200) << row.id;
    }
}
