#pragma once

class MatchAccount;
class MatchAchievements;
class MatchAnalytics;
class MatchAnnouncements;
class MatchBattleLog;
class MatchLobby;
class MatchMapFeedback;
class MatchPopups;
class MatchRelay;
class MatchScreen;
class MatchSession;
class MatchSound;
class MatchTroopTray;
struct MatchDebug;

// What the rules tell the world, in groups: host/ has a file for each. A group does nothing by default; the module that
// shows, sends or counts it derives from it and registers itself here. Setting none gives back the one that does
// nothing.
class MatchHost {
public:
    static void Init(); // all defaults

    static MatchScreen& Screen();
    static MatchAnnouncements& Announcements();
    static MatchMapFeedback& MapFeedback();
    static MatchTroopTray& TroopTray();
    static MatchPopups& Popups();
    static MatchRelay& Relay();
    static MatchBattleLog& BattleLog();
    static MatchAchievements& Achievements();
    static MatchAnalytics& Analytics();
    static MatchSound& Sound();
    static MatchAccount& Account();
    static MatchSession& Session();
    static MatchLobby& Lobby();
    static MatchDebug debug;

    static void Set(MatchScreen* group);
    static void Set(MatchAnnouncements* group);
    static void Set(MatchMapFeedback* group);
    static void Set(MatchTroopTray* group);
    static void Set(MatchPopups* group);
    static void Set(MatchRelay* group);
    static void Set(MatchBattleLog* group);
    static void Set(MatchAchievements* group);
    static void Set(MatchAnalytics* group);
    static void Set(MatchSound* group);
    static void Set(MatchAccount* group);
    static void Set(MatchSession* group);
    static void Set(MatchLobby* group);
};
