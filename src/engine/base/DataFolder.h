#pragma once
#include <string>
#include <string_view>

// The one folder below which the program writes: settings, saves, what it downloads.
class DataFolder {
public:
    static void Set(std::string folder);            // --data
    static std::string Usual();                     // where it is unless set; empty for a user without a home
    static const std::string& Path();               // empty when there is none
    static std::string File(std::string_view name); // its folders exist then, open to this user alone; else it throws
};
