#pragma once
#include "data/DContent.h"
#include <vector>

class DMap;

// Maps that are sold and shown together. Which ones, the maps say; a map can be in several.
class DMapPack : public DContent {
public:
    std::string_view saleThumbnail;

    ContentItemType Category() const override { return ContentItemType::MapPack; }
    static const DMapPack* GetMapPack(std::string_view id, bool hasDefault = false); // by default the free one
    std::vector<const DMap*> GetMaps() const;                                        // that can be seen
    int GetMapCount() const { return int(GetMaps().size()); }
};
