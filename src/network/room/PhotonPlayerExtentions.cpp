/*
 * Carries a player's profile between devices as properties of a room member. SetPhotonData fills a
 * PlayerSelectInfo from this device and sends it through the relay client; GetPhotonData turns
 * another member's properties into the fields of a seat. Both sides use the same key constants, so
 * a field has to be added to both. What a member doesn't tell is replaced by a fallback, so a seat
 * can be filled from an incomplete profile.
 */
#include "network/room/PhotonPlayerExtentions.h"
#include "core/settings/Config.h"
#include "data/DPlayerColor.h"
#include "match/players/PlayerSelectInfo.h"
#include "network/room/NetworkManager.h"

// A property that is missing or doesn't read as text gives an empty string.
static std::string ReadText(const RelayMember& member, std::string_view key)
{
    return member.properties[key].To<std::string>().value_or("");
}

void PhotonPlayerExtentions::SetPhotonData()
{
    RelayClient* client = NetworkManager::Client();
    if (!client) return;
    PlayerSelectInfo own;
    own.SetLocalPhotonData();
    // An empty badge goes out as the word "None", and that word is what GetPhotonData puts into
    // the seat.
    auto badge = [](const std::string& name) { return name.empty() ? std::string("None") : name; };
    Json changes;
    changes[USER_ID] = own.userId;
    changes[DEVICE_ID] = own.deviceId;
    changes[NAME] = own.ServerName();
    changes[RANK] = own.rank;
    changes[IS_ADULT] = own.isAdult;
    changes[AVATAR_ID] = own.avatarID;
    changes[PREFERRED_COLOR_ID] = own.preferredColorID;
    changes[AVAILABLE_COLOR_IDS] = own.AvailableColorsText();
    changes[FRAME_ID] = own.frameID;
    changes[DICE_ID] = own.diceID;
    changes[TROOP_ID] = own.troopID;
    changes[HAS_GOLD_NAME] = own.hasGoldName;
    changes[COUNTRY] = own.country;
    changes[VIP_FLAG] = badge(own.vipFlag);
    changes[VIP_PLATFORM] = badge(own.vipPlatform);
    changes[VIP_ID] = own.vipID;
    // All fields go in a single call, so others get the profile as a whole.
    client->SetMyProperties(changes);
}

void PhotonPlayerExtentions::GetPhotonData(const RelayMember& member, PhotonUser& seat)
{
    // The type of the fallback decides the type that is read, which is why the calls spell out
    // int64_t(0) and 0.0f.
    auto read = [&]<class T>(std::string_view key, T missing) {
        return member.properties[key].To<T>().value_or(missing);
    };
    seat.userId = read(USER_ID, int64_t(0));
    seat.deviceId = ReadText(member, DEVICE_ID);
    seat.SetName(ReadText(member, NAME));
    seat.rank = read(RANK, 0.0f);
    seat.isAdult = read(IS_ADULT, true);
    seat.avatarID = ReadText(member, AVATAR_ID);
    seat.preferredColorID = ReadText(member, PREFERRED_COLOR_ID);
    seat.SetAvailableColors(ReadText(member, AVAILABLE_COLOR_IDS));
    // A member that names no colours gets the original colour of every place, so the seat has
    // something to choose from.
    if (seat.availableColorIDs.empty())
        for (int place = 0; place < Config::maxPlayers; ++place)
            seat.availableColorIDs.emplace_back(DPlayerColor::GetOriginalColor(place)->id);
    seat.frameID = ReadText(member, FRAME_ID);
    seat.diceID = ReadText(member, DICE_ID);
    seat.troopID = ReadText(member, TROOP_ID);
    seat.hasGoldName = read(HAS_GOLD_NAME, false);
    seat.country = ReadText(member, COUNTRY);
    seat.vipFlag = ReadText(member, VIP_FLAG);
    seat.vipPlatform = ReadText(member, VIP_PLATFORM);
    seat.vipID = ReadText(member, VIP_ID);
}

std::string PhotonPlayerExtentions::GetDeviceId(const RelayMember& member)
{
    return ReadText(member, DEVICE_ID);
}

std::string PhotonPlayerExtentions::GetName(const RelayMember& member)
{
    return ReadText(member, NAME);
}

std::string PhotonPlayerExtentions::GetPreferredColorID(const RelayMember& member)
{
    return ReadText(member, PREFERRED_COLOR_ID);
}
