/*
 * Compares numbers on the screen with the values they stand for, the store with the inventory, and
 * the wins counted here with those of the server. Look polls Differing until all agree or ten
 * seconds are over, and then lets CompareWins ask the server. Both wait through the hand, which
 * keeps the game running meanwhile, so the state can change between two reads.
 */
#include "app/random/NumbersCheck.h"
#include "app/random/Findings.h"
#include "app/script/Hand.h"
#include "app/script/ScriptPath.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "backend/calls/Server.h"
#include "backend/inventory/ZorvInventory.h"
#include "backend/matches/ZorvStats.h"
#include "backend/social/ZorvFriends.h"
#include "backend/social/ZorvInvites.h"
#include "core/ZorvErrorCode.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "data/GameData.h"
#include "engine/base/Culture.h"
#include "engine/canvas/Label.h"
#include "engine/scene/Object.h"
#include "screens/profile/ProfilePanel.h"
#include "store/ZorvStore.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <fmt/format.h>
#include <memory>
#include <optional>

namespace {
// These functions return text because Differing compares whole strings. Each must format its
// number as the label does, or equal values would be told as different.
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

// The member function is a template argument, so each category becomes a plain function that fits
// the table. A category that is not there counts as 0 wins.
template <auto Kind> std::string Won()
{
    const ZorvGameStatsData::Category& games = (Zorv::Stats().Game().*Kind)();
    return Culture::Number(games ? games->GamesWon() : 0);
}

// Several paths may share one source, which checks that the same number agrees in different
// places. A path that is not on the screen is skipped.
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
    {"Profile/all/scroller/content/rates/online/rate/won", Won<&ZorvGameStatsData::Online>},
    {"Profile/all/scroller/content/rates/friends/rate/won", Won<&ZorvGameStatsData::PlayFriends>},
    {"Profile/all/scroller/content/rates/passAndPlay/rate/won", Won<&ZorvGameStatsData::PassAndPlay>},
    {"Profile/all/scroller/content/rates/singlePlayer/rate/won", Won<&ZorvGameStatsData::Singleplayer>},
    {"Profile/all/scroller/content/rates/scenario/rate/won", Won<&ZorvGameStatsData::Scenario>},
};
} // namespace

// Gems that fly in are still counted, and an answer of the server may be on its way.
void NumbersCheck::Look()
{
    constexpr double pause = 0.5, longest = 10;
    std::string differing = Differing();
    // Up to twenty more looks; the first one that finds everything equal ends the wait, and only
    // the latest difference is told.
    for (double waited = 0; !differing.empty() && waited < longest; waited += pause) {
        _hand.Wait(pause);
        differing = Differing();
    }
    if (!differing.empty()) _findings.Tell("a number that differs", differing);
    CompareWins();
}

// The end of a match counts what this device has seen, the profile shows what the server has. Matches with others are
// told by their host, in its own time.
void NumbersCheck::CompareWins()
{
    constexpr double pause = 0.5, longest = 10;
    const auto& calls = GameData::serverApi();
    const int counted = Zorv::Stats().Game().GamesWon();
    // _won starts at 0, so the server is not asked before there is a win, and after an answer not
    // again until the count moves.
    if (counted == _won || !Zorv::IsLoggedIn() || Config::SetupIsOnline()) return;
    // While the end of a match is still unsent the server can't know of it, and a difference would
    // mean nothing.
    if (UIManager::overlay()->Spinner()->IsOpen() || Server::IsUnsent(*calls.GameEnd())) return;
    // Shared because the answer may come after the wait below has given up: the callback then
    // still writes into memory that it keeps alive.
    const auto answer = std::make_shared<std::optional<int>>();
    Zorv::Stats().UpdateUserStats([answer](const DServerApi&, int error) { *answer = error; });
    for (double waited = 0; !*answer && waited < longest; waited += pause) _hand.Wait(pause);
    // An answer that never came is an empty optional, which also differs from SUCCESS. _won stays
    // as it was, so a later Look tries again.
    if (*answer != SUCCESS) return; // it was asked a moment ago, or the line is broken
    // Read anew after the answer: with 5 before and 4 now the finding says "5 here, 4 there".
    _won = Zorv::Stats().Game().GamesWon();
    if (_won != counted) _findings.Tell("wins that differ", fmt::format("{} here, {} there", counted, _won));
}

// Returns at the first difference, so a later one shows up only once the earlier ones agree.
std::string NumbersCheck::Differing()
{
    for (const auto& [path, known] : places) {
        if (!ScriptPath::IsThere(path)) continue;
        const Object& place = ScriptPath::Find(path);
        const auto* panel = place.GetAbove<ProfilePanel>();
        if (panel && !panel->HasBeenSeen()) continue; // it counts up from 0 then
        const std::string seen = place.Get<Label>()->VisibleText();
        if (seen != known()) return fmt::format("{} reads {} instead of {}", path, seen, known());
    }
    if (!Zorv::IsLoggedIn()) return {}; // the next player gets a store of their own
    using enum StoreCategoryType;
    // An item without content has no reference to look up in the inventory and is passed over.
    for (const StoreCategoryType category : {Customization, MapPack})
        for (const ZorvStore::Item& item : Zorv::Store().GetSection(category)->Items())
            if (item->Content() && item->IsPurchased() != Zorv::Inventory().HasItem(item->Content()->Reference()))
                return fmt::format("the store has {} as {}", item->Title(), item->IsPurchased() ? "owned" : "for sale");
    return {};
}
