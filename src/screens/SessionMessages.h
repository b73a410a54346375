#pragma once

// What players see of their account and their matches' records: the backend's services raise events, this opens the
// popup, turns the spinner or goes to the screen that belongs to them.
class SessionMessages {
public:
    static void Listen(); // once, when there is a client
};
