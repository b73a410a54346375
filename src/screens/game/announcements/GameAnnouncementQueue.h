#pragma once
#include "screens/game/announcements/GameAnnouncementCall.h"
#include <deque>

// What is still to be announced, and what comes first.
class GameAnnouncementQueue {
public:
    using eType = GameAnnouncementCall::eType;

    bool isFrozen = false; // nothing leaves it while a match is being set up

    // Drops what only repeats the last one. Of reinforcements, only the newest wait.
    void Add(GameAnnouncementCall call);
    std::optional<GameAnnouncementCall> Next();
    void ForgetLast() { _last.reset(); } // from now on the same may be announced again
    void Clear();

    int Count() const { return int(_calls.size()); }
    const GameAnnouncementCall* First() const { return _calls.empty() ? nullptr : &_calls.front(); }
    bool Has(eType type) const;

private:
    struct Last {
        eType type;
        const Player* player;
    };
    void Reorder();
    void MoveToFront(eType type);

    std::deque<GameAnnouncementCall> _calls;
    std::optional<Last> _last;
};
