/*
 * Runs the friends overlay: a frame with two tabs, an add page and a bubble, of which one page at
 * a time is current. Open notes why it was opened, and OnOpenModule picks the first page from that
 * and from what waits for an answer. OpenPanel makes each change of page, and the pages call back
 * to set the title, tabs and buttons of the frame. While the overlay is open it freezes the focus
 * of the current screen under one key, which OnCloseModule releases again.
 */
#include "screens/friends/OverlayFriends.h"
#include "backend/account/ZorvUser.h"
#include "backend/social/ZorvInvites.h"
#include "core/device/Clipboard.h"
#include "core/device/Platform.h"
#include "core/device/Telemetry.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/canvas/Label.h"
#include "engine/scene/Tween.h"
#include "screens/friends/OverlayFriendsAddPanel.h"
#include "screens/friends/OverlayFriendsButton.h"
#include "screens/friends/OverlayFriendsInvites.h"
#include "screens/friends/OverlayFriendsInvitesPanel.h"
#include "screens/friends/OverlayFriendsMainPanel.h"
#include "screens/friends/OverlayFriendsStatus.h"
#include "ui/focus/HoverManager.h"
#include "ui/looks/Avatar.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/FloatingTextManager.h"
#include "ui/widgets/GenericButton.h"
#include "ui/widgets/NavigationTab.h"
#include <fmt/format.h>

namespace {
constexpr double growTime = 0.25;
constexpr std::string_view freezeKey = "OverlayFriends";
} // namespace

void OverlayFriends::Init()
{
    OverlayModule::Init();
    _panel = Get<Rectangle>("all/panel");
    _titleLabel = Get<Label>("all/panel/title");
    _closeButton = Get<HoverButton>("all/panel/close");
    _friendsButton = Get<NavigationTab>("all/panel/friendsTab");
    _invitesButton = Get<NavigationTab>("all/panel/invitesTab");
    _addFriendsButton = Get<GenericButton>("all/panel/add");
    _backButton = Get<GenericButton>("all/panel/back");
    _playerIDLabel = Get<Label>("all/panel/id/text");
    _clipboardButton = Get<GenericButton>("all/panel/id/copy");
    _ownFace = Get("all/panel/face/own");
    _friendsPanel = Get<OverlayFriendsMainPanel>("all/panel/friendsPanel");
    _invitesPanel = Get<OverlayFriendsInvitesPanel>("all/panel/invitesPanel");
    _addFriendsPanel = Get<OverlayFriendsAddPanel>("all/panel/addPanel");
    _tooltip = Get<OverlayFriendsTooltip>("all/bubble");

    _closeButton->Clicked.Add(*this, [this] {
        GameData::audio().sfx_UiRedCloseButton()->Play();
        Close();
    });
    _friendsButton->OnClick.Add(*this, [this] { OpenPanel(PanelType::Friends); });
    _invitesButton->OnClick.Add(*this, [this] { OpenPanel(PanelType::Invites); });
    _addFriendsButton->OnClick.Add(*this, [this] {
        OpenPanel(PanelType::AddFriends);
        // The add page has just hidden the pressed button and shown this one, so the focus has to
        // move along, and only after OpenPanel.
        UIManager::current->hoverManager->SetFocus(_backButton.Get());
    });
    _backButton->OnClick.Add(*this, [this] {
        OpenPanel(PanelType::Friends);
        UIManager::current->hoverManager->SetFocus(_addFriendsButton.Get());
    });
    _clipboardButton->OnClick.Add(*this, [this] { OnClipboardClick(); });
    _clipboardButton->Self().SetActive(!Platform::isTvOS());
    for (const char* name : {"friendsTab", "invitesTab", "add", "back"}) {
        HoverSelectable& hover = Get<HoverButton>(std::string("all/panel/") + name)->hover();
        hover.scaleHover = 1;
        hover.isScaleEffect = false;
    }

    _tooltip->Initialize(*this);
    // Each page gets its pointer to the frame here. The add page uses it as soon as it opens, so
    // this has to be done before any OpenPanel.
    for (PanelType type : {PanelType::Friends, PanelType::Invites, PanelType::AddFriends})
        GetPanel(type)->Initialize(*this);
    Get<OverlayFriendsStatus>("all/panel/friendsTab/status")->Initialize();
    Get<OverlayFriendsInvites>("all/panel/invitesTab/invites")->Initialize();
}

OverlayFriendsBasePanel* OverlayFriends::GetPanel(PanelType state) const
{
    // OpenPanel uses the result unchecked, so a new PanelType needs a case here.
    switch (state) {
    case PanelType::Friends:
        return _friendsPanel.Get();
    case PanelType::Invites:
        return _invitesPanel.Get();
    case PanelType::AddFriends:
        return _addFriendsPanel.Get();
    }
    return nullptr;
}

void OverlayFriends::Open(Type type)
{
    // Set before the module opens, because OnOpenModule chooses the page by it.
    _target = type;
    OpenModule();
}

void OverlayFriends::Close()
{
    // With the bubble open, the first call closes only that, and a second one closes the overlay.
    _tooltip->IsOpen() ? _tooltip->Close() : CloseModule();
}

