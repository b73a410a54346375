#pragma once

// What the player hears, and decides, when the backend refuses more than a single call: another device has taken the
// session over, somebody has to sign in, the game is too old.
class SessionMessages {
public:
    static void Listen(); // once, when there is a client

    static void GotoSignIn(); // after a log-out; home while no screen asks who plays
};
