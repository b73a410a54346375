#pragma once
#include "ui/screens/BaseModule.h"

// Covers the match while its player is asked whether they are still there.
class GameCover final : public BaseModule {
public:
    void Open() { OpenModule(); }
    void Close() { CloseModule(); }

    void Enter() override;
    void OnUpdate() override;
};
