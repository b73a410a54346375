#pragma once
#include "assets/AssetHost.h"

// Tells the tables what the player of this device has. While no store sells anything, that is all there is to play
// with: every map that has a board, and all colours.
class OwnedContent final : public AssetHost {
public:
    bool HasItem(std::string_view contentID) const override;
    int CurrentAvatar() const override;
    std::string_view CurrentColor() const override;
    bool IsMapAvailable(std::string_view mapID) const override;
};
