/*
 * Hands the caller what it needs to build the settings screens: a function that ties layout names
 * to classes, and the path of the layout to start from. The function is returned here, not called,
 * so calling Settings() registers nothing by itself.
 */
#include "engine/canvas/Layout.h"
#include "screens/ScreenFolders.h"
#include "screens/settings/SettingsAccount.h"
#include "screens/settings/SettingsCountries.h"
#include "screens/settings/SettingsCountriesItem.h"
#include "screens/settings/SettingsGameplay.h"
#include "screens/settings/SettingsHelp.h"
#include "screens/settings/SettingsMisc.h"
#include "screens/settings/SettingsProfile.h"
#include "screens/settings/SettingsProfileNameItem.h"
#include "screens/settings/SettingsProfileUpdateName.h"
#include "screens/settings/SettingsScreen.h"

ScreenFolder ScreenFolders::Settings()
{
    const auto registerClasses = [] {
        // Each name is a plain string, not derived from the type. Whoever renames a class can
        // leave the string alone, but a changed string must also change wherever it is used.
        Layout::Register<SettingsScreen>("SettingsScreen");
        Layout::Register<SettingsProfile>("SettingsProfile");
        Layout::Register<SettingsCountries>("SettingsCountries");
        Layout::Register<SettingsCountriesItem>("SettingsCountriesItem");
        Layout::Register<SettingsProfileUpdateName>("SettingsProfileUpdateName");
        Layout::Register<SettingsProfileNameItem>("SettingsProfileNameItem");
        Layout::Register<SettingsGameplay>("SettingsGameplay");
        Layout::Register<SettingsMisc>("SettingsMisc");
        Layout::Register<SettingsAccount>("SettingsAccount");
        Layout::Register<SettingsHelp>("SettingsHelp");
    };
    return {registerClasses, {"settings/screen"}, {}};
}
