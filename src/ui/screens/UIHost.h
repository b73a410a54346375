#pragma once
#include <string_view>

class DSteamRichPresence;

// What screens ask of the services above them. Without these nobody else plays along, and nobody hears.
class UIHost {
public:
    virtual ~UIHost() = default;
    virtual void AskForMatchState() {} // the host of the online match that was joined again
    // What friends see on the desktop's game services.
    virtual void ShowRichPresence(const DSteamRichPresence& steam, std::string_view discordState,
                                  std::string_view discordDetails)
    {
    }

    static UIHost& Get();
    static void Set(UIHost* host); // none gives back the one without services
};
