/*
 * Checks how window settings are read back from the stored preference, and that painters are
 * called only while the window is shown. The first test parses text alone; the second opens a real
 * window and steps the loop around hiding it.
 */
#include "engine/drawing/Window.h"
#include "engine/base/Preferences.h"
#include "engine/drawing/Graphics.h"
#include "engine/scene/Loop.h"
#include <SDL2/SDL.h>
#include <gtest/gtest.h>

TEST(WindowTest, OpensAsItWasLeft)
{
    using enum Window::Mode;
    // The text holds the mode, the window size and the display mode. Each side is clamped on its
    // own, so 7x99999 becomes 320x16384, while an unknown mode 9 or unreadable text gives a plain
    // 1280x720 window.
    const struct {
        const char* stored;
        Window::Mode mode;
        glm::ivec2 size;
        Window::DisplayMode display;
    } cases[] = {
        {"2 1003x717 0x0 0", Maximized, {1003, 717}, {}},
        {"0 1003x717 1400x1050 75", FullScreen, {1003, 717}, {{1400, 1050}, 75}},
        {"3 7x99999 0x0 0", Windowed, {320, 16384}, {}}, // can still be seen and held
        {"9 1003x717 0x0 0", Windowed, {1280, 720}, {}},
        {"large", Windowed, {1280, 720}, {}},
    };
    for (const auto& one : cases) {
        Preferences::Set("window", one.stored);
        const Window::Settings settings = Window::Former();
        EXPECT_EQ(settings.mode, one.mode) << one.stored;
        EXPECT_EQ(settings.size, one.size) << one.stored;
        EXPECT_EQ(settings.display, one.display) << one.stored;
        EXPECT_TRUE(settings.isFitted) << one.stored; // also at the first start
    }
    Preferences::Delete("window");
}

TEST(WindowTest, NothingIsDrawnWhileNobodySeesIt)
{
    Window::Open({});
    Graphics::Init();
    int drawn = 0;
    EventToken token = Graphics::DrawingInterface().Add([&](Painter&) { ++drawn; });
    Loop::Step(0.1);
    SDL_HideWindow(SDL_GL_GetCurrentWindow());
    // A whole second passes hidden, yet the count stays at the 1 from the step before.
    Loop::RunFor(1);
    EXPECT_EQ(drawn, 1);
    SDL_ShowWindow(SDL_GL_GetCurrentWindow());
    Loop::Step(0.1);
    EXPECT_EQ(drawn, 2);
    Window::Close();
}
