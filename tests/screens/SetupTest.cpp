/*
 * Covers what is decided before a match starts: the presence friends see, seats and their colours,
 * the horde, the options and the order of the maps. The fixture registers a made-up account and a
 * seat list with MatchHost; Seat and Add fill the list, and MakePlayers turns it into the players
 * of the match. Mode, map, setup type and most options are global, so a test sets them before it
 * asks for what follows from them.
 */
#include "core/settings/Settings.h"
#include "data/DCustom.h"
#include "data/DMap.h"
#include "data/DSteamRichPresence.h"
#include "data/DataHost.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "match/MatchFixture.h"
#include "match/MatchHost.h"
#include "match/host/MatchAccount.h"
#include "screens/setup/MapPackOrderComparer.h"
#include "screens/setup/MatchOption.h"
#include "screens/setup/SeatList.h"
#include "screens/setup/SetupScreens.h"
#include "ui/screens/PresenceHost.h"
#include <fmt/format.h>
#include <set>

namespace {
// Five colours for up to six seats, so a full table always has one seat for which none is left.
const std::vector<std::string> colors = {"color_red", "color_blue", "color_green", "color_yellow", "color_pink"};

// Provides the profile of the local player, whose name and preferred blue are expected on seat 0.
struct Account : MatchAccount {
    void FillProfile(PhotonUser& seat) const override
    {
        seat.SetName("Ana");
        seat.availableColorIDs = colors;
        seat.preferredColorID = "color_blue";
    }
    std::vector<std::string> AvailableColorIDs() const override { return colors; }
};

class SetupTest : public MatchFixture {
protected:
    SetupTest()
    {
        MatchHost::Set(&account);
        MatchHost::Set(&seats);
        MapManager::SetMap(GameData::map().classic());
    }
    // A seat without a colour adds the empty string. The size equals the number of seats only if
    // no two of them look the same.
    std::set<std::string> Worn() const
    {
        std::set<std::string> worn;
        for (int i = 0; i < seats.Count(); ++i) worn.insert(seats.At(i)->colorID);
        return worn;
    }
    Account account;
    SeatList seats;
};
} // namespace

TEST_F(SetupTest, FriendsSeeWhatKindOfMatchItIs)
{
    // Joins the three texts of a presence into one string. In the lobby of a local match that
    // gives "Starting Game, Single Player Lobby, Capital Conquest".
    struct Friends : PresenceHost {
        std::string seen;
        void Show(const Presence& presence) override
        {
            seen = fmt::format("{}, {}, {}", TranslationData::steamRichPresence().Text(presence.steamRow),
                               presence.discordState, presence.discordDetails);
        }
    } friends;
    PresenceHost::Set(&friends);
    GameData::FindReferences();
    GameManager::gameMode = eGameMode::CapitalConquest;
    GameManager::isRanked = false;
    const std::tuple<eGameSetupType, const char*, const char*> cases[] = {
        {eGameSetupType::localSingle, "Single Player", "Starting Game, Single Player Lobby"},
        {eGameSetupType::localGroup, "Pass & Play", "Starting Game, Pass & Play Lobby"},
        {eGameSetupType::friendsJoin, "Friends", "In Lobby, Friends Lobby"},
        {eGameSetupType::automatchHost, "Online", "In Lobby, Online Lobby"},
    };
    for (const auto& [type, created, lobby] : cases) {
        Config::SetSetupGameType(type);
        SetupScreens::ShowRichPresence();
        EXPECT_EQ(friends.seen, std::string("Creating Game, Creating Game, ") + created);
        // GetLobbyPresence only returns the presence, so the test shows it itself, whereas
        // ShowRichPresence goes through the host.
        friends.Show(SetupScreens::GetLobbyPresence(seats, "KEY"));
        EXPECT_EQ(friends.seen, std::string(lobby) + ", Capital Conquest");
    }
    // The host is a local of this test and has to be taken out before it goes.
    PresenceHost::Set(nullptr);
}

