#pragma once
#include "server/Request.h"
#include <string>
#include <string_view>
#include <vector>

struct Services;

// How players have done: counts by kind of match, ratings and the leaderboard, and the milestones that they reach.
class Statistics {
public:
    explicit Statistics(Services& services);

    struct Result {
        int64_t account = 0;
        int place = 0;
        Json counts; // of this match, by the keys of the statistics
    };
    void Count(const Result& result, std::string_view category, bool isScenario);
    void Rate(const std::vector<Result>& results); // each pair as in chess
    int64_t Completed(int64_t account);
    int64_t Paid(int64_t account); // the matches that earn gems
    void AddTo(Json& userData, int64_t account);

private:
    Json Of(Request& request);
    Json Position(Request& request);
    Json Leaderboard(Request& request);
    int64_t PlaceOf(int64_t account); // 0 without a rated match
    Json Totals(int64_t account);
    void CheckMilestones(int64_t account, const Json& totals);

    Services& _services;
};
