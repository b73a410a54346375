/*
 * Holds the catalogue in five sections and carries a trade from request to callback. Purchase and
 * Claim put the entry and its callback into one slot, Send makes the call, and a good reply
 * updates inventory and gems before the screens and the callback hear of it. Complete empties the
 * slot, and until then no other trade should start. If the answer is lost, or the backend refuses
 * for certain reasons, the trade is kept as uncertain. The player's data then settle it, either
 * before the next trade or from Update.
 */
#include "store/ZorvStore.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "backend/inventory/ZorvInventory.h"
#include "backend/matches/ZorvStats.h"
#include "backend/social/ZorvFriends.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Telemetry.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/base/Clock.h"
#include "store/StoreHost.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

namespace {
constexpr int noPrice = 9569;

// Read both ways: from the backend's word to the category, and from a section's category to its
// key in the shop data. Gift has a word but no section.
constexpr std::pair<StoreCategoryType, std::string_view> categories[] = {
    {StoreCategoryType::Gift, "gift"},        {StoreCategoryType::Offer, "offers"},
    {StoreCategoryType::DailyDeal, "daily"},  {StoreCategoryType::Customization, "custom"},
    {StoreCategoryType::MapPack, "mapPacks"}, {StoreCategoryType::Gem, "gems"},
};

void HandleError(int code)
{
    if (UIManager::current) UIManager::current->HandleError(code);
}

void ShowWaiting(bool isWaiting)
{
    OverlayScreen* overlay = UIManager::overlay();
    if (!overlay) return;
    if (isWaiting)
        overlay->Spinner()->Open(true, true, TranslationData::copy().ui_settings_spinner_processing());
    else
        overlay->Spinner()->Close();
}
} // namespace

// The order matters: GetSaleItems lists in it, and GetItemFromContent lets the later section win.
ZorvStore::ZorvStore() : _sections{&_offers, &_dailyDeals, &_customizations, &_mapPacks, &_gems} {}

void ZorvStore::Initialize()
{
    _offers.Initialize(CategoryType::Offer);
    _dailyDeals.Initialize(CategoryType::DailyDeal);
    _customizations.Initialize(CategoryType::Customization);
    _mapPacks.Initialize(CategoryType::MapPack);
    _gems.Initialize(CategoryType::Gem);
}

// With the uncertain trade dropped, Update has nothing left to ask about, and its callback won't
// be called late.
void ZorvStore::Reset()
{
    ClearPrefs();
    CachedPrefs::Set("Logout_UserID", Zorv::UserID());
    _uncertainItem.reset();
    _onLateComplete = {};
    _isUncertain = false;
}

void ZorvStore::OnUserData(const Json& reply)
{
    ParseShop(reply["shop"]);
    ParsePurchaseable(reply["purchasable"]);
}

// Gives null for a category that no section carries, such as None or Gift.
ZorvStoreSection* ZorvStore::GetSection(CategoryType category) const
{
    auto place = std::ranges::find(_sections, category, &ZorvStoreSection::Category);
    return place == _sections.end() ? nullptr : *place;
}

void ZorvStore::Refresh(std::function<void(bool)> onComplete)
{
    _onStoreRefresh = std::move(onComplete);
    GameData::serverApi().ShopGetItems()->Ask(
        [this](const DServerApi& item, int error) {
            if (error == SUCCESS && item.LoadedData()) ParseShop(*item.LoadedData());
            // The callback runs from a copy, so it may itself call Refresh, which replaces the
            // stored one.
            if (auto onRefresh = _onStoreRefresh) onRefresh(error == SUCCESS);
        },
        Json::Object());
}

void ZorvStore::Purchase(Item item, Completion onComplete)
{
    // Without an available price nothing is sent and the slot stays untouched; the callback hears
    // of the failure before Purchase returns.
    if (!item->Price().IsAvailable()) {
        HandleError(noPrice);
        if (onComplete) onComplete(item, false);
        return;
    }
    _purchasedItem = std::move(item);
    _onPurchaseComplete = std::move(onComplete);
    const ZorvStoreItem& bought = *_purchasedItem;
    Send(*GameData::serverApi().ShopTrade(),
         {{"scheduleID", bought.ID()}, {"cost", bought.Price().GetCost()}, {"source", int(bought.Source())}},
         &ZorvStore::OnPurchased);
}

