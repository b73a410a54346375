/*
 * Checks what a room advertises, which rooms a player is offered, which calls are accepted from
 * whom, and how the role of host passes on. The device under test acts through NetworkManager,
 * Settings and GameManager, while Guest objects are further clients on the same relay. Requests
 * and calls reach the other side while relay.Run executes, so the tests act, run the relay and
 * then look at the result. Incoming calls end in handlers registered with Receive, and what a
 * guest gets is noted in its heard list. Tests about a match hand the members to Play, and their
 * order there gives the seat numbers.
 */
#include "RoomFixture.h"
#include "backend/social/ZorvFriends.h"
#include "core/settings/ZorvGamePrefs.h"
#include "match/MatchHost.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchSession.h"
#include "network/room/MultiplayerAutoConnectInfo.h"
#include "network/room/NetworkCall.h"
#include "network/room/NetworkEvents.h"
#include "network/room/PhotonPlayerExtentions.h"
#include "network/room/RoomInfoExtentions.h"
#include "network/room/RoomWatch.h"
#include <climits>
#include <set>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;
using eHostType = NetworkManager::eHostType;
using Target = RelayClient::Target;

namespace {
// Listings made here share the name "room", which the invitation test relies on; only the
// properties differ from case to case.
RelayListing Room(Json::Object properties)
{
    return {"room", true, 2, 6, std::move(properties)};
}
} // namespace

TEST_F(RoomTest, ARoomTellsWhatIsPlayedInIt)
{
    GameManager::gameMode = eGameMode::CapitalConquest;
    GameManager::turnTime = eTurnTime::Minutes3;
    GameManager::isFogOfWar = true;
    CachedPrefs::Set(ZorvGamePrefs::BlockedUsersKey, std::vector<int>{12, 5});
    Settings::SetName("Ann");
    NetworkManager::Host(eHostType::friends);
    relay.Run(1);
    ASSERT_TRUE(NetworkManager::isHost());
    EXPECT_EQ(NetworkManager::Entry(), NetworkManager::eEntry::hosting);
    // The room exists by now, but the guest finds no listing until the host has given the share
    // key, the address and the player range and has made the room available.
    Guest guest(relay, 2);
    relay.Run(1);
    EXPECT_THAT(guest.client.Rooms(), IsEmpty()) << "its record isn't there yet";

    // The key goes in as lower case and is read back below as "ABCDEF".
    NetworkManager::SetShareKey("abcdef");
    NetworkManager::SetIp("ff01");
    // The maximum is 5 because a room that tells nothing yields 6, so a lost property would show
    // in the check below.
    NetworkManager::SetRoomMinMaxPlayers(2, 5);
    NetworkManager::SetRoomAvailable();
    relay.Run(1);
    ASSERT_EQ(guest.client.Rooms().size(), 1);
    // This refers into the guest's list, and the keys below are views into the same entry, so the
    // relay isn't run again before the last check.
    const RelayListing& seen = guest.client.Rooms()[0];
    std::set<std::string_view> keys;
    for (const auto& [key, value] : seen.properties.Members()) keys.insert(key);
    std::set<std::string_view> all(RoomInfoExtentions::Keys().begin(), RoomInfoExtentions::Keys().end());
    // A room hosted this way has each known key except the lobby number. Comparing whole sets
    // catches both a key that is known but not published and one that is published but not known.
    all.erase("steamLobbyID");
    EXPECT_EQ(keys, all);
    using Info = RoomInfoExtentions;
    EXPECT_EQ(Info::GetHostType(seen), eHostType::friends);
    EXPECT_EQ(Info::GetPack(seen), GameData::map().classic());
    EXPECT_EQ(Info::GetGameMode(seen), eGameMode::CapitalConquest);
    EXPECT_EQ(Info::GetTurnTime(seen), eTurnTime::Minutes3);
    EXPECT_TRUE(Info::GetIsFogOfWar(seen));
    EXPECT_EQ(Info::GetUsername(seen, true), "Ann");
    EXPECT_THAT(Info::GetBlockedUsers(seen), ElementsAre(12, 5));
    EXPECT_EQ(Info::GetShareKey(seen), "ABCDEF");
    EXPECT_TRUE(Info::GetIsLocal(seen));
    EXPECT_EQ(Info::GetMinPlayers(seen), 2);
    EXPECT_EQ(Info::GetMaxPlayers(seen), 5);
    EXPECT_EQ(NetworkManager::IsVersionCompatible(&seen), NetworkManager::VersionCompatibility::compatible);
}

