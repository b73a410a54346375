#pragma once
#include "core/settings/GameEnums.h"
#include "match/players/AI.h"
#include "network/room/NetworkManager.h"
#include <span>

class DMap;

// What a room tells about the match in it: its properties by name. A missing one reads as its default.
class RoomInfoExtentions {
public:
    static constexpr std::string_view SKILL = "skill", HOST_TYPE = "mode", SHARE_KEY = "shareKey", IP = "ip",
                                      PACK = "pack", GAME_MODE = "gameMode", IS_AUTO_SETUP = "isAutoSetup",
                                      IS_CARDS_FIXED = "isCardsFixed", TURN_TIME = "turnTime", USER_NAME = "userName",
                                      IS_DISCOVER_GAMES = "isDiscoverGames", USER_ID = "userId", DEVICE_ID = "deviceId",
                                      MAP_VERSION = "mapVersion", MIN_PLAYERS = "minPlayers",
                                      MAX_PLAYERS = "maxPlayers", DIFFICULTY = "difficulty",
                                      IS_FOG_OF_WAR = "isFogOfWar", IS_BLOCKERS = "isBlockers",
                                      MINIMUM_RANK = "minimumRank", MAXIMUM_RANK = "maximumRank",
                                      IS_ALLIANCE = "isAlliance", IS_RANKED = "isRanked", DICE_ROLLS = "diceRolls",
                                      STEAM_LOBBY_ID = "steamLobbyID", MAX_TROOPS = "maxTroops",
                                      MULTIPLAYER_VERSION = "multiplayerVersion", BLOCKED_USERS = "blockedUsers",
                                      PORTALS = "portals";
    static std::span<const std::string_view> Keys(); // all of them; the lobby sees them, too

    static NetworkManager::eHostType GetHostType(const RelayListing& room);
    static std::string GetVersion(const RelayListing& room); // of its host's calls
    static int64_t GetUserId(const RelayListing& room);      // of its host, as the following three
    static std::string GetDeviceId(const RelayListing& room);
    static std::string GetIp(const RelayListing& room); // in capitals
    static std::string GetUsername(const RelayListing& room, bool displaySafe);
    static const DMap* GetPack(const RelayListing& room); // none for a map that this build doesn't have
    static int GetMapVersion(const RelayListing& room);   // -1 when it isn't told
    static eGameMode GetGameMode(const RelayListing& room);
    static bool GetIsSetupAuto(const RelayListing& room);
    static bool GetIsFogOfWar(const RelayListing& room);
    static bool GetIsBlockers(const RelayListing& room);
    static bool GetIsAlliance(const RelayListing& room);
    static bool GetIsRanked(const RelayListing& room);
    static bool GetIsCardsFixed(const RelayListing& room);
    static bool GetIsDiscoverGames(const RelayListing& room);
    static int GetMinimumRank(const RelayListing& room); // as DPlayerRating::rankFilter
    static int GetMaximumRank(const RelayListing& room);
    static eTurnTime GetTurnTime(const RelayListing& room);
    static AI::Difficulty GetDifficulty(const RelayListing& room);
    static eDiceRoll GetDiceRolls(const RelayListing& room);
    static eMaxTroops GetMaxTroops(const RelayListing& room);
    static ePortals GetPortals(const RelayListing& room);
    static int GetMinPlayers(const RelayListing& room);                // seats that are taken
    static int GetMaxPlayers(const RelayListing& room);                // all seats
    static std::vector<int> GetBlockedUsers(const RelayListing& room); // whom its host doesn't want to meet
    static std::string GetShareKey(const RelayListing& room);          // in capitals
    static uint64_t GetSteamLobbyID(const RelayListing& room);

    // Whether a list of this type counts the room among those of friends.
    static bool GetIsFriends(const RelayListing& room, NetworkManager::eHostType expectedType);
    static bool GetIsLocal(const RelayListing& room); // from this device's address
    static bool GetIsWorldDominationCustom(const RelayListing& room);
};
