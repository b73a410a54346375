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
    virtual bool IsGameOver();
    virtual Player* GetWinnerPlayer(); // of a scenario with an objective; the modes add their own

    static float GetValue(const Player& player, Filter filter);

protected:
    // Keeps the best of the list by one statistic.
    void GetWinnerByFilter(std::vector<Player*>& players, Filter filter, bool isLarger);
    bool GetWinnerByRandom(std::vector<Player*>& players);
};