// A property that is missing and one that can't be read are separate cases and don't always end in
// the same default, so both are checked, first with an empty listing and then with an odd one.
TEST_F(RoomTest, WhatARoomDoesntTellHasItsDefault)
{
    using Info = RoomInfoExtentions;
    const RelayListing silent = Room({});
    EXPECT_EQ(Info::GetTurnTime(silent), eTurnTime::Seconds90);
    EXPECT_EQ(Info::GetDiceRolls(silent), eDiceRoll::BalancedBlitz);
    EXPECT_TRUE(Info::GetIsSetupAuto(silent) && Info::GetIsRanked(silent) && !Info::GetIsBlockers(silent));
    EXPECT_EQ(Info::GetMinPlayers(silent), 2);
    EXPECT_EQ(Info::GetMaxPlayers(silent), 6);
    EXPECT_EQ(Info::GetUsername(silent, false), "Player");
    EXPECT_FALSE(Info::GetIsLocal(silent)) << "no address is like another";
    const RelayListing odd = Room({{"blockedUsers", "12,x,7"},
                                   {"turnTime", "77"},
                                   {"gameMode", "rapidround"},
                                   {"isDiscoverGames", "TRUE"},
                                   {"userName", "\U0001F600 "},
                                   {"minPlayers", "many"},
                                   {"steamLobbyID", "12a"},
                                   {"pack", "atlas"}});
    // The entry that is no number becomes -1 in its place. It neither ends the reading nor shifts
    // its neighbours, so "12,x,7" still yields three entries.
    EXPECT_THAT(Info::GetBlockedUsers(odd), ElementsAre(12, -1, 7));
    // An unknown value doesn't get the default of a missing one: "77" yields Seconds60, while no
    // turnTime at all gave Seconds90 above.
    EXPECT_EQ(Info::GetTurnTime(odd), eTurnTime::Seconds60);
    // Case doesn't matter when modes and flags are read: "rapidround" and "TRUE" are both
    // understood.
    EXPECT_EQ(Info::GetGameMode(odd), eGameMode::RapidRound);
    EXPECT_TRUE(Info::GetIsDiscoverGames(odd));
    // An emoji and a space leave nothing that could serve as a name here, so the result is the
    // same "Player" as for a missing one.
    EXPECT_EQ(Info::GetUsername(odd, true), "Player");
    EXPECT_EQ(Info::GetMinPlayers(odd), 2);
    // The whole text has to be a number. "12a" isn't cut down to 12 but counts as no lobby, which
    // is 0.
    EXPECT_EQ(Info::GetSteamLobbyID(odd), 0);
    // An unknown pack isn't replaced by the classic one. The result is null, so a caller has to
    // check it before use.
    EXPECT_EQ(Info::GetPack(odd), nullptr);
}

TEST_F(RoomTest, OnlyEqualVersionsMeet)
{
    using enum NetworkManager::VersionCompatibility;
    // Read from the classic map instead of written down, so the rows with own - 1 and own + 1 stay
    // right when the map gets a new version.
    const int own = MapsInfo::GetMapInfo("classic")->version;
    // This device counts as 3.5. A missing version makes the host lower, but an empty one is
    // compatible. With equal versions the map decides: own - 1 is hostLower and own + 1 is
    // hostHigher. Versions compare by their parts, so 3.5.1 is higher than 3.5. Whatever this
    // device can't make sense of, such as "3", "new.best" or the pack "atlas", is put down to a
    // higher host.
    const struct {
        Json::Object properties;
        NetworkManager::VersionCompatibility expected;
    } cases[] = {
        {{}, hostLower},
        {{{"multiplayerVersion", ""}}, compatible},
        {{{"multiplayerVersion", "3.5"}, {"mapVersion", own}}, compatible},
        {{{"multiplayerVersion", "3.5"}, {"mapVersion", own - 1}}, hostLower},
        {{{"multiplayerVersion", "3.5"}, {"mapVersion", own + 1}}, hostHigher},
        {{{"multiplayerVersion", "3.5"}, {"mapVersion", own}, {"pack", "atlas"}}, hostHigher},
        {{{"multiplayerVersion", "3.4"}}, hostLower},
        {{{"multiplayerVersion", "3.6"}}, hostHigher},
        {{{"multiplayerVersion", "3.5.1"}}, hostHigher},
        {{{"multiplayerVersion", "4.0"}}, hostHigher},
        {{{"multiplayerVersion", "2.9"}}, hostLower},
        {{{"multiplayerVersion", "3"}}, hostHigher},
        {{{"multiplayerVersion", "new.best"}}, hostHigher},
    };
    for (const auto& [properties, expected] : cases) {
        const RelayListing room = Room(properties);
        EXPECT_EQ(NetworkManager::IsVersionCompatible(&room), expected) << Json(properties).Write();
        // The verdict and the message have to agree: null stands for a room that can be joined,
        // and the other verdicts give the player a reason.
        EXPECT_EQ(NetworkManager::GetCanJoinMessage(&room) == nullptr, expected == compatible);
    }
    // A name that no listing bears is refused with a message as well, instead of being passed on
    // as a null room.
    EXPECT_FALSE(NetworkManager::CanJoin("nowhere"));
    EXPECT_NE(NetworkManager::GetCanJoinMessage("nowhere"), nullptr);
}

