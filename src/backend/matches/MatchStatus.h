#pragma once
#include <cstdint>
#include <functional>
#include <string>

// How an online match stands, as the backend knows it: for whoever returns to it, or wants to watch.
class MatchStatus {
public:
    using Answer = std::function<void(const MatchStatus& status, int error)>;

    bool isRunning = false;   // GameManager then has its three texts
    bool isCompleted = false; // somebody has won it; GameManager has the last ones
    bool longAbsence = false; // everybody has left it
    int64_t winnerID = -1;
    std::string winnerName;

    // An answer that tells nothing of use is an error, too.
    static void Ask(const std::string& gameID, Answer answer);
    static void Report(int error); // to the statistics of failures
};
