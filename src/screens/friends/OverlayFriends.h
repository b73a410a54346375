#pragma once
#include "ui/screens/OverlayModule.h"
#include <functional>
#include <string>

class DTranslation;
class GenericButton;
class HoverButton;
class Label;
class NavigationTab;
class OverlayFriendsAddPanel;
class OverlayFriendsBasePanel;
class OverlayFriendsInvitesPanel;
class OverlayFriendsMainPanel;
class OverlayFriendsTooltip;

// The frame above any menu in which players see their friends, answer requests and invitations, and add somebody.
class OverlayFriends final : public OverlayModule {
public:
    enum class Type { Common = 0, Invite = 1 }; // the second to bring friends into the match that is being set up
    enum class PanelType { Friends = 0, Invites = 1, AddFriends = 2 };

    void Open(Type type);
    void OpenPanel(PanelType state);
    Type Target() const { return _target; }
    Rectangle* Panel() const { return _panel.Get(); }
    OverlayFriendsMainPanel& FriendsPanel() const { return *_friendsPanel; }
    OverlayFriendsTooltip& Tooltip() const { return *_tooltip; }

    // For its pages.
    void SetTitle(const DTranslation* text);
    void SetTabsVisible(bool isVisible);
    void SetAddFriendsVisible(bool isVisible); // the way there, or the way back
    static std::string WithCount(const DTranslation* title, std::size_t count);
    static void CloseNotice(); // of somebody who asks: here one answers in the list

    // Goes to the match of an invitation. Until somebody can, it can only be declined.
    static inline std::function<void(const std::string& gameKey)> acceptGameInvite;

    int BackKeyOrder() const override { return 20; }
    bool CoversScreens() const override { return true; }
    void Init() override;
    void Close() override; // an open bubble first
    void OnOpenModule() override;
    void OnCloseModule() override;

private:
    OverlayFriendsBasePanel* GetPanel(PanelType state) const;
    void RefreshTab();
    void Grow();
    void OnClipboardClick();

    PanelType _state = PanelType::Friends;
    Type _target = Type::Common;
    Ref<Rectangle> _panel;
    Ref<Label> _titleLabel, _playerIDLabel;
    Ref<HoverButton> _closeButton;
    Ref<GenericButton> _addFriendsButton, _backButton, _clipboardButton;
    Ref<NavigationTab> _friendsButton, _invitesButton;
    Ref<OverlayFriendsMainPanel> _friendsPanel;
    Ref<OverlayFriendsInvitesPanel> _invitesPanel;
    Ref<OverlayFriendsAddPanel> _addFriendsPanel;
    Ref<OverlayFriendsTooltip> _tooltip;
    Ref<OverlayFriendsBasePanel> _currentPanel;
    Ref<Object> _ownFace;
};
