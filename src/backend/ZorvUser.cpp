#include "backend/ZorvUser.h"
#include "core/CachedPrefs.h"

static constexpr std::string_view CustomizationKey = "ZorvUser_Customization";

void ZorvUser::Reset()
{
    ZorvModule::Reset();
    _customization = {};
    _vip = {};
}

void ZorvUser::LoadPrefs()
{
    _customization = ZorvUserCustomization::Read(CachedPrefs::Get(CustomizationKey, ""));
}

void ZorvUser::SavePrefs()
{
    CachedPrefs::Set(CustomizationKey, _customization.Write());
}
