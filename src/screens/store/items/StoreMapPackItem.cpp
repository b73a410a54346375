/*
 * Shows a map pack as a box that turns with its place in the window, with count, flag, ribbon,
 * timer and bonus card. Refresh rewrites these from the entry, while Step moves the box from the
 * values read in Read and the height kept by Initialize. An expired timer goes to OnTimerExpired,
 * where IsStillSold keeps a pack whose bonus alone has ended.
 */
#include "screens/store/items/StoreMapPackItem.h"
#include "assets/MapPackAsset.h"
#include "backend/inventory/ZorvStoreContentItem.h"
#include "core/values/StringUtil.h"
#include "data/DMapPack.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "screens/store/StoreTexts.h"
#include "screens/store/items/StoreBonusItem.h"
#include "screens/store/widgets/StoreFlag.h"
#include "screens/store/widgets/StoreRibbon.h"
#include "screens/store/widgets/StoreTimer.h"
#include "store/catalogue/ZorvStoreMapPack.h"
#include "ui/looks/AssetThumbnail.h"
#include "ui/screens/UIManager.h"

const ZorvStoreMapPack* StoreMapPackItem::MapPackData() const
{
    return dynamic_cast<const ZorvStoreMapPack*>(_data->get());
}

void StoreMapPackItem::Read(const LayoutNode& settings)
{
    StoreThumbnailItem::Read(settings);
    settings.Read("rotation-range", _rotationRange);
    settings.Read("drawback-range", _drawbackRange);
}

void StoreMapPackItem::Initialize(Item data)
{
    StoreThumbnailItem::Initialize(std::move(data));
    // Step counts from this height each time, so its shifts don't add up.
    _initialThumbnailY = Thumbnail()->Place().AnchoredPosition().y;
    _expired = Get<StoreTimer>("inside/about/timer")->OnExpired.Add([this] { OnTimerExpired(); });
}

void StoreMapPackItem::Step()
{
    // Without an entry, an active thumbnail and a loaded box there is nothing to turn.
    if (!*_data) return;
    AssetThumbnail& thumbnail = *Thumbnail();
    if (!thumbnail.Self().IsActive()) return;
    MapPackAsset* box = thumbnail.Image3D()->GetMapPackAsset();
    if (!box) return;
    // Runs from 0 at the left edge of the window to 1 at the right.
    const float x = UIManager::WorldToViewportPosition(thumbnail.Self().Position()).x;
    // Boxes more than a fifth of a window outside are left as they are, which saves the work.
    if (x < -0.2f || x > 1.2f) return;
    glm::vec3 angles = box->Self().LocalEuler();
    // With the default range the left edge (x = 0) gives 20 degrees, the middle 0 and the right
    // edge -20. Past the edges it goes on: x = 1.2 gives -28.
    angles.y = glm::mix(_rotationRange.x, _rotationRange.y, 1 - x);
    box->Self().SetLocalEuler(angles);
    const float fromMiddle = std::min(std::abs(0.5f - x), 1.0f);
    // In the middle the shift is 0; at either edge, by default, it is -12 * 0.5 = -6.
    thumbnail.Place().SetAnchoredY(_initialThumbnailY + _drawbackRange * fromMiddle);
}

void StoreMapPackItem::Refresh()
{
    StoreThumbnailItem::Refresh();
    const ZorvStoreItem& item = **_data;
    const bool isOwned = item.IsPurchased();
    const DMapPack* pack = item.Content() ? item.Content()->GetData<DMapPack>() : nullptr;
    // A pack of 12 maps reads "x12"; without pack data a question mark stands in.
    Get<Label>("inside/count")->SetText(pack ? "x" + std::to_string(pack->GetMapCount()) : "?");
    Get<StoreFlag>("inside/flag")->Initialize(isOwned ? StoreFlag::CategoryType::None : StoreFlag::NewsOf(item));
    if (isOwned)
        Get<StoreRibbon>("inside/ribbon")->Initialize(StoreRibbon::CategoryType::None, 0);
    else
        Get<StoreRibbon>("inside/ribbon")->ShowSale(item.Price());
    Get<Label>("inside/about/name")->SetText(StoreTexts::TitleWithBonus(item, item.Title()));
    ShowTimer();
    ShowBonus();
}

// What ends first for the buyer's choice is told first: an active bonus, then a sale with a time
// of its own, then the entry's time. An owned pack goes straight to the last.
void StoreMapPackItem::ShowTimer()
{
    using enum StoreTimer::LayoutType;
    const ZorvStoreItem& item = **_data;
    const ZorvStoreMapPack* pack = MapPackData();
    const ZorvStoreSale* sale = item.Price().GetActiveSale();
    auto& timer = *Get<StoreTimer>("inside/about/timer");
    if (!item.IsPurchased() && pack && pack->HasActiveBonus())
        timer.Initialize(&pack->Bonus()->Time(), BonusEnds);
    else if (!item.IsPurchased() && sale && sale->Time())
        timer.Initialize(&*sale->Time(), SaleEnds);
    else
        timer.Initialize(&item.Time(), Standard);
}

void StoreMapPackItem::ShowBonus()
{
    const ZorvStoreMapPack* pack = MapPackData();
    auto& bonus = *Get<StoreBonusItem>("inside/bonus");
    const bool hasBonus = pack && pack->HasActiveBonus();
    bonus.Self().SetActive(hasBonus);
    if (!hasBonus) return;
    // The same bonus is merely replaced, so that its card isn't set up again at each Refresh;
    // another ID, or a card without data, needs Initialize.
    const bool isShown = bonus.Data() && bonus.Data()->ID() == pack->Bonus()->ID();
    isShown ? bonus.Replace(pack->Bonus()) : bonus.Initialize(pack->Bonus());
}

void StoreMapPackItem::UpdateState(bool isAnimated)
{
    StoreThumbnailItem::UpdateState(isAnimated);
    const bool isLocked = _state == StateType::Locked;
    SetPriceVisible(_state == StateType::Normal || _state == StateType::Sale);
    SetOwned(_state == StateType::Active);
    Get("inside/soon")->SetActive(isLocked);
    Get("inside/count")->SetActive(!isLocked);
    Thumbnail()->SetGreyscale(isLocked);
}

// True when there was a bonus, it is over, and the pack's own time still runs. The tile is then
// refreshed, and ShowTimer moves on to the sale's or the pack's time.
bool StoreMapPackItem::IsStillSold() const
{
    const ZorvStoreMapPack* pack = MapPackData();
    return pack && pack->HasBonus() && !pack->HasActiveBonus() && pack->Time().IsActive();
}

void StoreMapPackItem::Unload()
{
    StoreThumbnailItem::Unload();
    // The timer's handler refers to this tile, so it goes when the tile is unloaded.
    _expired.Clear();
}
