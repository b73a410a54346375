#pragma once
#include <cstdint>
#include <string>
#include <unordered_map>

// How often something may be tried within a time, by whom or where it is tried.
class Limits {
public:
    // Counts this try. False when it is one too many. Any letter case is the same; the text should be short.
    bool Allow(const std::string& what, int most, int seconds);
    bool IsReached(const std::string& what, int most) const; // counts nothing

private:
    struct Tries {
        int64_t since = 0;
        int count = 0;
        int seconds = 0;
        bool IsOver(int64_t now) const { return now - since >= seconds; }
    };
    std::unordered_map<std::string, Tries> _tries;
};
