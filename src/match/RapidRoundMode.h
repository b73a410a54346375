#pragma once
#include "match/BaseMode.h"

// Ends after a few rounds.
class RapidRoundMode : public BaseMode {
public:
    bool IsGameOver() override;
    Player* GetWinnerPlayer() override;
};
