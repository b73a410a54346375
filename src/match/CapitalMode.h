#pragma once
#include "match/BaseMode.h"

// Whoever holds every capital wins, after the first rounds.
class CapitalMode : public BaseMode {
public:
    static constexpr int FirstRound = 3; // in which capitals count
    bool IsGameOver() override;
    Player* GetWinnerPlayer() override { return BaseMode::GetWinnerPlayer(Filter::Capital); }
    Player* GetLeaderPlayer(int& capitalCount) const; // the earlier seat of equals; none without any capital
};
