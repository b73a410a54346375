/*
 * Checks how log lines name their origin, leaving out whatever part is empty or negative, and how
 * a word marked with @ and a colour is turned into rich text.
 */
#include "app/devtools/DevDebug.h"
#include <gmock/gmock.h>

TEST(DevTools, LinesSayWhereTheyComeFrom)
{
    EXPECT_EQ(DevDebug::GetLogMessage("Net", "up"), "[Net] up");
    EXPECT_EQ(DevDebug::GetLogMessage("", "up"), "up");
    EXPECT_EQ(DevDebug::GetSource("Init", "Scripts/Main.src", 12), "Main.Init:12");
    EXPECT_EQ(DevDebug::GetSource("Init", "Scripts/Main.src", -1), "Main.Init");
    EXPECT_EQ(DevDebug::GetSource("", "Scripts/Main.src", 12), "");
    EXPECT_EQ(DevDebug::GetSource("Init", "", 12), "Init");
}

TEST(DevTools, MarkedWordsAreColoured)
{
    std::vector<std::string> lines;
    auto former = Log::SetSink([&](const Log::Line& line) { lines.push_back(line.text); });
    KivoConsole::Console::Log("the map@FF8800 of {0}", {"Europe"});
    KivoConsole::Console::Log("a@b@c x");
    // The sink refers to the local list, so the former one must return before the test ends.
    Log::SetSink(former);
    EXPECT_THAT(lines, testing::ElementsAre("the <color=#FF8800><b>map</b></color> of Europe", "a@b@c x"));
}
