#pragma once

// The server of this machine, which games start by themselves. It runs as long as any of them needs it.
class LocalServer {
public:
    // Before each call to it: starts the server in Config when it belongs on this machine and nobody is there. The game
    // itself listens for it, so whoever calls meanwhile waits, and two games never start two.
    static void Start();
};
