/*
 * Shows the friends button on screens that ask for it and opens the friends overlay at a press.
 * _isWanted remembers the request, so that a change of user can apply it again, and Enter drops it
 * for the next screen. While the module is shown, OnUpdate decides whether there is room for the
 * button itself.
 */
#include "screens/friends/OverlayFriendsButton.h"
#include "backend/Zorv.h"
#include "backend/calls/Server.h"
#include "engine/controls/ScrollView.h"
#include "screens/friends/OverlayFriends.h"
#include "screens/friends/OverlayFriendsInvites.h"
#include "screens/friends/OverlayFriendsStatus.h"
#include "ui/focus/HoverButton.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

static constexpr float slightlyScrolled = 20;

void OverlayFriendsButton::Init()
{
    OverlayModule::Init();
    _button = Get<HoverButton>("all/button");
    _status = Get<OverlayFriendsStatus>("all/button/status");
    _invites = Get<OverlayFriendsInvites>("all/button/invites");
    _status->Initialize();
    _invites->Initialize();
    _clicked = _button->Clicked.Add(
        [] { UIManager::overlay()->Module<OverlayFriends>()->Open(OverlayFriends::Type::Common); });
    _userChanged = Zorv::OnZorvUserChanged.Add([this] {
        if (_isWanted) Show();
    });
}

void OverlayFriendsButton::Enter()
{
    OverlayModule::Enter();
    // The scroll view belongs to the screen before, and its position must not hide the button on
    // this one.
    _page = nullptr;
    Hide();
}

// In narrow windows a screen's title needs its place.
void OverlayFriendsButton::OnUpdate()
{
    const OverlayTitle& title = *UIManager::overlay()->Title();
    const Rect own = _button->Place().Pixels(), other = title.Place().Pixels();
    const bool isScrolled = _page && _page->Content()->AnchoredPosition().y > slightlyScrolled;
    // With a title ending at x = 800, a button starting at 820 stays and one starting at 780 goes.
    // Without a title, only scrolling by more than 20 hides it.
    _button->Self().SetActive(!isScrolled && (!(title.isOpen() || title.IsVisible()) || own.low.x > other.high.x));
}

Selectable* OverlayFriendsButton::ScreenButton() const
{
    return _button.Get();
}

void OverlayFriendsButton::Show()
{
    _isWanted = true;
    // Calls the base Hide, because the own one would clear _isWanted, and a later login couldn't
    // bring the button back.
    if (!Server::IsInitialized() || !Zorv::IsLoggedIn()) return OverlayModule::Hide();
    OverlayModule::Show();
    _status->Refresh();
    _invites->Refresh();
    MakeRoom();
}

void OverlayFriendsButton::ShowAbove(ScrollView& page)
{
    _page = page;
    Show();
}

void OverlayFriendsButton::Hide()
{
    _isWanted = false;
    OverlayModule::Hide();
    MakeRoom();
}

// The help button stands in the same corner.
void OverlayFriendsButton::MakeRoom()
{
    if (OverlayScreen* overlay = UIManager::overlay()) overlay->MoveHelp(overlay->HelpAt());
}
