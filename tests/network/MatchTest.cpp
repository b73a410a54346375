/*
 * Plays matches between this device and two scripted guests over a simulated relay, and checks
 * what calls from the network do to the board, the turn, the end of the match and its record. Meet
 * seats everybody; a test then arranges a board by hand, takes texts of it from GameState and has
 * ben or carl send them back as fresh or outdated news. What this device tells is read from the
 * guests' heard lists, and relay.Run lets the given seconds pass. The state of GameManager is
 * static, so tests that lose the line first store the texts from which the match is built again.
 */
#include "RoomFixture.h"
#include "data/DMap.h"
#include "match/MatchHost.h"
#include "match/TestHorde.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchScreen.h"
#include "match/host/MatchSession.h"
#include "match/modes/CapitalGameControl.h"
#include "match/state/GameState.h"
#include "network/NetworkScreens.h"
#include "network/match/MatchActivity.h"
#include "network/match/MatchReturn.h"
#include "network/match/MatchStart.h"
#include "network/match/NetworkZorv.h"
#include "network/room/NetworkCall.h"
#include <array>
#include <chrono>
#include <climits>
#include <random>
#include <set>

using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;
using Target = RelayClient::Target;

namespace {
// A match that this device plays with two others: the seats are this player's, a guest's, another guest's and an AI's.
class MatchTest : public RoomTest {
protected:
    // Brings the three devices into one room and starts a match. With isHost this device opens the
    // room, else ben does; carl comes last either way. The seats don't depend on that: this device
    // has 0, ben 1, carl 2. A failed ASSERT leaves only this helper, and the test goes on after
    // it.
    void Meet(bool isHost)
    {
        if (isHost) {
            Host();
            relay.Run(1);
            ASSERT_TRUE(ben.client.Join(NetworkManager::room()->name));
        } else {
            JoinRoomOf(ben);
        }
        relay.Run(1);
        ASSERT_TRUE(carl.client.Join(NetworkManager::room()->name));
        relay.Run(1);
        ASSERT_EQ(NetworkManager::players().size(), 3u);
        Play({&NetworkManager::player(), &Member(ben), &Member(carl)});
        NetworkZorv::Initialize();
        MatchHost::Set(&session);
        MatchHost::Set(&screen);
        GameManager::hasStarted = true;
    }
    // The guest must be in the room at this moment, as the pointer that is looked up is
    // dereferenced unchecked.
    const RelayMember& Member(const Guest& guest) { return *NetworkManager::GetPlayer(guest.device); }
    // Sends to everybody else in the room and lets 0.3 seconds pass, so that the call has been
    // handled here when this returns. Calls for another view or target have to use guest.client
    // directly.
    void Call(Guest& guest, const char* name, Json::List args)
    {
        guest.client.Call(1, name, Target::Others, std::move(args));
        relay.Run(0.3);
    }
    // The name must have been read before the line was lost. Connecting and joining get a second
    // each, since Join needs the connection. This device is then the latest to have come into the
    // room, behind both guests if they are still there, which matters for who becomes host next.
    void ReturnTo(const std::string& room)
    {
        relay.Restore(Settings::deviceID());
        NetworkManager::Connect();
        relay.Run(1);
        NetworkManager::Join(true, NetworkManager::eHostType::others, room, false);
        relay.Run(1);
    }
    // The match ends while the line is broken; then this device is in the room again, and only that is known of the
    // end.
    void MissTheEnd(bool isAlone)
    {
        const std::string room = NetworkManager::room()->name;
        relay.Lose(Settings::deviceID());
        // Long enough for the loss to be noticed: after 8 seconds of a dead line the device still
        // counts as joined, as AHostWithoutALineDoesNotWinAlone checks, and after 11 it is out of
        // the room.
        relay.Run(11);
        // Both calls are kept by the relay, so they reach this device when it joins again. They
        // name seat 1 as the winner, which is what later checks of screen.winner rely on.
        ben.client.Call(1, "RPC_Call_Buffered", Target::OthersKept, {1, "RPC_EndGameWinner", 1});
        ben.client.Call(1, "RPC_Call_Buffered", Target::AllKept, {2, "RPC_ShowGameEnd", 1});
        if (isAlone)
            for (Guest* guest : {&ben, &carl}) guest->client.Leave();
        ReturnTo(room);
        ASSERT_TRUE(NetworkManager::isJoined());
        EXPECT_EQ(screen.winner, nullptr) << "with the board from before";
    }
    // Empties the room so that a loop can call Meet again. This device goes last, after the
    // guests.
    void Part()
    {
        for (Guest* guest : {&ben, &carl}) guest->client.Leave();
        NetworkManager::Leave(true, false);
        relay.Run(1);
    }
    // So much land for each seat, one after the other.
    static void Deal(const std::vector<int>& counts)
    {
        // Runs on from seat to seat: {0, 20, 22, 0} gives lands 0 to 19 to seat 1 and 20 to 41 to
        // seat 2. The counts may add up to no more than the board's 42 lands; with a smaller sum
        // the remaining lands keep their owner.
        int place = 0;
        for (std::size_t seat = 0; seat < counts.size(); ++seat)
            for (int i = 0; i < counts[seat]; ++i) Land(place++).SetPlayer(&Seat(int(seat)));
    }
    // Wraps the claim in the envelope of kept calls under a number of its own. The first is 101,
    // well away from the 1 and 2 that tests write by hand, so no two claims of a test look like
    // the same call.
    void ClaimEnd(Guest& guest, int winner)
    {
        Call(guest, "RPC_Call_Buffered", {++claims, "RPC_EndGameWinner", winner});
    }
    // Puts the turn on a seat by hand, at its first phase. Many tests do this only to take the
    // text of a position and then go back to another one.
    static void GiveTurnTo(int seat)
    {
        GameManager::game()->SetPlayer(&Seat(seat), false);
        GameManager::game()->SetMode(GameControl::eMode::deploy);
    }

    // Stands for the match's record. End counts how often it is closed and has the winner track a
    // move, so that a test can see whether anything done while closing shows up in the winner's
    // statistics. The winner must not be null. Start keeps the players it is given.
    struct Session : MatchSession {
        int ends = 0;
        std::vector<Player*> inactive;
        void End(std::span<Player* const>, Player* winner) override
        {
            ++ends;
            winner->TrackMove();
        }
        void Start(bool, std::span<Player* const> players) override { inactive = {players.begin(), players.end()}; }
    } session;
    // Stands for the screen of the match. winner keeps the last player shown until a test sets it
    // back to null, which is how a second showing is noticed. isCurrent is set to false where
    // another screen lies in front.
    struct Screen : MatchScreen {
        Player* winner = nullptr;
        int closings = 0;
        bool isCurrent = true;
        bool IsCurrent() const override { return isCurrent; }
        void SetupWinner(Player& player) override { winner = &player; }
        void CloseForTimeOut() override { ++closings; }
    } screen;
    // The numbers tell the guests apart: carl's device appears as device3 in the log.
    Guest ben{relay, 2}, carl{relay, 3};
    int claims = 100;
};
} // namespace

TEST_F(MatchTest, WhoHasMovedTakesNoOlderBoard)
{
    Meet(false);
    GiveTurnTo(1);
    // Written before seat 0 got its five units and before it deployed, so this is what the others
    // would send if they hadn't heard of either.
    const std::string before = GameState::players();
    GiveTurnTo(0);
    const std::string ownTurn = GameState::selection();
    GiveTurnTo(1);
    Seat(0).SetUnits(5);
    // Nothing has been moved here yet, so the board from ben is taken, together with the turn it
    // gives to seat 0.
    Call(ben, "RPC_RefreshState", {GameState::players(), ownTurn});
    ASSERT_EQ(GameManager::game()->player(), &Seat(0));
    ASSERT_EQ(Seat(0).Units(), 5);

    const int units = Land(0).Units();
    ASSERT_TRUE(GameManager::game()->Deploy(&Land(0), 2));
    relay.Run(0.3);
    EXPECT_THAT(carl.heard, Contains(StartsWith("RPC_Deploy")));
    // The old board comes both alone and with a selection that names the right seat. Neither may
    // undo the two units just deployed.
    Call(ben, "RPC_RefreshPlayers", {before});
    Call(ben, "RPC_RefreshState", {before, ownTurn});
    EXPECT_EQ(Land(0).Units(), units + 2) << "sent before the move was known";

    // The turn goes to seat 2 and back only to get the text of that selection. Sent with the same
    // old board, it does end the turn, unlike the one before, which named the seat that was on
    // turn anyway.
    GiveTurnTo(2);
    const std::string nextTurn = GameState::selection();
    GiveTurnTo(0);
    Call(ben, "RPC_RefreshState", {before, nextTurn});
    EXPECT_EQ(GameManager::game()->player(), &Seat(2)) << "the host ends a turn whose time is up";
    EXPECT_EQ(screen.closings, 1) << "a picker of troops may be open";
}

