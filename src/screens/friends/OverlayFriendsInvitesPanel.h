#pragma once
#include "screens/friends/OverlayFriendsListPanel.h"
#include <variant>

// Who wants to become a friend, and who invites the player to a match: two sections of one list.
class OverlayFriendsInvitesPanel final : public OverlayFriendsListPanel {
public:
    void Open() override;
    void Close() override;

private:
    struct Line { // a title, or what stands below one that has no entries
        OverlayFriendsItem::Type type;
        std::string text;
    };
    using InviteData = std::variant<Line, const ZorvPlayerData*, const ZorvGameInviteData*>;

    int EntryCount() override;
    void LoadEntry(int entry, OverlayFriendsItem& item) override;
    float FirstItemY() const override { return 45; }
    OverlayFriendsTooltip::Type TooltipType() const override { return OverlayFriendsTooltip::Type::Invite; }

    std::vector<InviteData> _invites;
    EventToken _friendsChanged, _gamesChanged;
};
