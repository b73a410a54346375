/*
 * Tests the seat of a player: whether it is played on this device, what land and troops it counts,
 * how its names are shown, how an AI takes over for an absent human and what is forgotten when the
 * seat goes. Seats and lands are reached by index through Seat and Land and changed directly.
 * Where the answer depends on the account or the relay, a small struct that overrides the methods
 * in question is put into MatchHost first.
 */
#include "MatchFixture.h"
#include "core/device/Platform.h"
#include "match/MatchHost.h"
#include "match/host/MatchAccount.h"
#include "match/host/MatchRelay.h"

using testing::ElementsAre;
using testing::UnorderedElementsAre;

class PlayerTest : public MatchFixture {};

TEST_F(PlayerTest, IsPlayedOnThisDevice)
{
    struct Account : MatchAccount {
        int64_t UserID() const override { return 7; }
    } account;
    MatchHost::Set(&account);
    StartMatch({"P", "Ann", "Bob"});
    // One character for each seat, the first letter of its name if it is played here and a dash if
    // not, so "PA-" means the first two of three.
    auto own = [] {
        std::string own;
        for (const Player* player : GameManager::players) own += player->isDevice() ? player->Name()[0] : '-';
        return own;
    };
    EXPECT_EQ(own(), "P--") << "the only human";
    // With two humans on one device the one on turn counts. When Bob's AI is on turn both do, and
    // devicePlayer() is then the first seat.
    Seat(1).ClearAI();
    EXPECT_EQ(own(), "P--") << "the one on turn";
    GameManager::game()->SetPlayer(&Seat(2), false);
    EXPECT_EQ(own(), "PA-") << "all of them while an AI plays";
    EXPECT_EQ(GameManager::game()->devicePlayer(), &Seat(0));

    // Online the user id decides instead: no seat has the account's 7 at first, and once Ann's has
    // it, hers is the one.
    Config::SetSetupGameType(eGameSetupType::onlineHost);
    EXPECT_EQ(own(), "---");
    Seat(1).userId = 7;
    EXPECT_EQ(own(), "-A-");
}

TEST_F(PlayerTest, CountsItsLand)
{
    LoadRow(7);
    StartMatch({"P", "Ann"});
    for (int i : {0, 1, 2, 6}) Land(i).SetPlayer(&Seat(0));
    Land(4).SetPlayer(&Seat(1));
    // Each land gets its index as units, so a sum shows which lands went into it: 0 + 1 + 2 + 6
    // for the seat's own, with the 10 in hand on top.
    for (int i = 0; i < 7; ++i) Land(i).SetUnits(i);
    Land(5).SetBlocker(true);
    Land(6).SetIsCapital(true);
    Seat(0).SetUnits(10);
    EXPECT_EQ(Seat(0).totalUnits(), 10 + 0 + 1 + 2 + 6);
    EXPECT_THAT(Seat(0).countriesOwn(), ElementsAre(&Land(0), &Land(1), &Land(2), &Land(6)));
    EXPECT_EQ(Seat(0).CountriesOwnCount(), 4);
    // Land 3 belongs to nobody and still counts as enemy land, while the blocker 5 doesn't. It is
    // missing from the share too, which is 4 of 6 and not of 7.
    EXPECT_THAT(Seat(0).countriesEnemy(), ElementsAre(&Land(3), &Land(4)));
    EXPECT_FLOAT_EQ(Seat(0).countriesOwnPercentage(), 4 / 6.f);
    EXPECT_EQ(Seat(0).ContinentsOwnCount(), 2);
    EXPECT_EQ(Seat(0).continentsOwnBonus(), 2 + 4);
    EXPECT_EQ(Seat(0).CapitalCount(), 1);

    GameManager::maxTroops = eMaxTroops::Max15;
    // The troop cap has an effect only in a development build. Land 1 is then full with 15 units
    // and drops out of the deployable ones.
    Platform::Init({.isDevelopment = true});
    Land(1).SetUnits(15);
    EXPECT_THAT(Seat(0).CountriesDeployable(), ElementsAre(&Land(0), &Land(2), &Land(6)));
}

TEST_F(PlayerTest, NamesAreSafeInMatchTexts)
{
    struct Account : MatchAccount {
        bool IsOffensiveName(std::string_view name) const override { return name == "rude"; }
    } account;
    MatchHost::Set(&account);
    // Σ and ϟ also occur as marks in the text of a saved match, so Name() puts a question mark for
    // each such character, while DisplayName() keeps what was entered.
    Player player("Σλ ϟ");
    EXPECT_EQ(player.Name(), "?? ?");
    EXPECT_EQ(player.DisplayName(), "Σλ ϟ");
    player.colorID = "color_blue";
    player.SetName("rude");
    // ServerName() gives the offensive name unchanged; the one to be displayed has to differ.
    EXPECT_EQ(player.ServerName(), "rude");
    EXPECT_NE(player.DisplayName(), "rude");
    // Markup in a name must not get into the coloured text as it is, or it would change how the
    // text is drawn.
    player.SetName("<size=900>");
    EXPECT_EQ(player.ColoredDisplayName().find("<size=900>"), std::string::npos) << "shown as it is written";
}

