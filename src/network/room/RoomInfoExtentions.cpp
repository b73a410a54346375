/*
 * Turns the loosely typed properties of a room into values that the lobby and the match can use.
 * The getters go through a few helpers that look a key up, convert it, and fall back to a default
 * if it is missing or unreadable. Enumerations, ranks and seat counts are read from text, while
 * flags and ids are converted directly. The questions at the end combine several getters with this
 * device's own address and friends. Nothing is cached or changed here, so an answer is as fresh as
 * the listing passed in.
 */
#include "network/room/RoomInfoExtentions.h"
#include "backend/Zorv.h"
#include "backend/social/ZorvFriends.h"
#include "core/settings/Settings.h"
#include "core/values/IntUtil.h"
#include "core/values/StringUtil.h"
#include "core/values/ToolsString.h"
#include "data/DPlayerRating.h"
#include "data/GameData.h"
#include <charconv>

namespace {
using Info = RoomInfoExtentions;
using eHostType = NetworkManager::eHostType;

// T follows from the fallback, so a bool fallback reads a bool. A value that can't be converted
// counts as missing.
template <class T> T Read(const RelayListing& room, std::string_view key, T otherwise)
{
    return room.properties[key].To<T>().value_or(otherwise);
}

std::string ReadText(const RelayListing& room, std::string_view key)
{
    return Read<std::string>(room, key, "");
}

// Only what is a member of the enumeration; anything else is its first one.
template <class E> E ReadName(const RelayListing& room, std::string_view key, E missing)
{
    // Missing and unknown are two cases. Without "turnTime" GetTurnTime gives its default
    // Seconds90, but with a name that this build doesn't know it gives the first member of
    // eTurnTime.
    if (!room.properties.Find(key)) return missing;
    const E value = EnumUtil::Parse<E>(ReadText(room, key));
    // The parsed value counts only if the table of names lists it, so no value without a name
    // reaches a switch or a setting.
    return std::ranges::find(EnumNames<E>, value, &EnumName<E>::value) != EnumNames<E>.end() ? value : E{};
}

// The rank is sent as text. If it is missing or no number, the given rating supplies its filter
// value, so an absent limit shuts nobody out.
int ReadRank(const RelayListing& room, std::string_view key, const DPlayerRating& missing)
{
    return IntUtil::ParseInt(ReadText(room, key), missing.rankFilter);
}

// The fallback is what the relay itself counts, for rooms whose host has written no numbers of its
// own.
int ReadCount(const RelayListing& room, std::string_view key, int missing)
{
    return IntUtil::ParseInt(ReadText(room, key), missing);
}

bool IsHostAFriend(const RelayListing& room)
{
    // A room without a user id asks for the id 0.
    return Zorv::Friends().IsFriend(ZorvFriends::UserQueryInfo::ByUserID(Info::GetUserId(room)));
}
} // namespace

// The array is static, so the span stays valid after the return. A new property constant has to be
// entered here as well. The "heard" property of RoomWatch is not among them, as it concerns only
// those in the room.
std::span<const std::string_view> Info::Keys()
{
    static constexpr std::string_view keys[] = {
        SKILL,          HOST_TYPE,     SHARE_KEY,           IP,
        PACK,           GAME_MODE,     IS_AUTO_SETUP,       IS_CARDS_FIXED,
        TURN_TIME,      USER_NAME,     IS_DISCOVER_GAMES,   USER_ID,
        DEVICE_ID,      MAP_VERSION,   MIN_PLAYERS,         MAX_PLAYERS,
        DIFFICULTY,     IS_FOG_OF_WAR, IS_BLOCKERS,         MINIMUM_RANK,
        MAXIMUM_RANK,   IS_ALLIANCE,   IS_RANKED,           DICE_ROLLS,
        STEAM_LOBBY_ID, MAX_TROOPS,    MULTIPLAYER_VERSION, BLOCKED_USERS,
        PORTALS,
    };
    return keys;
}

eHostType Info::GetHostType(const RelayListing& room)
{
    return ReadName(room, HOST_TYPE, eHostType::others);
}

std::string Info::GetVersion(const RelayListing& room)
{
    return ReadText(room, MULTIPLAYER_VERSION);
}

int64_t Info::GetUserId(const RelayListing& room)
{
    return Read<int64_t>(room, USER_ID, 0);
}

std::string Info::GetDeviceId(const RelayListing& room)
{
    return ReadText(room, DEVICE_ID);
}

std::string Info::GetIp(const RelayListing& room)
{
    // Capitals make addresses comparable that differ only in the case of their hexadecimal digits.
    return StringUtil::ToUpper(ReadText(room, IP));
}

std::string Info::GetUsername(const RelayListing& room, bool displaySafe)
{
    constexpr const char* unknown = "Player";
    std::string name = Read<std::string>(room, USER_NAME, unknown);
    if (!displaySafe) return name;
    // Filtering may leave nothing to show, so the test for an empty name comes after it. A name
    // made of emoji alone becomes "Player". Callers that don't ask for a displayable name get it
    // as the host wrote it.
    name = ToolsString::FilterOutEmoji(name);
    return StringUtil::Trim(name).empty() ? unknown : name;
}