// All lines may break while the player thinks about how many troops to move in.
TEST_F(MatchTest, TheRecordHasAConquestAsSoonAsTheOthersHaveIt)
{
    Meet(false);
    GiveTurnTo(0);
    // Emptied first, so that an event found at the end can only come from the refresh below.
    relay.savedEvents.clear();
    MatchHost::Relay().RefreshPlayers();
    relay.Run(2);
    EXPECT_THAT(carl.heard, Contains(StartsWith("RPC_RefreshPlayers")));
    EXPECT_TRUE(relay.savedEvents.contains(int(NetworkBehaviour::EventID::RefreshPlayers)));
}

// Else the device that shows its player's defeat knows another match, and tells it to whoever comes back.
TEST_F(MatchTest, WhatABattleBroughtIsKnownBehindTheEndScreen)
{
    Meet(false);
    GiveTurnTo(1);
    // Now the end screen lies over the match, and calls about the board must still be carried out.
    screen.isCurrent = false;
    Call(ben, "RPC_CountriesConquered", {1, Json::List{4}});
    // Seat 1 is the first argument, and the 5 of the first list is what has to arrive in
    // statsDefeated.
    Call(ben, "RPC_SyncPlayerTracking", {1, 2, Json::List{3, 5}, Json::List{2, 0}});
    EXPECT_EQ(Seat(1).countriesConquered.size(), 1u);
    EXPECT_EQ(Seat(1).statsDefeated, 5);
}

// After land was claimed, the first turn can be of any seat.
TEST_F(MatchTest, WhoClaimsTheLastLandTellsWhoseTurnBegins)
{
    Meet(false);
    // This device has seat 0 and isn't on turn, yet its board has to go out.
    GiveTurnTo(2);
    MatchHost::Relay().RefreshState();
    relay.Run(0.3);
    EXPECT_THAT(ben.heard, Contains(StartsWith("RPC_RefreshState")));
}

// The others believe only who is on turn: after a board that names another seat they would refuse the horde's.
TEST_F(MatchTest, WhoClaimsTheLastLandTellsOfTheHordesTurnAlone)
{
    TestHorde::Install();
    GameManager::gameMode = eGameMode::ZombieApocalypse;
    Meet(false);
    Seat(3).SetupAI(AI::Type::zombie, AI::Difficulty::medium, AI::Persona::zombie);
    // Three times 14 makes 42, so no land is left to claim and Next has to leave the claiming
    // phase. The horde in seat 3 owns nothing and still gets the first turn.
    Deal({14, 14, 14});
    GameManager::currentRound = -1;
    GameManager::game()->SetMode(GameControl::eMode::claim);
    GameManager::game()->Next(false);
    relay.Run(0.3);
    ASSERT_EQ(GameManager::game()->player(), &Seat(3));
    // Only the boards are kept, in their order. Exactly one may remain, and it has to name the
    // horde's turn; an earlier one for another seat would make two.
    std::erase_if(ben.heard, [](const std::string& call) { return !call.starts_with("RPC_RefreshState"); });
    EXPECT_THAT(ben.heard, testing::ElementsAre(HasSubstr(GameState::selection())));
    AI::SetMaker(nullptr);
}

TEST_F(MatchTest, ATurnThatTheHostHasEndedStaysEnded)
{
    Meet(false);
    // Two positions are written down: seat 2 at the end of its turn, then seat 3 on turn with four
    // units. Afterwards the first is set up again, as if nothing had been heard yet.
    GiveTurnTo(2);
    GameManager::game()->SetMode(GameControl::eMode::fortify);
    const std::string before = GameState::players(), lastTurn = GameState::selection();
    GiveTurnTo(3);
    Seat(3).SetUnits(4);
    const std::string players = GameState::players(), nextTurn = GameState::selection();
    GiveTurnTo(2);
    Call(ben, "RPC_RefreshState", {players, nextTurn});
    // Carl has seat 2 and would have been entitled to speak a moment ago. His texts come after the
    // host's and must not bring back his turn or the old units.
    Call(carl, "RPC_RefreshState", {before, lastTurn});
    Call(carl, "RPC_RefreshPlayers", {before});
    EXPECT_EQ(GameManager::game()->player(), &Seat(3)) << "carl hadn't heard of it yet";
    EXPECT_EQ(Seat(3).Units(), 4);
}

TEST_F(MatchTest, WhoComesBackFirstHearsHowTheMatchStands)
{
    Meet(false);
    GiveTurnTo(0);
    Seat(0).SetUnits(5);
    // The record's position has seat 0 on turn with 5 units, the newest one seat 3 on turn with 9.
    // The numbers differ so that the checks can tell which of the two was taken.
    const std::string old = GameState::players(), ownTurn = GameState::selection();
    GiveTurnTo(3);
    Seat(0).SetUnits(9);
    const std::string newest = GameState::players(), lastTurn = GameState::selection();
    MissTheEnd(false);

    NetworkZorv::TakeMatch({}, old, ownTurn); // as the record has it
    carl.heard.clear();
    // The move succeeds on this device but isn't told, because the device doesn't know yet whether
    // its board is current.
    ASSERT_TRUE(GameManager::game()->Deploy(&Land(0), 2));
    relay.Run(0.3);
    EXPECT_THAT(carl.heard, Not(Contains(StartsWith("RPC_Deploy")))) << "a move on an old board";
    // The first argument says for which device the answer is. It replaces the board together with
    // the move made on it, and then the end that was waiting since MissTheEnd can be shown.
    Call(ben, "RPC_GetGameState", {Settings::deviceID(), newest, lastTurn});
    EXPECT_EQ(Seat(0).Units(), 9);
    EXPECT_EQ(GameManager::game()->player(), &Seat(3));
    EXPECT_EQ(screen.winner, &Seat(1));
}

// The host answers before it has heard of the last move, which this device has.
TEST_F(MatchTest, WhoComesBackKeepsAMoveThatOvertookTheAnswer)
{
    Meet(false);
    GiveTurnTo(1);
    const std::string old = GameState::players(), before = GameState::selection();
    GiveTurnTo(2);
    // The newer position gets a higher sequence number than the older one. Without that step the
    // two would differ only in whose turn it is, and the number is what tells which came later.
    GameManager::SetSequenceCallID(GameManager::SequenceCallID() + 1);
    const std::string newest = GameState::players(), after = GameState::selection();
    MissTheEnd(false);
    NetworkZorv::TakeMatch({}, old, before); // as the record has it
    Call(ben, "RPC_RefreshState", {newest, after});
    // The host's answer is older than the board that ben has just sent. It may not bring seat 1's
    // turn back, but it still ends the waiting, so that this device can tell its own moves again.
    Call(ben, "RPC_GetGameState", {Settings::deviceID(), old, before});
    EXPECT_EQ(GameManager::game()->player(), &Seat(2));
    EXPECT_FALSE(Network::IsBehind());
}

// It comes late when the host was away itself: then this device has moved on the same board.
TEST_F(MatchTest, WhoComesBackKeepsMovesOfWhichTheAnswerKnowsNothing)
{
    for (const bool hasTurnGoneOn : {false, true}) {
        Meet(false);
        GameManager::currentRound = 0;
        GiveTurnTo(1);
        const std::string nextTurn = GameState::selection();
        GiveTurnTo(0);
        // The answer is written with the same number as the stored texts, so it knows of no move
        // beyond them.
        GameManager::SetSequenceCallID(5);
        // These three texts stand for the match as the record has it. MatchReturn::Reconnect
        // builds the game from them, so they have to be filled before it is called.
        GameManager::gameStateSetup = GameState::setup();
        GameManager::gameStatePlayers = GameState::players();
        GameManager::gameStateSelection = GameState::selection();
        // The flag is set only while the answer is written. It marks something that the answer
        // knows and the stored board doesn't, and the seat is put back right after.
        Seat(2).isSpectator = true; // only since then
        const std::string answer = GameState::players();
        Seat(2).isSpectator = false;
        const std::string room = NetworkManager::room()->name;
        relay.Lose(Settings::deviceID());
        relay.Run(11);
        ReturnTo(room);
        MatchReturn::Reconnect();
        // Read after Reconnect, since the board has been built anew. Seat 0 then gets just the two
        // units that it deploys.
        const int units = Land(0).Units();
        Seat(0).SetUnits(2);
        ASSERT_TRUE(GameManager::game()->Deploy(&Land(0), 2));
        carl.heard.clear();
        // If the answer has the same turn, the deployment stays (units + 2) and this device sends
        // its board to the others. If the turn has gone on to seat 1, the answer's board counts
        // (units + 0) and nothing is sent. News such as the spectator flag is taken in both cases.
        Call(ben, "RPC_GetGameState",
             {Settings::deviceID(), answer, hasTurnGoneOn ? nextTurn : GameManager::gameStateSelection});
        EXPECT_TRUE(Seat(2).isSpectator);
        EXPECT_EQ(Land(0).Units(), units + (hasTurnGoneOn ? 0 : 2));
        EXPECT_EQ(std::ranges::any_of(carl.heard, [](auto& call) { return call.starts_with("RPC_RefreshState"); }),
                  !hasTurnGoneOn);
        Part();
    }
}

