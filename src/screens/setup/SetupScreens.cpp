#include "screens/setup/SetupScreens.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "data/DGameMode.h"
#include "data/TranslationData.h"
#include "engine/canvas/Layout.h"
#include "map/BoardModules.h"
#include "map/GameCamera.h"
#include "map/MapDisplay.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

void SetupScreens::ShowRichPresence(bool isLobby)
{
    const bool isGroup = Config::setupGameType() == eGameSetupType::localGroup;
    const std::string kind = Config::SetupIsFriends()  ? "friends"
                             : Config::SetupIsOnline() ? "online"
                             : isGroup                 ? "passAndPlay"
                                                       : "singlePlayer";
    const std::string discordKind = kind == "singlePlayer" ? "singleplayer" : kind;
    if (isLobby)
        return BaseScreen::ShowRichPresence("status_lobbyGame_" + kind, "state_gameLobby_" + discordKind,
                                            DGameMode::GetGameMode(GameManager::gameMode)->name->copy());
    BaseScreen::ShowRichPresence("status_creatingGame_" + kind, "state_gameCreate",
                                 TranslationData::discordRichPresence().Text("detail_gameCreate_" + discordKind));
}

void SetupScreens::ShowBoard()
{
    MapManager::Clear(true);
    MapDisplay::Show(true, true);
    if (BoardModules::camera) BoardModules::camera->StartSequence(GameCamera::SequenceType::Normal);
}

void SetupScreens::FocusNext()
{
    if (Platform::isTvOS())
        UIManager::current->hoverManager->SetFocus(static_cast<Selectable*>(UIManager::overlay()->BtnNext()));
}

void SetupScreens::OnErrorCreateServerSession(int errorCode)
{
    if (!UIManager::current || UIManager::current->State() == BaseScreen::eState::home) return;
    UIManager::Back();
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, UICopy::Row("popup_onlineServerErrorCreate"),
                                        {std::to_string(errorCode)});
}
