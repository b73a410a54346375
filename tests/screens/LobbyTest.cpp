/*
 * Checks two parts of the lobby: the filter that hides rooms from the player, and the seats that a
 * host shares with the guests of a relay room. The filter is static, so each case resets it, sets
 * one value and asks CheckAll about rooms with a single property. The seats are filled from relay
 * members, and the tests follow who sits where and in which colour as guests come, leave and
 * choose.
 */
#include "core/settings/Settings.h"
#include "data/GameData.h"
#include "match/MatchFixture.h"
#include "match/MatchHost.h"
#include "match/host/MatchAccount.h"
#include "match/state/GameState.h"
#include "network/RelayClient.h"
#include "screens/lobby/MultiplayerFilter.h"
#include "screens/setup/SeatList.h"

using Filter = MultiplayerFilter;

TEST(MultiplayerFilterTest, HidesWhatThePlayerDoesntWant)
{
    CachedPrefs::DeleteAll();
    GameData::FindReferences();
    Filter::Reset();
    const RelayListing plain{"room", true, 1, 4};
    // With suits the room passes, with doesnt it is hidden. {"x", 0} is a room that doesn't tell
    // the property in question. Such a room still passes for fixed cards, 90 seconds and ranked,
    // but is hidden for the other filters tested with it, such as the mode or the fog of war.
    const struct {
        std::function<void()> set;
        Json::Member suits, doesnt; // properties of a room
    } cases[] = {
        {[] { Filter::setup = FilterSetup::Manual; }, {"isAutoSetup", false}, {"isAutoSetup", true}},
        {[] { Filter::gameMode = FilterGameMode::CapitalConquest; }, {"gameMode", "CapitalConquest"}, {"x", 0}},
        {[] { Filter::cardBonus = FilterCardBonus::Fixed; }, {"x", 0}, {"isCardsFixed", false}},
        {[] { Filter::difficulty = FilterDifficulty::Beginner; }, {"difficulty", "beginner"}, {"difficulty", "easy"}},
        {[] { Filter::turnTime = FilterTurnTimer::Seconds90; }, {"x", 0}, {"turnTime", "Unlimited"}},
        {[] { Filter::fogOfWar = FilterFogOfWar::On; }, {"isFogOfWar", true}, {"x", 0}},
        {[] { Filter::alliance = FilterAlliance::Off; }, {"isAlliance", false}, {"x", 0}},
        {[] { Filter::ranked = FilterRanked::Yes; }, {"x", 0}, {"isRanked", false}},
        {[] { Filter::diceRoll = FilterDiceRolls::TrueRandom; }, {"diceRolls", "TrueRandom"}, {"x", 0}},
        {[] { Filter::maxTroops = FilterMaxTroops::Max30; }, {"maxTroops", "Max30"}, {"maxTroops", "Max15"}},
        {[] { Filter::minimumRank = 1; }, {"minimumRank", "1"}, {"x", 0}}, // just this limit
        {[] {}, {"minimumRank", "1"}, {"minimumRank", "5"}},               // never one for better players
    };
    // The player gets the rank that belongs to limit 1, so a room with limit 5 is out of reach
    // even when no filter is set.
    Settings::SetRank(float(DPlayerRating::GetRatingFromFilter(1)->rank));
    for (std::size_t i = 0; i < std::size(cases); ++i) {
        SCOPED_TRACE(i);
        Filter::Reset();
        EXPECT_FALSE(Filter::HasFilters());
        EXPECT_TRUE(Filter::CheckAll(plain));
        cases[i].set();
        // The last case sets no filter, so HasFilters stays false there although one of its rooms
        // is hidden.
        EXPECT_EQ(Filter::HasFilters(), i + 1 < std::size(cases));
        for (bool suits : {true, false}) {
            RelayListing room = plain;
            room.properties = Json::Object{suits ? cases[i].suits : cases[i].doesnt};
            EXPECT_EQ(Filter::CheckAll(room), suits);
        }
    }
    // The last case left the mode at All. That is what gets saved, and Load must bring it back
    // over RapidRound.
    Filter::Save();
    Filter::gameMode = FilterGameMode::RapidRound;
    Filter::Load();
    EXPECT_EQ(Filter::gameMode, FilterGameMode::All);
    CachedPrefs::DeleteAll();
}

class SharedSeatsTest : public MatchFixture {
protected:
    SharedSeatsTest()
    {
        GameData::FindReferences();
        Config::SetSetupGameType(eGameSetupType::friendsHost);
        MatchHost::Set(&account);
        MatchHost::Set(&seats);
        // Comes last because the host's seat is filled from the account, which must be known to
        // MatchHost by then.
        seats.Seat(eGameSetupType::friendsHost);
    }
    ~SharedSeatsTest() override { Config::Init(); }

