#pragma once
#include "screens/friends/OverlayFriends.h"

// One page of the friends frame. The frame shows one at a time.
class OverlayFriendsBasePanel : public PartFinder {
public:
    virtual void Initialize(OverlayFriends& overlay) { _overlay = overlay; } // once
    virtual void Open() { Self().SetActive(true); }
    virtual void Close() { Self().SetActive(false); }

protected:
    Ref<OverlayFriends> _overlay;
};
