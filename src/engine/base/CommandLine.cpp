/*
 * Checks the words of the command line against one table and keeps them for later questions. Read
 * must come first; until then the list is empty and Has and After find nothing. The same table
 * feeds Help, so an option added there is both accepted and listed. Values are only checked for
 * being present; what they mean is left to whoever asks for them with After.
 */
#include "engine/base/CommandLine.h"
#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>

namespace {
// An empty value marks an option that stands alone; otherwise Read takes the following word as its
// value.
struct Option {
    std::string_view name, value, meaning;
};
constexpr Option options[] = {
    {"--data", "DIR", "keep settings and saves there, so that several instances run side by side"},
    {"--profile", "NAME",
     "the platform to play as: desktop, steam, windows, mac, tv, android, amazon, ios or facebook"},
    {"--development", "", "offer what only developers see: more match options, debug tools"},
    {"--services", "FILE", "take the addresses and keys of the online services from there"},
    {"--server", "ADDRESS",
     "play on that server: the HOST:PORT/KEY that it printed, or none to do without its accounts and rooms"},
    {"--seed", "N", "make everything random repeat"},
    {"--windowless", "", "run without a window, sound and input"},
    {"--size", "WxH", "size of the window"},
    {"--place", "X,Y", "place of the window on the desktop"},
    {"--mode", "NAME", "of the window: window, maximized, borderless or fullscreen"},
    {"--scene", "NAME", "show this instead of the game: board, dice, pieces…"},
    {"--language", "CODE", "en, tr, ru, zh…"},
    {"--script", "FILE", "play that, then end"},
    {"--ai-battles", "N", "let AI players play so many matches among themselves, and tell who did best"},
    {"--statistics", "", "with all that was counted in these matches"},
    {"--map", "ID", "the map: classic, europe…"},
    {"--seats", "LIST", "who plays: person,expert,beginner:friendly,…"},
    {"--game-mode", "NAME",
     "WorldDomination, RapidRound, RapidPercentage, ZombieApocalypse, CapitalConquest or Speedy"},
    {"--any-match", "", "each match has another map, mode, options and players, by lot, or is a scenario"},
    {"--devices", "N", "with --seats and a server: Single Player hosts for so many games, Pass & Play joins"},
    {"--claim", "", "players choose their land themselves, one after the other"},
    {"--fog", "", "players see only their land and what lies beside it"},
    {"--no-turn-time", "", "a turn lasts as long as its player likes"},
    {"--alliances", "", "players on several devices can ally"},
    {"--theme", "ID", "the look of the board that --scene board shows: frozen, zombie…"},
    {"--random-order", "", "shuffle the seats of every match; else the first one begins"},
    {"--help", "", "show this"},
};

std::vector<std::string> given;
} // namespace

void CommandLine::Read(int count, const char* const* words)
{
    // Skips the program's name, and copes with a count of 0. An earlier list is replaced.
    given.assign(words + std::min(count, 1), words + count);
    for (std::size_t i = 0; i < given.size(); ++i) {
        if (given[i].starts_with('+')) { // a launcher's, with its value
            // In "+join 5" the 5 is skipped too, else it would be refused as an unknown option. A
            // word that begins with - or + is taken for the next option instead.
            if (i + 1 < given.size() && !given[i + 1].starts_with('-') && !given[i + 1].starts_with('+')) ++i;
            continue;
        }
        // Changed in the list itself, so that Has("--help") answers for both spellings.
        if (given[i] == "-h") given[i] = "--help";
        auto known = std::find_if(std::begin(options), std::end(options),
                                  [&](const Option& one) { return one.name == given[i]; });
        if (known == std::end(options))
            throw std::invalid_argument(fmt::format("There is no option {}; --help lists them", given[i]));
        if (known->value.empty()) continue;
        // The value is stepped over without a look at its first character, so "--place -5,20"
        // passes. Only the end of the list counts as a missing value.
        if (++i == given.size())
            throw std::invalid_argument(fmt::format("{} needs a value: {}", known->name, known->value));
    }
}

std::string CommandLine::Help()
{
    std::string text = "Options:\n";
    for (const Option& option : options)
        text += fmt::format("  {:<18}{}\n", fmt::format("{} {}", option.name, option.value), option.meaning);
    return text + "./play --serve starts the server alone, for friends elsewhere; --serve --help lists its options.\n";
}

const std::vector<std::string>& CommandLine::Words()
{
    return given;
}

bool CommandLine::Has(std::string_view word)
{
    // Compares with every word, values included, and needs the whole word to be equal.
    return std::find(given.begin(), given.end(), word) != given.end();
}

std::string CommandLine::After(std::string_view word)
{
    auto place = std::find(given.begin(), given.end(), word);
    // The first occurrence counts, so an option given twice keeps its first value. An empty result
    // stands both for a missing word and for one at the very end.
    return place == given.end() || place + 1 == given.end() ? std::string() : *(place + 1);
}
