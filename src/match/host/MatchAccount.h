#pragma once
#include "core/settings/GameEnums.h"
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

class PhotonUser;

// Who plays on this device, and how they like things shown.
class MatchAccount {
public:
    virtual ~MatchAccount() = default;
    virtual int64_t UserID() const { return 0; }
    virtual std::string DisplayName() const { return {}; }
    virtual eLanguage Language() const { return eLanguage::en; }
    virtual ::ColorblindMode ColorblindMode() const { return ::ColorblindMode::None; }
    virtual float ColorblindIntensity() const { return 1; }
    virtual bool IsOffensiveName(std::string_view name) const { return false; }
    virtual void FillProfile(PhotonUser& seat) const {} // the seat is this player's; its colour stays
    virtual std::vector<std::string> AvailableColorIDs() const { return {}; }
    virtual std::string ColorID() const { return {}; } // the chosen one
    virtual int LifetimeDiceRolls(int face) const { return 0; }
    virtual void AddBlockedUser(int32_t userID) {}
    virtual void SetWonLastGame(bool isWon) {}
};
