#pragma once
#include "match/turns/GameBattleDiceInfo.h"
#include "match/turns/GameControl.h"
#include <optional>

class TerritoryView;

// One accepted attack of the player at this device, from the click to its end. Tray, dice and panels follow it. It ends
// once, and lapses with its turn or its match.
class GameAttack final : public Referable {
public:
    enum class Step { sent, rolled, shown, finished };

    GameAttack(Territory& attackCountry, Territory& defendCountry, int diceCount); // 0 dice: a blitz

    const Ref<Territory> attackCountry, defendCountry;
    const Ref<Player> attacker, defender; // the owners when it began
    const int diceCount;

    Step step = Step::sent;
    std::optional<GameBattleDiceInfo> battle; // since it is rolled; the dice show it

    bool IsBlitz() const { return diceCount == 0; }
    bool IsConquered() const; // the land is the attacker's now
    bool IsRunning() const;   // neither finished nor lapsed

    // Of the land that is fought for: it keeps its former owner's until the dice have been seen, then the new one's
    // spreads over it.
    void HoldColor();
    void ReleaseColor();
    void SpreadColor();

private:
    TerritoryView* DefendView() const;
    Ref<GameControl> _game;
    int _turn;
};
