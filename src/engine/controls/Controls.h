#pragma once

// The engine's interface: canvases, what a player clicks and types on them, and the elements that layouts can name.
class Controls {
public:
    static void Init(); // from now on, in every frame
};
