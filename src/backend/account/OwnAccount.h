#pragma once
#include "match/host/MatchAccount.h"

// Tells the rules who plays on this device.
class OwnAccount final : public MatchAccount {
public:
    int64_t UserID() const override;
    std::string DisplayName() const override;
    eLanguage Language() const override;
    ::ColorblindMode ColorblindMode() const override;
    float ColorblindIntensity() const override;
    bool IsOffensiveName(std::string_view name) const override;
    void FillProfile(PhotonUser& seat) const override;
    std::vector<std::string> AvailableColorIDs() const override;
    std::string ColorID() const override;
    int LifetimeDiceRolls(int face) const override;
    void AddBlockedUser(int32_t userID) override;
    void SetWonLastGame(bool isWon) override;
};
