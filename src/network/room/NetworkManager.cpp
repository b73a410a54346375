/*
 * Puts the one relay client behind static functions: it answers where this device stands, starts
 * entering and leaving rooms, and picks the listed rooms that suit. Init comes first; before it,
 * or without an opener, there is no client, and nothing counts as connected. A plain Join first
 * goes through GameManager's match record and then through OnSessionJoinSuccess to the relay. The
 * variables entry and hasMatch span these steps: Host and Join set them, Leave and Init reset
 * them, and whether the room is closed on leaving depends on hasMatch.
 */
#include "network/room/NetworkManager.h"
#include "backend/Zorv.h"
#include "backend/matches/ZorvGame.h"
#include "backend/social/ZorvFriends.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "core/values/IntUtil.h"
#include "core/values/StringUtil.h"
#include "data/DMap.h"
#include "data/TranslationData.h"
#include "engine/base/Device.h"
#include "engine/base/Log.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapInfo.h"
#include "match/host/MatchSession.h"
#include "match/players/Player.h"
#include "network/room/NetworkEvents.h"
#include "network/room/PhotonPlayerExtentions.h"
#include "network/room/RoomInfoExtentions.h"
#include "network/room/RoomWatch.h"
#include <algorithm>
#include <fmt/format.h>

std::string NetworkManager::LastGameId;
bool NetworkManager::JoinedFromSharedKey = false;

namespace {
using eEntry = NetworkManager::eEntry;
using eHostType = NetworkManager::eHostType;

RoomWatch watch;
std::unique_ptr<RelayClient> client; // none before Init, nor without a way to open lines
std::string application;
eEntry entry = eEntry::none;
bool hasMatch = false; // has begun in this room

// One shared default value for each type, so that functions that return a reference have something
// lasting to refer to when there is no client or room.
template <class T> const T& Empty()
{
    static const T nothing{};
    return nothing;
}
} // namespace

void NetworkManager::Init(std::string appId, RelayLine::Opener open)
{
    application = std::move(appId);
    client = open ? std::make_unique<RelayClient>(watch, std::move(open)) : nullptr;
    SetEntry(eEntry::none);
    LastGameId.clear();
    JoinedFromSharedKey = false;
}

RelayClient* NetworkManager::Client()
{
    return client.get();
}

bool NetworkManager::isOnline()
{
    return client && !Config::ServerUrl().empty() && (Platform::isEditor() || Device::IsOnline(Config::ServerUrl()));
}

bool NetworkManager::isConnected()
{
    // The client's word alone isn't enough: as soon as isOnline fails, the lobby, room and host
    // questions below answer false too, even if room() still returns a room.
    return client && client->IsConnected() && isOnline();
}

bool NetworkManager::isLobby()
{
    return isConnected() && client->IsInLobby();
}

bool NetworkManager::isJoined()
{
    return isConnected() && client->Room();
}

bool NetworkManager::isHost()
{
    return isConnected() && client->IsHost();
}

const RelayMember& NetworkManager::player()
{
    return client ? client->Me() : Empty<RelayMember>();
}

const RelayRoom* NetworkManager::room()
{
    return client ? client->Room() : nullptr;
}

const std::vector<RelayMember>& NetworkManager::players()
{
    return room() ? room()->members : Empty<std::vector<RelayMember>>();
}

const RelayMember* NetworkManager::host()
{
    return room() ? room()->Find(room()->host) : nullptr;
}

const RelayMember* NetworkManager::GetPlayer(std::string_view deviceId)
{
    auto found = std::ranges::find(players(), deviceId, &RelayMember::device);
    return found == players().end() ? nullptr : &*found;
}

const std::vector<RelayListing>& NetworkManager::rooms()
{
    return client ? client->Rooms() : Empty<std::vector<RelayListing>>();
}

std::string NetworkManager::gameVersion()
{
    switch (Platform::backend()) {
    case Platform::Backend::Staging:
    case Platform::Backend::Development:
    case Platform::Backend::Custom:
        return EnumUtil::ToString(Platform::backend());
    default:
        return "Live";
    }
}

