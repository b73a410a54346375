#pragma once
#include "match/players/AI.h"
#include <array>
#include <string>
#include <vector>

// How one player of an AI battle did in it.
struct AIBattlePlayer {
    int seat = 0; // its place in the list that the battles were asked with
    std::string name;
    AI::Difficulty difficulty{};
    AI::Persona persona{}; // none: another one in every battle
    int turns = 0, unitsKilled = 0, unitsLost = 0, countriesConquered = 0, countriesLost = 0;
    std::array<int, 6> dice{}; // how often each face came, from one to six

    void operator+=(const AIBattlePlayer& other);
    std::string Text() const; // name, difficulty and character
};

// The final standing of one AI battle.
struct AIBattleResult {
    static constexpr int mostRounds = 500; // then nobody has won: some matches between equals never end

    int index = 0;                       // of the battle, from 0
    int rounds = 0;                      // finished ones
    std::vector<AIBattlePlayer> players; // the winner first

    static AIBattleResult Take(int index, Player* winner); // of the match that ends now; ranked as it stands

    bool IsUndecided() const { return rounds >= mostRounds; }
    int GetPlayerRank(int seat) const; // from 0; -1 for whoever didn't take part
    int GetPlayerScore(int seat) const;
    std::string GetResult() const;

    std::string Write() const; // one line
    static AIBattleResult Read(std::string_view line);
};