// Whoever wrote the text had not heard of it yet.
TEST_F(MatchTest, WhoWatchesGoesOnWatching)
{
    Meet(false);
    GiveTurnTo(1);
    const std::string setup = GameState::setup(), before = GameState::players(), selection = GameState::selection();
    // Carl says that he only watches. The texts taken above don't know it, and neither a plain
    // refresh nor an answer to a device that is behind may undo it.
    Call(carl, "RPC_SetSpectator", {2});
    Call(ben, "RPC_RefreshState", {before, selection});
    EXPECT_TRUE(Seat(2).isSpectator);
    Network::SetIsBehind(true);
    Call(ben, "RPC_GetGameState", {Settings::deviceID(), before, selection});
    EXPECT_TRUE(Seat(2).isSpectator);
    // Makes a text that claims that this device's own player watches. It is ignored in an ordinary
    // refresh but believed in an answer while the device is behind, for then its own knowledge may
    // be the older one.
    Seat(0).isSpectator = true;
    const std::string wrong = GameState::players();
    Seat(0).isSpectator = false;
    Call(ben, "RPC_RefreshState", {wrong, selection});
    EXPECT_FALSE(Seat(0).isSpectator) << "only this device knows whether its player watches";
    Network::SetIsBehind(true);
    Call(ben, "RPC_GetGameState", {Settings::deviceID(), wrong, selection});
    EXPECT_TRUE(Seat(0).isSpectator) << "unless it was started again since";

    // That a seat goes on watching holds within one match. After ClearGame the same texts are
    // taken literally, and the flag is gone.
    GameManager::ClearGame();
    GameState::SetAll(setup, before, selection);
    EXPECT_FALSE(Seat(2).isSpectator) << "in the next match";
}

// Meanwhile a move finds the last board and the rules that were chosen at home since.
TEST_F(MatchTest, WhoComesBackFromHomeWaitsForTheMatchBeforeItsMoves)
{
    GameManager::gameMode = eGameMode::CapitalConquest;
    Meet(false);
    GiveTurnTo(1);
    GameManager::gameStateSetup = GameState::setup();
    GameManager::gameStatePlayers = GameState::players();
    GameManager::gameStateSelection = GameState::selection();
    const std::string room = NetworkManager::room()->name;
    relay.Lose(Settings::deviceID());
    relay.Run(11);
    // What happens at home: no game, no seats and another mode chosen. The match must not be built
    // from any of this.
    GameManager::ClearGame();
    GameManager::SetSeats({});
    GameManager::gameMode = eGameMode::WorldDomination;
    ReturnTo(room);
    // Comes while there is no match to apply it to. It must neither fail nor start one under the
    // wrong rules.
    Call(ben, "RPC_RefreshState", {GameManager::gameStatePlayers, GameManager::gameStateSelection});
    MatchReturn::Reconnect();
    // gameMode was set to WorldDomination above, so a CapitalGameControl proves that the mode came
    // from the stored setup text.
    EXPECT_TRUE(dynamic_cast<CapitalGameControl*>(GameManager::game()));
}

// Its line may be dead without anybody having noticed.
TEST_F(MatchTest, WhoComesBackToASilentHostStillTellsItsMoves)
{
    Meet(false);
    GameManager::currentRound = 0;
    GiveTurnTo(0);
    GameManager::gameStateSetup = GameState::setup();
    GameManager::gameStatePlayers = GameState::players();
    GameManager::gameStateSelection = GameState::selection();
    const std::string room = NetworkManager::room()->name;
    relay.Lose(Settings::deviceID());
    relay.Run(11);
    ReturnTo(room);
    // Nobody sends RPC_GetGameState after this, so ben is a host who is silent.
    MatchReturn::Reconnect();
    relay.Run(1);
    GameManager::game()->ForceNext();
    ASSERT_EQ(GameManager::GetCurrentTurn(), 1);
    // Cleared after the turn has gone on, so the board that is looked for must be one sent during
    // the following 20 seconds, when the waiting for the host ends. It has to contain the present
    // selection, not the one from the record.
    carl.heard.clear();
    relay.Run(20);
    EXPECT_THAT(carl.heard, Contains(AllOf(StartsWith("RPC_RefreshState"), HasSubstr(GameState::selection()))))
        << "this device would play on alone";
}

// An AI player went on for them. The host, whose line is dead, hears of nobody, and the next one would let it go on.
TEST_F(MatchTest, WhoIsThereAgainPlaysThemselvesWhateverTheHostKnows)
{
    Meet(false);
    GiveTurnTo(2);
    // Hands seat 2 to an AI player once more and tells whether that worked, so each of the two
    // ways back starts from an automated seat. The call belongs to view 6, so the helper Call,
    // which uses view 1, doesn't fit.
    const auto automate = [&] {
        ben.client.Call(6, "RPC_SyncAutomation", Target::Others, {2, true});
        relay.Run(0.3);
        return Seat(2).IsCurrentlyAutomated();
    };
    ASSERT_TRUE(automate());
    Call(carl, "RPC_Call_Buffered", {1, "RPC_ReConnect", carl.device});
    EXPECT_FALSE(Seat(2).IsCurrentlyAutomated());
    ASSERT_TRUE(automate());
    // A sign of activity is enough, without a new RPC_ReConnect. Both calls come from carl himself
    // and name his own device.
    Call(carl, "RPC_PingActivityTouch", {carl.device});
    EXPECT_FALSE(Seat(2).IsCurrentlyAutomated());
}

// The host that let an AI player go on for this player may be gone as well.
TEST_F(MatchTest, WhoWasPlayedAutomaticallyTellsTheirMovesOnceBack)
{
    Meet(false);
    GiveTurnTo(0);
    GameManager::gameStateSetup = GameState::setup();
    GameManager::gameStatePlayers = GameState::players();
    GameManager::gameStateSelection = GameState::selection();
    // Seat 0 is this device's own. While it counts as automated, somebody else moves for it, and
    // the mark must not keep the device silent after its return.
    ben.client.Call(6, "RPC_SyncAutomation", Target::Others, {0, true});
    relay.Run(0.3);
    const std::string room = NetworkManager::room()->name;
    relay.Lose(Settings::deviceID());
    relay.Run(11);
    ReturnTo(room);
    MatchReturn::Reconnect();
    // The answer has the same board as the record, so nothing changes except that the device is no
    // longer behind. The phase is then changed to have something to tell.
    Call(ben, "RPC_GetGameState",
         {Settings::deviceID(), GameManager::gameStatePlayers, GameManager::gameStateSelection});
    ASSERT_FALSE(Network::IsBehind());
    carl.heard.clear();
    GameManager::game()->SetMode(GameControl::eMode::combat);
    MatchHost::Relay().RefreshState();
    relay.Run(0.3);
    EXPECT_THAT(carl.heard, Contains(StartsWith("RPC_RefreshState")));
}

// What the record doesn't have, the silent host knew; the next one knows it as well.
TEST_F(MatchTest, WhoNobodyAnsweredAsksTheNextHost)
{
    Meet(false);
    GiveTurnTo(2);
    GameManager::gameStateSetup = GameState::setup();
    GameManager::gameStatePlayers = GameState::players();
    GameManager::gameStateSelection = GameState::selection();
    // Changed after the stored texts were taken: the record lacks the nine units, which only the
    // others know of.
    Seat(2).SetUnits(9);
    const std::string newest = GameState::players();
    const std::string room = NetworkManager::room()->name;
    relay.Lose(Settings::deviceID());
    relay.Run(11);
    ReturnTo(room);
    MatchReturn::Reconnect();
    // Waiting for an answer ends within this time. The device then goes on with the record's
    // board, but it still has to remember that nobody has confirmed it.
    relay.Run(21);
    ASSERT_FALSE(Network::IsBehind());
    // Ben was the host, and carl has been in the room longer than this device, which came back
    // last. So carl is next, and the question goes out again to him.
    ben.client.Leave();
    relay.Run(1);
    ASSERT_EQ(NetworkManager::host()->device, carl.device);
    EXPECT_THAT(carl.heard, Contains(StartsWith("RPC_RequestGameState")));
    Call(carl, "RPC_GetGameState", {Settings::deviceID(), newest, GameManager::gameStateSelection});
    EXPECT_EQ(Seat(2).Units(), 9);

    // A later position with a higher number arrives first. The answer that follows has the lower
    // number and nine units, so the four must stay.
    GameManager::SetSequenceCallID(GameManager::SequenceCallID() + 1);
    Seat(2).SetUnits(4);
    const std::string later = GameState::players();
    Call(carl, "RPC_RefreshState", {later, GameManager::gameStateSelection});
    Call(carl, "RPC_GetGameState", {Settings::deviceID(), newest, GameManager::gameStateSelection});
    EXPECT_EQ(Seat(2).Units(), 4) << "a move may be quicker than the answer";
}