TEST_F(SetupTest, SeatsAreTakenAndLeft)
{
    seats.Seat(eGameSetupType::localSingle);
    ASSERT_EQ(seats.Count(), 3);
    EXPECT_EQ(seats.At(0)->DisplayName(), "Ana");
    EXPECT_EQ(seats.At(0)->colorID, "color_blue");
    EXPECT_EQ(seats.CountRobotPlayers(), 2);
    // Three seats are taken already and six is the limit, so most of these nine calls must have no
    // effect.
    for (int i = 0; i < 9; ++i) seats.Add(true);
    EXPECT_EQ(seats.Count(), 6);
    while (seats.Count() > 1) seats.Remove(1);
    EXPECT_FALSE(seats.HasEnoughPlayers());

    Config::SetSetupGameType(eGameSetupType::localGroup);
    seats.Seat(eGameSetupType::localGroup);
    seats.Remove(2);
    seats.Remove(1); // somebody else takes it: a group needs two
    EXPECT_EQ(seats.CountHumanPlayers(), 2);
    EXPECT_TRUE(seats.HasEnoughPlayers());
}

TEST_F(SetupTest, NobodyWearsTheColorOfAnother)
{
    seats.Seat(eGameSetupType::localSingle);
    EXPECT_EQ(seats.GetRandomUnusedColor({"color_azure", "color_white"}), "color_white"); // azure is nearly blue
    // Likeness only ranks the colours: with nothing else on offer, azure is returned after all.
    EXPECT_EQ(seats.GetRandomUnusedColor({"color_azure"}), "color_azure");
    seats.Add(true);
    seats.Add(true);
    // The three seats have become five and all differ, which uses up the account's colours.
    EXPECT_EQ(Worn().size(), 5u);
    seats.Add(true); // no colour is left: it gets one at the start
    EXPECT_EQ(seats.At(5)->colorID, "");

    seats.Remove(5);
    // After blue comes green, which a computer player wears. A human may take it: the robot loses
    // it at once, but the call only returns the colour and puts it on nobody.
    const std::string taken = seats.GetNextColor("color_blue", colors, SeatList::eType::LocalHuman);
    EXPECT_EQ(taken, "color_green"); // from a computer player
    EXPECT_FALSE(Worn().contains(taken));
    // A robot gets only what is free: blue, next after red, is worn by seat 0, so it is given the
    // green that has just been released.
    EXPECT_EQ(seats.GetNextColor("color_red", colors, SeatList::eType::Robot), "color_green");

    seats.Add(true);
    std::set<std::string> worn;
    // MakePlayers has to fill the gaps, as six players need six different colours and none may be
    // empty.
    for (const auto& player : seats.MakePlayers()) worn.insert(player->colorID);
    EXPECT_EQ(worn.size(), 6u);
    EXPECT_FALSE(worn.contains(""));
}

TEST_F(SetupTest, TheHordeSitsWhereItsModeIsPlayed)
{
    seats.Seat(eGameSetupType::localSingle);
    // Fills the table, so the horde has to take over a robot's seat instead of adding one.
    for (int i = 0; i < 3; ++i) seats.Add(true);
    GameManager::gameMode = eGameMode::ZombieApocalypse;
    seats.SetZombie();
    // Called twice to show that a second call neither adds another horde nor moves the first.
    seats.SetZombie();
    EXPECT_EQ(seats.Count(), 6);
    ASSERT_TRUE(seats.At(1)->IsZombie());
    EXPECT_EQ(seats.At(1)->colorID, "color_green");
    // Green belongs to the horde alone; whoever wore it before must have changed.
    for (int i = 0; i < 6; ++i) EXPECT_EQ(seats.At(i)->colorID == "color_green", i == 1);
    EXPECT_TRUE(seats.MakePlayers()[1]->IsHorde());

    GameManager::gameMode = eGameMode::CapitalConquest;
    // In any mode but its own the horde gives up its seat, which brings six down to five, and no
    // colour is returned.
    EXPECT_EQ(seats.SetZombie(), "");
    EXPECT_EQ(seats.Count(), 5);
    for (const auto& player : seats.MakePlayers())
        if (player->isAi()) EXPECT_EQ(player->ai()->GetType(), AI::Type::capital);
}

