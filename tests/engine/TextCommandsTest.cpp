/*
 * Runs typed commands, first directly and then through a console on a canvas. A command is
 * registered with a name, a usage text and a function, whose parameter types decide how the words
 * are read. A line that doesn't fit leaves the function uncalled and returns false.
 */
#include "engine/controls/TextCommands.h"
#include "InterfaceFixture.h"
#include "engine/canvas/Label.h"

using LogConsoleTest = InterfaceFixture;

TEST(TextCommandsTest, ReadTheirArguments)
{
    std::string told;
    std::vector<std::string> lines;
    Log::SetSink([&](const Log::Line& line) { lines.push_back(line.text); });
    TextCommands::Add("msaa", "msaa {1,2,4}", [&](int level) { told += std::to_string(level); });
    TextCommands::Add("say", "say TEXT LOUD",
                      [&](const std::string& text, bool isLoud) { told += text + (isLoud ? "!" : "."); });
    // The command empties the table it is being run from and then still uses its captures, so Run
    // must keep the function alive until it returns.
    TextCommands::Add("reset", "reset", [&] { TextCommands::Clear(), told += "r"; });

    // The usage text is only shown, not enforced: 8 passes though it lists 1, 2 and 4.
    EXPECT_TRUE(TextCommands::Run("msaa  8 "));
    EXPECT_TRUE(TextCommands::Run("say \"good \\\"day\\\"\" true"));
    EXPECT_EQ(told, "8good \"day\"!");
    for (const char* line : {"", "Msaa 8", "msaa", "msaa x", "msaa 99999999999", "say a b", "msaa 1 2"})
        EXPECT_FALSE(TextCommands::Run(line)) << line;
    EXPECT_EQ(told, "8good \"day\"!");
    // Seven lines fail but only six messages come, so one of them is refused silently.
    EXPECT_EQ(lines.size(), 6u);
    EXPECT_TRUE(TextCommands::Run("reset"));
    EXPECT_FALSE(TextCommands::Run("reset"));
    Log::SetSink({});
}

TEST_F(LogConsoleTest, RunsCommandsAndShowsTheLog)
{
    Object& canvas = Layout::Build("development/console");
    TextCommands::Add("say", "say TEXT", [&](const std::string& text) { told += text; });
    Click(*canvas.Find("console/command"));
    Write("say <b>");
    Tap(KeyCode::Return);
    // No second click: the field keeps the focus and is empty again after Return.
    Write("say");
    Tap(KeyCode::Return);
    EXPECT_EQ(told, "<b>");
    expectedLines = {"> say <b>", "> say", "The command \"say\" is written: say TEXT"};
    std::string shown = canvas.Find("console/lines/text")->Get<Label>()->VisibleText();
    // The command received the plain text, but the label shows a word joiner behind the bracket,
    // so that it isn't read as a bold tag.
    EXPECT_TRUE(shown.ends_with("> say <\u2060b>\n> say\nThe command \"say\" is written: say TEXT")) << shown;

    Object& rate = Layout::Build("development/frame-rate");
    Loop::RunFor(1);
    EXPECT_TRUE(rate.Child(0).Get<Label>()->Text().starts_with("60 fps")) << rate.Child(0).Get<Label>()->Text();
}