int32_t NetworkManager::ServerTime()
{
    return client ? client->ServerTime() : 0;
}

std::optional<int> NetworkManager::RoundTrip()
{
    return client ? client->RoundTrip() : std::nullopt;
}

eEntry NetworkManager::Entry()
{
    return entry;
}

void NetworkManager::SetEntry(eEntry value)
{
    entry = value;
    // A return implies that the match has begun. Every other entry clears the flag, so SetHasMatch
    // has to come after SetEntry, not before.
    hasMatch = value == eEntry::returning;
}

void NetworkManager::SetHasMatch()
{
    hasMatch = true;
}

bool NetworkManager::Connect()
{
    // True means that a connection stands or was asked for, not that it is ready. isOnline also
    // makes sure that there is a client to use below.
    if (!isOnline() || !Zorv::IsLoggedIn() || Settings::session().empty()) return false;
    if (!client->IsConnected()) client->Connect({Settings::session(), application, gameVersion()});
    return true;
}

void NetworkManager::Disconnect()
{
    if (!client) return;
    // The saved call buffer is emptied only while a connection stands; if the line has already
    // broken, it is left as it is.
    if (client->IsConnected()) Settings::SetRpcBuffer({});
    client->Disconnect();
}

void NetworkManager::SetBackgroundTimeout(double seconds)
{
    if (client) client->SetBackgroundTimeout(seconds);
}

void NetworkManager::EndPause(double seconds)
{
    if (client) client->EndPause(seconds);
}

void NetworkManager::Host(eHostType hostType)
{
    if (!isConnected()) return;
    PhotonPlayerExtentions::SetPhotonData();
    const auto keys = RoomInfoExtentions::Keys();
    if (client->Create({.isOpen = false,
                        .isVisible = false,
                        .maxPlayers = Config::maxPlayers,
                        .emptyTime = Config::photonEmptyRoomTimeToLive,
                        .properties = GetRoomProperties(hostType),
                        .listed = {keys.begin(), keys.end()}}))
        SetEntry(eEntry::hosting);
}

void NetworkManager::Join(bool isReconnect, eHostType hostType, const std::string& roomId, bool fromSharedKey)
{
    if (!isConnected()) return;
    LastGameId = roomId;
    JoinedFromSharedKey = fromSharedKey;
    // Id and entry must be set before the match record is asked, because the answer is checked
    // against them.
    SetEntry(isReconnect ? eEntry::returning : eEntry::joining);
    if (hostType == eHostType::automatch || isReconnect) return OnSessionJoinSuccess(hostType, roomId);
    GameManager::Join(int(hostType), roomId, false,
                      [](int type, const std::string& id) {
                          // The answer may come late. After Join for room A and then for room B,
                          // the answer for A finds B in LastGameId and is dropped, as is one that
                          // comes after Leave has reset the entry.
                          if (Entry() == eEntry::joining && LastGameId == id) OnSessionJoinSuccess(eHostType(type), id);
                      },
                      {});
}

void NetworkManager::OnSessionJoinSuccess(eHostType hostType, const std::string& roomId)
{
    PhotonPlayerExtentions::SetPhotonData();
    if (hostType == eHostType::automatch) {
        const Json expected = Json::Object{{std::string(RoomInfoExtentions::SKILL), Settings::skill()},
                                           {std::string(RoomInfoExtentions::HOST_TYPE), EnumUtil::ToString(hostType)},
                                           {std::string(RoomInfoExtentions::MULTIPLAYER_VERSION), protocolVersion}};
        client->JoinRandom(expected, Config::maxPlayers);
    } else if (!client->Join(roomId)) {
        // If the client turns the request down at once, the watch is told here, with the code for
        // a room that doesn't exist.
        watch.JoinFailed(NetworkEvents::GameDoesNotExist);
    }
}

