#include "assets/EmoteDrawing.h"
#include "engine/drawing/Drawing.h"
#include <filesystem>
#include <gtest/gtest.h>

namespace {
// How many pixels reach the left, right and upper edge: there a drawing looks cut off. Busts may stand on the lower
// one.
int CutOff(const Picture& picture)
{
    int cut = 0;
    auto look = [&](int x, int y) { cut += picture.At(x, y).a > 40; };
    for (int y = 0; y < picture.size.y; ++y) look(0, y), look(picture.size.x - 1, y);
    for (int x = 0; x < picture.size.x; ++x) look(x, picture.size.y - 1);
    return cut;
}
} // namespace

TEST(DrawingsTest, EmotesStayInTheirPicture)
{
    for (const auto& file : std::filesystem::directory_iterator("art/emotes")) {
        const EmoteDrawing emote = EmoteDrawing::Load(file.path().string());
        for (int frame = 0; frame < emote.FrameCount(); ++frame)
            EXPECT_LT(CutOff(emote.Frame(frame)), 3) << file.path().stem().string() << " " << frame;
    }
}

TEST(DrawingsTest, FramesStayInTheirPicture)
{
    for (const auto& file : std::filesystem::directory_iterator("art/frames")) {
        const Picture picture = Drawing::Load(file.path().string()).Render({240, 240});
        int below = 0;
        for (int x = 0; x < 240; ++x) below += picture.At(x, 0).a > 40;
        EXPECT_LT(CutOff(picture) + below, 3) << file.path().stem().string();
    }
}
