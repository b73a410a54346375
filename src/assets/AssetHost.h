#pragma once
#include "data/DataHost.h"

// Loads what the rows of the catalogue look like. The program's own DataHost builds on it.
class AssetHost : public DataHost {
public:
    std::shared_ptr<void> LoadAvatar(std::string_view address,
                                     std::function<void(const AvatarAssets*)> loaded) override;
};
