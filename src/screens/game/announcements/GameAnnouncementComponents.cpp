/*
 * Registers a text name with the engine's Layout for each announcement component, and for GameCard
 * from the cards folder. Every string is spelled exactly like its class. The compiler checks the
 * class in the angle brackets but not the text beside it, so renaming a class means changing both
 * by hand. No call uses the result of another, and the function itself keeps no state.
 */
#include "screens/game/announcements/GameAnnouncementComponents.h"
#include "engine/canvas/Layout.h"
#include "screens/game/announcements/GameAnnouncement.h"
#include "screens/game/announcements/GameAnnouncementCapital.h"
#include "screens/game/announcements/GameAnnouncementCards.h"
#include "screens/game/announcements/GameAnnouncementCharacter.h"
#include "screens/game/announcements/GameAnnouncementDefeated.h"
#include "screens/game/announcements/GameAnnouncementGetReady.h"
#include "screens/game/announcements/GameAnnouncementNextPlayer.h"
#include "screens/game/announcements/GameAnnouncementPhaseChange.h"
#include "screens/game/announcements/GameAnnouncementTurn.h"
#include "screens/game/announcements/GameAnnouncementUnitsReceived.h"
#include "screens/game/announcements/GameAnnouncementZombieOutbreak.h"
#include "screens/game/cards/GameCard.h"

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
    // GameCard has no announcement prefix and lives in another folder, but its name is registered
    // here too, so this call must stay when the announcements are rearranged.
    Layout::Register<GameCard>("GameCard");
}