void ZorvStore::Claim(Item item, Completion onComplete)
{
    // The slot shares ownership, so the entry lives until Complete even if the catalogue lets go
    // of it meanwhile.
    _purchasedItem = std::move(item);
    _onPurchaseComplete = std::move(onComplete);
    const ZorvStoreItem& deal = *_purchasedItem;
    Send(*GameData::serverApi().ShopClaim(),
         {{"date", deal.Time().StartTicks()}, {"slot", deal.ID()}, {"cost", deal.Price().GetCost()}},
         &ZorvStore::OnClaimed);
}

void ZorvStore::Send(const DServerApi& operation, Json::Object parameters, Success onSuccess)
{
    ShowWaiting(true);
    // The operation is captured by reference and must outlive the wait for the player's data.
    auto go = [=, this, &operation](int error) {
        // Guards against paying twice. Say the purchase of entry 12 timed out and the player tries
        // again: the player's data are fetched first, and if they show 12 as bought, this ends as
        // a success without a second trade. For any other entry HasGoneThrough is false and the
        // call is sent.
        if (error != SUCCESS || HasGoneThrough(*_purchasedItem)) return EndWithoutReply(error);
        SendNow(operation, parameters, onSuccess);
    };
    _isUncertain ? ResolveUncertain(go) : go(SUCCESS);
}

void ZorvStore::SendNow(const DServerApi& operation, Json::Object parameters, Success onSuccess)
{
    operation.Call(
        [this, onSuccess](const DServerApi& reply, int error) {
            // Relies on the order of the error codes: those from timeout to deserialisation
            // failure leave open whether the backend made the trade.
            if (error >= CALL_ERROR_TIMEOUT && error <= CALL_ERROR_DESERIALISATION_FAILURE) return OnLost(error);
            // Another device may have bought or paid: then the game looks again.
            if (error >= STORE_SCHEDULE_NOT_FOUND && error <= STORE_NOT_ENOUGH_CURRENCY_3) MarkUncertain();
            // Success without data still counts as bought: EndWithoutReply then marks the entry
            // itself, as there is nothing to parse.
            if (error != SUCCESS || !reply.LoadedData()) return EndWithoutReply(error);
            ShowWaiting(false);
            // Inventory and gems must be parsed before the success method, which shows the new
            // number of gems.
            Zorv::Inventory().Parse(*reply.LoadedData());
            Zorv::User().Info().ParseGems(*reply.LoadedData());
            (this->*onSuccess)(*reply.LoadedData());
            Complete(true);
        },
        std::move(parameters));
}

// Only the latest uncertain trade is remembered; an earlier one is replaced. The callback is
// copied, not moved, because the trade still ends through Complete and may report a failure first
// and a success later. Setting the next look to 0 lets Update ask as soon as the slot is empty.
void ZorvStore::MarkUncertain()
{
    _uncertainItem = _purchasedItem;
    _onLateComplete = _onPurchaseComplete;
    _isUncertain = true;
    _nextLook = 0;
}

// A line that only broke for a moment tells at once what became of the trade. Who waited long for nothing waits no
// more.
void ZorvStore::OnLost(int error)
{
    MarkUncertain();
    // These two end as failures at once and leave the question to Update. With other errors the
    // spinner stays open while the player's data are fetched.
    if (error == CALL_ERROR_TIMEOUT || error == CALL_ERROR_ABORTED) return EndWithoutReply(error);
    ResolveUncertain([this, error](int) {
        // Success needs both an answer that settled the question and an entry that shows as
        // bought. Otherwise the player is told the first error, not that of the second request.
        EndWithoutReply(!_isUncertain && HasGoneThrough(*_purchasedItem) ? int(SUCCESS) : error);
    });
}

