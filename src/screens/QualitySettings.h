#pragma once

// How many frames a second the game draws and how much moves in them: less while it saves the battery.
class QualitySettings {
public:
    static void Update(); // at start-up and after a change of the preference
};
