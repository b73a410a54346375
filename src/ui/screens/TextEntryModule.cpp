/*
 * Binds the field and the close button, empties the field on opening and passes each ended edit to
 * ProcessInput.
 */
#include "ui/screens/TextEntryModule.h"
#include "data/GameData.h"
#include "engine/controls/TextField.h"
#include "ui/widgets/DepressButton.h"

void TextEntryModule::Init()
{
    _btnClose = Get<DepressButton>("Container/btnClose");
    _btnClose->hover().selectedGraphic = _btnClose->Place().FirstGraphic();
    _btnClose->Clicked.Add(*this, [this] { OnCloseClick(); });
    _inputField = Get<TextField>("Container/inputField");
    _inputField->EditEnded.Add(*this, [this](const std::string& text, bool cancelled) {
        // Set before the call, so that overrides can tell a cancelled edit from a finished one.
        _wasCancelled = cancelled;
        ProcessInput(text);
    });
    // Gives the base class the field that SetError restyles.
    SetErrorInputFields({_inputField});
    TextEntryErrorModule::Init();
}

void TextEntryModule::OnOpenTray()
{
    TextEntryErrorModule::OnOpenTray();
    _inputField->SetValueSilently("");
}

void TextEntryModule::ProcessInput(const std::string& text)
{
    SetError(false);
}

void TextEntryModule::OnCloseClick()
{
    GameData::audio().sfx_UiRedCloseButton()->Play();
    CloseTray();
}
