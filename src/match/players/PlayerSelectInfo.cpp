#include "match/players/PlayerSelectInfo.h"
#include "match/MatchHost.h"
#include "match/host/MatchLobby.h"
#include <algorithm>

int PlayerSelectInfo::IdxPlayer() const
{
    const auto* slots = MatchHost::Lobby().Slots();
    if (!slots || slots->empty()) return 0;
    auto found = std::ranges::find(*slots, this, [](const auto& slot) { return slot.get(); });
    return found == slots->end() ? -1 : int(found - slots->begin());
}
