#pragma once
#include "backend/inventory/ZorvStoreContentItem.h"
#include "engine/base/DateTime.h"

// Something that the backend has given to the player and that the game hasn't acknowledged yet.
class ZorvStoreUnconfirmedContentItem final : public ZorvStoreContentItem {
public:
    enum class ContentSourceItemType {
        None = 0,
        GemsTrade = 2,
        Admin = 3,
        Milestone = 4,
        GemsClaim = 6,
        FreeClaim = 8,
    };

    ContentSourceItemType SourceType() const { return _sourceType; }
    int SourceID() const { return _sourceID; }
    int SourceRef() const { return _sourceRef; } // a milestone's number, if it comes from one
    DateTime Date() const;                       // UTC

    void Initialize(const Json& data);

    void Fields(auto& field)
    {
        ZorvStoreContentItem::Fields(field);
        field("_sourceType", _sourceType), field("_sourceID", _sourceID), field("_sourceRef", _sourceRef);
        field("_date", _date);
    }

private:
    ContentSourceItemType _sourceType = ContentSourceItemType::None;
    int _sourceID = 0, _sourceRef = 0;
    int64_t _date = 0; // Unix seconds
};
