#pragma once
#include "core/settings/GameEnums.h"

struct RelayListing;

// Which matches of strangers the player wants to see. The choice is stored with the preferences.
class MultiplayerFilter {
public:
    static FilterGameMode gameMode;
    static FilterSetup setup;
    static FilterCardBonus cardBonus;
    static FilterMap map;
    static FilterDifficulty difficulty;
    static FilterTurnTimer turnTime;
    static FilterFogOfWar fogOfWar;
    static FilterBlockers blockers;
    static int minimumRank, maximumRank; // as DPlayerRating::rankFilter; the lowest and the highest set no limit
    static FilterAlliance alliance;
    static FilterRanked ranked;
    static FilterDiceRolls diceRoll;
    static FilterMaxTroops maxTroops;
    static FilterPortals portals;

    static void Load();
    static void Save();
    static void Reset(); // and saves
    static bool HasFilters();
    static bool CheckAll(const RelayListing& room); // it passes; never one that isn't for players of this rating

private:
    static bool CheckMap(const RelayListing& room);
    static bool CheckDifficulty(const RelayListing& room);
    static bool CheckMaxTroops(const RelayListing& room);
    static bool CheckRankFilter(const RelayListing& room);
};