void NetworkManager::Leave(bool forceLeave, bool sendGameLeaveCall)
{
    if (!isConnected() || (!isJoined() && !forceLeave)) return;
    // Has to be decided first: IsPlayedOn reads hasMatch, which SetEntry below clears, and the
    // room, which the client leaves last.
    if (!IsPlayedOn()) CloseRoom();
    if (sendGameLeaveCall) MatchHost::Session().Leave();
    Settings::ClearLastOnlineGame();
    Settings::SetRpcBuffer({});
    SetEntry(eEntry::none);
    client->Leave();
}

// Who was there must find back, also when all lines broke at once, and the others need new ones for an automatch.
bool NetworkManager::IsPlayedOn()
{
    const auto mayReturn = [](const Player* seat) { return !seat->isAi() && !seat->isDevice() && !seat->isQuit; };
    // Goes by seats, not by who is connected. If the only other player has lost the line, the room
    // may have one member left, but that seat isn't quit, so the room stays open for the return.
    if (hasMatch && std::ranges::any_of(GameManager::players, mayReturn)) return true;
    // This device is among the members, hence more than one. The size is tested first because
    // without a room the list is empty and room() is null. An automatch room counts even before
    // its match has begun.
    return players().size() > 1 && (hasMatch || RoomInfoExtentions::GetHostType(*room()) == eHostType::automatch);
}

void NetworkManager::Change(Json::Object changes)
{
    if (isHost()) client->SetRoom(std::move(changes));
}

const RelayListing* NetworkManager::GetRoom(std::string_view roomId)
{
    auto found = std::ranges::find(rooms(), roomId, &RelayListing::name);
    return found == rooms().end() ? nullptr : &*found;
}

bool NetworkManager::CanJoin(const RelayListing* room)
{
    return room && IsVersionCompatible(room) == VersionCompatibility::compatible;
}

NetworkManager::VersionCompatibility NetworkManager::IsVersionCompatible(const RelayListing* room)
{
    using enum VersionCompatibility;
    // No room and a room that tells no version are both put down as older.
    if (!room || !room->properties.Find(RoomInfoExtentions::MULTIPLAYER_VERSION)) return hostLower;
    auto compare = [](int theirs, int ours) { return theirs < ours ? hostLower : hostHigher; };
    const std::string version = RoomInfoExtentions::GetVersion(*room);
    // With the same protocol the map decides. A room without a map version is compatible; with
    // one, the versions must be equal, so a host with map version 4 against 5 here gives
    // hostLower.
    if (version.empty() || version == protocolVersion) {
        if (!room->properties.Find(RoomInfoExtentions::MAP_VERSION)) return compatible;
        const DMap* map = RoomInfoExtentions::GetPack(*room);
        const MapInfo* info = map ? MapsInfo::GetMapInfo(map->id) : nullptr;
        if (!info) return hostHigher; // a map that came later
        const int theirs = RoomInfoExtentions::GetMapVersion(*room);
        return theirs == info->version ? compatible : compare(theirs, info->version);
    }
    // Compares the first two parts as numbers: "3.4" against "3.5" gives hostLower, "3.10" gives
    // hostHigher because 10 is more than 5. protocolVersion must keep at least two parts, as ours
    // is read without a look at its size.
    const auto theirs = StringUtil::SplitAt(version, "."), ours = StringUtil::SplitAt(protocolVersion, ".");
    if (theirs.size() < 2) return hostHigher;
    for (std::size_t i = 0; i < 2; ++i) {
        int their = 0;
        if (!IntUtil::TryParseInt(theirs[i], their)) return hostHigher;
        if (their != IntUtil::ParseInt(ours[i])) return compare(their, IntUtil::ParseInt(ours[i]));
    }
    return hostHigher; // "3.5.1"
}

const DTranslation* NetworkManager::GetCanJoinMessage(std::string_view roomId)
{
    return GetCanJoinMessage(GetRoom(roomId));
}

