#pragma once

// What players see of the rooms in which online matches are prepared: why one can't be joined or is gone, and the way
// out of it or back into a match.
class RoomMessages {
public:
    static void Listen(); // once, after Network::Initialize
};