TEST_F(RoomTest, EachListHasItsRooms)
{
    Settings::SetIp("AA");
    CachedPrefs::Set(ZorvGamePrefs::BlockedUsersKey, std::vector<int>{66});
    std::vector<std::unique_ptr<Guest>> hosts;
    // Opens a room through a guest of its own, which stays in the vector so that its host remains
    // connected. The devices are numbered from 100 by the count of hosts. A version is added only
    // where the case names none, so the room with 3.4 keeps it.
    auto open = [&](const char* mode, int64_t user, Json::Object more = {}) {
        more.insert(more.end(), {{"mode", mode}, {"userId", user}});
        const Json known(more);
        if (!known.Find("multiplayerVersion")) more.emplace_back("multiplayerVersion", "3.5");
        Guest& host = *hosts.emplace_back(std::make_unique<Guest>(relay, int(100 + hosts.size())));
        relay.Run(0.3);
        // All known keys are listed so that the lobby shows them; the checks below read userId
        // from the listings.
        const auto keys = RoomInfoExtentions::Keys();
        host.client.Create({.properties = more, .listed = {keys.begin(), keys.end()}});
    };
    // The userId tells the rooms apart below. User 66 is blocked by this player, and the room of
    // user 3 blocks user 7, who is this player. The rooms of 5, 6 and 8 differ in their address
    // alone.
    open("others", 1);
    open("others", 66);
    open("others", 2, {{"multiplayerVersion", "3.4"}});
    open("others", 3, {{"blockedUsers", "7"}});
    open("automatch", 4);
    open("friends", 5, {{"isDiscoverGames", "True"}, {"ip", "aa"}});
    open("friends", 6, {{"isDiscoverGames", "True"}, {"ip", "bb"}});
    open("friends", 8, {{"isDiscoverGames", "True"}, {"ip", ""}});
    relay.Run(1);
    // A change of one property must leave the others as they were: the room is still found under
    // userId 1 with its mode and version.
    hosts[0]->client.SetRoom(Json::Object{{"properties", Json::Object{{"userName", "x"}}}});
    relay.Run(1);

    auto hostsOf = [](const std::vector<RelayListing>& rooms) {
        std::vector<int64_t> users;
        for (const RelayListing& room : rooms) users.push_back(RoomInfoExtentions::GetUserId(room));
        return users;
    };
    // Blocking works in both directions: 66 and 3 are missing even without a filter, while the
    // older version of user 2 is no reason to leave that room out here.
    EXPECT_THAT(hostsOf(NetworkManager::GetRooms()), UnorderedElementsAre(1, 2, 4, 5, 6, 8));
    // The list of a type also drops versions that don't fit, so user 2 is gone.
    EXPECT_THAT(hostsOf(NetworkManager::GetRooms(eHostType::others)), ElementsAre(1));
    // Automatch takes in the rooms of the type others too, and it keeps user 2 in spite of the
    // older version.
    EXPECT_THAT(hostsOf(NetworkManager::GetRooms(eHostType::automatch)), UnorderedElementsAre(1, 2, 4));
    EXPECT_THAT(hostsOf(NetworkManager::GetRooms(eHostType::friends)), IsEmpty());
    Zorv::SetDiscoverGames(true);
    // Discovery has to be switched on here as well as in the room, and the addresses have to
    // agree. "aa" equals "AA", while "bb" and the empty one don't fit.
    EXPECT_THAT(hostsOf(NetworkManager::GetRooms(eHostType::friends)), ElementsAre(5)) << "a stranger next door";
    // Without an own address nothing is near. The room of user 8 has an empty one too, and two
    // empty addresses must not count as equal.
    Settings::SetIp("");
    EXPECT_THAT(hostsOf(NetworkManager::GetRooms(eHostType::friends)), IsEmpty());
}

