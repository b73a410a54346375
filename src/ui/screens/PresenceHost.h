#pragma once
#include <string_view>

class DSteamRichPresence;

// Tells friends on the desktop's game services what the player does. Without such services nobody hears it.
class PresenceHost {
public:
    virtual ~PresenceHost() = default;
    virtual void ShowRichPresence(const DSteamRichPresence& steam, std::string_view discordState,
                                  std::string_view discordDetails)
    {
    }

    static PresenceHost& Get();
    static void Set(PresenceHost* host); // none gives back the one that tells nobody
};
