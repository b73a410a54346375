#pragma once
#include "engine/scene/Routine.h"
#include "ui/screens/BaseModule.h"

class AutoSelectOther;
class DepressButton;
class Selectable;
class TextField;
enum class Direction;

// A tray in which a short text is typed: its fields can look wrong, and the focus begins on its close button.
class TextEntryErrorModule : public BaseModule {
public:
    void Init() override;
    void OnOpenTray() override;

    void SetError(bool error);
    void SetErrorInputFields(std::vector<Ref<TextField>> fields) { _inputFields = std::move(fields); }
    // Where the focus goes from the element that leads on.
    Selectable* OnAutoSelectExit(AutoSelectOther& autoSelector, Direction direction);

protected:
    Ref<DepressButton> _btnClose;
    std::vector<Ref<TextField>> _inputFields;

private:
    static Routine SelectClose(Ref<DepressButton> button);
    bool _error = false;
    RoutineHandle _selectClose;
};
