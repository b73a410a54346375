#include "engine/base/Log.h"
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>

// Its terminal is often a file, and others can make a program say something without end.
TEST(LogTest, NobodyFillsTheDiskWithIt)
{
    const std::string file = testing::TempDir() + "/log";
    auto talk = [&] {
        Log::SetSink({});
        if (!std::freopen(file.c_str(), "w", stderr)) std::exit(1);
        for (int i = 0; i < 100'000; ++i) Log::Info(std::string(99, 'x'));
        std::fflush(stderr);
        std::_Exit(0); // the threads of other tests aren't in this copy of the program
    };
    EXPECT_EXIT(talk(), testing::ExitedWithCode(0), "");
    EXPECT_NEAR(double(std::filesystem::file_size(file)), 1 << 20, 1000);
}

// A message of somebody else can be of any length, and may be told with what was wrong about it.
TEST(LogTest, OneLineLeavesRoomForOthers)
{
    const Log::Sink before = Log::SetSink([](const Log::Line&) {});
    std::string text;
    while (text.size() < 1 << 20) text += "€";
    Log::Warning(text);
    Log::SetSink(before);
    const std::string told = Log::Recent().back().text;
    EXPECT_EQ(told, text.substr(0, 9999)); // whole characters
}