TEST_F(SetupTest, OptionsFollowModeMapAndKindOfMatch)
{
    using M = GameManager;
    // The result of the search isn't compared with the end, so the name must be one that
    // MatchOption::All() contains.
    auto option = [](std::string_view name) -> const MatchOption& {
        return *std::ranges::find(MatchOption::All(), name, &MatchOption::name);
    };
    // Switched on first, so that what Enter resets can be told from what was off anyway.
    M::isFogOfWar = M::isBlockers = M::isAlliance = M::isRanked = true;
    M::turnTime = eTurnTime::Seconds60;
    MatchOption::Enter();
    EXPECT_FALSE(M::isFogOfWar || M::isBlockers || M::isAlliance || M::isRanked);
    EXPECT_EQ(M::turnTime, eTurnTime::Unlimited);
    EXPECT_FALSE(option("TurnTimer").IsVisible());

    // Both start as false, so it is the mode that turns them on. The next mode locks manual
    // placement instead and releases the card bonus, so a lock lasts only as long as its mode.
    M::isAutoSetup = M::isFixedCardValues = false;
    MatchOption::SetGameMode(eGameMode::RapidRound);
    EXPECT_TRUE(M::isAutoSetup && M::isFixedCardValues && option("CardBonus").IsLocked());
    MatchOption::SetGameMode(eGameMode::RapidPercentage);
    EXPECT_TRUE(option("ManualPlacement").IsLocked() && !option("CardBonus").IsLocked());

    // This map brings blockers with it, although Enter had switched them off; the mode is set
    // after the map, so the options are worked out for the new one.
    MapManager::SetMap(GameData::map().frozenClassic());
    MatchOption::SetGameMode(eGameMode::WorldDomination);
    EXPECT_TRUE(M::isBlockers && option("Blockers").IsLocked());

    Config::SetSetupGameType(eGameSetupType::onlineHost);
    // A player of rank 0 can't ask for a minimum of 5, so it drops to 0 and is locked, while the
    // maximum stays open. Online the unlimited turn becomes 120 seconds.
    Settings::SetRank(0);
    M::turnTime = eTurnTime::Unlimited;
    M::minimumRank = M::maximumRank = 5;
    MatchOption::Enter();
    EXPECT_EQ(M::turnTime, eTurnTime::Seconds120);
    EXPECT_EQ(M::minimumRank, 0);
    EXPECT_TRUE(option("MinimumRank").IsLocked() && !option("MaximumRank").IsLocked());
    EXPECT_FALSE(option("TurnTimer").options.back().IsVisible());
}

TEST_F(SetupTest, GamesThatCanBePlayedComeFirst)
{
    // Owns two packs, calls every map available and only the castle free, so the order depends on
    // nothing else the player might have.
    struct Owned : DataHost {
        std::set<std::string_view> packs = {"mapPack_free", "mapPack_europe"};
        bool HasItem(std::string_view id) const override { return packs.contains(id); }
        bool IsMapAvailable(std::string_view) const override { return true; }
        bool IsFreeMap(std::string_view id) const override { return id == "castle"; }
    } host;
    DataHost::Set(&host);
    const auto games = MapPackOrderComparer::GetGames(eGameSetupType::localSingle);
    const auto maps = MapPackOrderComparer::GetGames(eGameSetupType::localGroup);
    // Gives the index in the group list, or its size if the game isn't in it, which is how a
    // missing map is recognised below.
    auto placeOf = [&](const DGame* game) { return std::ranges::find(maps, game) - maps.begin(); };
    const auto& rows = GameData::custom();
    EXPECT_TRUE(games.front()->IsScenario());
    EXPECT_EQ(maps.front(), rows.custom_castle());
    EXPECT_EQ(placeOf(rows.custom_classic()), 1);
    // Europe's pack is owned and Asia's isn't, so Europe has to come first.
    EXPECT_LT(placeOf(rows.custom_europe()), placeOf(rows.custom_asia()));
    EXPECT_TRUE(std::ranges::is_sorted(
        games, [](const DGame* x, const DGame* y) { return MapPackOrderComparer::Compare(x, y) < 0; }));

    // Maps that can only be given away are there for whoever has them.
    const std::size_t count = maps.size();
    EXPECT_EQ(placeOf(rows.custom_creatorOne()), std::ssize(maps));
    // Owning the pack adds exactly one game. The list is fetched anew for this, as maps still
    // holds the earlier result.
    host.packs.insert("mapPack_single_creatorOne");
    EXPECT_EQ(MapPackOrderComparer::GetGames(eGameSetupType::localGroup).size(), count + 1);
    DataHost::Set(nullptr);
}