// Nobody is there to repeat it, and the match would wait for that player.
TEST_F(MatchTest, WhoComesBackAloneToAGameThatWasKilledKnowsWhoHasQuit)
{
    Meet(false);
    GiveTurnTo(0);
    GameManager::gameStateSetup = GameState::setup();
    GameManager::gameStatePlayers = GameState::players();
    GameManager::gameStateSelection = GameState::selection();
    const std::string room = NetworkManager::room()->name;
    // The stored texts were written before carl quit, so only this kept call knows of it. The
    // relay repeats it to whoever joins.
    carl.client.Call(1, "RPC_Call_Buffered", Target::OthersKept, {1, "RPC_QuitGame", 2});
    relay.Run(0.3);
    ASSERT_TRUE(Seat(2).isQuit);
    relay.Lose(Settings::deviceID());
    relay.Run(11);
    // Leaving the room isn't quitting the match: ben goes as well, and his seat must not count as
    // quit at the end.
    for (Guest* guest : {&ben, &carl}) guest->client.Leave();
    GameManager::ClearGame();
    GameManager::SetSeats({});
    ReturnTo(room);
    MatchReturn::Reconnect();
    EXPECT_TRUE(Seat(2).isQuit);
    EXPECT_FALSE(Seat(1).isQuit);
}

// The turn would go back to its first phase, on this device alone.
TEST_F(MatchTest, CardsAreOnlyAskedForWhileTheMatchGoesOn)
{
    Meet(false);
    GiveTurnTo(0);
    GameManager::game()->SetMode(GameControl::eMode::fortify);
    // Five cards in hand have to be traded, and for that the turn returns to deploying. The lambda
    // below updates the state and then reads the phase, so each check shows whether the trade was
    // asked for.
    Seat(0).cards.assign(5, {Card::Wild, nullptr});
    const auto phase = [] { return GameManager::UpdateState(), GameManager::game()->mode(); };
    Network::SetIsBehind(true);
    EXPECT_EQ(phase(), GameControl::eMode::fortify) << "it may have ended meanwhile";
    Network::SetIsBehind(false);
    GameManager::hasEnded = true;
    EXPECT_EQ(phase(), GameControl::eMode::fortify);
    GameManager::hasEnded = false;
    // Comes last, for here the phase really changes. The checks before it need the turn to be
    // still in fortify.
    EXPECT_EQ(phase(), GameControl::eMode::deploy);

    GiveTurnTo(1);
    GameManager::game()->SetMode(GameControl::eMode::combat);
    Seat(1).cards.assign(5, {Card::Wild, nullptr});
    GameManager::game()->cards().StartForceTradeCards(); // as the board of that seat's device tells
    GameManager::game()->cards().CheckForceTradeCards(); // the units tray closes here, too, after a return
    EXPECT_EQ(GameManager::game()->mode(), GameControl::eMode::combat) << "another device's player is asked there";
}

// All lines broke at once. Nobody in the room can tell how the match stands, but its record can.
TEST_F(MatchTest, WhoComesBackAloneTellsNothingBeforeTheRecordHas)
{
    Meet(false);
    GiveTurnTo(0);
    Seat(0).SetUnits(9);
    const std::string newest = GameState::players(), lastTurn = GameState::selection();
    Seat(0).SetUnits(5);
    // Both guests leave in it, so this device returns to an empty room and becomes its host,
    // though it doesn't know how the match stands.
    MissTheEnd(true);
    ASSERT_TRUE(NetworkManager::isHost());
    ASSERT_TRUE(carl.client.Join(NetworkManager::room()->name));
    relay.Run(1);
    carl.heard.clear();
    // Carl asks the host, as anybody does who comes in. A host who is behind gives no answer yet,
    // but it has to keep the question for later.
    carl.client.Call(1, "RPC_RequestGameState", Target::Host, {carl.device});
    relay.Run(1);
    EXPECT_THAT(carl.heard, Not(Contains(StartsWith("RPC_GetGameState"))));

    // Only now do the record's texts arrive, with nine units where this device had five.
    GameManager::gameStatePlayers = newest;
    GameManager::gameStateSelection = lastTurn;
    // Takes the user id of the winner, not the seat: 2 is ben's, who has seat 1. With the end the
    // record's board is taken over, and the device counts as informed.
    EXPECT_TRUE(MatchReturn::ShowEnd(2));
    relay.Run(1);
    EXPECT_EQ(Seat(0).Units(), 9);
    EXPECT_EQ(screen.winner, &Seat(1));
    // The question from before is answered without being asked again. The device that it is for
    // stands first among the arguments.
    EXPECT_THAT(carl.heard, Contains(StartsWith("RPC_GetGameState[\"" + carl.device)));
}

// The record's answer comes, though the line has broken once more.
TEST_F(MatchTest, WhoLosesTheLineAgainSeesTheEnd)
{
    Meet(false);
    MissTheEnd(false);
    relay.Lose(Settings::deviceID());
    relay.Run(11);
    ASSERT_FALSE(NetworkManager::isJoined());
    // The end that the record names doesn't need the room, so it is shown although the device
    // isn't joined.
    EXPECT_TRUE(MatchReturn::ShowEnd(2));
    EXPECT_EQ(screen.winner, &Seat(1));
}

// All lines broke before the host told the end. It has seen it in the record, too, and tells nobody any more.
TEST_F(MatchTest, WhoFoundTheEndSeesItWhenTheRecordIsClosed)
{
    Meet(false);
    GiveTurnTo(0);
    Deal({42, 0, 0, 0});
    // Finds the end on this device and claims it. Ben, the host, sends no RPC_ShowGameEnd in this
    // test, so the claim stays unconfirmed until the record is read.
    ASSERT_TRUE(GameManager::CheckGameOver());
    relay.Run(1);
    const std::string room = NetworkManager::room()->name;
    relay.Lose(Settings::deviceID());
    relay.Run(11);
    ReturnTo(room);
    ASSERT_FALSE(NetworkManager::isHost());
    EXPECT_TRUE(MatchReturn::ShowEnd(Seat(0).userId));
    EXPECT_EQ(screen.winner, &Seat(0));
    // The results were still being processed when the line broke. Showing the end from the record
    // has to finish that, too.
    EXPECT_FALSE(GameManager::isProcessingResults);
}

// The record was closed, but the host had told nobody yet when it went: before this device read it, or after.
TEST_F(MatchTest, TheNextHostTellsAnEndThatItHasReadInTheRecord)
{
    for (const bool isHostBefore : {false, true}) {
        Meet(false);
        GiveTurnTo(1);
        Deal({0, 42, 0, 0});
        const std::string room = NetworkManager::room()->name;
        relay.Lose(Settings::deviceID());
        relay.Run(11);
        ReturnTo(room);
        carl.client.Leave(); // the next host is who came after the last one
        relay.Run(1);
        ASSERT_TRUE(carl.client.Join(room));
        relay.Run(1);
        carl.heard.clear();
        // The two orders meet at the same result. Either this device is host already when it reads
        // the end and tells it at once, or it reads it first and has to tell it when it becomes
        // host.
        if (isHostBefore) ben.client.Leave(), relay.Run(1);
        ASSERT_TRUE(MatchReturn::ShowEnd(Seat(1).userId));
        // The winner is taken out again, so that the check further down notices if the end is
        // shown here a second time.
        EXPECT_EQ(std::exchange(screen.winner, nullptr), &Seat(1));
        if (!isHostBefore) ben.client.Leave();
        relay.Run(1);
        ASSERT_TRUE(NetworkManager::isHost());
        EXPECT_THAT(carl.heard, Contains(HasSubstr("\"RPC_ShowGameEnd\",1")));
        EXPECT_EQ(screen.winner, nullptr) << "here it is shown already";
        Part();
    }
}

