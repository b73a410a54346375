#include "backend/Zorv.h"
#include "backend/ZorvCustomization.h"
#include "backend/ZorvStats.h"
#include "backend/ZorvUser.h"
#include "core/CurrentLanguage.h"
#include "core/StringUtil.h"
#include "data/DPlayerRating.h"
#include "data/DTranslation.h"
#include "engine/base/Log.h"
#include <algorithm>
#include <memory>

namespace {
struct Modules {
    std::unique_ptr<ZorvUser> user = std::make_unique<ZorvUser>();
    std::unique_ptr<ZorvStats> stats = std::make_unique<ZorvStats>();
    std::unique_ptr<ZorvCustomization> customization = std::make_unique<ZorvCustomization>();
    // The order in which they are set up, stepped and put back.
    std::vector<ZorvModule*> all = {user.get(), stats.get(), customization.get()};
};

bool isInitialized = false;

Modules& Get()
{
    static Modules& modules = *new Modules;
    return modules;
}
} // namespace

void Zorv::InitializeModules()
{
    if (isInitialized) return;
    isInitialized = true;
    for (ZorvModule* module : Get().all) {
        try {
            module->Initialize();
        } catch (const std::exception& failure) {
            Log::Error(failure.what());
        }
    }
}

void Zorv::UpdateModules()
{
    if (!isInitialized) return;
    for (ZorvModule* module : Get().all) module->Update();
}

bool Zorv::ModulesInitialized()
{
    return isInitialized;
}

ZorvUser& Zorv::User()
{
    return *Get().user;
}

ZorvStats& Zorv::Stats()
{
    return *Get().stats;
}

ZorvCustomization& Zorv::Customization()
{
    return *Get().customization;
}

std::string Zorv::GetRating()
{
    return std::string(DPlayerRating::GetRatingFromRank(Rank())->GetDisplayNameCopy());
}

void Zorv::SetLanguage(eLanguage language)
{
    Settings::SetLanguage(language);
    currentLanguage = language;
}

void Zorv::InitializeLanguage()
{
    if (!Settings::HasLanguageSet()) SetLanguage(DTranslation::GetSystemLanguage());
}

void Zorv::AddOffensiveName(const std::string& name)
{
    if (IsOffensiveName(name)) return;
    std::vector<std::string> names = OffensiveNames();
    names.push_back(name);
    SetOffensiveNames(names);
}

bool Zorv::IsOffensiveName(std::string_view name)
{
    return std::ranges::any_of(OffensiveNames(),
                               [&](const std::string& known) { return StringUtil::IsEqualIgnoreCase(known, name); });
}
