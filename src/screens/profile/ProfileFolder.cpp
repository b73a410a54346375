/*
 * Ties the names of the profile's elements to their C++ classes and bundles that registration with
 * the layout paths into one ScreenFolder. Profile() passes RegisterClasses on as a function
 * instead of calling it, so the registration is left to whoever receives the folder.
 */
#include "engine/canvas/Layout.h"
#include "screens/ScreenFolders.h"
#include "screens/profile/HoverLeaderboardSelect.h"
#include "screens/profile/LeaderboardItem.h"
#include "screens/profile/LeaderboardScreen.h"
#include "screens/profile/OverlayProfile.h"
#include "screens/profile/ProfileAchievements.h"
#include "screens/profile/ProfileCount.h"
#include "screens/profile/ProfileCustomization.h"
#include "screens/profile/ProfileCustomizationItem.h"
#include "screens/profile/ProfileDetails.h"
#include "screens/profile/ProfileDice.h"
#include "screens/profile/ProfileRate.h"
#include "screens/profile/ProfileScreen.h"
#include "screens/profile/ProfileSpeed.h"
#include "screens/profile/ProfileStatistics.h"
#include "screens/profile/ProfileStreak.h"
#include "screens/profile/ProfileTroops.h"

// Each string repeats the name of its class. A new element class needs a line of its own here, as
// the panels derived from ProfilePanel have; the base class itself has none.
static void RegisterClasses()
{
    Layout::Register<ProfileScreen>("ProfileScreen");
    Layout::Register<OverlayProfile>("OverlayProfile");
    Layout::Register<ProfileDetails>("ProfileDetails");
    Layout::Register<ProfileCustomization>("ProfileCustomization");
    Layout::Register<ProfileCustomizationItem>("ProfileCustomizationItem");
    Layout::Register<ProfileAchievements>("ProfileAchievements");
    Layout::Register<ProfileStatistics>("ProfileStatistics");
    Layout::Register<ProfileCount>("ProfileCount");
    Layout::Register<ProfileRate>("ProfileRate");
    Layout::Register<ProfileTroops>("ProfileTroops");
    Layout::Register<ProfileStreak>("ProfileStreak");
    Layout::Register<ProfileSpeed>("ProfileSpeed");
    Layout::Register<ProfileDice>("ProfileDice");
    Layout::Register<LeaderboardScreen>("LeaderboardScreen");
    Layout::Register<LeaderboardItem>("LeaderboardItem");
    Layout::Register<HoverLeaderboardSelect>("HoverLeaderboardSelect");
}

ScreenFolder ScreenFolders::Profile()
{
    // The two lists of paths are separate arguments, so a path can't be moved from one to the
    // other without changing what the folder says.
    return {RegisterClasses, {"profile/profile", "profile/leaderboard"}, {"profile/card"}};
}
