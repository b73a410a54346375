/*
 * Runs the room layer of the game against a test server. The fixture signs one device in through
 * NetworkManager and a second account through a bare RelayClient; in each test one of them opens a
 * room that the other finds, joins or is refused. Requests are answered later, so a test sends one
 * and then calls Run with a condition that the answer will fulfil. MatchHost gets a relay that
 * passes its calls on to NetworkManager, beside a real session and account. The last test puts a
 * stub in Steam's place and follows lobby ids both ways.
 */
#include "Folders.h"
#include "backend/ClientFixture.h"
#include "backend/account/OwnAccount.h"
#include "backend/matches/GameSession.h"
#include "core/device/Platform.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchRelay.h"
#include "network/WebSocketLine.h"
#include "network/room/Network.h"
#include "network/room/NetworkEvents.h"
#include "network/room/RoomInfoExtentions.h"
#include "platform/presence/SteamLobbies.h"
#include "platform/services/SteamSocial.h"

using eHostType = NetworkManager::eHostType;

namespace {
// A signed-in game at a real server, and somebody else's there.
class HostingTest : public ClientTest {
protected:
    HostingTest()
    {
        MapsInfo::SetFolder(BuildFolder() + "/assets/boards");
        MatchHost::Init();
        MapManager::Init();
        GameManager::Init();
        // The three hooks are members of this fixture. They are constructed before this body runs,
        // so their addresses can be handed out here.
        MatchHost::Set(&relay);
        MatchHost::Set(&session);
        MatchHost::Set(&account);
        Network::Initialize();
        SignUp();
        NetworkManager::Init("zorv", WebSocketLine::Open);
        EXPECT_TRUE(NetworkManager::Connect());
        Run(NetworkManager::isLobby);
        friendly.CreateAccount();
        guest.Connect({friendly.session, "zorv", "Live"});
        Run([&] { return guest.IsConnected(); });
    }
    ~HostingTest() override
    {
        // MatchHost was given pointers to members that are destroyed right after this body, so
        // whatever still has to reach them must happen here.
        NetworkManager::Init("", nullptr);
        MatchHost::Init();
    }

    struct Relay : MatchRelay {
        bool IsHost() const override { return NetworkManager::isHost(); }
        void SetRoomAvailable() override { NetworkManager::SetRoomAvailable(); }
        void SetShareKey(std::string_view key) override { NetworkManager::SetShareKey(key); }
        void SetIp(std::string_view ip) override { NetworkManager::SetIp(ip); }
    } relay;
    GameSession session;
    OwnAccount account;
    TestGame friendly{server.port, "tablet"};
    // Stands before guest because guest is constructed with it, and members are initialised in the
    // order of their declaration.
    RelayListener deaf;
    RelayClient guest{deaf, WebSocketLine::Open};
};
} // namespace

TEST_F(HostingTest, ARoomOpensOnceItsMatchHasARecord)
{
    Config::SetSetupGameType(eGameSetupType::friendsHost);
    NetworkManager::Host(eHostType::friends);
    Run([&] { return !guest.Rooms().empty(); });
    // A copy of the listing as it is now. The share key comes with a later one, which is why the
    // wait below reads guest.Rooms() again.
    const RelayListing room = guest.Rooms()[0];
    EXPECT_EQ(RoomInfoExtentions::GetUserId(room), Zorv::UserID());
    EXPECT_EQ(RoomInfoExtentions::GetUsername(room, true), Zorv::DisplayName());
    Run([&] { return !RoomInfoExtentions::GetShareKey(guest.Rooms()[0]).empty(); });
    // The room's name is also the key of the match's record. An error equal to an empty Json means
    // that the join was accepted.
    EXPECT_EQ(friendly.Ask("GameJoin", Json::Object{{"key", room.name}})["error"], Json());

    guest.Join(room.name);
    Run([] { return NetworkManager::players().size() == 2; });
    NetworkManager::Leave(false, true);
    Run([&] { return guest.IsHost(); });
    EXPECT_FALSE(guest.Room()->isOpen);
}

TEST_F(HostingTest, AGuestJoinsTheRecordBeforeTheRoom)
{
    Config::SetSetupGameType(eGameSetupType::friendsJoin);
    int refused = 0;
    // The callback writes to refused by reference; refused is declared first and so outlives the
    // token.
    const EventToken token = NetworkEvents::OnJoinFailed.Add([&](int code) { refused = code; });
    guest.Create({.properties = Json::Object{{"mode", "friends"}}, .listed = {"mode"}});
    Run([] { return !NetworkManager::rooms().empty(); });
    const std::string room = guest.Room()->name;
    EXPECT_EQ(friendly.Ask("GameCreate", Json::Object{{"key", room}, {"type", 3}})["error"], Json());
    // Another id is stored first, so that the check below can only succeed if Join has replaced
    // it.
    Settings::StoreLastOnlineGame("a former match");
    NetworkManager::Join(false, eHostType::friends, room, false);
    Run(NetworkManager::isJoined);
    EXPECT_EQ(session.gameID, room);
    EXPECT_EQ(Settings::lastOnlineGameId(), room);
    EXPECT_FALSE(Settings::IsLastOnlineGameValid()) << "no match runs yet";

    NetworkManager::Leave(false, true);
    Run(NetworkManager::isLobby);
    guest.SetRoom(Json::Object{{"open", false}});
    NetworkManager::Join(true, eHostType::friends, room, false);
    Run([&] { return refused != 0; });
    EXPECT_EQ(refused, NetworkEvents::GameClosed);
    EXPECT_EQ(NetworkManager::Entry(), NetworkManager::eEntry::none);
}

// By it friends there find the room.
TEST_F(HostingTest, ARoomHasALobbyAtSteam)
{
    struct Steam : SteamSocial {
        // Answers at once, before CreateLobby returns. JoinLobby below only notes the id and
        // leaves its answer uncalled.
        void CreateLobby(int hostType, Answer done) override { kind = hostType, done(true); }
        uint64_t CurrentLobbyID() const override { return 76; }
        void JoinLobby(uint64_t id, Answer) override { joined = id; }
        int kind = 0;
        uint64_t joined = 0;
    } steam;
    SteamSocial::Set(&steam);
    Platform::Init(*Platform::Profile("steam"));
    SteamLobbies::Listen();
    Config::SetSetupGameType(eGameSetupType::friendsHost);
    NetworkManager::Host(eHostType::friends);
    Run([&] { return !guest.Rooms().empty() && RoomInfoExtentions::GetSteamLobbyID(guest.Rooms()[0]) == 76; });
    EXPECT_EQ(steam.kind, 2);
    NetworkManager::Leave(false, true);
    // The old room must be gone from the list, else the next wait for a room would end at once
    // with this one.
    Run([] { return NetworkManager::isLobby() && NetworkManager::rooms().empty(); });

    guest.Create({.properties = Json::Object{{"mode", "friends"}, {"steamLobbyID", "77"}}, .listed = {"mode"}});
    Run([] { return !NetworkManager::rooms().empty(); });
    EXPECT_EQ(friendly.Ask("GameCreate", Json::Object{{"key", guest.Room()->name}, {"type", 3}})["error"], Json());
    Config::SetSetupGameType(eGameSetupType::friendsJoin);
    NetworkManager::Join(false, eHostType::friends, guest.Room()->name, false);
    Run(NetworkManager::isJoined);
    EXPECT_EQ(steam.joined, 77u);
    // The stub is a local of this test, so the global pointer to it is taken back before it dies.
    SteamSocial::Set(nullptr);
    Platform::Init(*Platform::Profile("desktop"));
}
