#pragma once
#include "match/BaseMode.h"

// The last one standing wins; scenarios have no say.
class SpeedyMode : public BaseMode {
public:
    bool IsGameOver() override;
    Player* GetWinnerPlayer() override { return BaseMode::GetWinnerPlayer(Filter::Country); }
};
