#pragma once
#include "screens/friends/OverlayFriendsBasePanel.h"
#include "screens/friends/OverlayFriendsItem.h"
#include "screens/friends/OverlayFriendsTooltip.h"
#include <array>

class ScrollView;

// A page of the friends frame with a list of any length: a dozen rows take turns in showing the entries in sight.
class OverlayFriendsListPanel : public OverlayFriendsBasePanel {
public:
    static constexpr float ItemHeight = 106, ItemGap = 8;
    static constexpr int ItemCount = 12;

    void Initialize(OverlayFriends& overlay) override;
    void Open() override;
    void Close() override;
    void Step() override;

protected:
    using Type = OverlayFriendsItem::Type;
    virtual int EntryCount() = 0; // its entries stay until it is asked again
    virtual void LoadEntry(int entry, OverlayFriendsItem& item) = 0;
    virtual float FirstItemY() const { return 0; }
    virtual OverlayFriendsTooltip::Type TooltipType() const = 0;
    void RearrangeItems(); // after a change of its entries; they move to their new places

private:
    void LoadItems(bool isMoving);
    const OverlayFriendsItem* RowOfTooltip() const;

    static constexpr int notBound = -100;
    int _scrollIndex = notBound; // the first entry that has a row
    Ref<ScrollView> _scroller;
    std::array<Ref<OverlayFriendsItem>, ItemCount> _items;
};