const DMap* Info::GetPack(const RelayListing& room)
{
    // A room that tells no map counts as one on the classic map, whereas a named map is looked up
    // by its id. Callers have to expect null for the latter.
    return room.properties.Find(PACK) ? GameData::map().Item(ReadText(room, PACK)) : GameData::map().classic();
}

int Info::GetMapVersion(const RelayListing& room)
{
    return Read(room, MAP_VERSION, -1);
}

eGameMode Info::GetGameMode(const RelayListing& room)
{
    return ReadName(room, GAME_MODE, eGameMode::WorldDomination);
}

bool Info::GetIsSetupAuto(const RelayListing& room)
{
    return Read(room, IS_AUTO_SETUP, true);
}

bool Info::GetIsFogOfWar(const RelayListing& room)
{
    return Read(room, IS_FOG_OF_WAR, false);
}

bool Info::GetIsBlockers(const RelayListing& room)
{
    return Read(room, IS_BLOCKERS, false);
}

bool Info::GetIsAlliance(const RelayListing& room)
{
    return Read(room, IS_ALLIANCE, true);
}

bool Info::GetIsRanked(const RelayListing& room)
{
    return Read(room, IS_RANKED, true);
}

bool Info::GetIsCardsFixed(const RelayListing& room)
{
    return Read(room, IS_CARDS_FIXED, true);
}

bool Info::GetIsDiscoverGames(const RelayListing& room)
{
    // The host writes this flag as the text "True" or "False", not as a bool, hence the comparison
    // without regard to case. A missing flag reads as false.
    return StringUtil::IsEqualIgnoreCase(ReadText(room, IS_DISCOVER_GAMES), "true");
}

int Info::GetMinimumRank(const RelayListing& room)
{
    // A missing lower limit becomes the lowest rating, and a missing upper limit below becomes the
    // highest.
    return ReadRank(room, MINIMUM_RANK, *DPlayerRating::MinRating());
}

int Info::GetMaximumRank(const RelayListing& room)
{
    return ReadRank(room, MAXIMUM_RANK, *DPlayerRating::MaxRating());
}

eTurnTime Info::GetTurnTime(const RelayListing& room)
{
    return ReadName(room, TURN_TIME, eTurnTime::Seconds90);
}

AI::Difficulty Info::GetDifficulty(const RelayListing& room)
{
    return ReadName(room, DIFFICULTY, AI::Difficulty::medium);
}

eDiceRoll Info::GetDiceRolls(const RelayListing& room)
{
    return ReadName(room, DICE_ROLLS, eDiceRoll::BalancedBlitz);
}

eMaxTroops Info::GetMaxTroops(const RelayListing& room)
{
    return ReadName(room, MAX_TROOPS, eMaxTroops::Unlimited);
}

ePortals Info::GetPortals(const RelayListing& room)
{
    return ReadName(room, PORTALS, ePortals::Off);
}

int Info::GetMinPlayers(const RelayListing& room)
{
    return ReadCount(room, MIN_PLAYERS, room.players);
}

int Info::GetMaxPlayers(const RelayListing& room)
{
    return ReadCount(room, MAX_PLAYERS, room.maxPlayers);
}

std::vector<int> Info::GetBlockedUsers(const RelayListing& room)
{
    std::vector<int> users;
    const std::string text = ReadText(room, BLOCKED_USERS);
    // No text means nobody is blocked; without this return an empty piece could end up as a user.
    if (text.empty()) return users;
    // A piece that is no number stays in the list as -1: "12,x,7" gives 12, -1 and 7.
    for (std::string_view part : StringUtil::SplitAt(text, ",")) users.push_back(IntUtil::ParseInt(part, -1));
    return users;
}

std::string Info::GetShareKey(const RelayListing& room)
{
    return StringUtil::ToUpper(ReadText(room, SHARE_KEY));
}

uint64_t Info::GetSteamLobbyID(const RelayListing& room)
{
    const std::string text = ReadText(room, STEAM_LOBBY_ID);
    uint64_t id = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), id);
    // The whole text has to be a number that fits. "12a" stops before the letter and gives 0, and
    // so do an empty text and a number beyond 64 bits.
    return error == std::errc() && end == text.data() + text.size() ? id : 0;
}

bool Info::GetIsFriends(const RelayListing& room, eHostType expectedType)
{
    // A room that doesn't tell its type is no friends' room, even though GetHostType would call it
    // one of others.
    if (!room.properties.Find(HOST_TYPE)) return false;
    if (ReadText(room, HOST_TYPE) == EnumUtil::ToString(eHostType::friends)) return true;
    // A room of another type can still count, but only for a list of friends: it does if it comes
    // from the same address or its host is a friend.
    return expectedType == eHostType::friends && (GetIsLocal(room) || IsHostAFriend(room));
}

bool Info::GetIsLocal(const RelayListing& room)
{
    const std::string ip = GetIp(room);
    // Two unknown addresses would be equal, so an empty one is ruled out first.
    return !ip.empty() && ip == Settings::ip();
}

bool Info::GetIsWorldDominationCustom(const RelayListing& room)
{
    // A room that tells nothing has this mode by default, but fog, blockers and portals all
    // default to off, so it doesn't count as custom.
    return GetGameMode(room) == eGameMode::WorldDomination &&
           (GetIsFogOfWar(room) || GetIsBlockers(room) || GetPortals(room) != ePortals::Off);
}
