/*
 * Shows how many friends are online, with a light that changes its style above zero, and updates
 * both on OnFriendsChanged.
 */
#include "screens/friends/OverlayFriendsStatus.h"
#include "backend/social/ZorvFriends.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "ui/elements/PartFinder.h"

void OverlayFriendsStatus::Initialize()
{
    _light = PartFinder::Get<Shape>(Self(), "light");
    _label = PartFinder::Get<Label>(Self(), "count");
    _changed = Zorv::Friends().OnFriendsChanged.Add([this] { Refresh(); });
    // Sets the first count without waiting for a change.
    Refresh();
}

void OverlayFriendsStatus::Refresh()
{
    const int count = Zorv::Friends().FriendOnlineCount();
    _light->SetStyle(count > 0 ? "online-light" : "offline-light");
    _label->SetText(std::to_string(count));
}
