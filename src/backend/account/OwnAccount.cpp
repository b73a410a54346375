#include "backend/account/OwnAccount.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "backend/inventory/ZorvCustomization.h"
#include "backend/matches/ZorvGame.h"
#include "backend/matches/ZorvStats.h"
#include "core/settings/CurrentLanguage.h"
#include "data/DPlayerColor.h"
#include "match/players/PhotonUser.h"

int64_t OwnAccount::UserID() const
{
    return Zorv::UserID();
}

std::string OwnAccount::DisplayName() const
{
    return Zorv::DisplayName();
}

eLanguage OwnAccount::Language() const
{
    return currentLanguage;
}

ColorblindMode OwnAccount::ColorblindMode() const
{
    return Zorv::ColorblindMode();
}

float OwnAccount::ColorblindIntensity() const
{
    return Zorv::ColorblindIntensity();
}

bool OwnAccount::IsOffensiveName(std::string_view name) const
{
    return Zorv::IsOffensiveName(name);
}

void OwnAccount::FillProfile(PhotonUser& seat) const
{
    const AvatarData& looks = Zorv::User().Customization().Looks();
    seat.userId = Zorv::UserID();
    seat.deviceId = Settings::deviceID();
    seat.SetName(Zorv::DisplayName());
    seat.rank = Zorv::Rank();
    seat.isAdult = Zorv::IsAdult();
    seat.avatarID = looks.AvatarID();
    seat.preferredColorID = looks.ColorID();
    seat.availableColorIDs = AvailableColorIDs();
    seat.frameID = looks.FrameID();
    seat.diceID = looks.DiceID();
    seat.troopID = looks.TroopID();
    seat.hasGoldName = true;
    seat.country = Zorv::Country();
    const ZorvUserVip& badge = Zorv::User().VIP();
    const bool isShown = badge.IsPublic() && Settings::showVerified();
    seat.vipFlag = isShown ? EnumUtil::ToString(badge.Flag()) : "";
    seat.vipPlatform = isShown ? EnumUtil::ToString(badge.Platform()) : "";
    seat.vipID = isShown ? badge.ID() : "";
}

std::vector<std::string> OwnAccount::AvailableColorIDs() const
{
    std::vector<std::string> ids;
    for (const DPlayerColor* color : Zorv::Customization().AvailableColors()) ids.emplace_back(color->id);
    return ids;
}

std::string OwnAccount::ColorID() const
{
    return Zorv::User().Customization().Looks().ColorID();
}

int OwnAccount::LifetimeDiceRolls(int face) const
{
    return Zorv::Stats().Game().Total().GetDiceRollCount(face);
}

void OwnAccount::AddBlockedUser(int32_t userID)
{
    Zorv::Game().AddBlockedUser(userID);
}

void OwnAccount::SetWonLastGame(bool isWon)
{
    Zorv::SetWonLastGame(isWon);
}
