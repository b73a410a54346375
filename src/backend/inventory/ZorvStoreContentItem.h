#pragma once
#include "backend/inventory/ZorvStoreMedia.h"
#include "data/ContentItemType.h"
#include "data/DContent.h"
#include <string>
#include <string_view>

// What a player gets: one thing of the catalogue, or a number of gems.
class ZorvStoreContentItem {
public:
    ContentItemType Type() const { return _type; }
    DContent::eRarity Rarity() const { return _rarity; }
    const std::string& Name() const { return _name; }
    const std::string& MinVersion() const { return _minVersion; }
    const std::string& Reference() const { return _reference; } // the thing's id
    int Amount() const { return _amount; }                      // of gems
    const ZorvStoreMedia& Media() const { return _media; }

    void Initialize(const Json& data); // unchanged when it is no object
    void Initialize(ContentItemType type, const DContent& content);

    const DContent* GetData() const;  // none for gems, colours and what this version doesn't know
    const DContent* GetShown() const; // the same, or a colour
    template <class T> const T* GetData() const { return dynamic_cast<const T*>(GetData()); }

    static ContentItemType GetType(std::string_view value);
    std::string GetTypeString() const;  // as the backend calls it
    std::string GetTypeDisplay() const; // in the current language

    void Fields(auto& field)
    {
        field("_type", _type), field("_rarity", _rarity), field("_name", _name), field("_reference", _reference);
        field("_amount", _amount);
    }

private:
    ContentItemType _type = ContentItemType::None;
    DContent::eRarity _rarity = DContent::eRarity::Common;
    std::string _name, _minVersion, _reference;
    int _amount = 0;
    ZorvStoreMedia _media;
};
