/*
 * Tries the services against a running server: Ask starts a call and returns its error code, and
 * Run turns the loop until a condition holds. A test signs up first, since the server answers for
 * an account, and then compares what the services hold with what the server should have told them.
 * Some tests bring a second player or restart both sides, to see what comes from the server and
 * what from the stored prefs. The plain tests at the end need no server; they parse texts, or put
 * in their own data host or carrier.
 */
#include "ClientFixture.h"
#include "backend/ZorvNotification.h"
#include "backend/ZorvSupport.h"
#include "backend/account/ZorvUser.h"
#include "backend/inventory/ZorvInventory.h"
#include "backend/matches/ZorvMilestones.h"
#include "backend/matches/ZorvStats.h"
#include "backend/social/ZorvChat.h"
#include "backend/social/ZorvDirectMessage.h"
#include "backend/social/ZorvFriends.h"
#include "backend/social/ZorvInvites.h"
#include "backend/social/ZorvLeaderboard.h"
#include "data/DDice.h"
#include "data/DataHost.h"
#include "engine/base/JsonRecord.h"
#include "match/players/Player.h"
#include "network/RelayClient.h"
#include "network/WebSocketLine.h"
#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
// A server that greets new players with friends, requests and messages.
class ServicesTest : public ClientTest {
protected:
    ServicesTest() : ClientTest({"--sample"}) {}
    // Signs up and waits for all that the sample server gives a new player. The numbers here have
    // to match that sample, or the wait doesn't end as it should.
    void SignUpAndLook()
    {
        SignUp();
        Zorv::SetRegistrationComplete();
        Run([] {
            // The condition does work as well: the notices ask the server only when they are
            // updated, so each check drives them once.
            Zorv::Notification().Update();
            return Zorv::Friends().Friends().size() == 8 && Zorv::Friends().FriendRequests().size() == 3 &&
                   Zorv::Notification().Notifications().size() == 3;
        });
    }
};

// Hosts a room, as a friend's game does.
struct Host : RelayListener {
    Host() : client(*this, WebSocketLine::Open) {}
    // The name is empty until the relay has let the host in, and the test waits for that change.
    void JoinedRoom() override { room = client.Room()->name; }
    RelayClient client;
    std::string room;
};
} // namespace

TEST_F(ServicesTest, FriendsRequestsAndMessagesArrive)
{
    SignUpAndLook();
    ZorvFriends& friends = Zorv::Friends();
    // Kept as an id, because the list changes below.
    const int64_t former = friends.Friends().front().UserID();
    const auto asker = ZorvFriends::UserQueryInfo::ByUserID(friends.FriendRequests().front().UserID());
    // Adding somebody who has asked accepts the request, so the 3 requests and the 3 notices both
    // go down to 2.
    EXPECT_EQ(Ask([&](Zorv::Completion then) { friends.AddFriend(std::move(then), asker); }), SUCCESS);
    EXPECT_EQ(friends.FriendRequests().size(), 2u);
    EXPECT_EQ(Zorv::Notification().Notifications().size(), 2u) << "nobody is asked again about the answered one";
    // The new friend has to be in the list before the next step, or the count after the removal
    // wouldn't be 8 + 1 - 1 = 8.
    Run([&] { return friends.IsFriend(asker); });
    EXPECT_EQ(Ask([&](Zorv::Completion then) { friends.RemoveFriend(std::move(then), former); }), SUCCESS);
    EXPECT_EQ(friends.Friends().size(), 8u);

    // A copy, as marking it as read changes the list it comes from.
    const auto notice = Zorv::Notification().Notifications().front();
    EXPECT_EQ(notice.Type, ZorvNotification::NotificationType::FriendRequest);
    ASSERT_TRUE(notice.FromUser);
    Zorv::Notification().MarkNotificationAsRead(notice);

    // Both start in the same turn, and the refresh must still report its own success.
    EXPECT_EQ(Ask([](Zorv::Completion then) {
                  Zorv::RefreshUserInfo(std::move(then));
                  Zorv::Notification().UpdateMessages();
              }),
              SUCCESS)
        << "although the notices asked after it";
    ZorvDirectMessage& messages = Zorv::DirectMessage();
    ASSERT_TRUE(messages.HasUnreadMessages());
    // Only the ID is kept, and the message is looked up again each time, since updates may replace
    // the list.
    const int first = messages.GetNextMessage()->ID;
    messages.ReadMessage(first);
    Run([&] { return messages.GetMessage(first)->Read; });
    EXPECT_TRUE(messages.HasUnreadMessages());

    // All is there after a restart of both.
    server.End(SIGTERM);
    // The server has to be up again before the client signs in.
    server.Start();
    Restart();
    // Empties the messages, so the read mark below can only come from the server.
    messages.Reset();
    EXPECT_EQ(Ask(Zorv::InitUserAndServer), SUCCESS);
    EXPECT_TRUE(messages.GetMessage(first)->Read);
    Zorv::Notification().LoadPrefs();
    // Of 3 notices one was answered and one read, and the stored list must show the same after
    // loading.
    EXPECT_EQ(Zorv::Notification().Notifications().size(), 1u);
    // With an empty list, finding the friend again proves that the update brought it.
    friends.SetFriends({});
    Zorv::Notification().UpdateFriendsList();
    Run([&] { return friends.IsFriend(asker); });

    // What is still on its way doesn't reach the next player of this device.
    Zorv::Notification().UpdateFriendsList();
    // The friends asked for just before are still on their way when the player leaves; their
    // answer must not fill the list again.
    EXPECT_EQ(Ask(Zorv::Logout), SUCCESS);
    EXPECT_TRUE(friends.Friends().empty());
    // The default is 0, so a pref that is simply absent fails here too: Logout has to leave -1,
    // with no later time written over it.
    EXPECT_EQ(CachedPrefs::Get("friendsChangedTime", int64_t(0)), -1);
}

