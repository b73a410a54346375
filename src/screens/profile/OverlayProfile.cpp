/*
 * Loads a player's profile and shows it on a card over the present screen. Open stores the id
 * before it opens the module, since LoadProfile asks for that id and OnProfileLoaded compares the
 * answer with it. Until the answer comes only the spinner shows; then either the inside or the
 * error label is switched on. What OnOpenModule takes from the screen below, the match's sidebar,
 * the help and the focus, OnCloseModule gives back.
 */
#include "screens/profile/OverlayProfile.h"
#include "backend/social/ZorvPlayerData.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "data/GameData.h"
#include "engine/controls/ScrollView.h"
#include "screens/game/GameScreen.h"
#include "screens/game/players/GameChatSidebar.h"
#include "screens/profile/ProfileCustomization.h"
#include "screens/profile/ProfileDetails.h"
#include "screens/profile/ProfileStatistics.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

// The freeze is set and lifted under the same key, so TakeFocus and GiveFocusBack must share it.
static constexpr std::string_view freezeKey = "OverlayProfile";

void OverlayProfile::Init()
{
    OverlayModule::Init();
    _inside = Get("all/card/inside");
    _errorLabel = Get("all/card/error");
    _scrollPanel = Get<ScrollView>("all/card/inside/scroller");
    _detailsSection = Get<ProfileDetails>("all/card/inside/who");
    _statistics = Get<ProfileStatistics>("all/card/inside/scroller/content");
    _customizationSection = Get<ProfileCustomization>("all/card/inside/scroller/content/chosen");
    _closeButton = Get<HoverButton>("all/card/close");
    _closeButton->hover().canTriggerAutoscroll = false;
    _closed = _closeButton->Clicked.Add([this] {
        GameData::audio().sfx_UiRedCloseButton()->Play();
        Close();
    });
}

void OverlayProfile::Open(int64_t userID, bool shouldDisplayRank)
{
    _data = userID;
    _shouldDisplayRank = shouldDisplayRank;
    OpenModule();
}

void OverlayProfile::OnOpenModule()
{
    // Both stay hidden until the answer picks one, so nothing of the player shown before is seen
    // meanwhile.
    _inside->SetActive(false);
    _errorLabel->SetActive(false);
    _scrollPanel->Stop();
    _scrollPanel->Content()->SetAnchoredPosition({0, 0});
    LoadProfile();
    SetMatchVisible(false);
    TakeFocus();
}

void OverlayProfile::LoadProfile()
{
    // If the last call is still unanswered, _isLoading is true here and the flag remembers it.
    // Opening A, closing it and opening B before A's answer gives such a case.
    _isFormerOnTheWay = std::exchange(_isLoading, true);
    UIManager::overlay()->Spinner()->Open(false, true, UICopy::Row("ui_spinner_lobby_loading"));
    GameData::serverApi().StatsUser()->Call([this](const DServerApi& item, int error) { OnProfileLoaded(item, error); },
                                            Json::List{_data});
}

void OverlayProfile::OnProfileLoaded(const DServerApi& item, int error)
{
    // Cleared before any new try, so that LoadProfile then finds no former call. A failure is thus
    // tried again once, and if that fails too, the error label shows.
    _isLoading = false;
    // The answer to a closed card is dropped; the next Open asks anew.
    if (!IsModuleOpen()) return;
    if (error != SUCCESS && _isFormerOnTheWay) return LoadProfile(); // it may be the call of a card closed before
    // A success without data is treated like a failure.
    if (error == SUCCESS && item.LoadedData()) {
        const ZorvDetailedPlayerData player(*item.LoadedData());
        if (player.UserID() != _data) return LoadProfile(); // somebody else was asked for before
        UIManager::overlay()->Spinner()->Close();
        _inside->SetActive(true);
        _detailsSection->Enter(player, _shouldDisplayRank);
        // Nothing can be changed here, so the items get canEdit false.
        _customizationSection->Enter(player.Customization(), false);
        _statistics->Enter(player.GameStats(), player.Customization().Looks());
    } else {
        UIManager::overlay()->Spinner()->Close();
        _errorLabel->SetActive(true);
    }
}

void OverlayProfile::OnCloseModule()
{
    // The card can be closed before its answer is there, while the spinner still turns.
    UIManager::overlay()->Spinner()->Close();
    _detailsSection->UnloadAvatar();
    _customizationSection->Exit();
    SetMatchVisible(true);
    GiveFocusBack();
}

// Does something only while a match is the current screen. The sidebar may be missing, and then
// only the help is switched.
void OverlayProfile::SetMatchVisible(bool visible) const
{
    if (!UIManager::current || UIManager::current->State() != BaseScreen::eState::game) return;
    if (GameChatSidebar* players = UIManager::game()->ChatSidebar()) visible ? players->Open() : players->Close();
    UIManager::overlay()->SetHelpVisible(visible);
}

void OverlayProfile::TakeFocus()
{
    HoverManager& focus = *UIManager::current->hoverManager;
    // Read before SetFocus below, which would make the close button the last one selected.
    _lastSelected = focus.selectableLastActive();
    if (Platform::isTvOS()) {
        focus.EnableFreeze(freezeKey, &Self());
        focus.AddAutoScroll(_scrollPanel.Get(), 0, 0, 0, 0);
    }
    focus.SetFocus(static_cast<Selectable*>(_closeButton.Get()));
}

void OverlayProfile::GiveFocusBack()
{
    HoverManager& focus = *UIManager::current->hoverManager;
    if (Platform::isTvOS()) focus.DisableFreeze(freezeKey);
    // The remembered element may be gone by now, and then the focus isn't moved.
    if (_lastSelected) focus.SetFocus(_lastSelected.Get());
}
