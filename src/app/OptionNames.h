#pragma once
#include "ai/devtools/AIBattle.h"
#include <string>
#include <vector>

// What options of the command line can name.
class OptionNames {
public:
    static std::vector<std::string> Maps(); // whose boards are there
    static std::vector<std::string> Scenes();
    static std::vector<std::string> Languages();

    // Ends the program with one line that lists them when the option names none of these.
    static void Check(const std::string& option, const std::vector<std::string>& known);

    static eGameMode ReadGameMode(); // of --game-mode, or else the usual one; throws for any other word

    // The players of --seats, or else those given: a level with or without a character, or the word for a person.
    // Throws for any other word, and when so many can't play this mode.
    static std::vector<AIBattle::Seat> ReadSeats(const std::string& otherwise, std::string_view person, eGameMode mode);
};
