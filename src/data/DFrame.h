#pragma once
#include "data/DContent.h"

// The border around a player's avatar.
class DFrame : public DContent {
public:
    std::string_view path; // no row has one

    ContentItemType Category() const override { return ContentItemType::Frame; }

    static const DFrame* GetFrame(std::string_view id, bool hasDefault); // by default the classic one
};
