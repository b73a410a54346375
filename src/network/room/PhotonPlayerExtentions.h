#pragma once
#include "network/RelayClient.h"
#include <string>

class PhotonUser;

// The profile of a player as properties of their device in the room.
class PhotonPlayerExtentions {
public:
    static constexpr std::string_view USER_ID = "userId", DEVICE_ID = "deviceId", NAME = "name", RANK = "rank",
                                      IS_ADULT = "isAdult", AVATAR_ID = "avatarId",
                                      PREFERRED_COLOR_ID = "preferredColorId",
                                      AVAILABLE_COLOR_IDS = "availableColorIds", FRAME_ID = "frameId",
                                      DICE_ID = "diceId", TROOP_ID = "troopId", HAS_GOLD_NAME = "hasGoldName",
                                      COUNTRY = "country", VIP_FLAG = "vipFlag", VIP_PLATFORM = "vipPlatform",
                                      VIP_ID = "vipID";

    static void SetPhotonData(); // shows the player of this device to others
    static void GetPhotonData(const RelayMember& member,
                              PhotonUser& seat); // the seat is that player's; its colour stays

    static std::string GetDeviceId(const RelayMember& member);
    static std::string GetName(const RelayMember& member);
    static std::string GetPreferredColorID(const RelayMember& member);
};
