#pragma once
#include "assets/AssetHost.h"

// Tells the tables what the player of this device has. Without an account that is every map that has a board, and all
// colours.
class OwnedContent : public AssetHost {
public:
    bool HasItem(std::string_view contentID) const override;
    int CurrentAvatar() const override;
    std::string_view CurrentColor() const override;
    bool IsMapAvailable(std::string_view mapID) const override;
    bool IsFreeMap(std::string_view mapID) const override;
};
