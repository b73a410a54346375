#include "app/random/NumbersCheck.h"
#include "app/random/Findings.h"
#include "app/script/Hand.h"
#include "app/script/ScriptPath.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "backend/inventory/ZorvInventory.h"
#include "backend/social/ZorvFriends.h"
#include "backend/social/ZorvInvites.h"
#include "core/settings/Settings.h"
#include "engine/base/Culture.h"
#include "engine/canvas/Label.h"
#include "engine/scene/Object.h"
#include "store/ZorvStore.h"
#include <fmt/format.h>

namespace {
std::string Gems()
{
    return Culture::Number(Zorv::User().Info().Gems());
}

std::string FriendsOnline()
{
    return std::to_string(Zorv::Friends().FriendOnlineCount());
}

std::string Invitations()
{
    return std::to_string(Zorv::Invites().GameInvites().size());
}

std::string Requests()
{
    return std::to_string(Zorv::Friends().FriendRequests().size() + Zorv::Invites().GameInvites().size());
}

std::string UnreadNews()
{
    return std::to_string(Settings::newsUnreadCount());
}

constexpr struct {
    const char* path;
    std::string (*known)();
} places[] = {
    {"Gems/all/place/gems/row/count", Gems},
    {"FriendsButton/all/button/status/count", FriendsOnline},
    {"Friends/all/panel/friendsTab/status/count", FriendsOnline},
    {"FriendsButton/all/button/invites", Requests},
    {"Friends/all/panel/invitesTab/invites", Requests},
    {"Home/all/modes/friends/mark", Invitations},
    {"Home/all/modes/places/news/marks/new", UnreadNews},
};
} // namespace

// Gems that fly in are still counted, and an answer of the server may be on its way.
void NumbersCheck::Look()
{
    constexpr double pause = 0.5, longest = 10;
    std::string differing = Differing();
    for (double waited = 0; !differing.empty() && waited < longest; waited += pause) {
        _hand.Wait(pause);
        differing = Differing();
    }
    if (!differing.empty()) _findings.Tell("a number that differs", differing);
}

std::string NumbersCheck::Differing()
{
    for (const auto& [path, known] : places) {
        if (!ScriptPath::IsThere(path)) continue;
        const std::string seen = ScriptPath::Find(path).Get<Label>()->VisibleText();
        if (seen != known()) return fmt::format("{} reads {} instead of {}", path, seen, known());
    }
    if (!Zorv::IsLoggedIn()) return {}; // the next player gets a store of their own
    using enum StoreCategoryType;
    for (const StoreCategoryType category : {Customization, MapPack})
        for (const ZorvStore::Item& item : Zorv::Store().GetSection(category)->Items())
            if (item->Content() && item->IsPurchased() != Zorv::Inventory().HasItem(item->Content()->Reference()))
                return fmt::format("the store has {} as {}", item->Title(), item->IsPurchased() ? "owned" : "for sale");
    return {};
}