TEST_F(ClientTest, InvitationsGoBothWays)
{
    // The second player speaks to the same server through a bare connection, as the services hold
    // only one user.
    TestGame bob(server.port, "desktop");
    const Json bobsData = bob.CreateAccount();
    SignUp();
    Host host;
    host.client.Connect({bob.session, "a", "Live"});
    Run([&] { return host.client.IsInLobby(); });
    host.client.Create({.emptyTime = 300'000});
    // The order matters: the room gets its name first, then the match is registered under that
    // name as its key, and only then can anybody be invited to it.
    Run([&] { return !host.room.empty(); });
    bob.Ask("GameCreate", Json::Object{{"key", host.room}, {"type", 3}});
    const Json invited = bob.Ask("GameInvite", Json::Object{{"user", Zorv::UserID()}});
    EXPECT_FALSE(invited.Find("error")) << invited.Write();

    ZorvInvites& invites = Zorv::Invites();
    Zorv::Notification().UpdateGameInvites();
    Run([&] { return invites.GetGameInvite(host.room); });
    EXPECT_EQ(Json(invites.GetGameInvite(host.room)->FromUser.DisplayName()), bobsData["displayName"]);
    // Reads the invitations from the prefs again, so the one that arrived must have been stored.
    invites.LoadPrefs();
    EXPECT_TRUE(invites.GetGameInvite(host.room)) << "known after a restart";
    // The value waiting stands for no answer yet, so that any error code, SUCCESS included, ends
    // the wait below.
    int declined = waiting;
    invites.DeclineGameInvite([&](const DServerApi&, int error) { declined = error; },
                              invites.GetGameInvite(host.room)->Key);
    EXPECT_FALSE(invites.GetGameInvite(host.room)) << "before the backend answers";
    Run([&] { return declined != waiting; });
    EXPECT_EQ(declined, SUCCESS);
    // Asks the backend directly, because the local list has already dropped the invitation and
    // would prove nothing.
    const DServerApi& list = *GameData::serverApi().GameGetInvites();
    EXPECT_EQ(Ask([&](Zorv::Completion then) { list.Call(std::move(then), Json::List()); }), SUCCESS);
    EXPECT_TRUE(list.GetList("results").empty()) << "the backend knows which one";

    // Without an open match there is nothing to invite to.
    const auto query = ZorvFriends::UserQueryInfo::ByUserName(bobsData["displayName"].To<std::string>().value());
    // The error of this call has no status of its own and ends as UnknownError, while
    // ALREADY_INVITED has one, with a message that names the player.
    const int sent = Ask([&](Zorv::Completion then) { invites.SendGameInvite(std::move(then), query); });
    std::string message;
    EXPECT_EQ(ZorvInvites::GetGameInviteSendStatus("Bob", sent, message),
              ZorvInvites::GameInviteSendStatus::UnknownError);
    EXPECT_EQ(ZorvInvites::GetGameInviteSendStatus("Bob", ALREADY_INVITED, message),
              ZorvInvites::GameInviteSendStatus::UserAlreadyInvited);
    EXPECT_THAT(message, testing::HasSubstr("Bob"));
}

TEST_F(ServicesTest, TheLeaderboardGrowsPageByPage)
{
    SignUp();
    ZorvLeaderboard& board = Zorv::Leaderboard();
    auto load = [&](int page) {
        return Ask([&](Zorv::Completion then) { board.LoadLeaderboard(std::move(then), page); });
    };
    int second = waiting;
    EXPECT_EQ(Ask([&](Zorv::Completion then) {
                  board.LoadLeaderboard(std::move(then), 1);
                  // Asked while page 1 is still loading, so it is refused instead of being queued.
                  board.LoadLeaderboard([&](const DServerApi&, int error) { second = error; }, 2);
              }),
              SUCCESS);
    EXPECT_EQ(second, CALL_ERROR_CALL_IN_PROGRESS);
    // The pages have to come one after the other; with page 1 the five of them fill the board to
    // its limit of 500.
    for (int page = 2; page <= 5; ++page) EXPECT_EQ(load(page), SUCCESS);
    ASSERT_EQ(board.Players().size(), ZorvLeaderboard::MaxEntries);
    // Loading a page again replaces its entries: the size stays the same, and the positions still
    // run from 1 to 500.
    EXPECT_EQ(load(1), SUCCESS);
    EXPECT_EQ(board.Players().size(), ZorvLeaderboard::MaxEntries);
    EXPECT_EQ(board.Players().front().Position(), 1);
    EXPECT_EQ(board.Players().back().Position(), 500);
    // Equal points are allowed, so this isn't a strict comparison.
    EXPECT_GE(board.Players().front().Points(), board.Players().back().Points());
}

TEST_F(ServicesTest, WhoComesBackToTheLeaderboardFindsEverybodyOnce)
{
    SignUp();
    ZorvLeaderboard& board = Zorv::Leaderboard();
    bool hasHeard = false;
    const int later = Ask([&](Zorv::Completion then) {
        board.LoadLeaderboard([&](const DServerApi&, int) { hasHeard = true; }, 3);
        // Reset drops the running request for page 3. Its completion is never called, and page 1
        // can load at once instead of being refused as a second call.
        board.Reset();
        board.LoadLeaderboard(std::move(then), 1);
    });
    EXPECT_EQ(later, SUCCESS);
    EXPECT_FALSE(hasHeard);
    // Only page 1 may be there; entries from the dropped request would show up as a larger size.
    ASSERT_EQ(board.Players().size(), std::size_t(ZorvLeaderboard::EntriesPerPage));
    EXPECT_EQ(board.Players().front().Position(), 1);
}

TEST_F(ClientTest, AMatchCountsAndReachesAMilestone)
{
    SignUp();
    const auto& calls = GameData::serverApi();
    // Nobody waits for these two calls. The stats asked for next must already contain them, with
    // position 1 counted as a win.
    calls.GameCreate()->Call({}, Json::Object{{"key", "first"}, {"type", 1}});
    calls.GameEnd()->Call({}, Json::Object{{"key", "first"}, {"playerID_1", Zorv::UserID()}, {"position_1", 1}});
    EXPECT_EQ(Ask([](Zorv::Completion then) { Zorv::Stats().UpdateUserStats(std::move(then)); }), SUCCESS);
    ZorvGameStatsData& counted = Zorv::Stats().Game();
    EXPECT_EQ(counted.Singleplayer()->GamesWon(), 1);
    // These wins are added on this device only, for kinds the server has no numbers for yet, so
    // the total is 1 + 1 + 1 = 3.
    for (const auto kind : {eGameSetupType::localGroup, eGameSetupType::localScenario})
        counted.AddGameStats(Player("Anna"), kind, true);
    EXPECT_EQ(counted.Total().GamesWon(), 3) << "the first ones of their kind, which the server doesn't know yet";
    // Asking again so soon is refused, and the caller gets the limit as an error.
    EXPECT_EQ(Ask([](Zorv::Completion then) { Zorv::Stats().UpdateUserStats(std::move(then)); }), RATE_LIMIT_REACHED);

    // The reward for the milestone comes with the user's data, so this has to happen before the
    // inventory is asked.
    EXPECT_EQ(Ask(Zorv::RefreshUserInfo), SUCCESS);
    ZorvInventory& inventory = Zorv::Inventory();
    const std::size_t given = inventory.UnconfirmedItemCount();
    // Stops the test here if nothing was given, as the next item is used through a pointer right
    // after.
    ASSERT_GT(given, 0u);
    const ZorvMilestones::Item* milestone =
        Zorv::Milestones().GetMilestone(inventory.GetNextUnconfirmedItem()->SourceRef());
    ASSERT_TRUE(milestone);
    EXPECT_EQ(milestone->title, "Your first match");
    // Confirming takes one item off the list, so the count falls by exactly one.
    EXPECT_EQ(Ask([&](Zorv::Completion then) { inventory.ConfirmNext(std::move(then)); }), SUCCESS);
    EXPECT_EQ(inventory.UnconfirmedItemCount(), given - 1);
    EXPECT_GT(Zorv::User().Info().Gems(), 0);
}

TEST(PlayerDataTest, ReadsWhatTheBackendTellsOfOthers)
{
    // The platforms mix a number, a number as text and a null, and the language is in capitals;
    // all of it has to be readable. The avatar is left out and gets the default.
    const ZorvPlayerData player(Json::Read(
        R"({"userID": 12, "online": 1, "language": "FR", "platforms": [3, "6", null], "custom": {"colour": "color_lime"},
            "vip": {"flagID": "vip", "platformID": "qel", "vipID": "x", "isPublic": 1}})"));
    EXPECT_TRUE(player.Online());
    EXPECT_EQ(player.Language(), eLanguage::fr);
    EXPECT_TRUE(player.HasPlatform(Zorv::SocialNetworkID::GameCenter));
    EXPECT_TRUE(player.HasPlatform(Zorv::SocialNetworkID::None));
    EXPECT_FALSE(player.HasPlatform(Zorv::SocialNetworkID::Steam));
    EXPECT_EQ(player.Customization().Color().id, "color_lime");
    EXPECT_EQ(player.Customization().Avatar().id, "AVATAR 22-MYSTERY");
    EXPECT_EQ(player.VIP().ID(), "Qel Studio");
    const Json stored = JsonRecord::ToJson(player);
    // The stored form has other names than what the server sends, so it gets its own test: reading
    // it and writing it again must change nothing.
    EXPECT_EQ(JsonRecord::ToJson(*JsonRecord::From<ZorvPlayerData>(stored)), stored);
    EXPECT_EQ(JsonRecord::From<ZorvUserVip>(Json::Read(R"({"_flag": 9})"))->GetFlagCopy(), "") << "of a later version";

    // Every quote has a backslash in front, as in a text inside another JSON text. One level is
    // taken off first, so the name still holds \"hi\" when it is parsed, and ends as plain quotes.
    const std::string text = R"({\"userID\":9,\"displayName\":\"Say \\\"hi\\\"\"})"; // escaped once more
    ASSERT_TRUE(ZorvPlayerData::FromText(text));
    EXPECT_EQ(ZorvPlayerData::FromText(text)->DisplayName(), "Say \"hi\"");
    // A list and a number are valid JSON but no player, so they are turned down like the broken
    // texts.
    for (const char* broken : {"", "[]", "7", "{"}) EXPECT_FALSE(ZorvPlayerData::FromText(broken)) << broken;
}

TEST(ChatTest, WhatWasUsedLastComesFirst)
{
    // Stands in for the game's inventory, so the test decides which emotes are owned.
    struct Owner : DataHost {
        bool HasItem(std::string_view id) const override { return owned.contains(std::string(id)); }
        std::set<std::string> owned;
    } owner;
    CachedPrefs::DeleteAll();
    DataHost::Set(&owner);
    ZorvChat chat;
    // Counted before anything is owned, as the base for the sums below.
    const std::size_t free = chat.GetAvailableEmojis().size(); // everybody's
    std::vector<const DChatEmoji*> emotes;
    // Picks two emotes that not everybody has; free ones would already be in the count.
    for (const DChatEmoji* emote : GameData::chatEmote())
        if (!emote->IsOwned() && emotes.size() < 2) emotes.push_back(emote);
    ASSERT_EQ(emotes.size(), 2u);
    for (const DChatEmoji* emote : emotes) owner.owned.insert(std::string(emote->id));
    const ZorvChat::Emojis all = chat.GetAvailableEmojis();
    ASSERT_EQ(all.size(), free + 2);
    // Before any use, owned emotes stand ahead of the free ones, with the later one in the data
    // first.
    EXPECT_THAT((std::vector{all[0], all[1]}), ElementsAre(emotes[1], emotes[0]));
    // Takes the last of the list, so that its move to the front is plain to see. The new object
    // below knows of it only through the prefs.
    chat.EmojiActivated(*all.back());
    EXPECT_EQ(ZorvChat().GetActiveEmojis().front(), all.back()) << "also in the next run";
    // What is no longer owned disappears from the list, even though it was there before.
    owner.owned.clear();
    EXPECT_EQ(chat.GetAvailableEmojis().size(), free);

    // One text holds a separator sign and one entry has no text, and neither may disturb the
    // others.
    chat.ParseCommunityMessages(
        Json::Read(R"([{"ID": 12, "text": "Well | done"}, {"ID": 13}, {"ID": 14, "text": "Oh"}])"));
    EXPECT_EQ(chat.GetAvailableMessages().size(), ZorvChat::MessagesCapacity);
    // A fresh object finds the messages in the prefs, which shows that parsing stored them.
    ZorvChat later;
    later.Initialize();
    ASSERT_TRUE(later.GetCommunityMessage("communityMessage_14"));
    EXPECT_EQ(later.GetAvailableMessages().back(), later.GetCommunityMessage("communityMessage_14"));

    // Who finds back to a match gets them anew, while its panel to talk shows the former ones.
    const DChatMessage* shown = chat.GetCommunityMessage("communityMessage_12");
    chat.ParseCommunityMessages(Json::Read(R"([{"ID": 15, "text": "New"}, {"ID": 16, "text": "Newer"}])"));
    EXPECT_EQ(shown->Copy(), "Well | done");
    // The host is a local object, so the pointer to it must not stay behind.
    DataHost::Set(nullptr);
    CachedPrefs::DeleteAll();
}

TEST(SupportTest, ReportsWhatTheMakersNeedToKnow)
{
    CachedPrefs::DeleteAll();
    int calls = 0, answer = 0;
    Json sent;
    DServerApi::SetCarrier([&](const DServerApi&, Json::Object data, DServerApi::Result result) {
        ++calls;
        sent = std::move(data);
        result(nullptr, CALL_SUPPORT_TOO_MUCH_INFORMATION);
    });
    // The message is empty on purpose; a fixed text goes out in its place.
    auto report = [&] { Zorv::Support().SendSupportCall("", [&](const DServerApi&, int error) { answer = error; }); };
    report();
    EXPECT_EQ(sent["message"], Json("<No message provided>"));
    // The details travel as JSON inside a text, so they have to be read a second time.
    const Json data = Json::Read(sent["data"].To<std::string>().value());
    // These counts fix the size of the report: whoever adds or removes an entry has to change the
    // number here too.
    EXPECT_EQ(data["application"].Members().size(), 52u);
    EXPECT_EQ(data["user"].Members().size(), 96u);
    EXPECT_EQ(data["user"]["BanType"], Json("None"));
    // The second report is held back on the device, so the carrier still counts one call.
    report(); // within the hour
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(answer, CALL_SUPPORT_TOO_MUCH_INFORMATION);
    // The carrier writes into local variables and must be gone before they are.
    DServerApi::SetCarrier({});
    CachedPrefs::DeleteAll();
}
