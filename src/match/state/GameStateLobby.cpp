/*
 * Tells the seats of the lobby as a text and reads such a text back. The host writes the seats
 * with their profiles and colours, another device just the colours. SetLobby rebuilds the slots
 * when types and avatars are there and then lays the colours over them, while SetLobbyColor picks
 * one sender's colour out of a text. Values belong to seats by their place in the list, and
 * without slots nothing is written or applied.
 */
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchLobby.h"
#include "match/host/MatchRelay.h"
#include "match/players/PlayerSelectInfo.h"
#include "match/state/GameState.h"

using enum eGameStateVariable;

namespace {
// The value of a seat, or a default where the text has none for it.
template <class T> T Read(const std::optional<std::vector<T>>& values, std::size_t seat, T otherwise = {})
{
    // The default stands in for a missing list and for one that is too short. A value that is
    // there but empty doesn't count as missing: an empty name stays empty and doesn't become "-".
    return values && seat < values->size() ? (*values)[seat] : otherwise;
}

// Needs the list of types, which decides how many slots there are; SetLobby makes sure of it. The
// slots are built aside, so a number that throws leaves the old ones in place. Colours are left to
// the caller.
std::vector<std::unique_ptr<PlayerSelectInfo>> ReadSlots(const GameStateData& data)
{
    auto types = data.GetArray<int>(lobby_players_type);
    auto skills = data.GetArray<int>(lobby_players_botSkill);
    auto botTypes = data.GetArray<int>(lobby_players_botType);
    auto userIDs = data.GetArray<int64_t>(lobby_players_userID);
    auto ranks = data.GetArray<float>(lobby_players_rank);
    auto areAdults = data.GetArray<bool>(lobby_players_isAdult);
    auto goldNames = data.GetArray<bool>(lobby_players_hasGoldName);
    auto names = data.GetArray<std::string>(lobby_players_name);
    auto availableColors = data.GetArray<std::string>(lobby_players_availableColorIDs);
    // Plain texts that are read alike, with an empty one for what is missing. Pointers to members
    // of PhotonUser work on a slot because PlayerSelectInfo derives from it.
    static const std::pair<eGameStateVariable, std::string PhotonUser::*> texts[] = {
        {lobby_players_deviceId, &PhotonUser::deviceId},
        {lobby_players_country, &PhotonUser::country},
        {lobby_players_vip_flag, &PhotonUser::vipFlag},
        {lobby_players_vip_platform, &PhotonUser::vipPlatform},
        {lobby_players_vip_id, &PhotonUser::vipID},
        {lobby_players_avatarID, &PhotonUser::avatarID},
        {lobby_players_frameID, &PhotonUser::frameID},
        {lobby_players_diceID, &PhotonUser::diceID},
        {lobby_players_troopID, &PhotonUser::troopID},
        {lobby_players_preferredColorID, &PhotonUser::preferredColorID},
    };

    std::vector<std::unique_ptr<PlayerSelectInfo>> slots;
    for (std::size_t i = 0; i < types->size(); ++i) {
        PlayerSelectInfo& slot = *slots.emplace_back(std::make_unique<PlayerSelectInfo>());
        slot.type = PlayerSelectInfo::eType((*types)[i]);
        // Without a skill in the text the slot takes the difficulty set on this device.
        slot.botSkill = AI::Difficulty(Read(skills, i, int(GameManager::botDifficulty)));
        slot.botType = AI::Type(Read(botTypes, i));
        slot.userId = Read(userIDs, i);
        slot.rank = Read(ranks, i);
        slot.isAdult = Read(areAdults, i, true);
        slot.hasGoldName = Read(goldNames, i);
        slot.SetName(Read(names, i, std::string("-")));
        slot.SetAvailableColors(Read(availableColors, i));
        for (const auto& [key, field] : texts) slot.*field = Read(data.GetArray<std::string>(key), i);
    }
    return slots;
}

// Both setters change colours through here, so that the display name is renewed along with the
// colour.
void SetColor(PlayerSelectInfo& slot, const std::string& colorID)
{
    slot.colorID = colorID;
    slot.UpdateDisplayName();
}
} // namespace