const DTranslation* NetworkManager::GetCanJoinMessage(const RelayListing* room)
{
    // A room that isn't in the list gets the same message as a full one.
    if (!room) return TranslationData::copy().popup_gameFull_Photon();
    switch (IsVersionCompatible(room)) {
    case VersionCompatibility::hostHigher:
        return TranslationData::alert().lobby_versionIncompatibleHostHigher();
    case VersionCompatibility::hostLower:
        return TranslationData::alert().lobby_versionIncompatibleHostLower();
    default:
        return nullptr;
    }
}

// Returns copies, so the result outlives later changes of the lobby's list. Closed and empty rooms
// are dropped here for every caller, before the caller's own test runs.
static std::vector<RelayListing> RoomsWhere(auto fits)
{
    std::vector<RelayListing> found;
    for (const RelayListing& room : NetworkManager::rooms())
        if (room.isOpen && room.players > 0 && fits(room)) found.push_back(room);
    return found;
}

static bool IsWelcome(const RelayListing& room)
{
    return !Zorv::Game().IsGameBlockedOrUnlisted(room.name, RoomInfoExtentions::GetUserId(room),
                                                 RoomInfoExtentions::GetBlockedUsers(room));
}

static bool IsOfFriends(const RelayListing& room)
{
    if (RoomInfoExtentions::GetHostType(room) != eHostType::friends) return false;
    const int64_t host = RoomInfoExtentions::GetUserId(room);
    const bool isFriend = Zorv::Friends().IsFriend(ZorvFriends::UserQueryInfo::ByUserID(host));
    // The room of someone who isn't a friend counts as well if this side looks for games, the room
    // offers itself and it is local; all three are needed.
    const bool isFound =
        Zorv::DiscoverGames() && RoomInfoExtentions::GetIsDiscoverGames(room) && RoomInfoExtentions::GetIsLocal(room);
    return isFriend || isFound;
}

std::vector<RelayListing> NetworkManager::GetRooms()
{
    return RoomsWhere(IsWelcome);
}

std::vector<RelayListing> NetworkManager::GetRooms(eHostType type)
{
    auto isOfStrangers = [type](const RelayListing& room) {
        return IsWelcome(room) && !RoomInfoExtentions::GetIsFriends(room, type);
    };
    switch (type) {
    case eHostType::others:
        return RoomsWhere([&](const RelayListing& room) {
            return isOfStrangers(room) && RoomInfoExtentions::GetHostType(room) != eHostType::automatch &&
                   IsVersionCompatible(&room) == VersionCompatibility::compatible;
        });
    case eHostType::automatch:
        return RoomsWhere(isOfStrangers);
    case eHostType::friends:
        return RoomsWhere(IsOfFriends);
    }
    return {};
}

void NetworkManager::AssignNewHost()
{
    if (!isHost()) return;
    const auto& seats = GameManager::players;
    auto isCandidate = [](const Player* seat) {
        // Passes over AI seats, this device's own seats, and whoever is offline or already host.
        // room() can't be null here, because isHost has been checked above.
        return !seat->isAi() && !seat->isDevice() && seat->isOnline() && seat->networkActor != room()->host;
    };
    // Three rounds, each less strict: a player still in the match, then a defeated one, then a
    // spectator. With seats A watching, B defeated and C playing, C is chosen although A and B sit
    // before; without C it is B. The plus signs turn the lambdas into plain function pointers,
    // since the list needs a single type.
    for (auto suits : {+[](const Player* seat) { return !seat->isDefeated() && !seat->isSpectator; },
                       +[](const Player* seat) { return !seat->isSpectator; }, +[](const Player*) { return true; }}) {
        auto found = std::ranges::find_if(seats, [&](const Player* seat) { return isCandidate(seat) && suits(seat); });
        if (found != seats.end()) return client->SetHost((*found)->networkActor);
    }
    Log::Info(
        fmt::format("[NetworkManager.AssignNewHost] Couldn't Find New Host | Online Players Count: {}", seats.size()));
}

void NetworkManager::SetHost(const RelayMember& member)
{
    if (isJoined()) client->SetHost(member.number);
}
