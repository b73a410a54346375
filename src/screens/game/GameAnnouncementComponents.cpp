/*
 * Registers the announcement classes and GameCard with Layout, each under a text key equal to its
 * class name.
 */
#include "screens/game/GameAnnouncementComponents.h"
#include "engine/canvas/Layout.h"
#include "screens/game/GameAnnouncement.h"
#include "screens/game/GameAnnouncementCapital.h"
#include "screens/game/GameAnnouncementCards.h"
#include "screens/game/GameAnnouncementCharacter.h"
#include "screens/game/GameAnnouncementDefeated.h"
#include "screens/game/GameAnnouncementGetReady.h"
#include "screens/game/GameAnnouncementNextPlayer.h"
#include "screens/game/GameAnnouncementPhaseChange.h"
#include "screens/game/GameAnnouncementTurn.h"
#include "screens/game/GameAnnouncementUnitsReceived.h"
#include "screens/game/GameAnnouncementZombieOutbreak.h"
#include "screens/game/GameCard.h"

// RegisterClasses in GameFolder.cpp calls this among its own registrations, so the classes listed
// here don't appear there. A new announcement class needs both its include and its line in this
// function. The keys are plain text: renaming a class doesn't change its key, and the compiler
// won't notice a misspelt one.
void RegisterGameAnnouncementComponents()
{
    Layout::Register<GameAnnouncement>("GameAnnouncement");
    Layout::Register<GameAnnouncementCapital>("GameAnnouncementCapital");
    Layout::Register<GameAnnouncementCards>("GameAnnouncementCards");
    Layout::Register<GameAnnouncementCharacter>("GameAnnouncementCharacter");
    Layout::Register<GameAnnouncementDefeated>("GameAnnouncementDefeated");
    Layout::Register<GameAnnouncementGetReady>("GameAnnouncementGetReady");
    Layout::Register<GameAnnouncementNextPlayer>("GameAnnouncementNextPlayer");
    Layout::Register<GameAnnouncementPhaseChange>("GameAnnouncementPhaseChange");
    Layout::Register<GameAnnouncementTurn>("GameAnnouncementTurn");
    Layout::Register<GameAnnouncementUnitsReceived>("GameAnnouncementUnitsReceived");
    Layout::Register<GameAnnouncementZombieOutbreak>("GameAnnouncementZombieOutbreak");
    // Registered here although it isn't an announcement by name; look for it here, not in
    // GameFolder.cpp.
    Layout::Register<GameCard>("GameCard");
}
