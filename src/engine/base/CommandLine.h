#pragma once
#include <string>
#include <string_view>
#include <vector>

// What the program was started with: options such as "--data DIR", and what a launcher adds: "+join 5".
class CommandLine {
public:
    static void Read(int count, const char* const* words); // throws a clear line for what it doesn't know
    static std::string Help();

    static const std::vector<std::string>& Words(); // as given
    static bool Has(std::string_view word);
    static std::string After(std::string_view word); // the word that follows it; empty when there is none
};
