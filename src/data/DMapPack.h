#pragma once
#include "data/DContent.h"

// Maps that are sold and shown together. Which ones, the maps say; a map can be in several.
class DMapPack : public DContent {
public:
    std::string_view saleThumbnail;

    static const DMapPack* GetMapPack(std::string_view id, bool hasDefault = false); // by default the free one
};
