#pragma once
#include "backend/inventory/ZorvStoreContentItem.h"
#include "core/values/EnumUtil.h"
#include "store/catalogue/ZorvStorePrice.h"
#include <optional>

class ZorvPurchasableItem;

// The sections of the store. ZorvStore::CategoryType is this one.
enum class StoreCategoryType {
    None = 0,
    Gift = 1,
    Offer = 2,
    DailyDeal = 3,
    Customization = 4,
    MapPack = 5,
    Gem = 6,
};
template <> inline constexpr auto EnumNames<StoreCategoryType> =
    NamesInOrder<StoreCategoryType>({"None", "Gift", "Offer", "DailyDeal", "Customization", "MapPack", "Gem"});

// How the backend came to sell something. ZorvStore::SourceType is this one.
enum class StoreSourceType { None = 0, GlobalScheduled = 1, UserScheduled = 2, UserReward = 3, ContentGroup = 4 };

// One entry of the store's catalogue. Each answer of the backend brings new entries, while dialogs may still show an
// old one: they share it, and find what became of it by its category and number.
class ZorvStoreItem {
public:
    virtual ~ZorvStoreItem() = default;

    int ID() const { return _id; }
    const std::string& Title() const { return _title; }
    int RewardID() const { return _rewardID; } // -1 without one
    bool IsPurchased() const { return _isPurchased; }
    void SetPurchased() { _isPurchased = true; }
    StoreCategoryType Category() const { return _category; }
    StoreSourceType Source() const { return _source; }
    const ZorvStoreContentItem* Content() const { return _content ? &*_content : nullptr; } // or none
    const ZorvStorePrice& Price() const { return _price; }
    const ZorvStoreTime& Time() const { return _time; }
    const ZorvStoreTarget* Target() const { return _target ? &*_target : nullptr; } // or none

    virtual bool HasSeen() const; // the player of this device has
    virtual void SetHasSeen(bool value);
    virtual void Initialize(const Json& data, StoreCategoryType category);
    virtual void Initialize(const ZorvPurchasableItem& purchasableItem, const DContent& content);
    virtual int GetGemContentAmount() const; // 0 when it brings no gems

private:
    std::string SeenByPlayerStorageKey() const;

    int _id = 0;
    std::string _title;
    int _rewardID = -1;
    bool _isPurchased = false;
    StoreCategoryType _category = StoreCategoryType::None;
    StoreSourceType _source = StoreSourceType::None;
    std::optional<ZorvStoreContentItem> _content;
    ZorvStorePrice _price;
    ZorvStoreTime _time;
    std::optional<ZorvStoreTarget> _target;
};
