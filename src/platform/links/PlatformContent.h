#pragma once
#include "store/StoreContent.h"

// What the player has, and the achievements, which the service of this build hears of.
class PlatformContent final : public StoreContent {
public:
    void UnlockAchievement(Service service, std::string_view id, std::function<void(bool)> done) override;
};
