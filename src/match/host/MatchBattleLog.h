#pragma once

class Player;
class Territory;
struct CardTradeResult;
struct MatchBattle;

// What happened in the match, on every device.
class MatchBattleLog {
public:
    virtual ~MatchBattleLog() = default;
    virtual void AddStartTurn(int round, Player& player) {}
    virtual void AddBattle(const MatchBattle& battle) {}
    virtual void AddFortify(int round, Territory& from, Territory& to, int units) {}
    virtual void AddCardTraded(int round, const CardTradeResult& trade) {} // all sets of one go
    virtual void AddReconnected() {}                                       // this device
};
