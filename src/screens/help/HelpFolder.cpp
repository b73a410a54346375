/*
 * Ties the class names of the help screens to their types and lists the two layouts that belong to
 * them.
 */
#include "engine/canvas/Layout.h"
#include "screens/ScreenFolders.h"
#include "screens/help/CreditsScreen.h"
#include "screens/help/HelpCenterScreen.h"
#include "screens/help/HoverHelpCenterSelect.h"

static void RegisterClasses()
{
    Layout::Register<HelpCenterScreen>("HelpCenterScreen");
    Layout::Register<HoverHelpCenterSelect>("HoverHelpCenterSelect");
    Layout::Register<CreditsScreen>("CreditsScreen");
}

// Hands over RegisterClasses without calling it.
ScreenFolder ScreenFolders::Help()
{
    return {RegisterClasses, {"help/center", "help/credits"}, {}};
}
