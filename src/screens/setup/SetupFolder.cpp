/*
 * Ties the names of the setup screens and their parts to C++ classes and lists the paths that
 * belong to the setup folder. Setup passes RegisterClasses on as a function without calling it, so
 * nothing is registered until the receiver of the ScreenFolder runs it.
 */
#include "engine/canvas/Layout.h"
#include "screens/ScreenFolders.h"
#include "screens/setup/HoverMapSelect.h"
#include "screens/setup/MapListComponent.h"
#include "screens/setup/MapListItem.h"
#include "screens/setup/MapSelectMapViewerItem.h"
#include "screens/setup/MapSelectMapViewerModule.h"
#include "screens/setup/MapSelectScreen.h"
#include "screens/setup/MapSettingsScreen.h"
#include "screens/setup/MapViewerSelection.h"
#include "screens/setup/PlayerSelectScreen.h"
#include "screens/setup/ScenarioScreen.h"

static void RegisterClasses()
{
    // Each name is plain text that the compiler doesn't compare with the class, so renaming a
    // class leaves its text behind.
    Layout::Register<MapSelectScreen>("MapSelectScreen");
    Layout::Register<MapSelectMapViewerModule>("MapSelectMapViewerModule");
    Layout::Register<MapSelectMapViewerItem>("MapSelectMapViewerItem");
    Layout::Register<MapViewerSelection>("MapViewerSelection");
    Layout::Register<HoverMapSelect>("HoverMapSelect");
    Layout::Register<MapListComponent>("MapListComponent");
    Layout::Register<MapListItem>("MapListItem");
    Layout::Register<ScenarioScreen>("ScenarioScreen");
    Layout::Register<PlayerSelectScreen>("PlayerSelectScreen");
    // This class has no include of its own here and comes in through another header.
    Layout::Register<PlayerSelectItem>("PlayerSelectItem");
    Layout::Register<PlayerSelectGameInfoPage>("PlayerSelectGameInfoPage");
    Layout::Register<MapSettingsScreen>("MapSettingsScreen");
    Layout::Register<MapSettingOption>("MapSettingOption");
    Layout::Register<MapSettingGameModeOption>("MapSettingGameModeOption");
    Layout::Register<MapSettingFilter>("MapSettingFilter");
}

ScreenFolder ScreenFolders::Setup()
{
    return {RegisterClasses, {"setup/maps", "setup/scenario", "setup/options", "setup/players"}};
}
