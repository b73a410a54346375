// What the host writes into the room, and what who joins reads there.
#include "backend/Zorv.h"
#include "core/device/Platform.h"
#include "core/settings/Settings.h"
#include "core/settings/ZorvGamePrefs.h"
#include "core/values/IntUtil.h"
#include "data/DMap.h"
#include "map/BoardModules.h"
#include "map/GameCamera.h"
#include "map/MapDisplay.h"
#include "match/GameManager.h"
#include "match/board/MapInfo.h"
#include "match/board/MapManager.h"
#include "network/room/RoomInfoExtentions.h"

using Info = RoomInfoExtentions;

// Builds one name and value pair for a Json::Object. It copies the key, since the names in
// RoomInfoExtentions are string views and a member owns its text.
static Json::Member Property(std::string_view key, Json value)
{
    return {std::string(key), std::move(value)};
}

// These are the few properties known before a map is chosen; SetMapSettings adds the match options
// later. The host type goes in as its name, because GetHostType looks it up by name.
Json NetworkManager::GetRoomProperties(eHostType hostType)
{
    return Json::Object{
        Property(Info::SKILL, Settings::skill()),
        Property(Info::USER_ID, Zorv::UserID()),
        Property(Info::IP, Settings::ip()),
        Property(Info::HOST_TYPE, EnumUtil::ToString(hostType)),
        Property(Info::MULTIPLAYER_VERSION, protocolVersion),
    };
}

// Nests the values under "properties", which keeps them apart from the room's own fields such as
// "open" or "maxPlayers" that go to Change directly.
void NetworkManager::SetProperties(Json::Object properties)
{
    Change({{"properties", std::move(properties)}});
}

void NetworkManager::SetMapSettings()
{
    // Without a map there is no info either, so the one test of info below covers both. A guest or
    // a map without info writes nothing at all.
    const DMap* map = MapManager::MapData();
    const MapInfo* info = map ? MapsInfo::GetMapInfo(map->id) : nullptr;
    if (!isHost() || !info) return;
    using Game = GameManager;
    // The form of each value has to suit its getter in RoomInfoExtentions. Enumerations travel as
    // names for ReadName, ranks as text for ParseInt, and blocked users as one text such as "12,7"
    // that GetBlockedUsers splits at the commas.
    SetProperties({
        Property(Info::PACK, map->id),
        Property(Info::GAME_MODE, EnumUtil::ToString(Game::gameMode)),
        Property(Info::IS_AUTO_SETUP, Game::isAutoSetup),
        Property(Info::IS_FOG_OF_WAR, Game::isFogOfWar),
        Property(Info::IS_BLOCKERS, Game::isBlockers),
        Property(Info::MINIMUM_RANK, std::to_string(Game::minimumRank)),
        Property(Info::MAXIMUM_RANK, std::to_string(Game::maximumRank)),
        Property(Info::IS_ALLIANCE, Game::isAlliance),
        Property(Info::IS_RANKED, Game::isRanked),
        Property(Info::IS_CARDS_FIXED, Game::isFixedCardValues),
        Property(Info::TURN_TIME, EnumUtil::ToString(Game::turnTime)),
        Property(Info::USER_NAME, Zorv::DisplayName()),
        Property(Info::IS_DISCOVER_GAMES, Zorv::DiscoverGames() ? "True" : "False"),
        Property(Info::USER_ID, Zorv::UserID()),
        Property(Info::MAP_VERSION, info->version),
        Property(Info::DEVICE_ID, Settings::deviceID()),
        Property(Info::MIN_PLAYERS, 1),
        Property(Info::MAX_PLAYERS, 4), // until the seats are there
        Property(Info::DIFFICULTY, EnumUtil::ToString(Game::botDifficulty)),
        Property(Info::DICE_ROLLS, EnumUtil::ToString(Game::diceRolls)),
        Property(Info::MAX_TROOPS, EnumUtil::ToString(Game::maxTroops)),
        Property(Info::PORTALS, EnumUtil::ToString(Game::portals)),
        Property(Info::MULTIPLAYER_VERSION, protocolVersion),
        Property(Info::BLOCKED_USERS, IntUtil::ToJoinedString(",", ZorvGamePrefs::BlockedUsers())),
    });
}

void NetworkManager::SetRoomMinMaxPlayers(int minPlayers, int maxPlayers)
{
    // The host test comes first because the comparisons dereference room(). Equal counts send
    // nothing; if one of them differs, both are written together.
    if (!isHost() || (Info::GetMinPlayers(*room()) == minPlayers && Info::GetMaxPlayers(*room()) == maxPlayers)) return;
    SetProperties({Property(Info::MIN_PLAYERS, minPlayers), Property(Info::MAX_PLAYERS, maxPlayers)});
}

