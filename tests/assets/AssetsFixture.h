#pragma once
#include "Folders.h"
#include "assets/AssetComponents.h"
#include "assets/ZorvAddressable.h"
#include "engine/base/Log.h"
#include "engine/canvas/Canvas.h"
#include "engine/controls/Controls.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Resources.h"
#include "engine/sound/SoundMixer.h"
#include <chrono>
#include <functional>
#include <gtest/gtest.h>
#include <thread>

// The real assets, without a window. Whatever is logged must be expected.
class AssetsFixture : public testing::Test {
protected:
    static void SetUpTestSuite()
    {
        static bool isDone = false;
        if (!std::exchange(isDone, true)) RegisterAssetComponents();
    }
    void SetUp() override
    {
        Loop::Reset();
        Controls::Init();
        Graphics::Init();
        SoundMixer::Init();
        Resources::SetRoot(BuildFolder() + "/assets");
        Window::SetSize({1920, 1080});
        Log::SetSink([this](const Log::Line& line) { lines.push_back(line.text); });
    }
    void TearDown() override
    {
        Loop::Reset();
        Log::SetSink({});
        EXPECT_EQ(lines, expectedLines);
    }

    // Lets the background work; the clocks hardly move.
    static void WaitFor(const std::function<bool()>& condition)
    {
        for (int i = 0; i < 60000 && !condition(); ++i) {
            Loop::Step(0.0001);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ASSERT_TRUE(condition());
    }

    std::vector<std::string> lines, expectedLines;
};
