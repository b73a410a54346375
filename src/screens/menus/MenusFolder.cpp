/*
 * Names the menu classes for layouts and lists the layouts to load. Menus hands RegisterClasses
 * over without calling it.
 */
#include "core/device/Platform.h"
#include "engine/canvas/Layout.h"
#include "screens/ScreenFolders.h"
#include "screens/menus/BackgroundScreen.h"
#include "screens/menus/HomeReviewPopup.h"
#include "screens/menus/HomeScreen.h"
#include "screens/menus/LoadingScreen.h"
#include "screens/menus/TroopFigure.h"
#include "screens/menus/WelcomeNotificationsScreen.h"

static void RegisterClasses()
{
    // Layouts find a class by this string, so it has to match the name they use.
    Layout::Register<BackgroundScreen>("BackgroundScreen");
    Layout::Register<LoadingScreen>("LoadingScreen");
    Layout::Register<HomeScreen>("HomeScreen");
    Layout::Register<HomeReviewPopup>("HomeReviewPopup");
    Layout::Register<TroopFigure>("TroopFigure");
    Layout::Register<WelcomeNotificationsScreen>("WelcomeNotificationsScreen");
}

ScreenFolder ScreenFolders::Menus()
{
    ScreenFolder folder = {RegisterClasses, {"menus/background", "menus/loading", "menus/home"}};
    // The class is registered on every platform, its layout listed only with push support.
    if (Platform::SupportsPushNotifications()) folder.screens.push_back("menus/welcome");
    return folder;
}