// The others may have taken back what this device found before its line broke.
TEST_F(MatchTest, TheNextHostTellsNoEndBeforeItKnowsTheMatch)
{
    Meet(false);
    GiveTurnTo(0);
    Deal({42, 0, 0, 0});
    ASSERT_TRUE(GameManager::CheckGameOver());
    relay.Run(1);
    const std::string room = NetworkManager::room()->name;
    relay.Lose(Settings::deviceID());
    relay.Run(11);
    ReturnTo(room);
    // Carl leaves and comes in again to stand behind this device. The order becomes ben, this
    // device, carl, and so this device follows ben as host.
    carl.client.Leave();
    relay.Run(1);
    ASSERT_TRUE(carl.client.Join(room));
    relay.Run(1);
    carl.heard.clear();
    ben.client.Leave();
    relay.Run(5);
    ASSERT_TRUE(NetworkManager::isHost());
    // This device found the end itself, but after its return nobody has confirmed its board. Until
    // then it may neither tell the end nor close the record.
    EXPECT_THAT(carl.heard, Not(Contains(HasSubstr("RPC_ShowGameEnd"))));
    EXPECT_EQ(session.ends, 0);
}

TEST_F(MatchTest, AnAIPlayerWhoHasWonIsShownToWhoComesBack)
{
    Meet(false);
    for (Territory* land : MapManager::Map()->Territories()) land->SetPlayer(&Seat(3));
    // No user has won here, so 0 is given, and the winner has to be found from the board, where
    // seat 3 owns the whole land.
    EXPECT_TRUE(MatchReturn::ShowEnd(0));
    EXPECT_EQ(screen.winner, &Seat(3));
}

TEST_F(MatchTest, TheRoomStaysOpenForWhoIsOnlyAway)
{
    for (const bool hasQuit : {false, true}) {
        Meet(true);
        Network::Common().RPC_Others("RPC_Start", 0, "", "", "");
        const std::string room = NetworkManager::room()->name;
        for (const Guest* guest : {&ben, &carl}) relay.Lose(guest->device);
        relay.Run(11);
        // Both guests are out of the room, which alone says nothing about whether they will
        // return.
        ASSERT_EQ(NetworkManager::players().size(), 1u);
        // The only difference between the two rounds. If both have quit, nobody can come back, and
        // the room closes when this device leaves; otherwise ben must get in again.
        Seat(1).isQuit = Seat(2).isQuit = hasQuit;
        NetworkManager::Leave(false, false);
        for (Guest* guest : {&ben, &carl}) {
            relay.Restore(guest->device);
            guest->Connect();
        }
        relay.Run(1);
        ben.client.Join(room);
        relay.Run(1);
        EXPECT_EQ(ben.client.Room() != nullptr, !hasQuit);
        ben.client.Leave();
        relay.Run(1);
    }
}

TEST_F(MatchTest, OnlyAnnouncementsThatNeedNoMoreThanAPlayerOpen)
{
    Meet(false);
    struct Announcements : MatchAnnouncements {
        std::vector<Type> opened;
        void Open(Type type, Player*, std::span<const Card>, int, const UnitHandoutInfo*) override
        {
            opened.push_back(type);
        }
    } announcements;
    MatchHost::Set(&announcements);
    // Of these five, only the last one opens. Two are no types at all, and getReady and
    // zombieOutbreak would need more than the player that the call brings.
    for (const char* type : {"getReady", "nonsense", "zombieOutbreak", "", "DEFEATED"})
        Call(ben, "RPC_ShowAnnoucement", {type, 1, 0});
    EXPECT_THAT(announcements.opened, testing::ElementsAre(MatchAnnouncements::Type::defeated));
}

TEST_F(MatchTest, TheHostTellsWhoIsIdle)
{
    Meet(false);
    // Each part has a seat, the seconds without activity and whether a warning was sent, so seat 0
    // gets 12.5 and a warning. The part whose seat is x and the one for seat 9, which doesn't
    // exist, are passed over without spoiling the others.
    Call(ben, "RPC_SendActivityTimes", {"0:12.5:1|1:0:0|x:3:1|9:3:1|"});
    EXPECT_EQ(Seat(0).timeInactive, 12.5f);
    EXPECT_TRUE(Seat(0).hasSentInactiveWarning);
    EXPECT_FALSE(Seat(1).hasSentInactiveWarning);

    GiveTurnTo(1);
    Seat(1).timeInactive = 30;
    // Carl names ben's device, and the touch has no effect. The same call from ben himself sets
    // the time back to 0.
    Call(carl, "RPC_PingActivityTouch", {ben.device});
    EXPECT_EQ(Seat(1).timeInactive, 30) << "nobody presses for somebody else";
    Call(ben, "RPC_PingActivityTouch", {ben.device});
    EXPECT_EQ(Seat(1).timeInactive, 0);

    // The second argument is the seat on turn. Seat 1 has the turn, so 20.6 is taken and the later
    // 50 for seat 2 isn't. The tolerances leave room for the 0.3 seconds that each Call lets pass.
    Call(ben, "RPC_SyncTime", {20.6, 1});
    EXPECT_NEAR(GameManager::game()->timePassed(), 20.6, 0.5);
    Call(ben, "RPC_SyncTime", {50.0, 2});
    EXPECT_NEAR(GameManager::game()->timePassed(), 20.6, 1) << "of another turn";
}

// Over a dead line, which nobody may have noticed yet, it would take back what they have done since.
TEST_F(MatchTest, TheHostMovesForOthersOnlyWhenItKnowsTheirMoves)
{
    Meet(true);
    int moves = 0;
    // Asks to act once the others' moves are known, waits that long and returns how many such
    // actions have run in the whole test.
    const auto move = [&](double patience) {
        MatchHost::Relay().WhenUpToDate([&] { ++moves; });
        relay.Run(patience);
        return moves;
    };
    EXPECT_EQ(move(0.5), 1);
    const std::string room = NetworkManager::room()->name;
    relay.Lose(Settings::deviceID());
    // The request finds no answer over the dead line, so the count stays at 1 even after the loss
    // has been noticed.
    EXPECT_EQ(move(11), 1);
    for (Guest* guest : {&ben, &carl}) guest->client.Leave();
    ReturnTo(room);
    ASSERT_TRUE(NetworkManager::isHost());
    // It becomes 2 and not 3: the new request runs at once, since nobody else is in the room, and
    // the one from before the loss isn't made up for.
    EXPECT_EQ(move(0.5), 2) << "it still waited for the answer that got lost";
}

// The next set would bring too many troops, once the host ends the turn.
TEST_F(MatchTest, CardsThatAnotherDeviceTradesCountOnce)
{
    Meet(true);
    GiveTurnTo(1);
    GameManager::currentRound = 4;
    // The trade is already in this number, because the board came first. The call after it has to
    // record round 4 as the last trade without raising the 3 to 4.
    Seat(1).statsCardsTraded = 3; // as its board has told
    Call(ben, "RPC_PlayerTradedCards", {1, 4, Json::List{0, 1, 2}, Json::List{4}, Json::List{}, 0, false});
    EXPECT_EQ(Seat(1).LastCardTradeRound(), 4);
    EXPECT_EQ(Seat(1).statsCardsTraded, 3);
}

TEST_F(MatchTest, OnlyACallThatCantBeLateIsReported)
{
    Meet(true);
    GiveTurnTo(0);
    // Carl has seat 2 while seat 0 is on turn, so the call isn't his to make. Right after a change
    // of turn it may merely have been on its way; 11 seconds later that explains nothing, and it
    // is logged.
    const auto isReported = Contains(HasSubstr("RPC_TriggerArrows of device device3 isn't theirs"));
    Call(carl, "RPC_TriggerArrows", {false, ""});
    EXPECT_THAT(log, Not(isReported)) << "the turn has just gone on";
    relay.Run(11);
    Call(carl, "RPC_TriggerArrows", {false, ""});
    EXPECT_THAT(log, isReported);
}

TEST_F(MatchTest, WhoComesBackTakesNobodyElsesSeat)
{
    Meet(true);
    // Both guests' seats are marked as empty, so there is a wrong one to choose. Carl's device has
    // to lead to seat 2, although seat 1 comes first.
    for (int seat : {1, 2}) Seat(seat).networkActor = -1;
    Call(carl, "RPC_Call_Buffered", {1, "RPC_ReConnect", carl.device});
    EXPECT_TRUE(Seat(2).isOnline());
    EXPECT_FALSE(Seat(1).isOnline());
}

