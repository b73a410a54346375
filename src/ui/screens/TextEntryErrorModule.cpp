/*
 * Marks text fields as wrong and steers the focus in a tray. Derived classes supply the close
 * button and the fields; Init hooks up the element that leads the focus on, and opening the tray
 * clears the error and starts the routine that focuses the close button.
 */
#include "ui/screens/TextEntryErrorModule.h"
#include "core/objects/ToolsCoroutine.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Shape.h"
#include "engine/controls/TextField.h"
#include "ui/focus/AutoSelectOther.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/DepressButton.h"

void TextEntryErrorModule::Init()
{
    BaseModule::Init();
    // Layouts may leave this element out.
    if (Has<AutoSelectOther>("Container/AutoSelect"))
        Get<AutoSelectOther>("Container/AutoSelect")->ProcessDirectionCallback = [this](AutoSelectOther& autoSelector,
                                                                                        Direction direction) {
            return OnAutoSelectExit(autoSelector, direction);
        };
}

void TextEntryErrorModule::OnOpenTray()
{
    BaseModule::OnOpenTray();
    SetError(false);
    if (UIManager::current) _selectClose.Start(*UIManager::current, SelectClose(_btnClose));
}

Routine TextEntryErrorModule::SelectClose(Ref<DepressButton> button)
{
    co_await ToolsCoroutine::WaitForEndOfFrame();
    // Checked after the wait, since the button or the screen may have gone by the end of the
    // frame.
    if (button && UIManager::current)
        UIManager::current->hoverManager->SetFocus(button.Get(), HoverManager::ScrollFocus::No);
}

void TextEntryErrorModule::SetError(bool error)
{
    // Styles are touched only when the state changes.
    if (error == _error) return;
    _error = error;
    for (const Ref<TextField>& field : _inputFields) {
        Graphic* background = field ? field->TargetGraphic() : nullptr;
        // A field's background may be a shape or an image, and each is restyled in its own way; at
        // most the matching cast does something.
        if (auto* shape = dynamic_cast<Shape*>(background)) shape->SetStyle(error ? "field-error" : "field");
        if (auto* image = dynamic_cast<Image*>(background)) image->SetSprite(error ? "field_txt_error" : "field_txt");
    }
}

Selectable* TextEntryErrorModule::OnAutoSelectExit(AutoSelectOther& autoSelector, Direction direction)
{
    switch (direction) {
    case Direction::Left:
    case Direction::Up:
        return Get<DepressButton>("Container/btnClose");
    case Direction::Right:
    case Direction::Down:
        // Without fields there is nowhere to go on to.
        return _inputFields.empty() ? nullptr : _inputFields.front().Get();
    default:
        return nullptr;
    }
}
