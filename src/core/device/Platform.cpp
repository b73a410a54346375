/*
 * Holds the flags of the running build and answers from them which services it may use. A profile
 * name picks a set of flags from a table, Init puts the set in force, and the questions are
 * computed from it at each call. Flags overlap, so many questions name the exceptions to a wider
 * flag.
 */
#include "core/device/Platform.h"
#include "core/values/StringUtil.h"
#include <array>

namespace {
struct Build {
    std::string_view name;
    Platform::Flags flags;
};
// What an entry leaves out keeps its default, so these profiles use the live backend. The amazon
// build sets isAndroid too, and the facebook build is also a Windows desktop. The first entry must
// stay the plain desktop: it serves for an empty name and before Init.
constexpr auto builds = std::to_array<Build>({
    {"desktop", {.isStandalone = true}},
    {"steam", {.isStandalone = true, .isSteam = true}},
    {"windows", {.isStandalone = true, .isWin = true}},
    {"mac", {.isStandalone = true, .isOSX = true}},
    {"android", {.isAndroid = true}},
    {"amazon", {.isAndroid = true, .isAmazon = true}},
    {"ios", {.isIOS = true, .iOSVersion = Platform::Version{17, 0}}},
    {"tv", {.isTvOS = true}},
    {"facebook", {.isStandalone = true, .isWin = true, .isFacebookCloud = true}},
});
} // namespace

// Set at compile time, so static initialisers in other sources can already ask for the flags.
constinit Platform::Flags Platform::_flags = builds[0].flags;
bool Platform::_isChromebook = false;

std::optional<Platform::Flags> Platform::Profile(std::string_view name)
{
    if (name.empty()) return builds[0].flags;
    for (const Build& build : builds)
        if (build.name == name) return build.flags;
    return {};
}

void Platform::Init(const Flags& flags, std::string_view deviceModel)
{
    _flags = flags;
    // Needs the new flags in place, as isAndroid reads them.
    _isChromebook = isAndroid() && StringUtil::ContainsIgnoreCase(deviceModel, "chromebook");
}

Platform::OSType Platform::OS()
{
    // The narrower builds are tested before the wider ones, or an Amazon device would be reported
    // as Android.
    if (isAndroid()) return isFacebookCloud() ? OSType::FacebookAndroid : isAmazon() ? OSType::Amazon : OSType::Android;
    if (isTvOS()) return OSType::tvOS;
    if (isIOS()) return OSType::iOS;
    if (isWin()) return isFacebookCloud() ? OSType::FacebookWin : OSType::Win;
    // The desktop and steam profiles set neither isWin nor isOSX and so end up as Other.
    return isOSX() ? OSType::Mac : OSType::Other;
}

bool Platform::SupportsAds()
{
    // A Chromebook counts as Android but shows no ads.
    return (isAndroid() && !isAmazon() && !isChromebook()) || isIOS() || isFacebookCloud();
}

bool Platform::SupportsFirebase()
{
    return !(isEditor() || isAmazon() || isTvOS() || isFacebookCloud()) && IsMobile();
}

bool Platform::SupportsLocalNotifications()
{
    return !(isEditor() || isAmazon() || isTvOS() || isStandalone()) && IsMobile();
}

bool Platform::SupportsPushNotifications()
{
    // Differs from local notifications only in the editor, where a mobile build still supports
    // push.
    return !(isAmazon() || isTvOS() || isStandalone()) && IsMobile();
}

bool Platform::SupportsGooglePlay()
{
    return !isEditor() && isAndroid() && !isAmazon() && !isFacebookCloud();
}

bool Platform::SupportsFacebook()
{
    return isAndroid() || isAmazon() || isIOS() || isFacebookCloud();
}

bool Platform::SupportsGameCenter()
{
    return !isEditor() && (isIOS() || isTvOS());
}

bool Platform::SupportsAppleID()
{
    // A missing version compares as less than any version, so the answer is then false. 12.5 is
    // too old, 13.0 is enough.
    return !isEditor() && isIOS() && iOSVersion() >= Version{13, 0};
}

bool Platform::SupportsAutoOffers()
{
    // Unlike for ads, Chromebooks are included here and the Facebook cloud on a desktop is not.
    return (isAndroid() && !isAmazon()) || (isIOS() && !isTvOS());
}

bool Platform::SupportsVibration()
{
    return (isAndroid() || isAmazon() || isIOS()) && !isTvOS() && !isStandalone();
}

bool Platform::SupportsGameSense()
{
    return isStandalone();
}

bool Platform::SupportsAppsFlyer()
{
    return IsMobile() && !isAmazon();
}
