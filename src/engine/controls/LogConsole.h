#pragma once
#include "engine/scene/Component.h"

class Label;
class TextField;

// A window for developers: the last lines of the log, and a field for TextCommands. Its element holds a label "text" in
// a scroll view "lines" and a text field "command", as art/layouts/development/console.xml has them.
class LogConsole final : public Component {
public:
    void Created() override;
    void Step() override;

private:
    void Run(const std::string& command);
    void ShowLines();

    Ref<Label> _text;
    Ref<TextField> _command;
    Fresh<unsigned> _shown; // lines of the log
};
