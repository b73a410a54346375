#pragma once

class GameScreen;

// What a player does on another device, shown on this one as it happens: the land they choose, arrows, explosions and
// numbers, their dice.
class GameMirror {
public:
    static void Listen(GameScreen& screen); // once; it lives as long as the program
};
