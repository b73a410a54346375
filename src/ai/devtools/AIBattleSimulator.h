#pragma once
#include "ai/devtools/AIBattleResult.h"

// Collects the results of a series of AI battles between the same players and reports who did best. Texts are rich.
class AIBattleSimulator {
public:
    void Add(AIBattleResult result); // in any order
    int BattleCount() const { return int(_results.size()); }
    std::string Report(bool withStatistics = true) const; // else only who did best

private:
    struct Total {
        AIBattlePlayer player;
        int score = 0;
        std::vector<int> ranks; // how often it came first, second, …
    };
    std::vector<Total> GetTotals() const; // highest score first
    static std::string GetLeaderboard(const std::vector<Total>& totals);
    std::string GetStats(const std::vector<Total>& totals) const;
    static std::string GetRanks(const std::vector<Total>& totals);

    std::vector<AIBattleResult> _results; // by battle
};
