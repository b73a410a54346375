/*
 * Fills the five parts of the player's record from one backend reply and mirrors them in
 * StoredRecords, each under its own key. Parse and Reset both end in SavePrefs, so the stored copy
 * follows the one in memory, and LoadPrefs reads the same keys back.
 */
#include "backend/account/ZorvUser.h"
#include "backend/StoredRecords.h"
#include "backend/calls/Server.h"
#include "data/GameData.h"

namespace {
constexpr std::string_view InfoKey = "ZorvUser_Info", AccountKey = "ZorvUser_Account", VIPKey = "ZorvUser_VIP",
                           BanKey = "ZorvUser_Ban", CustomizationKey = "ZorvUser_Customization";
}

void ZorvUser::Parse(const Json& reply)
{
    _info.Parse(reply);
    _account.Parse(reply);
    _vip.Parse(reply["vip"]);
    _ban.Parse(reply);
    // While such a call is still queued or cached, the reply can't know of that choice, and
    // parsing it would put the former looks back.
    if (!Server::IsUnsent(*GameData::serverApi().ProfileSetCustomisation())) _customization.Parse(reply["custom"]);
    SavePrefs();
}

void ZorvUser::Reset()
{
    ZorvModule::Reset();
    _info = {};
    _account = {};
    _vip = {};
    _ban = {};
    _customization = {};
    SavePrefs(); // the next run may begin without an account
}

void ZorvUser::LoadPrefs()
{
    _info = StoredRecords::LoadRecord<ZorvUserInfo>(InfoKey);
    _account = StoredRecords::LoadRecord<ZorvUserAccount>(AccountKey);
    _vip = StoredRecords::LoadRecord<ZorvUserVip>(VIPKey);
    _ban = StoredRecords::LoadRecord<ZorvUserBan>(BanKey);
    _customization = StoredRecords::LoadRecord<ZorvUserCustomization>(CustomizationKey);
}

void ZorvUser::SavePrefs()
{
    StoredRecords::SaveRecord(InfoKey, _info);
    StoredRecords::SaveRecord(AccountKey, _account);
    StoredRecords::SaveRecord(VIPKey, _vip);
    StoredRecords::SaveRecord(BanKey, _ban);
    StoredRecords::SaveRecord(CustomizationKey, _customization);
}
