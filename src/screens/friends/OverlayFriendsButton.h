#pragma once
#include "engine/base/Event.h"
#include "ui/screens/OverlayModule.h"

class HoverButton;
class OverlayFriendsInvites;
class OverlayFriendsStatus;
class ScrollView;

// The button at the upper edge of menus that opens the friends: how many are there, and how many wait for an answer.
// Screens ask for it when they are entered; who has no account never sees it.
class OverlayFriendsButton final : public OverlayModule {
public:
    HoverButton* Button() const { return _button.Get(); }

    Selectable* ScreenButton() const override;
    void Init() override;
    void Enter() override; // of another screen: it has to ask again
    void OnUpdate() override;
    void Show() override;
    void Hide() override;
    void ShowAbove(ScrollView& page); // it isn't there while the page is scrolled, and covers nothing

private:
    static void MakeRoom();
    bool _isWanted = false; // by the screen
    Ref<ScrollView> _page;
    Ref<HoverButton> _button;
    Ref<OverlayFriendsStatus> _status;
    Ref<OverlayFriendsInvites> _invites;
    EventToken _clicked, _userChanged;
};