// The seats are this player's, ben's, carl's and an AI player's.
TEST_F(MatchTest, AnEndIsBelievedWhenTheBoardShowsIt)
{
    // A final board and the end that carl claims for it. land has the number of lands for each
    // seat as Deal takes it, capitals are places on the board, and hasQuit and winner are seats.
    struct Case {
        eGameMode mode;
        std::vector<int> land;
        int round, winner;
        std::set<int> hasQuit;
        std::set<int> capitals;
    };
    using enum eGameMode;
    TestHorde::Install();
    // Two to follow: with {10, 12, 11, 9} seat 1 has the most land but has quit, so seat 2 wins
    // with 11. With {12, 10, 11, 9} seat 2 gets places 22 to 32, so the capitals at 22 to 25 are
    // all its own, and it wins although seat 0 has more land.
    for (const Case& test : std::vector<Case>{
             {WorldDomination, {0, 0, 42, 0}, 7, 2, {}, {}},
             {WorldDomination, {0, 0, 42, 0}, 7, 2, {2}, {}}, // who was beaten hasn't won
             {WorldDomination, {0, 20, 22, 0}, 7, 2, {1, 2}, {}},
             {WorldDomination, {0, 0, 0, 42}, 7, 3, {}, {}},
             {Speedy, {0, 42, 0, 0}, 7, 1, {}, {}},
             {RapidPercentage, {5, 3, 30, 4}, 2, 2, {}, {}},
             {RapidRound, {12, 10, 11, 9}, 5, 0, {}, {}},
             {RapidRound, {10, 12, 11, 9}, 5, 2, {1}, {}},
             {CapitalConquest, {12, 10, 11, 9}, 3, 2, {}, {22, 23, 24, 25}},
             {ZombieApocalypse, {0, 0, 42, 0}, 4, 2, {}, {}},
             {ZombieApocalypse, {0, 0, 0, 42}, 4, 3, {}, {}},
             {ZombieApocalypse, {0, 0, 30, 12}, 4, 3, {2}, {}},
         }) {
        SCOPED_TRACE(EnumUtil::ToString(test.mode) + " for " + std::to_string(test.winner));
        GameManager::gameMode = test.mode;
        Meet(false);
        if (test.mode == ZombieApocalypse)
            Seat(3).SetupAI(AI::Type::zombie, AI::Difficulty::medium, AI::Persona::zombie);
        GameManager::currentRound = 1;
        GiveTurnTo(2);
        const std::string before = GameState::players(), selection = GameState::selection();
        Deal(test.land);
        for (int place : test.capitals) Land(place).SetIsCapital(true);
        // Those without land are marked as beaten, one after the other. Seat 2 has the turn and is
        // left out, even in the cases where it has no land.
        for (int seat : {3, 0, 1})
            if (!Seat(seat).CountriesOwnCount()) Seat(seat).OnDefeated();
        GameManager::currentRound = test.round;
        // The final board exists only as a text from here on. This device goes back to the board
        // from before, so the claim reaches it earlier than the move that proves it. Who has quit
        // is set after that, as SetPlayers might change it.
        const std::string last = GameState::players();
        GameState::SetPlayers(before);
        for (int seat : test.hasQuit) Seat(seat).isQuit = true;

        ClaimEnd(carl, test.winner);
        EXPECT_FALSE(GameManager::hasEnded) << "on the board from before";
        Call(carl, "RPC_RefreshState", {last, selection});
        const bool isSeenHere = GameManager::hasEnded; // who is out looks for the end as well
        // A claim for the next seat, such as 0 when 3 has won, must change nothing. If this device
        // has already seen the end for itself, it stays ended; if not, it stays open.
        ClaimEnd(carl, (test.winner + 1) % 4);
        EXPECT_EQ(GameManager::hasEnded, isSeenHere) << "for somebody else";
        ClaimEnd(carl, test.winner);
        EXPECT_TRUE(GameManager::isProcessingResults);

        // The host leaves the record open, and nobody has seen the winner yet.
        session.ends = 0;
        screen.winner = nullptr;
        carl.heard.clear();
        // This device came into the room right after ben and becomes host. It has to finish what
        // he left undone: close the record once, show the winner here and tell carl.
        ben.client.Leave();
        relay.Run(1);
        EXPECT_EQ(session.ends, 1);
        EXPECT_EQ(screen.winner, &Seat(test.winner));
        EXPECT_THAT(carl.heard, Contains(HasSubstr("RPC_ShowGameEnd")));
        Part();
    }
    AI::SetMaker(nullptr);
}

TEST_F(MatchTest, WhoWasBeatenHasNotWonWhenAllWithLandLeave)
{
    Meet(false);
    Deal({0, 20, 22, 0});
    // This player was beaten and only watches. As long as ben has his 20 lands, the match goes on,
    // even after carl has quit with 22.
    Seat(0).isSpectator = true;
    Call(carl, "RPC_Call_Buffered", {1, "RPC_QuitGame", 2});
    carl.client.Leave();
    relay.Run(2);
    EXPECT_FALSE(GameManager::hasEnded);
    // Now both who had land are gone, and only the watching player is left in the room. The winner
    // must still be seat 2 and not the one who remains.
    Call(ben, "RPC_Call_Buffered", {2, "RPC_QuitGame", 1});
    ben.client.Leave();
    relay.Run(6);
    EXPECT_EQ(screen.winner, &Seat(2));
}

// Only carl, who was beaten, is left: he sees the end, and it isn't this player's victory.
TEST_F(MatchTest, WhoLeavesAsTheLastWithLandHasNotWon)
{
    Meet(true);
    Deal({30, 12, 0, 0});
    // With ben gone, this player is the only one with land who still plays, but 30 lands aren't
    // the whole board. That stays so after this player quits, and carl's claim for seat 0 is
    // refused as well.
    Seat(1).isQuit = true;
    EXPECT_FALSE(GameManager::CheckGameOver());
    MatchHost::Relay().QuitGame([] {});
    EXPECT_FALSE(GameManager::CheckGameOver());
    ClaimEnd(carl, 0);
    EXPECT_FALSE(GameManager::hasEnded);
    EXPECT_EQ(session.ends, 0);
}

TEST_F(MatchTest, ChanceMayChooseEitherOfEquals)
{
    GameManager::gameMode = eGameMode::RapidRound;
    for (int winner : {0, 1}) { // they have a land more than the others
        Meet(false);
        // One unit on each land, so that the units can't decide between seats 0 and 1, who have
        // the same number of lands.
        for (Territory* land : MapManager::Map()->Territories()) land->SetUnits(1);
        GiveTurnTo(2);
        GameManager::currentRound = GameManager::roundLimit;
        // Seat 3 has fewer lands than the two in front, so it can't be a matter of chance between
        // equals.
        ClaimEnd(carl, 3);
        EXPECT_FALSE(GameManager::hasEnded);
        ClaimEnd(carl, winner);
        EXPECT_TRUE(GameManager::hasEnded);
        Part();
    }
}

TEST_F(MatchTest, TheRecordClosesOnceForTheFirstWinner)
{
    // Cuts a heard call down to its name, so that the calls can be counted by name below.
    const auto isCalled = [](const std::string& call) { return call.substr(0, call.find('[')); };
    Meet(true);
    GiveTurnTo(1);
    const std::string before = GameState::players();
    Deal({0, 42, 0, 0});
    const std::string last = GameState::players();
    GameState::SetPlayers(before);
    const int moves = Seat(1).statsMoved;
    // The claim comes before the move that proves it. The host doesn't end the match on that
    // alone, not even after 3.5 seconds.
    ClaimEnd(ben, 1);
    relay.Run(3.5);
    EXPECT_FALSE(GameManager::hasEnded) << "the host's board doesn't show it";
    carl.heard.clear();
    Call(ben, "RPC_RefreshState", {last, GameState::selection()});
    ClaimEnd(ben, 1);
    // A second winner is claimed while the first is still being processed. The record is closed
    // once, and for seat 1.
    ClaimEnd(ben, 2);
    EXPECT_TRUE(GameManager::isProcessingResults);
    EXPECT_EQ(session.ends, 1);
    EXPECT_EQ(screen.winner, nullptr);
    // The winner isn't shown when the end is accepted but some time after, once this wait is over.
    relay.Run(3.5);
    EXPECT_EQ(screen.winner, &Seat(1));
    EXPECT_THAT(carl.heard, Contains(HasSubstr("RPC_ShowGameEnd")));
    // The one board that carl hears is the one that ben sent to the others above. The host adds
    // none of its own at the end.
    EXPECT_EQ(std::ranges::count(carl.heard, "RPC_RefreshState", isCalled), 1) << "who moved last knows better";
    EXPECT_EQ(Seat(1).statsMoved, moves) << "as the others know it";
}

