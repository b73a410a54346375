#pragma once
#include "core/settings/GameEnums.h"
#include "platform/services/OutsideService.h"
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// The Steam client on the player's computer.
class SteamSocial : public OutsideService<SteamSocial> {
public:
    // Of what friends see there; its texts know the last four.
    struct RichPresenceKey {
        static constexpr std::string_view DISPLAY = "steam_display", PLAYER_GROUP = "steam_player_group",
                                          PLAYER_GROUP_SIZE = "steam_player_group_size", STATUS = "status",
                                          CONNECT = "connect", MODE = "zorv_mode", SCENARIO = "zorv_scenario",
                                          MAP = "zorv_map", ROUND = "zorv_round";
    };
    // With these, each before its value, Steam starts the game from an invitation.
    struct LaunchKey {
        static constexpr std::string_view CONNECT_LOBBY = "+connect_lobby", CONNECT_SHAREKEY = "+connect_sharekey",
                                          CONNECT_GAMEKEY = "+connect_gamekey", ADD_FRIEND = "+add_friend";
    };
    static std::optional<eLanguage> LanguageOf(std::string_view steamLanguage); // "schinese" is Chinese

    virtual bool IsInitialized() const { return false; }
    virtual bool IsInitializing() const { return false; }
    virtual void Init(Answer onInit) { Refuse(onInit); }

    // Signs the player in: then there are an id, a name and a ticket for the backend.
    virtual bool IsAuthenticated() const { return false; }
    virtual bool IsAuthenticating() const { return false; }
    virtual void Authenticate(Answer onAuth) { Refuse(onAuth); }
    virtual void LogOut() {}
    virtual std::string AuthToken() const { return {}; }
    virtual uint64_t SteamID() const { return 0; }
    virtual std::string PersonaName() const { return {}; }
    virtual bool GetLanguage(eLanguage& language) const { return language = eLanguage::en, true; }

    virtual void SetRichPresence(std::string_view key, std::string_view value) {}
    virtual void ClearRichPresence() {}

    // A lobby beside the room of an online match, so that friends can come by way of Steam.
    virtual void CreateLobby(int hostType, Answer done) { Refuse(done); }
    virtual void JoinLobby(uint64_t steamLobbyID, Answer done) { Refuse(done); }
    virtual void LeaveLobby(uint64_t steamLobbyID) {}
    virtual uint64_t CurrentLobbyID() const { return 0; }
    virtual void OpenInviteFriendDialogue(uint64_t steamGameID) {}
    virtual std::vector<std::string> GetFriendList() const { return {}; } // their ids

    virtual bool HasUnlockedAchievement(std::string_view id) const { return false; }
    virtual void UnlockAchievement(std::string_view id) {}
    virtual void ProgressAchievement(std::string_view id, int value) {}
    virtual void StoreUserStats(Answer done) { Refuse(done); } // uploads what has changed
    virtual void OpenAchievementsUI() {}
};