// Success here means bought, but with no reply to read. Any other code is shown to the player and
// fails the trade.
void ZorvStore::EndWithoutReply(int error)
{
    ShowWaiting(false);
    if (error == SUCCESS) return CompleteWithoutReply();
    HandleError(error);
    Complete(false);
}

void ZorvStore::CompleteWithoutReply()
{
    _purchasedItem->SetPurchased(); // dialogs may go on showing it
    TrackPurchase(*_purchasedItem);
    Complete(true);
}

void ZorvStore::Update()
{
    constexpr double secondsBetweenLooks = 5;
    // While a trade is in the slot Update keeps away, since Send settles the uncertainty itself
    // when the next trade begins.
    if (!_isUncertain || _purchasedItem || Clock::Real() < _nextLook) return;
    // Set before asking, so a slow answer doesn't bring a request with every update. Asked at
    // second 100, it looks again at 105 at the earliest, and only if the question is still open.
    _nextLook = Clock::Real() + secondsBetweenLooks;
    ResolveUncertain([this](int) {
        // Checked anew because time has passed: the request may have failed, a new trade may have
        // begun, or Reset may have dropped the item.
        if (_isUncertain || _purchasedItem || !_uncertainItem || !HasGoneThrough(*_uncertainItem)) return;
        // The late trade goes back into the slot, so it ends like an ordinary one. Taking the
        // callback out of its place ensures that it hears of the late success only once.
        _purchasedItem = _uncertainItem;
        _onPurchaseComplete = std::exchange(_onLateComplete, {});
        CompleteWithoutReply();
    });
}

// Only a successful answer clears the flag; after a failure Update tries again. The exchange also
// keeps the screens from being refreshed twice when two requests overlap. The next step is called
// in either case and gets the request's error. It reads catalogue and inventory, so these must be
// up to date by then.
void ZorvStore::ResolveUncertain(std::function<void(int)> then)
{
    Zorv::RefreshUserInfo([this, then](const DServerApi&, int error) {
        if (error == SUCCESS && std::exchange(_isUncertain, false)) {
            StoreHost::Get().ShowGems(Zorv::User().Info().Gems());
            StoreHost::Get().RefreshStoreScreen();
        }
        if (then) then(error);
    });
}

// Free things that were taken are no longer there.
bool ZorvStore::HasGoneThrough(const ZorvStoreItem& item) const
{
    // Only the remembered uncertain trade can have gone through unnoticed. Without one, or for
    // another entry, the answer is no.
    if (!_uncertainItem || item.Category() != _uncertainItem->Category() || item.ID() != _uncertainItem->ID())
        return false;
    // Looks the entry up again, since the item passed in may be an older object than the one now
    // in the catalogue.
    const Item now = GetItem(item.Category(), item.ID());
    if (const auto* deal = dynamic_cast<const ZorvStoreDailyDeal*>(now.get()))
        return deal->IsClaimed() && deal->Time().StartTicks() == item.Time().StartTicks();
    if (now) return now->IsPurchased();
    // The entry has left the catalogue. A paid one then counts as bought only if the inventory has
    // its content; one without content counts as not bought.
    return item.Price().Currency() == StoreCurrency::Free ||
           (item.Content() && Zorv::Inventory().HasItem(item.Content()->Reference()));
}

// Runs after the gems were parsed, so the counter shows what is left after the trade. The screen
// is refreshed last, when the sections hold the new catalogue.
void ZorvStore::OnPurchased(const Json& reply)
{
    StoreHost::Get().ShowGems(Zorv::User().Info().Gems());
    ParseShop(reply["shop"]);
    TrackPurchase(*_purchasedItem);
    StoreHost::Get().RefreshStoreScreen();
}

// The gems of the free deal are counted up by those that fly in.
void ZorvStore::OnClaimed(const Json& reply)
{
    TrackPurchase(*_purchasedItem);
    ParseShop(reply["shop"]);
    if (auto* deal = dynamic_cast<ZorvStoreDailyDeal*>(_purchasedItem.get())) {
        // Marks the traded object itself, which the callback receives, whatever the new catalogue
        // holds in its place.
        deal->MarkClaimed();
        StoreHost::Get().RefreshStoreFlags();
        if (!deal->IsFreeSlot()) StoreHost::Get().ShowGems(Zorv::User().Info().Gems());
    }
    StoreHost::Get().RefreshStoreScreen();
}

