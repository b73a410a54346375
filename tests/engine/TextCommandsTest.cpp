#include "engine/Log.h"
#include "engine/TextCommands.h"
#include <gtest/gtest.h>

TEST(TextCommandsTest, ReadTheirArguments)
{
    std::string told;
    std::vector<std::string> lines;
    Log::SetSink([&](const Log::Line& line) { lines.push_back(line.text); });
    TextCommands::Add("msaa", "msaa {1,2,4}", [&](int level) { told += std::to_string(level); });
    TextCommands::Add("say", "say TEXT LOUD", [&](const std::string& text, bool isLoud) { told += text + (isLoud ? "!" : "."); });
    TextCommands::Add("reset", "reset", [&] { TextCommands::Clear(), told += "r"; });

    EXPECT_TRUE(TextCommands::Run("msaa  8 "));
    EXPECT_TRUE(TextCommands::Run("say \"good \\\"day\\\"\" true"));
    EXPECT_EQ(told, "8good \"day\"!");
    for (const char* line : {"", "Msaa 8", "msaa", "msaa x", "msaa 99999999999", "say a b", "msaa 1 2"})
        EXPECT_FALSE(TextCommands::Run(line)) << line;
    EXPECT_EQ(told, "8good \"day\"!");
    EXPECT_EQ(lines.size(), 6u);
    EXPECT_TRUE(TextCommands::Run("reset"));
    EXPECT_FALSE(TextCommands::Run("reset"));
    Log::SetSink({});
}