    // One number gives the relay number, the user id and the device, so Member(2, ...) is user 2
    // on "device2".
    static RelayMember Member(int number, const char* color)
    {
        const std::string device = "device" + std::to_string(number);
        return {number, device,
                Json::Object{{"userId", number},
                             {"deviceId", device},
                             {"name", "Guest " + std::to_string(number)},
                             {"preferredColorId", color},
                             {"availableColorIds", "color_red,color_blue,color_green"}}};
    }
    // What the device sends when its player wants the colour.
    std::string Wish(int seat, const char* color)
    {
        // The seat wears the colour just while the text is written and then gets its old one back,
        // so the wish itself changes nothing in the list.
        const std::string before = std::exchange(seats.At(seat)->colorID, color);
        std::string text = GameState::lobby();
        seats.At(seat)->colorID = before;
        return text;
    }

    // The account has pink where the guests have green. Red and blue belong to both, so those are
    // the colours they can compete for.
    struct Account : MatchAccount {
        void FillProfile(PhotonUser& seat) const override
        {
            seat.SetName("Ana");
            seat.userId = 1;
            seat.deviceId = "device1";
            seat.preferredColorID = "color_red";
            seat.availableColorIDs = AvailableColorIDs();
        }
        std::vector<std::string> AvailableColorIDs() const override
        {
            return {"color_red", "color_blue", "color_pink"};
        }
    } account;
    SeatList seats;
};

TEST_F(SharedSeatsTest, GuestsComeAndGo)
{
    EXPECT_EQ(seats.Count(), 4);
    EXPECT_EQ(seats.CountValidPlayers(), 1);
    EXPECT_FALSE(seats.HasEnoughPlayers());
    const RelayMember host = Member(1, "color_red"), guest = Member(2, "color_red"), other = Member(3, "color_blue");
    EXPECT_FALSE(seats.Seat(host)); // is there already
    EXPECT_TRUE(seats.Seat(guest));
    EXPECT_TRUE(seats.Seat(other));
    EXPECT_EQ(seats.At(1)->DisplayName(), "Guest 2");
    EXPECT_EQ(seats.At(1)->colorID, "color_blue"); // red is the host's
    // Guest 2 wanted red and got blue, the first free one of the guest's colours. That was the
    // wish of guest 3, for whom green is left.
    EXPECT_EQ(seats.At(2)->colorID, "color_green");
    EXPECT_TRUE(seats.HasEnoughPlayers());

    const RelayMember left[] = {host, other};
    seats.FreeSeatsWithout(left);
    // The seat of a guest who left stays in the list, without a colour and open for somebody else.
    // Guest 3 keeps seat 2, and MakePlayers passes over the empty one.
    EXPECT_TRUE(seats.At(1)->IsWaitingForHuman());
    EXPECT_EQ(seats.At(1)->colorID, "");
    EXPECT_EQ(seats.MakePlayers().size(), 2u);
    EXPECT_EQ(seats.MakePlayers().back()->deviceId, "device3");
}

TEST_F(SharedSeatsTest, AGuestChoosesOnlyAFreeColorForTheOwnSeat)
{
    seats.Seat(Member(2, "color_green"));
    seats.Remove(2);
    // Removing a seat and adding a computer player keeps the count at four, so the new one is at
    // index 3.
    seats.Add(true);
    seats.At(3)->colorID = "color_blue";
    // Both name the same device, but user 9 isn't the one who sits there. Device and user must
    // both fit the seat.
    const RelayCall guest{.device = "device2", .user = 2}, thief{.device = "device2", .user = 9};
    const struct {
        const char* about;
        RelayCall sender;
        int seat;
        const char *wish, *gets;
    } cases[] = {
        {"the host's", guest, 1, "color_red", "color_green"},
        {"of another seat", guest, 0, "color_green", "color_red"},
        {"not theirs", guest, 1, "color_black", "color_green"},
        {"for a claimed device", thief, 1, "color_blue", "color_green"},
        {"a computer player's", guest, 1, "color_blue", "color_blue"},
    };
    // The cases share the seats and their order matters: the last one does change seat 1 from
    // green to blue, so the refusals have to come before it.
    for (const auto& [about, sender, seat, wish, gets] : cases) {
        SCOPED_TRACE(about);
        seats.TakeColorOf(sender, Wish(seat, wish));
        EXPECT_EQ(seats.At(seat)->colorID, gets);
    }
    // Two seats can't share a colour, and the computer player is the one who gives way.
    EXPECT_NE(seats.At(3)->colorID, "color_blue");
}

TEST_F(SharedSeatsTest, WhereOnlyPeopleSitOneOfThemMakesRoomForTheHorde)
{
    while (seats.Count() < Config::maxPlayers) seats.Add(false);
    // The host is number 1, so guests from 2 up to the maximum take all the other seats.
    for (int number = 2; number <= Config::maxPlayers; ++number) seats.Seat(Member(number, "color_blue"));
    GameManager::gameMode = eGameMode::ZombieApocalypse;
    // With no open seat and no computer player, the guest at seat 1 has to go, and the device of
    // that guest is returned. The horde takes over the seat itself, so the others keep their
    // places and the count stays the same.
    EXPECT_EQ(seats.SetZombie(), "device2");
    EXPECT_TRUE(seats.At(1)->IsZombie());
    EXPECT_EQ(seats.At(2)->deviceId, "device3");
    EXPECT_EQ(seats.Count(), Config::maxPlayers);
}