// The relay of an online match, which notes what it should send.
struct NotingRelay : MatchRelay {
    bool isHost = true;
    // One text for each noted call, in the order they come, so ElementsAre checks the sequence as
    // well. The two methods that take a list note just its size.
    std::vector<std::string> sent;
    bool IsHost() const override { return isHost; }
    void SyncAutomation(Player& player, bool isAutomated) override
    {
        sent.push_back(player.Name() + (isAutomated ? " automated" : " back"));
    }
    void BreakAlliance(Player& player, Player& other, bool) override
    {
        sent.push_back(player.Name() + " breaks with " + other.Name());
    }
    void ClearAlliance(Player& player, Player& other) override
    {
        sent.push_back(player.Name() + " asks " + other.Name() + " no more");
    }
    void SyncAutomatedBrokenAlliances(Player&, std::span<Player* const> others) override
    {
        sent.push_back(std::to_string(others.size()) + " broken");
    }
    void WarnAutomatedBrokenAlliances(Player&, std::span<Player* const> others) override
    {
        sent.push_back(std::to_string(others.size()) + " warned");
    }
};

TEST_F(PlayerTest, AutomationTakesOverAndBreaksAlliances)
{
    NotingRelay relay;
    MatchHost::Set(&relay);
    StartMatch({"P", "Ann", "Bob", "Cat"});
    // An alliance in force and one merely asked for end differently: the first is broken, the
    // second withdrawn, and only the first goes into the list of broken ones.
    Seat(0).GetSocialInfo(&Seat(1))->allianceState = AllianceState::Active;
    Seat(0).GetSocialInfo(&Seat(2))->allianceState = AllianceState::Pending;

    relay.isHost = false;
    // Off the host, passing false does nothing for a human seat, and passing true does nothing for
    // an AI seat. True on the human seat below does start the automation without being host.
    Seat(0).StartAutomation(false);
    Seat(1).StartAutomation(true);
    EXPECT_TRUE(relay.sent.empty()) << "only the host, and never for an AI player";
    Seat(0).StartAutomation(true);
    ASSERT_TRUE(Seat(0).HasAutomatedAI());
    // Automation doesn't turn the seat into an AI seat: isAi() stays false, and isCurrentlyAI() is
    // the one that has to go back to false when the player returns.
    EXPECT_FALSE(Seat(0).isAi());
    EXPECT_EQ(Seat(0).automatedAi()->GetPersona(), AI::Persona::automated);
    EXPECT_THAT(relay.sent, ElementsAre("P breaks with Ann", "P asks Bob no more", "1 broken", "P automated"));

    relay.sent.clear();
    relay.isHost = true;
    Seat(0).TrackMove();
    EXPECT_EQ(Seat(0).statsMovedAutomated, 1);
    // Activity of the player ends the automation. The warning about the broken alliance goes out
    // before the news that the player is back.
    Seat(0).ResetTimeInactive();
    EXPECT_FALSE(Seat(0).isCurrentlyAI());
    EXPECT_THAT(relay.sent, ElementsAre("1 warned", "P back"));
}

TEST_F(PlayerTest, NothingRemembersASeatThatIsGone)
{
    StartMatch({"P", "Ann", "Bob"});
    DealLand();
    Player& ann = Seat(1);
    // Ann is put wherever a pointer to her may be kept: among attackers, in social info, among the
    // lost, on turn and as former owner of a land. Leaving her out of ArrangeSeats must clear
    // these, or they would point to a seat that no longer exists.
    Seat(0).AddAttackedBy(&ann);
    Seat(0).GetSocialInfo(&ann)->isIgnoring = true;
    GameManager::game()->AddPlayerLost(ann);
    GameManager::game()->SetPlayer(&ann, false);
    Land(0).SetPlayer(&ann);
    Land(0).SetPlayer(&Seat(2));
    GameManager::ArrangeSeats({&Seat(2), &Seat(0)}, {});
    // Indexes follow the new order from here on, so Bob is seat 0 and P is seat 1.
    EXPECT_EQ(Seat(0).Name(), "Bob");
    EXPECT_TRUE(Seat(1).attackedBy.empty());
    EXPECT_TRUE(GameManager::game()->playersLost.empty());
    EXPECT_EQ(GameManager::game()->player(), nullptr);
    EXPECT_EQ(Land(0).PrevPlayer(), nullptr);
    EXPECT_TRUE(Land(1).IsUnclaimed());
    EXPECT_EQ(Land(2).Player(), &Seat(0));
}

TEST_F(PlayerTest, Statistics)
{
    StartMatch({"P", "Ann"});
    // Faces count from 0 to 5, so 6 and -1 are ignored and statsDice ends with one 0 and two 5s.
    for (int face : {0, 5, 5, 6, -1}) Seat(0).TrackDice(face);
    Seat(0).TrackMove();
    GameManager::currentRound = 4;
    // One trade counts as three cards and notes the current round, which is why the round is set
    // just before.
    Seat(0).OnTradedInCards();
    EXPECT_EQ(Seat(0).statsCardsTraded, 3);
    EXPECT_EQ(Seat(0).LastCardTradeRound(), 4);
    Seat(0).ResetTracking();
    EXPECT_THAT(Seat(0).statsDice, ElementsAre(1, 0, 0, 0, 0, 2)) << "dice are kept";
    // The reset clears statsMoved and statsCardsTraded but leaves this counter and the dice.
    EXPECT_EQ(Seat(0).statsMovedOffline, 1);
    EXPECT_EQ(Seat(0).statsMoved + Seat(0).statsCardsTraded, 0);
}
