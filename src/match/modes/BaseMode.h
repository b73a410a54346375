#pragma once
#include <vector>

class Player;

// The win rule of a match: whether it is over and who won.
class BaseMode {
public:
    enum class Filter {
        None = 0,
        Country = 1,
        CountryConquered = 2,
        Continent = 3,
        ContinentBonus = 4,
        Troop = 5,
        TroopDied = 6,
        TroopKilled = 7,
        Card = 8,
        Capital = 9,
    };

    virtual ~BaseMode() = default;
    virtual bool IsGameOver(); // no person has land any more, or only one player, or a scenario's objective is met
    virtual Player* GetWinnerPlayer(); // of a scenario with an objective; the modes add their own
    // Where chance decides between equals, this holds for each of them.
    virtual bool CanBeWinner(const Player& player) { return GetWinnerPlayer() == &player; }

    static float GetValue(const Player& player, Filter filter);

protected:
    // The scenario's winner, else the best by one statistic. Eliminated seats take part, too.
    Player* GetWinnerPlayer(Filter filter);
    // Those who left the match take no part, unless nobody else has land: who was beaten hasn't won.
    static std::vector<Player*> Candidates();
    // Keeps the best of the list by one statistic.
    static void GetWinnerByFilter(std::vector<Player*>& players, Filter filter, bool isLarger);
    static bool GetWinnerByRandom(std::vector<Player*>& players);

    static bool IsDealt(); // all land has an owner: only then can a match be over
    static void CountAlive(int& humans, int& all);
};
