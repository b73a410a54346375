#pragma once
#include "match/BaseMode.h"

// People against a horde: when they are all gone, it has won.
class ZombieMode : public BaseMode {
public:
    Player* GetWinnerPlayer() override;
};
