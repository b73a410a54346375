/*
 * Scrolls a list of any length with twelve recycled rows. Step turns the scroll offset into the
 * first bound entry and calls LoadItems when that changes; LoadItems asks the subclass for
 * EntryCount and then fills the rows through LoadEntry. Open only marks the list as unbound, so
 * the first Step after it does the loading. Step also keeps the shared tooltip beside its row.
 */
#include "screens/friends/OverlayFriendsListPanel.h"
#include "core/device/Platform.h"
#include "engine/canvas/Layout.h"
#include "engine/controls/ScrollView.h"
#include "engine/scene/Tween.h"
#include "screens/friends/OverlayFriends.h"
#include "ui/focus/HoverManager.h"
#include "ui/looks/AvatarHeadshot.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

namespace {
constexpr float pitch = OverlayFriendsListPanel::ItemHeight + OverlayFriendsListPanel::ItemGap;
constexpr int fewestToScroll = 5; // on TVs
constexpr double moveTime = 0.25;
} // namespace

void OverlayFriendsListPanel::Initialize(OverlayFriends& overlay)
{
    OverlayFriendsBasePanel::Initialize(overlay);
    _scroller = Get<ScrollView>("scroller");
    Object& original = *Get("scroller/content/item");
    for (std::size_t i = 0; i < _items.size(); ++i) {
        Object& row = original.Clone(original.Parent());
        row.SetName("item" + std::to_string(i));
        _items[i] = row.Get<OverlayFriendsItem>();
    }
    original.Destroy();
    for (const Ref<OverlayFriendsItem>& item : _items) {
        item->Initialize(overlay);
        item->Self().SetActive(false);
        item->OnRefreshed.Add(*this, [this](OverlayFriendsItem&) { RearrangeItems(); });
        item->OnClicked.Add(*this,
                            [this](OverlayFriendsItem& clicked) { _overlay->Tooltip().Open(TooltipType(), clicked); });
    }
}

void OverlayFriendsListPanel::Open()
{
    OverlayFriendsBasePanel::Open();
    // Step never computes a negative index, so the next one loads. Until then RearrangeItems does
    // nothing, and a subclass can finish its own Open first.
    _scrollIndex = notBound;
    _scroller->Stop();
    _scroller->Content()->SetAnchoredY(0);
}

void OverlayFriendsListPanel::Close()
{
    OverlayFriendsBasePanel::Close();
    _overlay->Tooltip().Close();
}

void OverlayFriendsListPanel::Step()
{
    const float scrolled = _scroller->Content()->AnchoredPosition().y;
    // Rows stay bound for a while after they leave at the top. With a pitch of 114, index is 0
    // below an offset of 428, where (428 - 200) / 114 - 1 reaches 1; the clamp covers smaller and
    // negative offsets.
    const int index = std::max(0, int(std::floor((scrolled - 200) / pitch - 1)));
    if (std::exchange(_scrollIndex, index) != index) LoadItems(false);

    OverlayFriendsTooltip& tooltip = _overlay->Tooltip();
    if (!tooltip.IsOpen()) return;
    // Looked up by entry on each step, since the same entry can move to another row.
    const OverlayFriendsItem* row = RowOfTooltip();
    if (row && _scroller->Place().IsPixelInside(row->Face().Place().CenterPixel()))
        tooltip.PointAt(row->Face().Place());
    else
        tooltip.Close();
}

const OverlayFriendsItem* OverlayFriendsListPanel::RowOfTooltip() const
{
    const auto found = std::ranges::find_if(_items, [this](const Ref<OverlayFriendsItem>& item) {
        return item->Self().IsActive() && item->Shown() == _overlay->Tooltip().Entry();
    });
    return found == _items.end() ? nullptr : found->Get();
}

void OverlayFriendsListPanel::RearrangeItems()
{
    if (_scrollIndex != notBound) LoadItems(true);
}

void OverlayFriendsListPanel::LoadItems(bool isMoving)
{
    std::vector<std::pair<OverlayFriendsItem::Entry, float>> before;
    for (const Ref<OverlayFriendsItem>& item : _items)
        if (isMoving && item->Self().IsActive()) before.emplace_back(item->Shown(), item->Place().AnchoredPosition().y);

    // EntryCount rebuilds the subclass's entries, so it must precede LoadEntry; before holds
    // copies of the old ones and survives that.
    const int count = EntryCount();
    _scroller->Content()->SetHeight(float(count + 1) * pitch);
    for (int entry = _scrollIndex; entry < _scrollIndex + ItemCount; ++entry) {
        // An entry keeps its row while it stays bound: when the first entry goes from 0 to 1, only
        // row 0 changes, from entry 0 to entry 12.
        OverlayFriendsItem& item = *_items[std::size_t(entry % ItemCount)];
        item.Self().SetActive(entry < count);
        if (entry >= count) {
            item.Unload();
            continue;
        }
        LoadEntry(entry, item);
        const float y = FirstItemY() - pitch * float(entry);
        Tween::KillAll(item.Place());
        item.Place().SetAnchoredPosition({0, y});
        const auto former = std::ranges::find(before, item.Shown(), &decltype(before)::value_type::first);
        if (former == before.end()) continue;
        item.Place().SetAnchoredY(former->second);
        Tween::AnchoredY(item.Place(), y, moveTime);
        // Two titles have equal entries, so a used position is removed, or both would start from
        // the same place.
        before.erase(former);
    }
    if (!Platform::isTvOS()) return;
    constexpr float anywhere = 1e5f;
    UIManager::current->hoverManager->AddAutoScroll(count >= fewestToScroll ? _scroller.Get() : nullptr, 0, 0,
                                                    -anywhere, anywhere);
}