TEST_F(RoomTest, OthersSeeTheProfile)
{
    Guest guest(relay, 2);
    JoinRoomOf(guest);
    ASSERT_EQ(guest.client.Room()->members.size(), 2);
    const RelayMember& member = guest.client.Room()->members[1];
    EXPECT_EQ(PhotonPlayerExtentions::GetName(member), "Änn λ");
    EXPECT_EQ(member.properties["vipFlag"], Json("None"));
    Player seat("");
    PhotonPlayerExtentions::GetPhotonData(member, seat);
    EXPECT_EQ(seat.DisplayName(), "Änn λ");
    // DisplayName keeps the letters as they were sent, whereas Name puts a question mark for the λ
    // but leaves the Ä.
    EXPECT_EQ(seat.Name(), "Änn ?");
    EXPECT_EQ(seat.userId, 7);
    EXPECT_EQ(seat.deviceId, Settings::deviceID());
    EXPECT_FLOAT_EQ(seat.rank, 1050.5f);
    EXPECT_THAT(seat.availableColorIDs, ElementsAre("color_pink", "color_red"));

    // The same seat is filled a second time, so the data of the new member has to replace what the
    // first one left, including the two colours.
    PhotonPlayerExtentions::GetPhotonData(guest.client.Room()->members[0], seat);
    EXPECT_EQ(seat.userId, 2);
    EXPECT_TRUE(seat.isAdult);
    EXPECT_EQ(seat.availableColorIDs.size(), 6) << "the fixed colours of the seats";
}

// Goes through all declared calls and asks for each who may send it. Member 0 is the host, 2 is on
// turn, 1 sits before that and 3 has no part in it. A call has to fit in the number and kinds of
// its arguments, and its sender must have the right to it.
TEST_F(RoomTest, EachCallBelongsToSomebody)
{
    RelayMember members[4];
    for (int i = 0; i < 4; ++i) members[i] = {i, "device" + std::to_string(i), Json::Object{{"userId", i + 1}}};
    Play({&members[0], &members[1], &members[2], &members[3]});
    GameManager::game()->SetPlayer(&Seat(2), false);
    // One value for each letter that a call's arguments may have. The numbers and the device point
    // to seat 2, so a call that names its player names the one on turn. A letter without a sample
    // makes at() throw, so a new kind needs an entry here.
    const std::map<char, Json> samples = {{'i', 2},
                                          {'f', 0.5},
                                          {'b', true},
                                          {'t', "device2"},
                                          {'v', Json::List{1, 2.5, 3}},
                                          {'I', Json::List{2}},
                                          {'T', Json::List{"x"}}};
    std::set<std::string> groups;
    for (const NetworkCall& call : NetworkCall::All()) {
        Json::List args; // the third player acts
        for (char kind : call.arguments) args.push_back(samples.at(kind));
        // The user is given apart from the device so that the two can disagree: from(2, 4) comes
        // from device2, whose user is 3. It reads args when it is called, so a change to args
        // shows in the next call made.
        auto from = [&](int sender, int64_t user) {
            return RelayCall{call.view,  std::string(call.name), args, sender, members[sender].device, user,
                             sender == 0};
        };
        EXPECT_TRUE(call.Fits(from(0, 1))) << call.name;
        // One argument too many must spoil the fit. It is taken off again because the calls below
        // are built from the same list.
        args.emplace_back("more");
        EXPECT_FALSE(call.Fits(from(0, 1))) << call.name;
        args.pop_back();
        std::string who;
        for (auto [sender, name] : {std::pair(0, "host "), {2, "on turn "}, {1, "before "}, {3, "other"}})
            if (call.MayCome(from(sender, sender + 1))) who += name;
        // The set drops repeats, so what remains are the different combinations of rights. Someone
        // who may send a call adds a word, and a call open to the host and the player on turn
        // gives "host on turn ".
        groups.insert(who);
        const bool isForAll = call.name == "RPC_Lobby_Update" || call.name == "RPC_GetActivityTimes";
        EXPECT_EQ(call.MayCome(from(3, 4)), isForAll) << call.name;
        EXPECT_EQ(call.MayCome(from(2, 4)), isForAll) << call.name << " of whoever claims another's device";
    }
    // A call whose rights form a new combination fails here. The last group, "on turn " alone,
    // holds calls that even the host can't send for somebody else.
    EXPECT_THAT(groups,
                ElementsAre("host ", "host on turn ", "host on turn before ", "host on turn before other", "on turn "));
}

