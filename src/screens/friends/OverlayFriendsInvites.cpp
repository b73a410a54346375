/*
 * Counts open friend requests and game invitations together and shows the sum, refreshed whenever
 * either list changes.
 */
#include "screens/friends/OverlayFriendsInvites.h"
#include "backend/social/ZorvInvites.h"
#include "engine/canvas/Label.h"
#include "ui/elements/NotificationBouncer.h"

void OverlayFriendsInvites::Initialize()
{
    _label = Self().Get<Label>();
    _friendsChanged = Zorv::Friends().OnFriendRequestsChanged.Add([this] { Refresh(); });
    _gamesChanged = Zorv::Invites().OnGameInvitesChanged.Add([this] { Refresh(); });
    Refresh();
}

void OverlayFriendsInvites::Refresh()
{
    // Keeps the old sum for comparison: going from 1 to 2 bounces the number, going from 2 to 1
    // doesn't.
    const int before =
        std::exchange(_count, int(Zorv::Friends().FriendRequests().size()) + int(Zorv::Invites().GameInvites().size()));
    _label->SetText(std::to_string(_count));
    Self().SetActive(_count > 0);
    if (_count > before) NotificationBouncer::Bounce(*_label, 0);
}
