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
    // The dialogs that Steam lays over the game, by its own names; one of them is misspelt there, too.
    struct GameOverlayOption {
        static constexpr std::string_view FRIENDS = "Friends", PLAYERS = "Players", SETTINGS = "Settings",
                                          STATS = "Stats", ACHIEVEMENTS = "Achievements",
                                          OFFICIAL_GAME_GROUP = "OfficalGameGroup", COMMUNITY = "Community";
    };
    // How joining a lobby ends.
    enum class EChatRoomEnterResponse {
        k_EChatRoomEnterResponseSuccess = 1,
        k_EChatRoomEnterResponseDoesntExist = 2,
        k_EChatRoomEnterResponseNotAllowed = 3,
        k_EChatRoomEnterResponseFull = 4,
        k_EChatRoomEnterResponseError = 5,
        k_EChatRoomEnterResponseBanned = 6,
        k_EChatRoomEnterResponseLimited = 7,
        k_EChatRoomEnterResponseClanDisabled = 8,
        k_EChatRoomEnterResponseCommunityBan = 9,
        k_EChatRoomEnterResponseMemberBlockedYou = 10,
        k_EChatRoomEnterResponseYouBlockedMember = 11,
    };
    // A friend's invitation to a match, by its share key or by its lobby.
    struct GameInviteInfo {
        GameInviteInfo(uint64_t id, std::string name, std::string key)
            : friendID(id), friendName(std::move(name)), useShareKey(true), shareKey(std::move(key))
        {
        }
        GameInviteInfo(uint64_t id, std::string name, uint64_t lobby)
            : friendID(id), friendName(std::move(name)), lobbyID(lobby)
        {
        }
        uint64_t friendID;
        std::string friendName;
        bool useShareKey = false;
        std::string shareKey;
        uint64_t lobbyID = 0;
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
    virtual bool IsCreatingLobby() const { return false; }
    virtual void JoinLobby(uint64_t steamLobbyID, Answer done) { Refuse(done); }
    virtual bool IsJoiningLobby() const { return false; }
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
