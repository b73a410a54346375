/*
 * Ties the class names of the lobby to their types and lists its three layouts. RegisterClasses is
 * handed over as a function, so nothing is registered until the receiver calls it.
 */
#include "engine/canvas/Layout.h"
#include "screens/ScreenFolders.h"
#include "screens/lobby/MultiplayerAutomatchScreen.h"
#include "screens/lobby/MultiplayerFilterScreen.h"
#include "screens/lobby/MultiplayerFindGame.h"
#include "screens/lobby/MultiplayerGamesMapViewerItem.h"
#include "screens/lobby/MultiplayerGamesMapViewerModule.h"
#include "screens/lobby/MultiplayerGamesScreen.h"

static void RegisterClasses()
{
    // The name is plain text, so renaming a type doesn't change the name it is registered under.
    Layout::Register<MultiplayerGamesScreen>("MultiplayerGamesScreen");
    Layout::Register<MultiplayerGamesMapViewerModule>("MultiplayerGamesMapViewerModule");
    Layout::Register<MultiplayerGamesMapViewerItem>("MultiplayerGamesMapViewerItem");
    Layout::Register<MultiplayerFindGame>("MultiplayerFindGame");
    Layout::Register<MultiplayerFilterScreen>("MultiplayerFilterScreen");
    Layout::Register<MultiplayerAutomatchScreen>("MultiplayerAutomatchScreen");
}

ScreenFolder ScreenFolders::Lobby()
{
    return {RegisterClasses, {"lobby/games", "lobby/filters", "lobby/automatch"}, {}};
}
