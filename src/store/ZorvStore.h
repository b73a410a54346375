#pragma once
#include "backend/ZorvModule.h"
#include "data/DServerApi.h"
#include "store/ZorvPurchasableItem.h"
#include "store/catalogue/ZorvStoreSections.h"
#include <functional>
#include <string>
#include <string_view>
#include <vector>

// What the backend sells, and the trades. The catalogue comes with the player's data and after each trade.
class ZorvStore final : public ZorvModule {
public:
    using CategoryType = StoreCategoryType;
    using SourceType = StoreSourceType;
    using Item = std::shared_ptr<ZorvStoreItem>;
    using Completion = std::function<void(const Item& item, bool isSuccess)>;

    ZorvStore();

    ZorvStoreOffers& Offers() { return _offers; }
    ZorvStoreDailyDeals& DailyDeals() { return _dailyDeals; }
    ZorvStoreCustomizations& Customizations() { return _customizations; }
    ZorvStoreMapPacks& MapPacks() { return _mapPacks; }
    ZorvStoreGems& Gems() { return _gems; }
    ZorvStoreSection* GetSection(CategoryType category) const; // or none

    void Refresh(std::function<void(bool isSuccess)> onComplete); // asks the backend for the catalogue
    // Trades, gems or nothing, for an entry. The store shows that it waits, and tells the player what went wrong. When
    // the answer got lost, onComplete may hear later, once more, that it was bought after all.
    void Purchase(Item item, Completion onComplete);
    void Claim(Item item, Completion onComplete); // a daily deal
    static bool ShouldRefreshAfterPurchase(const ZorvStoreItem* item);

    bool HasSale() const; // in any section
    bool HasFree() const;
    bool HasNew() const;
    std::vector<Item> GetSaleItems() const;
    Item GetItemFromContent(const DContent& content) const; // the entry that sells it alone, or none
    Item GetItem(CategoryType category, int id) const;      // or none
    bool IsPurchased(CategoryType category, int id) const;
    void RemoveItem(const ZorvStoreItem& item);
    bool HasParsingError() const; // there is no catalogue

    using PurchasableItems = std::vector<ZorvPurchasableItem>;
    const PurchasableItems* GetPurchasableItemList(ContentItemType type) const; // or none
    // What sells a look or a map pack outside the store at this time, or none.
    const ZorvPurchasableItem* GetCustomPurchasableItem(ContentItemType type, std::string_view id) const;

    void ParseShop(const Json& data); // the sections that it holds; the others stay
    void ParsePurchaseable(const Json& data);

    static ContentItemType GetType(const DContent* content);
    static std::string GetTypeName(ContentItemType type); // empty for what players don't wear or send
    static CategoryType GetCategory(std::string_view categoryStr);
    static std::string_view GetCategoryStr(CategoryType category); // empty for None

    void Initialize() override;
    void Update() override;
    void Reset() override;
    void OnUserData(const Json& reply) override;

private:
    using Success = void (ZorvStore::*)(const Json& reply);
    void Send(const DServerApi& operation, Json::Object parameters, Success onSuccess);
    void SendNow(const DServerApi& operation, Json::Object parameters, Success onSuccess);
    void MarkUncertain(); // whether the trade on its way has gone through
    void OnLost(int error);
    void ResolveUncertain(std::function<void(int error)> then); // asks for the player's data
    bool HasGoneThrough(const ZorvStoreItem& item) const;
    void OnPurchased(const Json& reply);
    void OnClaimed(const Json& reply);
    void EndWithoutReply(int error);
    void CompleteWithoutReply();
    void Complete(bool isSuccess);
    static void TrackPurchase(const ZorvStoreItem& item);

    Completion _onPurchaseComplete;
    std::function<void(bool)> _onStoreRefresh;
    ZorvStoreOffers _offers;
    ZorvStoreDailyDeals _dailyDeals;
    ZorvStoreCustomizations _customizations;
    ZorvStoreMapPacks _mapPacks;
    ZorvStoreGems _gems;
    std::vector<ZorvStoreSection*> _sections;
    Item _purchasedItem; // of the trade on its way
    // Of the last trade whose answer got lost or was a surprise. It may have gone through: the player's data tell.
    Item _uncertainItem;
    Completion _onLateComplete;
    bool _isUncertain = false;
    double _nextLook = 0;
    PurchasableItems _purchasableAvatars, _purchasableDice, _purchasableFrames, _purchasableMapPacks,
        _purchasableTroops, _purchasableColors;
};
