#pragma once

// Beside the room of a match that isn't under way yet there is a lobby at Steam. By it friends there find the room.
class SteamLobbies {
public:
    static void Listen(); // once, in Steam's own edition
    static void Leave();
};
