#pragma once
#include "core/objects/Registered.h"
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class DMap;

// What friends see of a player on the desktop's game services.
struct Presence {
    std::string steamRow;                                              // of the texts that Steam has
    std::vector<std::pair<std::string_view, std::string>> steamKeys{}; // what else Steam is told, by its own names
    std::string discordState{}, discordDetails{};
    const DMap* map = nullptr;
    bool isPlaying = false, isWatching = false; // a match; the time since its start is shown
    std::string partyID{};                      // of those who play together
    int partySize = 0, partyMost = 0;
    std::string joinKey{}; // with which friends can come, too
};

// Tells friends on the desktop's game services what the player does. Without such services nobody hears it.
class PresenceHost : public Registered<PresenceHost> {
public:
    virtual void Show(const Presence& presence) {}
};