// Both parts of the slot are emptied before the callback runs, so it may start the next trade
// straight away without having it wiped out. The local pointer keeps the entry alive until the
// callback returns.
void ZorvStore::Complete(bool isSuccess)
{
    const Item item = std::exchange(_purchasedItem, nullptr);
    if (auto onComplete = std::exchange(_onPurchaseComplete, {})) onComplete(item, isSuccess);
}

// Decided by the entry's class, not its category. Null gives false, since casting null yields
// null.
bool ZorvStore::ShouldRefreshAfterPurchase(const ZorvStoreItem* item)
{
    return dynamic_cast<const ZorvStoreOffer*>(item) || dynamic_cast<const ZorvStoreCustomization*>(item) ||
           dynamic_cast<const ZorvStoreMapPack*>(item);
}

bool ZorvStore::HasSale() const
{
    return std::ranges::any_of(_sections, &ZorvStoreSection::HasSale);
}

bool ZorvStore::HasFree() const
{
    return std::ranges::any_of(_sections, &ZorvStoreSection::HasFree);
}

bool ZorvStore::HasNew() const
{
    return std::ranges::any_of(_sections, &ZorvStoreSection::HasNew);
}

std::vector<ZorvStore::Item> ZorvStore::GetSaleItems() const
{
    std::vector<Item> items;
    for (const ZorvStoreSection* section : _sections)
        std::ranges::copy_if(section->Items(), std::back_inserter(items),
                             [](const Item& item) { return item->Price().HasActiveSale(); });
    return items;
}

// The last section that has it counts.
ZorvStore::Item ZorvStore::GetItemFromContent(const DContent& content) const
{
    Item found;
    for (const ZorvStoreSection* section : _sections) {
        auto place = std::ranges::find_if(section->Items(), [&](const Item& item) {
            // Compares addresses, not ids: only the very same content object is found, not an
            // equal copy.
            return item->Content() && item->Content()->GetData() == &content;
        });
        if (place != section->Items().end()) found = *place;
    }
    return found;
}

ZorvStore::Item ZorvStore::GetItem(CategoryType category, int id) const
{
    const ZorvStoreSection* section = GetSection(category);
    if (!section) return nullptr;
    // Ids are only compared within the one section, so callers always need the category as well.
    auto place = std::ranges::find(section->Items(), id, [](const Item& item) { return item->ID(); });
    return place == section->Items().end() ? nullptr : *place;
}

bool ZorvStore::IsPurchased(CategoryType category, int id) const
{
    const Item item = GetItem(category, id);
    return item && item->IsPurchased();
}

void ZorvStore::RemoveItem(const ZorvStoreItem& item)
{
    if (ZorvStoreSection* section = GetSection(item.Category())) section->RemoveItem(item);
}

bool ZorvStore::HasParsingError() const
{
    // A single entry in any section is enough to make this false.
    return std::ranges::all_of(_sections, [](const ZorvStoreSection* section) { return section->Items().empty(); });
}

const ZorvStore::PurchasableItems* ZorvStore::GetPurchasableItemList(ContentItemType type) const
{
    switch (type) {
    case ContentItemType::MapPack:
        return &_purchasableMapPacks;
    case ContentItemType::Avatar:
        return &_purchasableAvatars;
    case ContentItemType::Dice:
        return &_purchasableDice;
    case ContentItemType::Frame:
        return &_purchasableFrames;
    case ContentItemType::Troop:
        return &_purchasableTroops;
    case ContentItemType::Color:
        return &_purchasableColors;
    default:
        return nullptr;
    }
}

