#pragma once
#include "server/Request.h"
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct Services;

// How players have done: counts by kind of match, ratings and the leaderboard, and the milestones that they reach.
class Statistics {
public:
    // Of match, in the order in which games number them.
    static constexpr std::string_view kinds[] = {"Single Player", "Pass and Play", "Multiplayer (With Friends)",
                                                 "Multiplayer (With Strangers)", "Multiplayer (Automatch)"};
    explicit Statistics(Services& services);

    struct Result {
        int64_t account = 0;
        int place = 0;
        Json counts;                  // of this match, by the keys of the statistics
        std::optional<double> cost{}; // in rating, for who left before the end: the loss has been counted
    };
    void Count(const Result& result, std::string_view category, bool isScenario);
    void Rate(const std::vector<Result>& results);                           // each pair as in chess
    double RateLeaving(int64_t account, const std::vector<int64_t>& others); // returns what it has cost
    int64_t Completed(int64_t account);
    int64_t Paid(int64_t account); // the matches that earn gems
    void AddTo(Json& userData, int64_t account);

private:
    Json Of(Request& request);
    Json Position(Request& request);
    Json Leaderboard(Request& request);
    int64_t PlaceOf(int64_t account); // 0 without a rated match
    Json Totals(int64_t account);
    void CountMatch(int64_t account, std::string_view kind, bool isWon);
    std::vector<double> Changes(const std::vector<Result>& results); // of the ratings
    void ChangeRating(int64_t account, double change, bool isNew);
    void CheckMilestones(int64_t account, const Json& totals);

    Services& _services;
};
