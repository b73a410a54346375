/*
 * Shows the profile of one player in a tray of the game screen. Initialize keeps the user ID and
 * opens the tray, opening asks the server for the statistics, and OnProfileLoaded fills the three
 * sections once an answer for that ID has come. Until then the content stays hidden. Closing gives
 * back the sidebar, header buttons and help that opening took away.
 */
#include "screens/game/players/GameChatProfile.h"
#include "backend/social/ZorvPlayerData.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "data/GameData.h"
#include "engine/controls/ScrollView.h"
#include "match/players/Player.h"
#include "screens/game/GameScreen.h"
#include "screens/game/hud/GameHeader.h"
#include "screens/game/players/GameChatSidebar.h"
#include "screens/profile/ProfileCustomization.h"
#include "screens/profile/ProfileDetails.h"
#include "screens/profile/ProfileStatistics.h"
#include "ui/elements/UIExtension.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

void GameChatProfile::Init()
{
    GameModule::Init();
    _scrollPanel = Get<ScrollView>("all/tray/scroll");
    _statistics = Get<ProfileStatistics>("all/tray/scroll/content");
    _detailsSection = Get<ProfileDetails>("all/tray/scroll/content/who");
    _customizationSection = Get<ProfileCustomization>("all/tray/scroll/content/chosen");
    _closeButton = Get<HoverButton>("all/tray/close");
    _closeButton->hover().canTriggerAutoscroll = false;
    _closeButton->hover().selectedGraphic = _closeButton->TargetGraphic();
    _closeButton->Clicked.Add(*this, [this] {
        GameData::audio().sfx_UiRedCloseButton()->Play();
        CloseTray();
    });
}

void GameChatProfile::Initialize(const Player& player)
{
    // The ID must be set before the tray opens, since LoadProfile sends it and OnProfileLoaded
    // compares answers with it.
    _userID = player.userId;
    UIExtension::Hide(*_statistics);
    Screen().OpenTray(eTray::gameChatProfile);
}

void GameChatProfile::OnOpenTray()
{
    GameModule::OnOpenTray();
    _scrollPanel->Stop();
    _scrollPanel->Content()->SetAnchoredPosition({0, 0});
    _mayAskAgain = true;
    LoadProfile();
    Screen().ChatSidebar()->Close();
    Screen().Header()->HideButtons();
    UIManager::overlay()->SetHelpVisible(false);
    if (!Platform::isTvOS()) return;
    Screen().hoverManager->AddAutoScroll(*_scrollPanel);
    Screen().hoverManager->SetFocus(_closeButton.Get());
}

void GameChatProfile::LoadProfile()
{
    GameData::serverApi().StatsUser()->Call([this](const DServerApi& item, int error) { OnProfileLoaded(item, error); },
                                            Json::List{_userID});
}

void GameChatProfile::OnProfileLoaded(const DServerApi& item, int error)
{
    // An answer that comes after the tray was closed is dropped here, as are failures; the content
    // then stays hidden.
    if (!IsTrayOpen() || error != SUCCESS || !item.LoadedData()) return;
    const ZorvDetailedPlayerData player(*item.LoadedData());
    if (player.UserID() != _userID) { // who was asked for before
        // If the tray was opened for A, closed and opened for B, the answer for A can arrive while
        // B is expected. It is not shown, and B is asked for again, but only once in each opening,
        // so that wrong answers can't cause endless requests.
        if (std::exchange(_mayAskAgain, false)) LoadProfile();
        return;
    }
    UIExtension::Show(*_statistics);
    _detailsSection->Enter(player, false);
    _customizationSection->Enter(player.Customization(), false);
    _statistics->Enter(player.GameStats(), player.Customization().Looks());
}

void GameChatProfile::OnCloseTray()
{
    GameModule::OnCloseTray();
    _detailsSection->UnloadAvatar();
    _customizationSection->Exit();
    Screen().ChatSidebar()->Open();
    Screen().Header()->ShowButtons();
    UIManager::overlay()->SetHelpVisible(true);
}
