#pragma once
#include "screens/game/announcements/GameAnnouncementCall.h"
#include "ui/elements/PartFinder.h"

class GameAnnouncement;

// How one kind of announcement looks.
class GameAnnouncementBase : public PartFinder {
public:
    static constexpr double waits = -1; // for the player, or for its own end

    virtual void Initialize() {} // once
    virtual void Open(const GameAnnouncementCall& call) = 0;
    virtual void Close() {}              // the announcement has gone, perhaps before its time
    virtual double Duration() const = 0; // seconds, once it is open; 0 when there is nothing to see
    virtual bool ClosesOnTap() const { return false; }
    virtual bool IsClosedByTutorial() const { return false; } // it explains what is seen here

protected:
    GameAnnouncement& Announcement() const;
};
