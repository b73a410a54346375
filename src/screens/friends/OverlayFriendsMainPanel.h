/*
 * Lists friends on a page of their own and lets one be removed; Open sets the row type and the
 * match, which LoadEntry hands to each row.
 */
#pragma once
#include "screens/friends/OverlayFriendsListPanel.h"

// All friends, those who are there first.
class OverlayFriendsMainPanel final : public OverlayFriendsListPanel {
public:
    void PromptRemoveFriend(const ZorvPlayerData& player);

    void Initialize(OverlayFriends& overlay) override;
    void Open() override;
    void Close() override;

private:
    int EntryCount() override;
    void LoadEntry(int entry, OverlayFriendsItem& item) override;
    OverlayFriendsTooltip::Type TooltipType() const override { return OverlayFriendsTooltip::Type::Friend; }
    void RefreshHeader();
    void RemoveFriend(int64_t userID);

    Type _itemType = Type::Friend;
    std::string _inviteGameID; // of the match to which friends are invited
    // Filled by EntryCount and read by LoadEntry; it owns none of the players.
    std::vector<const ZorvPlayerData*> _friends;
    Ref<Label> _friendsLabel, _onlineLabel;
    Ref<Object> _list, _nobody;
    EventToken _changed;
};
