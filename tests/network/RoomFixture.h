/*
 * Puts the game's own network layer and a scripted guest on one relay in memory, so that room
 * tests need no real server. The RoomTest constructor signs in as user 7 and connects; Host or
 * JoinRoomOf then brings the game into a room, and Play seats the room's members in a match. The
 * relay moves only when Run is called, so the helpers run it between steps that depend on each
 * other.
 */
#pragma once
#include "MemoryRelay.h"
#include "backend/Zorv.h"
#include "core/settings/Settings.h"
#include "data/GameData.h"
#include "match/MatchFixture.h"
#include "match/MatchHost.h"
#include "match/host/MatchAccount.h"
#include "match/host/MatchRelay.h"
#include "network/room/Network.h"
#include "network/room/NetworkManager.h"

// Another game at the same relay.
class Guest : public RelayListener {
public:
    Guest(MemoryRelay& relay, int account)
        : device("device" + std::to_string(account)), client(*this, relay.OpenerFor(device))
    {
        Connect();
    }
    // Six letters are cut off to get the account back: "device12" greets as "12 device12".
    void Connect() { client.Connect({device.substr(6) + " " + device, "zorv", "Live"}); }
    void Called(const RelayCall& call) override { heard.push_back(call.name + Json(call.args).Write()); }

    const std::string device;
    RelayClient client;
    std::vector<std::string> heard;
};

// This game as a player who is signed in, with a relay in memory.
class RoomTest : public MatchFixture {
protected:
    RoomTest()
    {
        // Clearing comes first, since the settings written below would otherwise be at risk of
        // being wiped. Identity and session must be set before Connect.
        CachedPrefs::DeleteAll();
        GameData::FindReferences();
        Zorv::InitializeModules();
        Config::SetServer("127.0.0.1:1");
        Settings::SetUserID(7);
        Settings::SetSession("7 " + Settings::deviceID());
        // The profile must carry the same device that the relay's opener is made for.
        account.device = Settings::deviceID();
        MatchHost::Set(&account);
        MatchHost::Set(&seats);
        Network::Initialize();
        NetworkManager::Init("zorv", relay.OpenerFor(Settings::deviceID()));
        EXPECT_TRUE(NetworkManager::Connect());
        relay.Run(1);
    }
    ~RoomTest() override
    {
        // The destructor body runs while the relay member still exists, so the manager drops its
        // opener before the relay goes.
        NetworkManager::Init("", nullptr);
        Network::Initialize();
        CachedPrefs::DeleteAll();
        Config::Init();
    }

    using eHostType = NetworkManager::eHostType;
    void Host(eHostType type = eHostType::others)
    {
        NetworkManager::Host(type);
        relay.Run(0.5);
        NetworkManager::SetRoomAvailable();
        relay.Run(0.5);
    }
    // Into a room of the guest, which keeps those calls.
    void JoinRoomOf(Guest& guest, bool isReturning = false)
    {
        // A guest that was only just built gets time to connect before it creates the room.
        relay.Run(0.5);
        guest.client.Create({.emptyTime = 300'000, .properties = Json::Object{{"mode", "others"}}, .listed = {"mode"}});
        relay.Run(1);
        // A failed assertion leaves only this helper, not the calling test, but it does prevent
        // reading the name of a null room.
        ASSERT_TRUE(guest.client.Room());
        NetworkManager::Join(isReturning, eHostType::others, guest.client.Room()->name, false);
        relay.Run(0.5);
    }
    // An online match between these; the first is on turn.
    static void Play(std::initializer_list<const RelayMember*> members)
    {
        Config::SetSetupGameType(eGameSetupType::onlineHost);
        MapManager::Load();
        StartMatch({"A", "B", "C", "D"});
        // Takes at most four members, one for each seat. With two, seats 0 and 1 get their
        // identities and the others stay as StartMatch left them. A missing or unreadable userId
        // becomes 0.
        for (int i = 0; const RelayMember* member : members) {
            Seat(i).ClearAI();
            Seat(i).deviceId = member->device;
            Seat(i).userId = member->properties["userId"].To<int64_t>().value_or(0);
            Seat(i++).networkActor = member->number;
        }
        DealLand();
    }

    struct Account : MatchAccount {
        // The same 7 stands in the settings, the session text and the profile below; change them
        // together.
        int64_t UserID() const override { return 7; }
        void FillProfile(PhotonUser& seat) const override
        {
            seat.userId = 7;
            seat.deviceId = device;
            // Letters outside ASCII and a rank with a fraction make a mangled name or a rounded
            // number visible.
            seat.SetName("Änn λ");
            seat.rank = 1050.5f;
            seat.preferredColorID = "color_pink";
            seat.availableColorIDs = {"color_pink", "color_red"};
            seat.vipID = "";
        }
        std::string device;
    } account;
    struct Seats : MatchRelay {
        bool IsInRoom(const Player& player) const override
        {
            // Without a room nobody counts as present. Otherwise the seat's networkActor, which
            // Play fills from the member's number, is looked up.
            return NetworkManager::room() && NetworkManager::room()->Find(player.networkActor);
        }
    } seats;
    MemoryRelay relay;
};
