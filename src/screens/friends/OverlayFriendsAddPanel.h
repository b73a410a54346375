#pragma once
#include "screens/friends/OverlayFriendsBasePanel.h"
#include <string>

class DServerApi;
class GenericButton;
class Shape;
class TextField;

// Two ways to make a friend: enter their ID, or send an invitation that names the own one.
class OverlayFriendsAddPanel final : public OverlayFriendsBasePanel {
public:
    void Initialize(OverlayFriends& overlay) override;
    void Open() override;

private:
    void OnSendClick();
    void OnInputProcessed(const std::string& text);
    void OnFriendAdded(const DServerApi& item, int error, const std::string& userRef);
    void OnShareClick();
    void Refuse(const std::string& message);

    bool _isAddingFriend = false;
    std::string _judged; // the text that was refused last: leaving the field with it again says nothing new
    Ref<TextField> _inputField;
    Ref<Shape> _inputFieldBackground;
    Ref<Rectangle> _inputContainer;
    Ref<Object> _divider;
    Ref<GenericButton> _shareButton;
};
