/*
 * Takes events and battle figures of a match; the defaults drop them all and report as
 * unavailable, so a derived class overrides what it supports.
 */
#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// What is counted over all matches, to improve the game.
class MatchAnalytics {
public:
    struct Battle {
        bool isBalanced, attackerWins;
        int attackerStart, attackerEnd, attackerDice, defenderStart, defenderEnd, defenderDice, defenderFavour;
    };
    using Parameters = std::vector<std::pair<std::string_view, std::string>>;
    virtual ~MatchAnalytics() = default;
    virtual bool IsAvailable() const { return false; }
    virtual void SendEvent(std::string_view name) {}
    // Values are owned strings but keys are views, so the text behind the keys must outlive the
    // parameters.
    virtual void SendEvent(std::string_view name, const Parameters& parameters) {}
    virtual void SendBattle(const Battle& battle) {}
};