// Nobody has noticed yet that its line is dead, and the others play on from the board before.
TEST_F(MatchTest, AHostWithoutALineDoesNotWinAlone)
{
    Meet(true);
    GiveTurnTo(0);
    Deal({42, 0, 0, 0});
    // The line is cut before the end is found, so the claim reaches nobody.
    relay.Lose(Settings::deviceID());
    ASSERT_TRUE(GameManager::CheckGameOver());
    // Shorter than the time in which the loss is noticed, so the device still takes itself for a
    // host with guests. Without an answer from them it may neither show the winner nor close the
    // record.
    relay.Run(8);
    EXPECT_TRUE(NetworkManager::isJoined());
    EXPECT_EQ(screen.winner, nullptr);
    EXPECT_EQ(session.ends, 0) << "nor in the record, which other lines still reach";
}

// The host had ended the turn before, and nobody else knows the last move.
TEST_F(MatchTest, AnEndThatCameTooLateIsTakenBack)
{
    Meet(false);
    GiveTurnTo(2);
    const std::string before = GameState::players(), nextTurn = GameState::selection();
    GiveTurnTo(0);
    Deal({42, 0, 0, 0});
    // In the first round the host's older board takes the end back. In the second nobody objects
    // and it stands, which shows that an end may be found and told again after one was withdrawn.
    for (int time : {1, 2}) {
        ben.heard.clear();
        ASSERT_TRUE(GameManager::CheckGameOver());
        relay.Run(1);
        EXPECT_THAT(ben.heard, Contains(HasSubstr("RPC_EndGameWinner"))) << time;
        if (time == 1) Call(ben, "RPC_RefreshState", {before, nextTurn});
        EXPECT_EQ(GameManager::hasEnded, time == 2);
        EXPECT_EQ(GameManager::isProcessingResults, time == 2);
        // Sets up the winning position again, since the host's board has replaced it.
        GiveTurnTo(0);
        Deal({42, 0, 0, 0});
    }
}

// Its line had broken before anybody heard of the end.
TEST_F(MatchTest, WhoComesBackAloneFindsTheEndAgain)
{
    Meet(false);
    GiveTurnTo(0);
    Deal({42, 0, 0, 0});
    // Taken before the line is cut. These texts stand for a record that has got the winning move
    // but doesn't know that the match has ended.
    const std::string last = GameState::players(), selection = GameState::selection();
    const std::string room = NetworkManager::room()->name;
    relay.Lose(Settings::deviceID());
    ASSERT_TRUE(GameManager::CheckGameOver());
    relay.Run(11);
    for (Guest* guest : {&ben, &carl}) guest->client.Leave();
    ReturnTo(room);
    ASSERT_TRUE(NetworkManager::isHost());
    GameManager::gameStateSetup = GameState::setup();
    GameManager::gameStatePlayers = last;
    GameManager::gameStateSelection = selection;
    // The board is built from the record and shows the end by itself. As nobody else is in the
    // room, no one has to confirm it.
    MatchReturn::Reconnect();
    relay.Run(5);
    EXPECT_EQ(screen.winner, &Seat(0));
}

TEST_F(MatchTest, WhoQuitsWaitsForTheOthersAtMostTwoSeconds)
{
    Meet(true);
    int quits = 0;
    MatchHost::Relay().QuitGame([&] { ++quits; });
    // The last two arguments are who quits, seat 0, and who answers. With ben's answer alone the
    // callback still waits for carl.
    Call(ben, "RPC_Call_Buffered", {1, "RPC_QuitGameResponse", 0, 1});
    EXPECT_EQ(quits, 0);
    Call(carl, "RPC_Call_Buffered", {2, "RPC_QuitGameResponse", 0, 2});
    EXPECT_EQ(quits, 1);
    // The time limit passes after both have answered and must not run the callback a second time.
    relay.Run(2.5);
    EXPECT_EQ(quits, 1);
    MatchHost::Relay().QuitGame([&] { ++quits; });
    // Neither guest answers this time, for both are gone. The callback must run all the same, and
    // once.
    carl.client.Leave();
    ben.client.Leave();
    relay.Run(2.5);
    EXPECT_EQ(quits, 2);
}

TEST_F(MatchTest, WhoComesBackHearsWhoHasQuit)
{
    Meet(true);
    Call(ben, "RPC_Call_Buffered", {1, "RPC_QuitGame", 1});
    EXPECT_TRUE(Seat(1).isQuit);
    EXPECT_THAT(ben.heard, Contains(HasSubstr("RPC_QuitGameResponse")));
    carl.heard.clear();
    Call(carl, "RPC_Call_Buffered", {2, "RPC_ReConnect", carl.device});
    // Another screen lies in front of the match, but a host still has to tell carl who has quit.
    screen.isCurrent = false; // the host's own player is out
    relay.Run(1.5);
    // The closing bracket belongs to what is looked for: the call has to end with seat 1, so a
    // longer list of arguments wouldn't match.
    EXPECT_THAT(carl.heard, Contains(HasSubstr("\"RPC_QuitGame\",1]")));
}

TEST_F(MatchTest, AMatchBeginsWhenAllHaveConfirmed)
{
    Meet(true);
    // The host confirms for itself here, while the guests' confirmations arrive by call. All three
    // are needed for nobody to be inactive.
    Seat(0).respondedOkStart = true;
    MatchStart::StartConfirmationPhase();
    for (Guest* guest : {&ben, &carl}) guest->client.Call(1, "RPC_ConfirmInGamePlayer", Target::Host, {guest->device});
    relay.Run(0.5);
    MatchStart::EndConfirmationPhase();
    // The start isn't sent right at the end of the confirmation: nothing after 2 seconds, but it
    // is there after 3.5.
    relay.Run(2);
    EXPECT_THAT(ben.heard, Not(Contains(StartsWith("RPC_StartGame"))));
    relay.Run(1.5);
    // One call goes out for each guest's device, and ben hears both of them.
    EXPECT_THAT(ben.heard, Contains(StartsWith("RPC_StartGame[\"" + ben.device)));
    EXPECT_THAT(ben.heard, Contains(StartsWith("RPC_StartGame[\"" + carl.device)));
    EXPECT_TRUE(session.isStarted);
    EXPECT_TRUE(session.inactive.empty());
    relay.Run(1.5);
    EXPECT_TRUE(relay.savedEvents.contains(int(NetworkBehaviour::EventID::RefreshPlayers))) << "for whoever comes back";
}

// There is no way back into a match that began without them.
TEST_F(MatchTest, WhoConfirmedAndLeftTakesNoPart)
{
    Meet(true);
    Seat(0).respondedOkStart = true;
    MatchStart::StartConfirmationPhase();
    for (Guest* guest : {&ben, &carl}) guest->client.Call(1, "RPC_ConfirmInGamePlayer", Target::Host, {guest->device});
    relay.Run(0.5);
    // Carl has confirmed, so counting confirmations alone would still give three. Who is in the
    // room has to count as well.
    carl.client.Leave();
    MatchStart::EndConfirmationPhase();
    relay.Run(4);
    EXPECT_THAT(ben.heard, Not(Contains(StartsWith("RPC_StartGame")))) << "two are too few for a match of three";
    // The first argument, which names a device in the call that starts a match, is empty here.
    EXPECT_THAT(ben.heard, Contains(StartsWith("RPC_CancelOnlineGame[\"\"")));
}

// Else who left during one would wait for the host in every match that follows.
TEST_F(MatchTest, EveryMatchCountsDownForItsGuests)
{
    struct : MatchAnnouncements {
        int countdowns = 0;
        bool IsWaitingForPlayers() const override { return true; }
        void StartGetReadyCountdown(int) override { ++countdowns; }
    } announcements;
    Meet(false);
    MatchHost::Set(&announcements);
    for (int match : {1, 2}) {
        // What the first countdown leaves behind must not suppress the second, so both rounds take
        // the same two steps and the count has to be 1, then 2.
        MatchStart::ConfirmInitialInGamePlayer();
        Call(ben, "RPC_StartConfirmationCountdown", {10, ""});
        EXPECT_EQ(announcements.countdowns, match);
    }
    // MatchHost::Set has an overload for each kind of hook, so a bare nullptr wouldn't say which
    // one to take out.
    MatchHost::Set(static_cast<MatchAnnouncements*>(nullptr));
}

// The host's seats know it from the room, the guests' are made of a text without it.
TEST_F(MatchTest, GuestsSeeTheRatingOfOthers)
{
    Meet(false);
    carl.client.SetMyProperties(Json::Object{{"rank", 1100}, {"isAdult", true}});
    relay.Run(0.5);
    // Wiped by hand, as happens when a seat is made from a text. The refresh below has to fetch
    // both values from carl's properties in the room again.
    Seat(2).rank = 0;
    Seat(2).isAdult = false;
    GiveTurnTo(1);
    Call(ben, "RPC_RefreshPlayers", {GameState::players()});
    EXPECT_EQ(Seat(2).rank, 1100);
    EXPECT_TRUE(Seat(2).isAdult);
}

