#pragma once
#include "ai/devtools/AIDebugger.h"
#include "screens/game/GameModule.h"
#include "screens/game/devtools/GameDebugItem.h"

// Shows developers what an AI player thinks of each territory, and lets it go on step by step.
class GameDebug final : public GameModule, public AIDebuggerDisplay {
public:
    ~GameDebug() override;
    void Init() override;
    void Enter() override; // hidden, until the debugger is switched on
    void Exit() override;
    void OnUpdate() override;

    void SetVisible(bool isVisible) override;
    void Clear() override;
    void SetPlayer(const Player& player) override;
    void SetPhase(std::string_view step) override;
    void SetStats(Territory& country, const AIDebuggerStats& stats) override;
    GameDebugItem* GetItem(const Territory& country) const;

private:
    void WatchTurn();

    Ref<Player> _player;                    // on turn
    std::vector<Ref<GameDebugItem>> _items; // one for each territory of the map
};
