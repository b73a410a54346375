#pragma once
#include "engine/base/Event.h"
#include "match/host/MatchBattleLog.h"
#include "screens/game/log/GameLogData.h"
#include <vector>

// What has happened in the match, newest first, in the words of the battle log. The fog hides from it what it hides
// from the players of this device.
class GameLog final : public MatchBattleLog {
public:
    static constexpr std::size_t ItemsCount = 45; // older ones are forgotten

    std::vector<GameLogData>& Entries() { return _entries; }
    std::vector<GameLogData*> Readable(); // for whoever has the device now
    void Clear();
    Event<> Changed;

    void AddStartTurn(int round, Player& player) override;
    void AddBattle(const MatchBattle& battle) override; // and who is out after it
    void AddFortify(int round, Territory& from, Territory& to, int units) override;
    void AddCardTraded(int round, const CardTradeResult& trade) override;
    void AddReconnected() override;

private:
    void Add(GameLogData entry);
    void AddAttack(const MatchBattle& battle);
    void AddDefeated(int round, Player& attacker, Player& defender, int cardsSeized);

    std::vector<GameLogData> _entries;
};
