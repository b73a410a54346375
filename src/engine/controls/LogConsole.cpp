/*
 * Mirrors the recent log lines into a label and runs what is typed as a command. Step compares the
 * log's count with the one last shown and rebuilds the whole text only when they differ.
 */
#include "engine/controls/LogConsole.h"
#include "engine/base/Log.h"
#include "engine/canvas/Label.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/TextCommands.h"
#include "engine/controls/TextField.h"
#include "engine/text/Literal.h"

void LogConsole::Created()
{
    _text = Self().Find("lines/text")->Get<Label>();
    _command = Self().Find("command")->Get<TextField>();
    _command->EditEnded.Add(*this, [this](const std::string& command, bool) {
        // Editing also ends in other ways than by Submit, and those must not run a half-typed
        // command.
        if (Input::IsPressed("Submit")) Run(command);
    });
}

void LogConsole::Run(const std::string& command)
{
    if (command.empty()) return;
    Log::Info("> " + command);
    TextCommands::Run(command);
    _command->SetValueSilently("");
}

// What is typed belongs to the console as long as it is there, wherever one has clicked.
void LogConsole::Step()
{
    if (!_command->HasFocus() && !Input::IsHeld(PointerButton::Left)) _command->Edit();
    if (_shown != Log::Count()) ShowLines();
}

void LogConsole::ShowLines()
{
    // Noted before the lines are read, so that one logged meanwhile still causes another rebuild.
    _shown = Log::Count();
    std::string text;
    for (const Log::Line& line : Log::Recent()) {
        std::string shown = Literal(line.about.empty() ? line.text : line.text + " (" + line.about + ")");
        if (!text.empty()) text += "\n";
        if (line.level == Log::Level::Info)
            text += shown;
        else
            text += (line.level == Log::Level::Error ? "<color=bad-bright>" : "<color=gold>") + shown + "</color>";
    }
    _text->SetText(text);
    // Down to the newest line, since y counts from the bottom.
    _text->Self().GetAbove<ScrollView>()->SetNormalizedPosition({0, 0});
}