void OverlayFriends::OnOpenModule()
{
    _playerIDLabel->SetText(fmt::format("{} <color=#F5C32A>{}</color>",
                                        TranslationData::copy().ui_friends_friendsID()->copy(), Zorv::UserRef()));
    // Clears away whatever page was left active, since OpenPanel closes only the current one.
    for (PanelType type : {PanelType::Friends, PanelType::Invites, PanelType::AddFriends})
        GetPanel(type)->Self().SetActive(false);
    const bool isAsked = !Zorv::Friends().FriendRequests().empty() || !Zorv::Invites().GameInvites().empty();
    // Opened as Common with no friend request but one game invitation, it starts on Invites.
    // Opened as Invite it starts on Friends, whatever is waiting.
    OpenPanel(_target == Type::Common && isAsked ? PanelType::Invites : PanelType::Friends);
    Grow();

    CloseNotice();

    HoverManager& focus = *UIManager::current->hoverManager;
    // OnCloseModule has to lift the freeze with the same key.
    focus.EnableFreeze(freezeKey, &Self());
    focus.SetFocus(_state == PanelType::Invites ? _invitesButton->Self().Get<Selectable>()
                                                : _friendsButton->Self().Get<Selectable>());
    Telemetry::Get().SendEvent("FriendsOpen");
}

// Out of the button that opens it.
void OverlayFriends::Grow()
{
    const auto* button = UIManager::overlay()->Module<OverlayFriendsButton>();
    Tween::CompleteAll(*_panel); // it may still be on its way to its place
    Tween::CompleteAll(_panel->Self());
    // Without a visible button there is nothing to grow from, and the panel simply stands in its
    // place.
    if (!button || !button->IsVisible()) return;
    // Read only after the running tweens are completed. A position caught halfway would become the
    // new goal, and the panel would end up in the wrong place.
    const glm::vec2 place = _panel->AnchoredPosition();
    _panel->SetAnchoredPosition(button->Button()->Place().CenterIn(*_panel->Above()));
    // Starts at a tenth of its size and reaches full size together with its place, after 0.25
    // seconds.
    _panel->Self().SetLocalScale({0.1f, 0.1f, 1});
    Tween::AnchoredPosition(*_panel, place, growTime);
    Tween::Scale(_panel->Self(), 1, growTime);
}

void OverlayFriends::OnCloseModule()
{
    _tooltip->Close();
    // The overlay can close when there is no current screen, and then there is no focus to
    // release.
    if (UIManager::current) UIManager::current->hoverManager->DisableFreeze(freezeKey);
}

void OverlayFriends::OpenPanel(PanelType state)
{
    // Choosing the page that is already open closes and opens it again, so it starts afresh.
    if (_currentPanel) _currentPanel->Close();
    _state = state;
    _currentPanel = GetPanel(state);
    _currentPanel->Open();
    RefreshTab();
}

void OverlayFriends::RefreshTab()
{
    // Both are cleared first, so on the add page neither tab is selected.
    _friendsButton->Deselect();
    _invitesButton->Deselect();
    if (_state == PanelType::Friends) _friendsButton->Select();
    if (_state == PanelType::Invites) _invitesButton->Select();
}

void OverlayFriends::SetTitle(const DTranslation* text)
{
    _titleLabel->SetText(text->copy());
}

void OverlayFriends::SetTabsVisible(bool isVisible)
{
    _friendsButton->Self().SetActive(isVisible);
    _invitesButton->Self().SetActive(isVisible);
}

void OverlayFriends::SetAddFriendsVisible(bool isVisible)
{
    _addFriendsButton->Self().SetActive(isVisible);
    // The add and back buttons are never shown together: one flag switches both, and the player's
    // own avatar goes with the back button.
    _backButton->Self().SetActive(!isVisible);
    _ownFace->SetActive(!isVisible);
    // Set up each time it is shown, so it follows changes the player has made to their looks.
    if (!isVisible)
        _ownFace->Get<Avatar>()->Initialize(Zorv::User().Customization().Looks(), Avatar::AnimationType::idle);
}

std::string OverlayFriends::WithCount(const DTranslation* title, std::size_t count)
{
    // A title "Friends" with a count of 3 gives "Friends <color=#F5C32A>(3)</color>".
    return fmt::format("{} <color=#F5C32A>({})</color>", title->copy(), count);
}

void OverlayFriends::CloseNotice()
{
    OverlayPopup& popup = *UIManager::overlay()->Popup();
    const bool isNotice = popup.CurrentContentType() == OverlayPopup::ContentType::FriendMessage;
    // The popup is shared with other messages, so it is skipped only while it shows one about
    // friends.
    if (popup.isOpen() && isNotice) popup.OnClickSkip();
}

void OverlayFriends::OnClipboardClick()
{
    // Copies the bare ID, not the text of the label, which also holds a caption and colour tags.
    Clipboard::SetText(Zorv::UserRef());
    FloatingTextManager::Create("Player ID", TranslationData::floating().friends_playerIDCopied()->copy(),
                                _playerIDLabel->Self().Position(), Place(), {460, 40}, {30, 45});
}
