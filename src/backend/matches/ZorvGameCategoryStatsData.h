#pragma once
#include "engine/base/Json.h"
#include <array>
#include <span>
#include <string>
#include <string_view>

class Player;

// What a player did in all matches of one kind. Times are in whole seconds.
class ZorvGameCategoryStatsData {
public:
    ZorvGameCategoryStatsData() = default;
    // The sum of them; none is left out.
    explicit ZorvGameCategoryStatsData(std::span<const ZorvGameCategoryStatsData* const> parts);

    const std::string& Category() const { return _category; } // empty until a reply names it
    int GamesCompleted() const { return _gamesCompleted; }
    int GamesWon() const { return _gamesWon; }
    int GamesLost() const { return _gamesCompleted - _gamesWon; }
    // Of won matches; 0 while there is none.
    int FastestWinTime() const { return _fastestWinTime; }
    int FastestWinMoves() const { return _fastestWinMoves; }
    int SlowestWinTime() const { return _slowestWinTime; }
    int SlowestWinMoves() const { return _slowestWinMoves; }
    int LeastTroopsLostWin() const { return _leastTroopsLostWin; }
    int TimePlayed() const { return _timePlayed; }
    int HoursPlayed() const { return (_timePlayed + 3599) / 3600; } // begun ones
    int RolledTotal() const { return _rolledTotal; }
    int GetDiceRollCount(int index) const;       // of the face index + 1; 0 for any other index
    float GetDiceRollPercetage(int index) const; // its share of all dice, 0 to 1
    int TotalMoves() const { return _totalMoves; }
    int AutomatedMoves() const { return _automatedMoves; } // made for the player
    int OfflineMoves() const { return _offlineMoves; }     // while the player was away
    int TroopsLost() const { return _troopsLost; }
    int TroopsDefeated() const { return _troopsDefeated; }
    int CardsEarned() const { return _cardsEarned; }
    int CardsTraded() const { return _cardsTraded; }

    void AddGameStats(const Player& player, bool isWin); // one finished match
    static int MinNonZero(int current, int other);       // 0 and below are no value

    // As it is stored. What the text lacks is 0.
    Json Write() const;
    static ZorvGameCategoryStatsData Read(const Json& stored);
    static ZorvGameCategoryStatsData FromReply(const Json& reply); // of the backend, which has other keys

private:
    struct Field {
        std::string_view key;
        int ZorvGameCategoryStatsData::* value;
    };
    static const std::array<Field, 22> fields;

    std::string _category;
    int _gamesCompleted = 0, _gamesWon = 0, _fastestWinTime = 0, _fastestWinMoves = 0, _slowestWinTime = 0,
        _slowestWinMoves = 0, _leastTroopsLostWin = 0, _timePlayed = 0;
    int _rolled1 = 0, _rolled2 = 0, _rolled3 = 0, _rolled4 = 0, _rolled5 = 0, _rolled6 = 0, _rolledTotal = 0;
    int _totalMoves = 0, _automatedMoves = 0, _offlineMoves = 0, _troopsLost = 0, _troopsDefeated = 0, _cardsEarned = 0,
        _cardsTraded = 0;
};
