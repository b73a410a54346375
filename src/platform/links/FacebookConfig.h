#pragma once
#include "core/settings/Config.h"

// How the game is known at Facebook. Its kits for phones read the first two from what the build gives them.
struct FacebookConfig {
    static const std::string& AppID() { return Config::facebookAppID(); }
    static const std::string& ClientToken() { return Config::facebookClientToken(); }
    static constexpr int AppIndex = 0;
    static constexpr std::string_view AppSecret = "", RedirectUri = "", FBGJson = "";
    static std::string GetFBGJson() { return std::string(FBGJson); }

    // What a player can allow.
    struct Permissions {
        static constexpr std::string_view PUBLIC_PROFILE = "public_profile", GAMING_PROFILE = "gaming_profile",
                                          GAMING_USER_PICTURE = "gaming_user_picture", USER_FRIENDS = "user_friends",
                                          EMAIL = "email";
    };
};
