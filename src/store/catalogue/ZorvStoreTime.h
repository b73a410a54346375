#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/Json.h"

// From when to when something is sold, by the network's clock. Without a start it always was, without an end it stays.
class ZorvStoreTime {
public:
    int64_t StartTicks() const { return _startTicks; } // as sent: Unix seconds
    int64_t EndTicks() const { return _endTicks; }     // 0 is no end
    bool AnnounceComingSoon() const { return _announceComingSoon; }
    DateTime Start() const { return _start; } // UTC
    DateTime End() const { return _end; }

    TimeSpan Remaining() const; // below 0 once it is over
    TimeSpan RemainingToStart() const;
    bool IsIndefinite() const { return _endTicks == 0; }
    bool CanExpire() const { return _endTicks > 0; }
    bool IsActive() const;
    bool IsComingSoon() const;

    void Initialize(const Json& data); // unchanged when it is no object
    void Initialize(DateTime startDate);

private:
    int64_t _startTicks = 0, _endTicks = 0;
    bool _announceComingSoon = false;
    DateTime _start, _end;
};
