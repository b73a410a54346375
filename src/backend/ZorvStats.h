#pragma once
#include "backend/ZorvGameStatsData.h"
#include "backend/ZorvModule.h"

// The lifetime statistics of the player who is signed in.
class ZorvStats final : public ZorvModule {
public:
    ZorvGameStatsData& Game() { return _game; }

    void Initialize() override;
    void LoadPrefs() override;
    void SavePrefs() override;
    void ClearPrefs() override;

private:
    ZorvGameStatsData _game;
};