std::string GameState::lobby()
{
    const auto* slots = MatchHost::Lobby().Slots();
    if (!slots) return {};
    std::vector<const PlayerSelectInfo*> seats;
    for (const auto& slot : *slots) seats.push_back(slot.get());

    // Pack writes an empty value for an absent element, so the places in the list still match the
    // slots.
    std::string colors = Pack(lobby_players_colorID, seats, &PlayerSelectInfo::colorID);
    // A text of colours alone makes SetLobby keep its slots, since it looks for types and avatars
    // before it rebuilds them.
    if (!MatchHost::Relay().IsHost()) return colors;
    return Package({
        Pack(lobby_players_type, seats, &PlayerSelectInfo::type),
        Pack(lobby_players_botSkill, seats, &PlayerSelectInfo::botSkill),
        Pack(lobby_players_botType, seats, &PlayerSelectInfo::botType),
        Pack(lobby_players_name, seats, &PlayerSelectInfo::Name),
        Pack(lobby_players_deviceId, seats, &PlayerSelectInfo::deviceId),
        Pack(lobby_players_rank, seats, &PlayerSelectInfo::rank),
        Pack(lobby_players_isAdult, seats, &PlayerSelectInfo::isAdult),
        Pack(lobby_players_hasGoldName, seats, &PlayerSelectInfo::HasGoldNameText),
        Pack(lobby_players_country, seats, &PlayerSelectInfo::country),
        Pack(lobby_players_vip_flag, seats, &PlayerSelectInfo::vipFlag),
        Pack(lobby_players_vip_platform, seats, &PlayerSelectInfo::vipPlatform),
        Pack(lobby_players_vip_id, seats, &PlayerSelectInfo::vipID),
        Pack(lobby_players_userID, seats, &PlayerSelectInfo::userId),
        Pack(lobby_players_avatarID, seats, &PlayerSelectInfo::avatarID),
        Pack(lobby_players_frameID, seats, &PlayerSelectInfo::frameID),
        Pack(lobby_players_diceID, seats, &PlayerSelectInfo::diceID),
        Pack(lobby_players_troopID, seats, &PlayerSelectInfo::troopID),
        Pack(lobby_players_preferredColorID, seats, &PlayerSelectInfo::preferredColorID),
        Pack(lobby_players_availableColorIDs, seats, &PlayerSelectInfo::AvailableColorsText),
        colors,
    });
}

void GameState::SetLobby(std::string_view text)
{
    auto* slots = MatchHost::Lobby().Slots();
    if (!slots) return;
    GameStateData data = Unpack(text);
    if (data.Contains(lobby_players_type) && data.Contains(lobby_players_avatarID)) {
        // Has to come before ReadSlots, whose loop runs over the types: seven of them throw here
        // and the old slots stay.
        if (data.Get(lobby_players_type).size() > mostSeats) throw GameStateError("A lobby text has too many seats");
        *slots = ReadSlots(data);
    }
    auto colors = data.GetArray<std::string>(lobby_players_colorID);
    // Runs after the slots were replaced, because ReadSlots gives them no colour. Two colours for
    // three slots leave the third as it is.
    for (std::size_t i = 0; colors && i < slots->size() && i < colors->size(); ++i)
        SetColor(*(*slots)[i], (*colors)[i]);
}

void GameState::SetLobbyColor(std::string_view text, std::string_view deviceID, int64_t userID)
{
    auto* slots = MatchHost::Lobby().Slots();
    // A slot without a device has an empty deviceId, so an empty one from the sender would match
    // it.
    if (!slots || deviceID.empty()) return;
    auto colors = Unpack(text).GetArray<std::string>(lobby_players_colorID);
    for (std::size_t i = 0; colors && i < slots->size() && i < colors->size(); ++i) {
        PlayerSelectInfo& slot = *(*slots)[i];
        // The text can hold a colour for each seat, but the sender decides about their own place
        // alone. If they sit in the second slot, the second colour is taken and the others are
        // ignored.
        if (slot.deviceId == deviceID && slot.userId == userID) SetColor(slot, (*colors)[i]);
    }
}