TEST_F(RoomTest, CallsRunWhereTheyAreMeant)
{
    Guest guest(relay, 2);
    Host();
    guest.client.Join(NetworkManager::room()->name);
    relay.Run(0.5);
    Play({&NetworkManager::player(), &NetworkManager::players()[1]});
    std::vector<std::string> heard;
    // Notes the calling device and the second id, so the line shows that the sender and the list
    // both arrived whole.
    Network::Common().Receive("RPC_Deploy", [&](std::vector<int> ids, std::string players) {
        heard.push_back(Network::Caller().device + " deploys " + std::to_string(ids.at(1)) + players);
    });
    Network::Common().Receive("RPC_SetPause",
                              [&](int seat, bool) { heard.push_back("pause " + std::to_string(seat)); });
    Network::Common().RPC_Others("RPC_Deploy", std::vector<int>{3, 4}, "x");
    Network::Common().RPC_All("RPC_SetPause", 0, true);
    // Before the relay has run, RPC_All has already called the handler here, while RPC_Others
    // leaves this device out.
    EXPECT_THAT(heard, ElementsAre("pause 0"));
    relay.Run(0.5);
    ASSERT_EQ(guest.heard.size(), 2);
    EXPECT_EQ(guest.heard[0], R"(RPC_Deploy[[3,4],"x"])");
    // The pause travels in an envelope with a number of its own in front, which may be negative;
    // the deployment above goes without one.
    EXPECT_THAT(guest.heard[1], testing::MatchesRegex(R"re(RPC_Call_Buffered\[-?[0-9]+,"RPC_SetPause",0,true\])re"));

    heard.clear();
    // The turn goes to the guest's seat, since otherwise its RPC_Deploy would be refused for lack
    // of the right and not for the faults tried below.
    GameManager::game()->SetPlayer(&Seat(1), false);
    guest.client.Call(1, "RPC_Deploy", Target::Others, {Json::List{3, 4}, "y"});
    guest.client.Call(1, "RPC_Deploy", Target::Others, {Json::List{3, "4"}, "y"});     // wrong kinds
    guest.client.Call(1, "RPC_Deploy", Target::Others, {Json::List{3, INT_MAX}, "y"}); // no match has so many
    guest.client.Call(1, "RPC_SetPause", Target::Others, {1, true});                   // without its envelope
    guest.client.Call(1, "RPC_Call_Buffered", Target::Others, {5, "RPC_Deploy", Json::List{}, "y"}); // in one
    guest.client.Call(1, "RPC_Call_Buffered", Target::Others, {5, "RPC_SetPause", 0, true});         // another's seat
    // The two refused envelopes before this one carried the number 5 as well. A refusal must not
    // use the number up, so this call still runs, and only its repetition is dropped.
    guest.client.Call(1, "RPC_Call_Buffered", Target::Others, {5, "RPC_SetPause", 1, true});
    guest.client.Call(1, "RPC_Call_Buffered", Target::Others, {5, "RPC_SetPause", 1, true}); // once more
    guest.client.Call(1, "RPC_Sing", Target::Others, {});
    relay.Run(0.5);
    // Two of the nine calls get through. The 4 is the second id of the list {3, 4}, and y is the
    // text that came with it.
    EXPECT_THAT(heard, ElementsAre("device2 deploys 4y", "pause 1"));
    // The caller is known while a handler runs and is empty again afterwards.
    EXPECT_EQ(Network::Caller().device, "");
    // One entry for this device's own pause and one for the guest's; the refused calls and the
    // repetition add none.
    EXPECT_EQ(Settings::rpcBuffer().size(), 2);
}

