#pragma once
#include "data/DContent.h"
#include "engine/base/Json.h"
#include <string>
#include <string_view>
#include <vector>

// The things that players own, wear and send, as the tables of the game have them.
class Catalogue {
public:
    struct Thing {
        std::string_view kind; // "avatar", "dice", "frame", "troop", "emote", "emoji", "colour" or "mappack"
        const DContent* row;
        int number; // by which the store sells it; it stays when the tables grow
    };
    static const std::vector<Thing>& All();
    static const Thing* Find(std::string_view id); // or none
    static const Thing* Find(int number);

    // A thing or an amount of gems, {"type", "reference"} or {"type", "amount"}, as the store shows it: with its name
    // in the current language.
    static Json Describe(const Json& item);
};
