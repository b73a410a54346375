#pragma once
#include "store/catalogue/ZorvStoreItem.h"
#include <memory>

// A look or a map pack that can be had outside the store's sections, where players dress.
class ZorvPurchasableItem {
public:
    int ID() const { return _id; }
    const std::string& Reference() const { return _reference; } // the thing's id
    const std::string& StringID() const { return _stringID; }
    ContentItemType Type() const { return _type; }
    StoreCategoryType Category() const { return _category; } // where else it is offered
    DateTime StartDate() const { return _startDate; }
    const ZorvStorePrice& Price() const { return _price; }

    bool IsActive() const; // its time has come
    std::shared_ptr<ZorvStoreItem> GetStoreItem(const DContent& content) const;

    void Initialize(std::string_view reference, const Json& data, ContentItemType type);

private:
    int _id = 0;
    std::string _reference, _stringID;
    StoreCategoryType _category = StoreCategoryType::None;
    DateTime _startDate;
    ZorvStorePrice _price;
    ContentItemType _type = ContentItemType::None;
};