TEST_F(RoomTest, WhoReturnsDoesntBeginTheMatchAgain)
{
    std::vector<int> begun;
    auto listen = [&] {
        Network::Common().Receive("RPC_Start",
                                  [&](int number, std::string, std::string, std::string) { begun.push_back(number); });
    };
    listen();
    Guest guest(relay, 2);
    JoinRoomOf(guest);
    // With OthersKept the relay holds on to the call and gives it to whoever enters later, so this
    // device gets it again on its return.
    guest.client.Call(1, "RPC_Call_Buffered", Target::OthersKept, {77, "RPC_Start", 1, "", "", ""});
    relay.Run(0.5);
    EXPECT_THAT(begun, ElementsAre(1));
    const std::string room = guest.client.Room()->name;
    NetworkManager::Leave(false, false);
    // Leaving empties the buffer, so the kept call can't be recognised by an entry there when it
    // comes again.
    EXPECT_THAT(Settings::rpcBuffer(), IsEmpty());
    relay.Run(0.5);
    NetworkManager::Join(true, eHostType::others, room, false);
    relay.Run(0.5);
    EXPECT_TRUE(NetworkManager::isJoined());
    EXPECT_THAT(begun, ElementsAre(1)) << "the kept call came once more";
}

TEST_F(RoomTest, WhoGivesUpMeanwhileIsntInTheRoom)
{
    NetworkManager::Host(eHostType::others);
    // The relay hasn't run since Host, so the request is still unanswered. When the answer comes,
    // it must not put a player who has given up into the room.
    NetworkManager::Leave(true, false);
    relay.Run(1);
    EXPECT_FALSE(NetworkManager::isJoined());
    EXPECT_TRUE(NetworkManager::isLobby());

    Host();
    // Here it is the leaving that is unanswered. The new room is asked for meanwhile and must
    // still come about.
    NetworkManager::Leave(false, false);
    NetworkManager::Host(eHostType::others); // before the answer
    relay.Run(1);
    EXPECT_TRUE(NetworkManager::isHost());
}

TEST_F(RoomTest, AHostWhoLeavesClosesOnlyTheRoomThatNobodyNeeds)
{
    // Before the match begins, the room closes even though a guest is in it. Once it has begun,
    // the room stays for the guest but closes if there is none. An automatch room stays open even
    // before the beginning.
    const struct {
        eHostType type;
        bool isAlone, hasBegun, staysOpen;
    } cases[] = {
        {eHostType::others, false, false, false},
        {eHostType::others, false, true, true},
        {eHostType::others, true, true, false},
        {eHostType::automatch, false, false, true},
    };
    for (const auto& [type, isAlone, hasBegun, staysOpen] : cases) {
        Guest guest(relay, 2);
        Host(type);
        const std::string room = NetworkManager::room()->name;
        if (!isAlone) guest.client.Join(room);
        relay.Run(0.5);
        // Sending RPC_Start is what makes the match count as begun for the room.
        if (hasBegun) Network::Common().RPC_Others("RPC_Start", 0, "", "", "");
        NetworkManager::Leave(false, false);
        relay.Run(0.5);
        guest.client.Leave();
        relay.Run(0.5);
        // The guest has left, so it has to enter by name again. Whether that works tells if the
        // room is still open.
        guest.client.Join(room);
        relay.Run(0.5);
        EXPECT_EQ(guest.client.Room() != nullptr, staysOpen) << int(type) << isAlone << hasBegun;
    }
}

TEST_F(RoomTest, TheBestSuitedPlayerBecomesHost)
{
    Guest b(relay, 2), c(relay, 3), d(relay, 4);
    Host();
    for (Guest* guest : {&b, &c, &d}) {
        guest->client.Join(NetworkManager::room()->name);
        relay.Run(0.5);
    }
    const auto& members = NetworkManager::players();
    Play({&members[0], &members[1], &members[2], &members[3]});
    // Seat 1 only watches and seat 2 is defeated, which leaves device4 as the one guest still
    // playing. It is chosen although it came last.
    Seat(1).isSpectator = true;
    Seat(2).OnDefeated();
    NetworkManager::AssignNewHost();
    relay.Run(0.5);
    EXPECT_EQ(NetworkManager::host()->device, "device4");
    EXPECT_FALSE(NetworkManager::isHost());

    // The role comes back to this device so that it has to choose a second time, now without
    // device4.
    d.client.SetHost(members[0].number);
    relay.Run(0.5);
    d.client.Leave();
    relay.Run(0.5);
    NetworkManager::AssignNewHost();
    relay.Run(0.5);
    EXPECT_EQ(NetworkManager::host()->device, "device3") << "defeated, but no spectator";
}

