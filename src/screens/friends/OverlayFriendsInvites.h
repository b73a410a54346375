#pragma once
#include "engine/base/Event.h"
#include "ui/elements/UIComponent.h"

class Label;

// A red number: how many requests and invitations wait for an answer. It isn't there when nobody waits.
class OverlayFriendsInvites final : public UIComponent {
public:
    void Initialize(); // follows them from here on
    void Refresh();

private:
    Ref<Label> _label;
    int _count = 0;
    EventToken _friendsChanged, _gamesChanged;
};
