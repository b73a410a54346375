#pragma once
#include "screens/game/GameModule.h"

// Covers the match while its player is asked whether they are still there.
class GameCover final : public GameModule {
public:
    void Open() { OpenModule(); }
    void Close() { CloseModule(); }

    void Enter() override;
    void OnUpdate() override;
};
