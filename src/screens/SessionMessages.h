#pragma once

// What players see of their account and their matches' records: the backend's services raise events, this opens the
// popup, turns the spinner or goes to the screen that belongs to them.
class SessionMessages {
public:
    static void Listen();     // once, when there is a client
    static void GotoSignIn(); // nobody is signed in any more
    // Of a call at the start. Who can't reach the server plays on alone, so only the log tells that, unless they are on
    // their way to others.
    static void TellFailure(int error, bool isForOthers = false);
};
