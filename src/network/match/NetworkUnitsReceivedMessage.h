#pragma once
#include "match/turns/UnitHandoutInfo.h"
#include <optional>

// Reinforcements that were told before this device showed the match.
struct NetworkUnitsReceivedMessage {
    int playerIdx = -1;
    UnitHandoutInfo info;

    void Open() const; // announces them

    static std::optional<NetworkUnitsReceivedMessage> cached; // the last one
};