void NetworkManager::SetShareKey(std::string_view key)
{
    // An empty key leaves the one that the room already has.
    if (!key.empty()) SetProperties({Property(Info::SHARE_KEY, key)});
}

void NetworkManager::SetSteamLobbyID(uint64_t steamLobbyID)
{
    // The 64 bit number goes as decimal text, which GetSteamLobbyID parses back digit by digit.
    if (Platform::isSteam()) SetProperties({Property(Info::STEAM_LOBBY_ID, std::to_string(steamLobbyID))});
}

void NetworkManager::SetIp(std::string_view ip)
{
    // The setting takes an empty address too, but the room keeps its former one in that case.
    Settings::SetIp(std::string(ip));
    if (!ip.empty()) SetProperties({Property(Info::IP, ip)});
}

void NetworkManager::CloseRoom()
{
    // Both flags go in one change, so that nobody sees the room closed but still listed, or the
    // reverse.
    Change({{"open", false}, {"visible", false}});
}

void NetworkManager::SetRoomAvailable()
{
    Change({{"open", true}, {"visible", true}});
}

void NetworkManager::SetRoomOpen(bool isOpen)
{
    // Compares with what the room says now, so that a repeated call costs no message. Without a
    // room nothing happens; the next two setters work the same way.
    if (room() && room()->isOpen != isOpen) Change({{"open", isOpen}});
}

void NetworkManager::SetRoomVisible(bool isVisible)
{
    if (room() && room()->isVisible != isVisible) Change({{"visible", isVisible}});
}

void NetworkManager::SetRoomMaxPlayers(int count)
{
    if (room() && room()->maxPlayers != count) Change({{"maxPlayers", count}});
}

void NetworkManager::GetMapSettings()
{
    // The local name room hides the method of the same name from here on, hence the qualified
    // call.
    if (!room()) return;
    using Game = GameManager;
    const RelayRoom& room = *NetworkManager::room();
    // Copies an option only if the room has its key. The getters would answer with a default
    // otherwise: for a room without "turnTime", GetTurnTime gives Seconds90, while this keeps the
    // turn time that the game has.
    auto take = [&](std::string_view key, auto& option, auto read) {
        if (room.properties.Find(key)) option = read(room);
    };
    take(Info::GAME_MODE, Game::gameMode, Info::GetGameMode);
    take(Info::IS_AUTO_SETUP, Game::isAutoSetup, Info::GetIsSetupAuto);
    take(Info::IS_FOG_OF_WAR, Game::isFogOfWar, Info::GetIsFogOfWar);
    take(Info::IS_BLOCKERS, Game::isBlockers, Info::GetIsBlockers);
    take(Info::MINIMUM_RANK, Game::minimumRank, Info::GetMinimumRank);
    take(Info::MAXIMUM_RANK, Game::maximumRank, Info::GetMaximumRank);
    take(Info::IS_ALLIANCE, Game::isAlliance, Info::GetIsAlliance);
    take(Info::IS_RANKED, Game::isRanked, Info::GetIsRanked);
    take(Info::IS_CARDS_FIXED, Game::isFixedCardValues, Info::GetIsCardsFixed);
    take(Info::TURN_TIME, Game::turnTime, Info::GetTurnTime);
    take(Info::DIFFICULTY, Game::botDifficulty, Info::GetDifficulty);
    take(Info::DICE_ROLLS, Game::diceRolls, Info::GetDiceRolls);
    take(Info::MAX_TROOPS, Game::maxTroops, Info::GetMaxTroops);
    take(Info::PORTALS, Game::portals, Info::GetPortals);
    take(Info::MULTIPLAYER_VERSION, Game::multiplayerVersion, Info::GetVersion);
    // GetPack answers with the classic map if the property is missing, so the key is looked up
    // first. A room that names no map leaves the board alone, as does a map that this build lacks.
    const DMap* map = room.properties.Find(Info::PACK) ? Info::GetPack(room) : nullptr;
    if (!map || (Game::game() && MapManager::IsMapLoaded(map))) return; // the board of a match that goes on stays
    MapManager::SetMap(map);
    MapDisplay::Show(true, false);
    // The opening camera move belongs to the time before the match, and there may be no camera
    // yet.
    if (!Game::hasStarted && BoardModules::camera)
        BoardModules::camera->StartSequence(GameCamera::SequenceType::Normal);
}
