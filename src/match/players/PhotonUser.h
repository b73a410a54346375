#pragma once
#include "engine/base/Ref.h"
#include "match/players/GamePlayerColor.h"
#include <cstdint>
#include <string>
#include <vector>

class DDice;
class DTroopPiece;

// The profile of a player as the other devices see it; the base of a match's seat. network/ publishes and reads it.
class PhotonUser : public Referable {
public:
    int64_t userId = 0;
    std::string deviceId;
    bool hasGoldName = false;
    std::string preferredColorID;
    std::vector<std::string> availableColorIDs;
    std::string avatarID;
    std::string colorID; // of the seat in this match
    std::string frameID, diceID, troopID;
    float rank = 0;
    bool isAdult = false;
    std::string country;
    std::string vipFlag, vipPlatform, vipID; // the verified badge
    bool respondedInitialStart = false, respondedOkStart = false;

    virtual int IdxPlayer() const = 0;
    virtual int LobbyIndex() const = 0;

    void SetLocalPhotonData();      // from the player of this device; the seat's colour stays
    void SetLocalPhotonDataRobot(); // an AI player of this device wears one of its player's colours

    const std::string& Name() const { return _name; } // as match texts carry it
    void SetName(const std::string& name);
    void UpdateDisplayName(); // an offensive name is shown as the colour's, an army's in the player's language
    const std::string& DisplayName() const { return _displayName; }
    const std::string& ServerName() const { return _serverName; }
    const std::string& DeviceId() const { return deviceId; }
    bool HasDeviceID() const { return !deviceId.empty(); }

    GamePlayerColor& PlayerColor() const;
    glm::vec4 Color() const { return PlayerColor().Game(); }
    std::string ColorName() const;
    const DDice* Dice() const;
    const DTroopPiece* Troop() const;

    std::string_view HasGoldNameText() const { return hasGoldName ? "1" : "0"; }
    std::string AvailableColorsText() const; // joined by ","
    void SetAvailableColors(std::string_view text);
    std::string MultiplayerId() const { return deviceId + "_" + _name; }

private:
    std::string _name, _displayName, _serverName;
    mutable GamePlayerColor _playerColor;
};
