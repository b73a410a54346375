#pragma once
#include <compare>
#include <optional>
#include <string_view>

// Which build this is and which outside services it may use. All code asks here instead of testing the system itself.
class Platform {
public:
    // Sent to the backend and written into the hardware id. There is no 9.
    enum class OSType {
        None = 0,
        iOS = 1,
        Android = 2,
        tvOS = 3,
        Amazon = 4,
        Win = 5,
        Mac = 6,
        FacebookWin = 7,
        Other = 8,
        FacebookAndroid = 10,
    };
    enum class Backend { Live = 0, Candidate = 1, Staging = 2, Development = 3, Custom = 4, None = 5 };
    struct Version {
        int major = 0, minor = 0;
        auto operator<=>(const Version&) const = default;
    };

    // What is fixed about a build; everything else follows from it.
    struct Flags {
        bool isAndroid = false; // Amazon devices and Chromebooks included
        bool isIOS = false;
        bool isIpad = false;
        bool isTvOS = false;
        bool isEditor = false;
        bool isDevelopment = false; // debug tools, options that are not ready yet
        bool isPAD = false;         // assets come as platform asset packs
        bool isRelease = true;
        bool isAmazon = false;
        bool isStandalone = false; // desktop
        bool isWin = false;
        bool isOSX = false;
        bool isSteam = false;
        bool isFacebookCloud = false;
        std::optional<Version> iOSVersion;
        Backend backend = Backend::Live;
    };

    // The flags behind --profile: "desktop" (also for an empty name), "steam", "windows", "mac", "android", "amazon",
    // "ios", "tv" or "facebook". None for any other name.
    static std::optional<Flags> Profile(std::string_view name);
    // Start-up calls this before anything else of the game; until then the build is an ordinary desktop.
    static void Init(const Flags& flags, std::string_view deviceModel = {});
    static void SetDevelopment(bool on) { _flags.isDevelopment = on; } // of the build chosen

    static bool isAndroid() { return _flags.isAndroid; }
    static bool isIOS() { return _flags.isIOS; }
    static bool isIpad() { return _flags.isIpad; }
    static bool isTvOS() { return _flags.isTvOS; }
    static bool isEditor() { return _flags.isEditor; }
    static bool isDevelopment() { return _flags.isDevelopment; }
    static bool isPAD() { return _flags.isPAD; }
    static bool isRelease() { return _flags.isRelease; }
    static bool isAmazon() { return _flags.isAmazon; }
    static bool isStandalone() { return _flags.isStandalone; }
    static bool isWin() { return _flags.isWin; }
    static bool isOSX() { return _flags.isOSX; }
    static bool isSteam() { return _flags.isSteam; }
    static bool isFacebookCloud() { return _flags.isFacebookCloud; }
    static bool isChromebook() { return _isChromebook; }
    static OSType OS();
    static std::optional<Version> iOSVersion() { return _flags.iOSVersion; }
    static Backend backend() { return _flags.backend; }

    static bool IsMobile() { return isAndroid() || isIOS(); }
    static bool SupportsAds();
    static bool SupportsFirebase();
    static bool SupportsLocalNotifications();
    static bool SupportsPushNotifications();
    static bool SupportsGooglePlay();
    static bool SupportsFacebook();
    static bool SupportsGameCenter();
    static bool SupportsAppleID();
    static bool SupportsAutoOffers();
    static bool SupportsVibration();
    static bool SupportsGameSense();
    static bool SupportsAppsFlyer();

private:
    static Flags _flags;
    static bool _isChromebook;
};
