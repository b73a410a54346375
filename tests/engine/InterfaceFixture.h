/*
 * Lets a test build a layout from markup and act on it as a player would, by sending input reports
 * and stepping the loop. Each gesture steps before it returns, so the test can check the result
 * right away. Log lines are collected during the test and must equal expectedLines at its end,
 * which makes an unexpected warning a failure.
 */
#pragma once
#include "Folders.h"
#include "engine/base/Log.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Layout.h"
#include "engine/controls/Controls.h"
#include "engine/controls/EventSystem.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Resources.h"
#include <cstdio>
#include <fstream>
#include <gtest/gtest.h>

// A canvas of 1920 x 1080 pixels without a window, and a player's hands.
class InterfaceFixture : public testing::Test {
protected:
    void SetUp() override
    {
        Loop::Reset();
        Controls::Init();
        Resources::SetRoot(BuildFolder() + "/assets");
        Window::SetSize({1920, 1080});
        Log::SetSink([this](const Log::Line& line) { lines.push_back(line.text); });
    }
    void TearDown() override
    {
        Loop::Reset();
        Log::SetSink({});
        // Compared after the reset, so that lines logged while the scene is taken down count as
        // well.
        EXPECT_EQ(lines, expectedLines);
    }

    // Builds what stands inside <layout>.
    Object& Build(const std::string& inside)
    {
        std::string name = std::string("test-") + testing::UnitTest::GetInstance()->current_test_info()->name();
        std::string path = BuildFolder() + "/assets/layouts/" + name + ".xml";
        std::ofstream(path) << "<layout>\n" << inside << "\n</layout>\n";
        // Removes the file even if Layout::Build throws. The name comes from the running test, so
        // a second Build in the same test writes to the same path.
        struct Remover {
            std::string path;
            ~Remover() { std::remove(path.c_str()); }
        } remover{path};
        Object& made = Layout::Build(name);
        Loop::Step(1.0 / 60);
        return made;
    }

    using Kind = Input::Report::Kind;
    static void Point(glm::vec2 pixel)
    {
        Input::Send({Kind::PointerMoved, pixel});
        Loop::Step(1.0 / 60);
    }
    static void Press(bool down)
    {
        Input::Send({Kind::Button, {}, 0, down});
        Loop::Step(1.0 / 60);
    }
    // The pointer has to arrive first, and press and release fall into separate frames. The object
    // must have a rectangle.
    static void Click(const Object& object)
    {
        Point(object.OwnRectangle()->CenterPixel());
        Press(true);
        Press(false);
    }
    static void Tap(KeyCode key)
    {
        // Down and up are sent before the same step, like a tap shorter than a frame.
        Input::Send({Kind::Key, {}, int(key), true});
        Input::Send({Kind::Key, {}, int(key), false});
        Loop::Step(1.0 / 60);
        Loop::Step(1.0 / 60);
    }
    static void Write(const std::string& text)
    {
        Input::Send({Kind::Text, {}, 0, false, false, text});
        Loop::Step(1.0 / 60);
    }

    std::vector<std::string> lines, expectedLines;
    std::string told;
};
