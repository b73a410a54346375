/*
 * Binds a page's text fields into one form: SetUp keeps them and listens for the end of editing,
 * Step moves the focus on Tab, and the rest acts on the same list.
 */
#include "screens/account/AccountForm.h"
#include "engine/canvas/Shape.h"
#include "engine/controls/Input.h"
#include "engine/controls/TextField.h"
#include <algorithm>

void AccountForm::SetUp(std::vector<TextField*> fields, std::function<void()> onReturn)
{
    for (TextField* field : fields) {
        _fields.emplace_back(*field);
        _tokens.push_back(field->EditEnded.Add([onReturn](const std::string&, bool isCancelled) {
            // The end of editing alone isn't enough: the Submit key must be pressed at that moment
            // too.
            if (!isCancelled && Input::IsPressed("Submit")) onReturn();
        }));
    }
}

void AccountForm::Step()
{
    if (!Input::IsPressed(KeyCode::Tab)) return;
    const bool isBack = Input::IsHeld(KeyCode::Shift);
    for (const Ref<TextField>& field : _fields) {
        if (!field->HasFocus()) continue;
        // Shift and Tab in the first field stays there.
        if (isBack && field == _fields.front()) return;
        Selectable* next = field->FindInDirection(isBack ? Direction::Up : Direction::Down);
        if (next) next->Select();
        return;
    }
}

void AccountForm::Clear()
{
    for (const Ref<TextField>& field : _fields) field->SetValue("");
}

void AccountForm::ShowError(bool isError)
{
    for (const Ref<TextField>& field : _fields) field->Self().Get<Shape>()->SetStyle(isError ? "field-error" : "field");
}

void AccountForm::GoOn()
{
    // Only the selected field is opened for writing again.
    for (const Ref<TextField>& field : _fields)
        if (field->IsSelected()) field->Edit();
}
