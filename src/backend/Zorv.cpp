/*
 * Holds the single set of service modules, hands out references to them and runs their common
 * steps. Four modules come from outside through HandIn; InitializeModules then puts those that are
 * present into one list with the built-in ones, and the later update, reset and logout steps go
 * through that list in its order. Besides, it sets the stored and the current language together
 * and keeps the list of offensive names free of duplicates.
 */
#include "backend/Zorv.h"
#include "backend/ZorvAlerts.h"
#include "backend/ZorvNotification.h"
#include "backend/ZorvSupport.h"
#include "backend/account/ZorvUser.h"
#include "backend/inventory/ZorvCustomization.h"
#include "backend/inventory/ZorvInventory.h"
#include "backend/inventory/ZorvMaps.h"
#include "backend/matches/ZorvGame.h"
#include "backend/matches/ZorvMilestones.h"
#include "backend/matches/ZorvStats.h"
#include "backend/social/ZorvChat.h"
#include "backend/social/ZorvDirectMessage.h"
#include "backend/social/ZorvFriends.h"
#include "backend/social/ZorvInvites.h"
#include "backend/social/ZorvLeaderboard.h"
#include "core/settings/CurrentLanguage.h"
#include "core/values/StringUtil.h"
#include "data/DPlayerRating.h"
#include "data/DTranslation.h"
#include <algorithm>

namespace {
struct Modules {
    ZorvUser user;
    ZorvStats stats;
    ZorvCustomization customization;
    ZorvGame game;
    ZorvSupport support;
    ZorvFriends friends;
    ZorvNotification notification;
    ZorvInvites invites;
    ZorvLeaderboard leaderboard;
    ZorvInventory inventory;
    ZorvChat chat;
    ZorvMaps maps;
    ZorvMilestones milestones;
    ZorvAlerts alerts;
    ZorvDirectMessage directMessage;
    ZorvModule *social = nullptr, *store = nullptr, *analytics = nullptr, *ads = nullptr; // handed in
    // Points into this same object, so Modules must not be copied or moved once the list is
    // filled.
    std::vector<ZorvModule*> all;
};

bool isInitialized = false;

Modules& Get()
{
    // Built at the first call and never deleted, so references from the accessors stay valid until
    // the process ends, even while other static objects are destroyed.
    static Modules& modules = *new Modules;
    return modules;
}
} // namespace

void Zorv::HandIn(Place place, ZorvModule& module)
{
    Modules& modules = Get();
    // In the order of Place, whose value is the index: Place::Analytics is 2 and picks
    // modules.analytics. A new place needs its entry at the same position.
    ZorvModule** const places[] = {&modules.social, &modules.store, &modules.analytics, &modules.ads};
    *places[int(place)] = &module;
}

void Zorv::InitializeModules()
{
    if (isInitialized) return;
    // Set before the modules run, so a nested call from one of their Initialize methods returns at
    // once.
    isInitialized = true;
    Modules& m = Get();
    // The order in which they are set up, stepped and put back.
    m.all = {&m.user,         &m.stats,   &m.customization, &m.game,      m.social, &m.support, &m.friends,
             &m.notification, &m.invites, &m.leaderboard,   &m.inventory, &m.chat,  m.store,    &m.maps,
             &m.milestones,   &m.alerts,  &m.directMessage, m.analytics,  m.ads};
    // Drops the places that nobody filled, as the loops over the list dereference each pointer
    // unchecked.
    std::erase(m.all, nullptr);
    ZorvModule::Each(Get().all, &ZorvModule::Initialize);
}

void Zorv::ResetModules()
{
    ZorvModule::Each(Get().all, &ZorvModule::Reset);
}

void Zorv::TellModulesOfLogout()
{
    ZorvModule::Each(Get().all, &ZorvModule::OnLogout);
}

void Zorv::TellModules(const Json& reply)
{
    for (ZorvModule* module : Get().all) module->OnUserData(reply);
}

void Zorv::UpdateModules()
{
    // Asked before Get(), which could otherwise build the modules in a mere frame step.
    if (isInitialized) ZorvModule::Each(Get().all, &ZorvModule::Update);
}

bool Zorv::ModulesInitialized()
{
    return isInitialized;
}

ZorvUser& Zorv::User()
{
    return Get().user;
}

ZorvStats& Zorv::Stats()
{
    return Get().stats;
}

ZorvCustomization& Zorv::Customization()
{
    return Get().customization;
}

ZorvGame& Zorv::Game()
{
    return Get().game;
}

ZorvSupport& Zorv::Support()
{
    return Get().support;
}

ZorvFriends& Zorv::Friends()
{
    return Get().friends;
}

ZorvNotification& Zorv::Notification()
{
    return Get().notification;
}

ZorvInvites& Zorv::Invites()
{
    return Get().invites;
}

ZorvLeaderboard& Zorv::Leaderboard()
{
    return Get().leaderboard;
}

ZorvInventory& Zorv::Inventory()
{
    return Get().inventory;
}

ZorvChat& Zorv::Chat()
{
    return Get().chat;
}

ZorvMaps& Zorv::Maps()
{
    return Get().maps;
}

ZorvMilestones& Zorv::Milestones()
{
    return Get().milestones;
}

ZorvAlerts& Zorv::Alerts()
{
    return Get().alerts;
}

ZorvDirectMessage& Zorv::DirectMessage()
{
    return Get().directMessage;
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
    // Also stops other spellings: with "Bob" in the list, "BOB" isn't added.
    if (IsOffensiveName(name)) return;
    // This is a copy, so the longer list has to be stored again below.
    std::vector<std::string> names = OffensiveNames();
    names.push_back(name);
    SetOffensiveNames(names);
}

bool Zorv::IsOffensiveName(std::string_view name)
{
    return std::ranges::any_of(OffensiveNames(),
                               [&](const std::string& known) { return StringUtil::IsEqualIgnoreCase(known, name); });
}
