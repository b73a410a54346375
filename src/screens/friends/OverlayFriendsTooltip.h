#pragma once
#include "engine/scene/Tween.h"
#include "screens/friends/OverlayFriendsItem.h"

class GenericButton;
class OverlayFriends;

// The bubble beside a face of the friends frame: what one can do with that player. It stays with them when the list
// scrolls or changes; any press beside it closes it.
class OverlayFriendsTooltip final : public PartFinder {
public:
    enum class Type { Friend = 0, Invite = 1 }; // the second leads to the profile alone

    void Initialize(OverlayFriends& overlay); // once
    void Open(Type type, const OverlayFriendsItem& row);
    void Close();
    void PointAt(const Rectangle& face);
    bool IsOpen() const { return _isOpen; }
    const OverlayFriendsItem::Entry& Entry() const { return _entry; } // that it was opened for

    void Step() override;

private:
    void OnProfileClick();
    void OnRemoveClick();

    Type _type = Type::Friend;
    bool _isOpen = false;
    OverlayFriendsItem::Entry _entry;
    std::optional<ZorvPlayerData> _friend;
    Ref<OverlayFriends> _overlay;
    Ref<Rectangle> _container;
    Ref<GenericButton> _profileButton, _removeButton;
};