// It would stand before the countdown, which then never came.
TEST_F(MatchTest, AMatchBeginsWithoutTheNewsOfTheLastOne)
{
    struct : MatchAnnouncements {
        int reinforcements = 0;
        void Open(Type type, Player*, std::span<const Card>, int, const UnitHandoutInfo*) override
        {
            reinforcements += type == Type::unitsReceived;
        }
    } announcements;
    struct : NetworkScreens {
        std::function<void()> showMatch;
        bool IsBeforeMatch() const override { return true; }
        // Keeps the callback instead of fading, so the test itself decides when the match comes
        // into view.
        void FadeToMatch(std::function<void()> then) override { showMatch = std::move(then); }
    } screens;
    Meet(false);
    MatchHost::Set(&announcements);
    NetworkScreens::Set(&screens);
    screen.isCurrent = false;
    const Json::List match = {0, GameState::setup(), GameState::players(), GameState::selection()};
    // Sends the start as a kept call. The number differs from start to start, as these are two
    // matches and not one call repeated.
    const auto start = [&](int id) {
        Json::List args = {id, "RPC_Start"};
        args.insert(args.end(), match.begin(), match.end());
        ben.client.Call(1, "RPC_Call_Buffered", Target::OthersKept, args);
        relay.Run(0.3);
    };
    // Arrives before the first start and so belongs to the match before. It has to be forgotten
    // when the new one is shown.
    Call(ben, "RPC_ShowReceivedUnits", {1, "{}"});
    start(1);
    screens.showMatch();
    EXPECT_EQ(announcements.reinforcements, 0);
    start(2);
    // The same call after the start but before the match is visible. It is held back until
    // showMatch runs and opens once.
    Call(ben, "RPC_ShowReceivedUnits", {1, "{}"});
    screens.showMatch();
    EXPECT_EQ(announcements.reinforcements, 1) << "those of this match are seen when it is";
    NetworkScreens::Set(nullptr);
    MatchHost::Set(static_cast<MatchAnnouncements*>(nullptr));
}

TEST_F(MatchTest, AMoveDoesNotChangeTheBoard)
{
    Meet(false);
    GiveTurnTo(1);
    std::string players = GameState::players();
    // The entry with which the text begins: variable 0, the sign before its value, the board's uid
    // and the sign that closes it. The ASSERT makes sure of this form, since otherwise the
    // replacement would damage something else.
    const std::string map = "[0]ϟ" + std::to_string(GameData::map().classic()->uid) + "Σ";
    ASSERT_TRUE(players.starts_with(map));
    players.replace(0, map.size(), "[0]ϟ" + std::to_string(GameData::map().usa()->uid) + "Σ");
    Call(ben, "RPC_RefreshPlayers", {players});
    EXPECT_TRUE(MapManager::IsMapLoaded(GameData::map().classic()));
}

// Else a text that is cut would seat strangers, and nobody would be heard any more.
TEST_F(MatchTest, AMoveDoesNotChangeWhoPlays)
{
    using enum eGameStateVariable;
    Meet(false);
    GiveTurnTo(1);
    // A copy of the list of pointers, so the comparison below also notices if the seats are
    // replaced by others that look the same.
    const auto seats = GameManager::players;
    const std::string whole = GameState::players();
    // Four strange names, a list that is too short and one with the same name twice. Each seat
    // named gets three units, so a text that is taken even in part would show in the board.
    for (const std::vector<std::string>& names : {std::vector<std::string>{"A", "B", "C", "D"}, {"D"}, {"D", "D"}}) {
        const std::vector<int> units(names.size(), 3);
        Call(ben, "RPC_RefreshPlayers",
             {GameState::Package({GameState::Pack(players_names, names), GameState::Pack(players_units, units)})});
        EXPECT_EQ(GameManager::players, seats);
        EXPECT_EQ(GameState::players(), whole);
    }
}

// Whatever the others' games call, in each phase: for a few seconds, or as long as ZORV_BROKEN_SECONDS says.
TEST_F(MatchTest, NothingThatOthersCallEndsTheGame)
{
    const char* given = std::getenv("ZORV_BROKEN_SECONDS");
    // If the variable holds no number, atoi gives 0, and the loop below still plays its four
    // rounds.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(given ? std::atoi(given) : 2);
    // A fixed seed, so the generator yields the same numbers in each run; only how many rounds fit
    // into the time differs.
    std::mt19937 random(7);
    auto any = [&](const auto& things) { return things[random() % std::size(things)]; };
    const int numbers[] = {0, 1, 2, 3, 4, 5, 7, 41, 42, 1000, -1, INT_MAX, INT_MIN};
    const std::string splinters[] = {"Σ", "ϟ", "λ", ",", "|", "-1", "99", "0,", "99999", "2147483647", "x", "", "[3]"};
    std::vector<std::string> texts;
    // Takes a real text and damages it in up to three places. Mostly at most 5 bytes are replaced,
    // in one case of four up to 199; replace stops at the end of the text by itself. The loop ends
    // when nothing is left, as the remainder by a size of 0 is undefined.
    auto text = [&] {
        std::string words = any(texts);
        for (unsigned i = random() % 4; i > 0 && !words.empty(); --i)
            words.replace(random() % words.size(), random() % (random() % 4 ? 6 : 200), any(splinters));
        return words;
    };
    std::function<Json(char)> value = [&](char kind) -> Json {
        Json list = Json::List{};
        switch (kind) {
        case 'i':
            return any(numbers);
        case 'f':
            return any(std::array{0.0, 0.5, -1.0, 1e30, 3e38});
        case 'b':
            return random() % 2 == 0;
        case 't':
            return text();
        case 'v':
            return Json::List{value('f'), value('f'), value('f')};
        default:
            for (unsigned i = random() % 5; i > 0; --i) list.Add(value(kind == 'I' ? 'i' : 't'));
            return list;
        }
    };
    Meet(false);
    for (int rounds = 0; rounds < 4 || std::chrono::steady_clock::now() < end; ++rounds) {
        // Each round starts a new match with another mode and phase, since earlier calls may have
        // left the last one in whatever state they could reach.
        GameManager::Init();
        GameManager::gameMode = eGameMode(random() % (int(eGameMode::Speedy) + 1));
        GameManager::isBlockers = random() % 2;
        Play({&NetworkManager::player(), &Member(ben), &Member(carl)});
        GameManager::hasStarted = true;
        GiveTurnTo(int(random() % 3));
        GameManager::game()->SetMode(GameControl::eMode(random() % 5));
        // Taken from the match of this round. Texts that are nearly right get much further into
        // the reading code than pure noise would.
        texts = {GameState::players(),
                 GameState::selection(),
                 GameState::setup(),
                 GameState::complete(),
                 ben.device,
                 Settings::deviceID(),
                 "",
                 "0:1:1|1:2:0",
                 "1,2,3",
                 "DEFEATED",
                 "emoji_happy"};
        for (int i = 0; i < 20; ++i) {
            const NetworkCall& call = any(NetworkCall::All());
            // These open screens, and here are none.
            const std::set<std::string_view> ofScreens = {"RPC_Start", "RPC_CancelOnlineGame",
                                                          "RPC_ShowTurnedIntoAIMessage", "RPC_Lobby_Kick"};
            if (ofScreens.contains(call.name)) continue;
            Json::List args;
            for (char kind : call.arguments) args.push_back(value(kind));
            std::string name(call.name);
            // Kept calls travel inside an envelope: a number and the real name go in front of the
            // arguments, and the envelope's name is called. The generator yields 32 bits, so the
            // shift leaves a number that fits into an int and isn't negative.
            if (call.way == NetworkCall::Kept) {
                args.insert(args.begin(), {int(random() >> 1), name});
                name = NetworkCall::envelope;
            }
            // Three of four calls come from ben, the host, and the others from carl, so calls that
            // only a host may make get tried from both.
            Guest& sender = random() % 4 ? ben : carl;
            sender.client.Call(call.view, name, Target::Others, args);
            relay.Run(0.1);
            // Checked after each call, so the message names the one that did the damage, with its
            // arguments.
            ASSERT_TRUE(MapManager::IsMapLoaded(GameData::map().classic()) && GameManager::game())
                << name << Json(args).Write();
        }
        // Whatever the calls have left behind, it must still be possible to write the whole state
        // as a text.
        EXPECT_NO_THROW(GameState::complete());
    }
}
