#pragma once

// What the program reads at its start from the data folder: the preferences, and the services where the player names
// other ones.
class SettingsFiles {
public:
    static void Open(); // from here on settings can be read, and what changes is kept
};