TEST_F(RoomTest, TheNewHostTakesTheMatchOver)
{
    // Counts its turns in the player's statsMoved instead of playing, so the test can read from
    // the seat how often the AI was set going.
    struct Mind : AI {
        using AI::AI;
        void NextAction() override { ++GetPlayer().statsMoved; }
    };
    AI::SetMaker([](AI::Type type, Player& player, AI::Difficulty difficulty, AI::Persona) {
        return std::make_unique<Mind>(type, player, difficulty);
    });
    struct Record : MatchSession {
        void ChangeHost() override { ++taken; }
        int taken = 0;
    } record;
    // Stands for a greeting that is still on the screen; isShown switches it off later.
    struct Greeting : MatchAnnouncements {
        bool IsGettingReady() const override { return isShown; }
        bool isShown = true;
    } greeting;
    MatchHost::Set(&record);
    MatchHost::Set(&greeting);
    int told = 0;
    RoomWatch::repeatEnd = [&] { ++told; };

    Guest guest(relay, 2);
    JoinRoomOf(guest);
    const auto& members = NetworkManager::players();
    Play({&members[0], &members[1]});
    // Two members play, so seat 2 belongs to an AI, which the host has to move.
    GameManager::game()->SetPlayer(&Seat(2), false);
    // The guest made the room, so it hands the role over, and this device hands it back for the
    // next round. The pair holds running totals: 1, 2 and 2 mean that the AI was set going once,
    // once more and then not again.
    auto becomeHost = [&] {
        guest.client.SetHost(members[1].number);
        relay.Run(1);
        EXPECT_TRUE(NetworkManager::isHost());
        NetworkManager::SetHost(members[0]);
        relay.Run(1);
        return std::pair(Seat(2).statsMoved, told);
    };
    EXPECT_EQ(becomeHost(), std::pair(0, 0)) << "the match hasn't begun";
    GameManager::hasStarted = true;
    EXPECT_EQ(becomeHost(), std::pair(1, 0)) << "an AI player goes on, though the greeting still closes";
    greeting.isShown = false;
    EXPECT_EQ(becomeHost(), std::pair(2, 0));
    GameManager::hasEnded = true;
    EXPECT_EQ(becomeHost(), std::pair(2, 1)) << "others may still wait to see it";
    // The session hears of the change in all four rounds, also before the beginning and after the
    // end.
    EXPECT_EQ(record.taken, 4);
    // The function refers to a local counter but would outlive it, so it is taken away before the
    // test ends.
    RoomWatch::repeatEnd = nullptr;
    AI::SetMaker({});
}

TEST_F(RoomTest, ARoomIsFoundByWhatTheInvitationNames)
{
    const RelayListing room = Room({{"shareKey", "abcdef"}, {"steamLobbyID", "12"}});
    MultiplayerAutoConnectInfo target;
    // A target that names nothing must not match, or a player without an invitation would be led
    // into some room.
    EXPECT_FALSE(target.Enabled() || target.IsMatch(&room));
    target.SetGameID("room", true, true);
    EXPECT_TRUE(target.IsMatch(&room) && target.IsRejoining() && target.IsFriend());
    EXPECT_FALSE(target.IsMatch(nullptr));
    // A share key takes the place of the game ID, so the name no longer helps. The room's key is
    // compared in upper case but the target's is taken as it is: "abcdef" fails and "ABCDEF" fits.
    target.SetShareKey("abcdef");
    EXPECT_FALSE(target.IsMatch(&room));
    target.SetShareKey("ABCDEF");
    EXPECT_TRUE(target.IsMatch(&room));
    target.SetShareKey("");
    const RelayListing silent = Room({});
    // An empty key must not match a room without one. This room is also named "room", so the
    // earlier game ID doesn't come back into force either.
    EXPECT_FALSE(target.IsMatch(&silent));
    target.SetSteamLobbyID(12);
    // The room has the number as the text "12" and is still found by the number 12.
    EXPECT_TRUE(target.IsMatch(&room));
}
