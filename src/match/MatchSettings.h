#pragma once

// Carries the options of a match between GameManager and the preferences, so that the next set-up starts from them.
class MatchSettings {
public:
    static void SaveGameSettings(); // those that suit the kind of match that is being set up
    static void LoadGameSettings();
    static void AutoMatchGameSettings(); // the fixed options of automatic matchmaking; nothing is stored

    static void StoreLastOnlineGame(); // the match that this device is in
    static bool isTutorialGame();
};
