/*
 * Gives the match code one place to reach its output groups without knowing who implements them.
 * Each group type has its own Slot, which answers with the registered object or else with its
 * built-in silent one, so a getter has something to return from the start. Init, the getters and
 * the Set overloads all reach the slots through SlotOf.
 */
#include "match/MatchHost.h"
#include "match/host/MatchAccount.h"
#include "match/host/MatchAchievements.h"
#include "match/host/MatchAnalytics.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchBattleLog.h"
#include "match/host/MatchDebug.h"
#include "match/host/MatchLobby.h"
#include "match/host/MatchMapFeedback.h"
#include "match/host/MatchPopups.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchScreen.h"
#include "match/host/MatchSession.h"
#include "match/host/MatchSound.h"
#include "match/host/MatchTroopTray.h"
#include "match/turns/GameControl.h"

namespace {
// The registered group, or the one that does nothing.
template <class Group> struct Slot {
    Group silent;
    // Not owned: the module must keep its group alive until it registers another one or null.
    Group* registered = nullptr;
    Group& Get() { return registered ? *registered : silent; }
};

// The static is one per template argument, so the type alone picks the slot.
template <class Group> Slot<Group>& SlotOf()
{
    static Slot<Group> slot;
    return slot;
}
} // namespace

// Defined here because the header only forward-declares MatchDebug; code that uses its fields
// needs the full type.
MatchDebug MatchHost::debug;

void MatchHost::Init()
{
    // Replaces the silent object as well as the registration, so nothing written to a silent group
    // outlives Init. A new group has to be added to this list as well as to the GROUP lines.
    auto clear = []<class... Groups>(Slot<Groups>&... slots) {
        ((slots.silent = {}, slots.registered = nullptr), ...);
    };
    clear(SlotOf<MatchScreen>(), SlotOf<MatchAnnouncements>(), SlotOf<MatchMapFeedback>(), SlotOf<MatchTroopTray>(),
          SlotOf<MatchPopups>(), SlotOf<MatchRelay>(), SlotOf<MatchBattleLog>(), SlotOf<MatchAchievements>(),
          SlotOf<MatchAnalytics>(), SlotOf<MatchSound>(), SlotOf<MatchAccount>(), SlotOf<MatchSession>(),
          SlotOf<MatchLobby>());
    debug = {};
}

// Makes a getter and a Set overload for one group. Set picks its slot by the static type of the
// pointer, so a bare nullptr is ambiguous between the overloads; unregistering takes a typed null
// pointer. A reference from the getter does not follow a later Set, so fetch it anew for each use.
#define GROUP(Name, Type)                                                                                              \
    Type& MatchHost::Name()                                                                                            \
    {                                                                                                                  \
        return SlotOf<Type>().Get();                                                                                   \
    }                                                                                                                  \
    void MatchHost::Set(Type* group)                                                                                   \
    {                                                                                                                  \
        SlotOf<Type>().registered = group;                                                                             \
    }
GROUP(Screen, MatchScreen)
GROUP(Announcements, MatchAnnouncements)
GROUP(MapFeedback, MatchMapFeedback)
GROUP(TroopTray, MatchTroopTray)
GROUP(Popups, MatchPopups)
GROUP(Relay, MatchRelay)
GROUP(BattleLog, MatchBattleLog)
GROUP(Achievements, MatchAchievements)
GROUP(Analytics, MatchAnalytics)
GROUP(Sound, MatchSound)
GROUP(Account, MatchAccount)
GROUP(Session, MatchSession)
GROUP(Lobby, MatchLobby)
#undef GROUP
