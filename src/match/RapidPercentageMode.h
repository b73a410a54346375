#pragma once
#include "match/BaseMode.h"

// Ends when one player holds most of the land.
class RapidPercentageMode : public BaseMode {
public:
    static constexpr float BASE_PERCENTAGE = 0.7f;
    bool IsGameOver() override;
    Player* GetWinnerPlayer() override { return BaseMode::GetWinnerPlayer(Filter::Country); }
    Player* GetLeaderPlayer() const; // the later seat of equals
};