const ZorvPurchasableItem* ZorvStore::GetCustomPurchasableItem(ContentItemType type, std::string_view id) const
{
    const PurchasableItems* items = GetPurchasableItemList(type);
    if (!items) return nullptr;
    // Entries whose start hasn't come are passed over, so a later one with the same reference can
    // be found instead. The pointer leads into the list and is valid only until ParsePurchaseable
    // fills that list again.
    auto place = std::ranges::find_if(*items, [id](const ZorvPurchasableItem& item) {
        return item.IsActive() && item.Category() == CategoryType::Customization && item.Reference() == id;
    });
    return place == items->end() ? nullptr : &*place;
}

void ZorvStore::ParseShop(const Json& data)
{
    for (ZorvStoreSection* section : _sections) section->Parse(data[GetCategoryStr(section->Category())]);
}

void ZorvStore::ParsePurchaseable(const Json& data)
{
    const std::tuple<std::string_view, ContentItemType, PurchasableItems*> lists[] = {
        {"avatar", ContentItemType::Avatar, &_purchasableAvatars},
        {"dice", ContentItemType::Dice, &_purchasableDice},
        {"frame", ContentItemType::Frame, &_purchasableFrames},
        {"troop", ContentItemType::Troop, &_purchasableTroops},
        {"mappack", ContentItemType::MapPack, &_purchasableMapPacks},
        {"colour", ContentItemType::Color, &_purchasableColors},
    };
    for (const auto& [key, type, items] : lists) {
        // A type that is missing keeps its earlier list, while an empty object clears it.
        if (!data[key].IsObject()) continue;
        items->clear();
        // Each member is named after the thing and holds a list of offers for it. With "dice":
        // {"a": [x, y]} the dice list gets two entries, both with the reference "a".
        for (const auto& [reference, entries] : data[key].Members())
            for (const Json& entry : entries.Items())
                if (entry.IsObject()) items->emplace_back().Initialize(reference, entry, type);
    }
}

ContentItemType ZorvStore::GetType(const DContent* content)
{
    return content ? content->Category() : ContentItemType::None;
}

std::string ZorvStore::GetTypeName(ContentItemType type)
{
    return std::string(GetName(type));
}

// The text must match exactly; an unknown or empty one gives None.
ZorvStore::CategoryType ZorvStore::GetCategory(std::string_view categoryStr)
{
    for (const auto& [category, text] : categories)
        if (text == categoryStr) return category;
    return CategoryType::None;
}

std::string_view ZorvStore::GetCategoryStr(CategoryType category)
{
    for (const auto& [value, text] : categories)
        if (value == category) return text;
    return {};
}

void ZorvStore::TrackPurchase(const ZorvStoreItem& item)
{
    auto nameOf = [](const ZorvStoreItem& entry) { return entry.Content() ? entry.Content()->Name() : std::string(); };
    // The daily deal with id 1 is reported under a category of its own instead of DailyDeal.
    const bool isFreeGem = item.Category() == CategoryType::DailyDeal && item.ID() == 1;
    const std::string id = item.Category() == CategoryType::Offer ? item.Title() : nameOf(item);
    // Offers are named by their title, everything else by its content. Without a name no event is
    // sent.
    if (id.empty()) return;
    const auto* pack = dynamic_cast<const ZorvStoreMapPack*>(&item);
    const ZorvGameStatsData& games = Zorv::Stats().Game();
    // There may be no online statistics; then 0 is reported.
    const int gamesOnline = games.Online() ? games.Online()->GamesCompleted() : 0;
    Telemetry::Get().SendEvent("Purchase", {{"ID", id},
                                            {"Category", isFreeGem ? "FreeGem" : EnumUtil::ToString(item.Category())},
                                            {"Bonus", pack && pack->HasActiveBonus() ? nameOf(*pack->Bonus()) : ""},
                                            {"GamesPlayed", games.GamesCompleted()},
                                            {"HasFriends", !Zorv::Friends().Friends().empty()},
                                            {"HasCompletedTutorial", Zorv::HasCompletedTutorial()},
                                            {"ChatUsageCount", Zorv::ChatUsageCount()},
                                            {"TerravanceGames", gamesOnline}});
}
