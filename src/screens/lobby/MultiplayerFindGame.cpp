/*
 * Takes a typed match ID, by button or Return, and passes it to the games screen, which either
 * joins or gives a reason for the error popup.
 */
#include "screens/lobby/MultiplayerFindGame.h"
#include "core/values/StringUtil.h"
#include "engine/controls/TextField.h"
#include "engine/scene/Tween.h"
#include "screens/lobby/MultiplayerGamesScreen.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/DepressButtonScale.h"

void MultiplayerFindGame::Init()
{
    TextEntryModule::Init();
    Get<Button>("Container/find")->Clicked.Add(*this, [this] { Find(_inputField->Value()); });
    _inputField->ValueChanged.Add(*this, [this](const std::string& text) { // as it is read aloud
        // Set silently, so that the correction doesn't raise ValueChanged again.
        _inputField->SetValueSilently(StringUtil::ToUpper(text));
    });
}

void MultiplayerFindGame::OnOpenTray()
{
    TextEntryModule::OnOpenTray();
    // Put off by a delay of zero instead of starting the edit inside this call.
    Delay(*this, 0, [this] { _inputField->Edit(); });
}

// Return ends the edit; so does a press elsewhere, which asks for nothing.
void MultiplayerFindGame::ProcessInput(const std::string& text)
{
    TextEntryModule::ProcessInput(text);
    if (!_wasCancelled && Input::IsPressed(KeyCode::Return)) Find(text);
}

void MultiplayerFindGame::Find(const std::string& text)
{
    if (text.empty()) return;
    const DTranslation* reason = UIManager::multiplayerGames()->JoinByShareKey(text);
    // No reason means success, and the field is emptied for the next ID. On failure the text stays
    // for correction.
    if (!reason) return _inputField->SetValueSilently("");
    SetError(true);
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, reason);
}
