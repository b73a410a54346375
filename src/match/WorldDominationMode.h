#pragma once
#include "match/BaseMode.h"

// The last one standing wins.
class WorldDominationMode : public BaseMode {
public:
    Player* GetWinnerPlayer() override { return BaseMode::GetWinnerPlayer(Filter::Country); }
};
