#pragma once
#include "core/values/DictionaryUtil.h"
#include "data/ContentItemType.h"

// Something that the backend has given to the player and that the game hasn't acknowledged yet.
struct ZorvStoreUnconfirmedContentItem {
    ContentItemType type = ContentItemType::None;
    std::string name, reference;                     // its id in the catalogue
    int amount = 0;                                  // of gems
    int sourceType = 0, sourceID = 0, sourceRef = 0; // a milestone's number, if it comes from one
    int64_t date = 0;                                // Unix seconds

    void Initialize(const Json& reply);
    std::string_view GetTypeString() const; // as the backend calls it
    void Fields(auto& field)
    {
        field("_type", type), field("_name", name), field("_reference", reference), field("_amount", amount);
        field("_sourceType", sourceType), field("_sourceID", sourceID), field("_sourceRef", sourceRef);
        field("_date", date);
    }
};
