/*
 * Tests the life of a match as GameManager runs it: setup, start, save, resume, end, replay and
 * leaving. Match state is global, so a test begins a match with Begin, StartMatch or Setup,
 * changes seats, territories or rounds directly, and reads the same globals back. Screen, account,
 * session and troop tray are replaced by small local structs given to MatchHost::Set, whose fields
 * steer the answers or record the calls. Such a struct has to be installed before the call that
 * should reach it, and a save has to be copied before a later step clears it.
 */
#include "MatchFixture.h"
#include "core/settings/Settings.h"
#include "data/DScenario.h"
#include "data/GameData.h"
#include "engine/base/Json.h"
#include "match/MatchHost.h"
#include "match/board/AIPathFinding.h"
#include "match/host/MatchAccount.h"
#include "match/host/MatchScreen.h"
#include "match/host/MatchSession.h"
#include "match/host/MatchTroopTray.h"
#include "match/players/PhotonUser.h"
#include <algorithm>
#include <set>

class GameManagerTest : public MatchFixture {};

TEST_F(GameManagerTest, TheDealIsFair)
{
    for (int count = 2; count <= 6; ++count) {
        SCOPED_TRACE(count);
        GameManager::isBlockers = true;
        GameManager::portals = ePortals::On;
        ASSERT_TRUE(GameManager::Setup(true, People(count)));
        const Map& map = *MapManager::Map();
        ASSERT_EQ(map.PortalTerritories().size(), 3u);
        ASSERT_EQ(map.BlockedTerritories().size(), 3u);
        EXPECT_TRUE(std::ranges::is_sorted(map.PortalTerritories(), {}, &Territory::ID));
        for (const Territory* portal : map.PortalTerritories()) EXPECT_FALSE(portal->IsBlocker());
        for (const Region* region : map.Regions()) {
            EXPECT_GE(region->UnblockedTerritoryCount(), 2);
            EXPECT_FALSE(region->Owner());
        }
        // 42 territories less 3 blockers leave 39. For 4 seats 39 / 4 is 9, and the three left
        // over go to different seats, so 9 or 10 is a fair count; the tolerance of 1 covers that.
        const int share = 39 / count;
        for (const Player* player : GameManager::players) {
            // The army shrinks by 5 for each seat beyond two: 40 for 2 seats, 30 for 4, 20 for 6.
            // Units() is what is still in hand, so 0 means that the deal has put the whole army on
            // the board.
            EXPECT_EQ(player->totalUnits(), 40 - 5 * (count - 2));
            EXPECT_EQ(player->Units(), 0);
            EXPECT_NEAR(player->CountriesOwnCount(), share, 1);
        }
        EXPECT_EQ(GameManager::game()->player(), &Seat(0));
        GameManager::Start();
        EXPECT_EQ(GameManager::currentRound, 0);
        EXPECT_GE(Seat(0).Units(), 3);
    }
}

TEST_F(GameManagerTest, PortalsLieFarApart)
{
    GameManager::portals = ePortals::On;
    for (int match = 0; match < 50; ++match) {
        Begin(eGameMode::WorldDomination, 2);
        // Taken as a copy, because the next line removes the portal mark and the map may then no
        // longer report these territories as portals.
        const std::vector<Territory*> portals = MapManager::Map()->PortalTerritories();
        for (Territory* portal : portals) portal->SetPortal(false); // to see the way by land
        for (Territory* portal : portals)
            for (Territory* other : portals)
                if (portal != other)
                    ASSERT_GE(AIPathFinding::SearchBest(AIPathFinding::eMode::any, portal, {&other, 1})->steps(), 4);
    }
}

TEST_F(GameManagerTest, RefusesMatchesThatNobodyCanPlay)
{
    EXPECT_FALSE(GameManager::Setup(true, People(1)));
    EXPECT_FALSE(GameManager::Setup(true, People(7)));
    Begin(eGameMode::WorldDomination, 2);
    GameManager::gameMode = eGameMode::SecretMission;
    EXPECT_FALSE(GameManager::Setup(true, People(3)));
    GameManager::gameMode = eGameMode::ZombieApocalypse;
    GameManager::Seats seats = People(2);
    seats[1]->SetupAI(AI::Type::zombie, AI::Difficulty::easy, AI::Persona::zombie);
    EXPECT_FALSE(GameManager::Setup(true, std::move(seats)));
    // A refusal must not tear anything down: the match for two begun above is still there with
    // both of its players.
    EXPECT_EQ(GameManager::PlayerCount(), 2);
    EXPECT_TRUE(GameManager::game());
}

TEST_F(GameManagerTest, AMatchIsSavedUntilANewOneIsCreated)
{
    Begin(eGameMode::WorldDomination, 3);
    const std::string saved = Settings::offlineGameSaveState();
    ASSERT_TRUE(GameState::Contains(saved, eGameStateVariable::players_names));
    const int units = Seat(0).Units();
    GameManager::Init();
    // Sets an online type on purpose. Restoring an offline save has to switch the setup back,
    // which SetupIsOnline() shows below.
    Config::SetSetupGameType(eGameSetupType::onlineJoin);
    EXPECT_TRUE(GameManager::LoadGameState(Settings::offlineGameSaveState(),
                                           GameManager::eGameStateType::OfflineRestore, false));
    EXPECT_EQ(Seat(0).Units(), units) << "the reinforcements are still in hand";
    EXPECT_FALSE(Config::SetupIsOnline());

    EXPECT_FALSE(GameManager::LoadGameState("[50]ϟ0Σ[3]ϟ", GameManager::eGameStateType::OfflineRestore, false));
    EXPECT_FALSE(GameManager::game());
    EXPECT_EQ(GameManager::PlayerCount(), 0);
    GameManager::SaveGameState();
    EXPECT_EQ(Settings::offlineGameSaveState(), saved) << "never replaced by nothing";

    struct Session : MatchSession {
        int type = 0, error = 0;
        std::string id;
        void Create(int gameType, const std::string& gameID, std::function<void()> onSuccess,
                    std::function<void(int)> onError, bool) override
        {
            type = gameType;
            id = gameID;
            if (error)
                onError(error);
            else
                onSuccess();
        }
    } session;
    MatchHost::Set(&session);
    session.error = 5;
    int error = 0;
    GameManager::Create(eGameSetupType::localGroup, [] { FAIL(); }, [&](int code) { error = code; }, "id");
    EXPECT_EQ(error, 5);
    EXPECT_EQ(session.id, "id");
    EXPECT_EQ(session.type, int(GameManager::eGameType::PassPlay));
    EXPECT_FALSE(Settings::offlineGameSaveState().empty());
    session.error = 0;
    bool isGone = false;
    // Reads the save inside the callback, since it has to be gone by the time the caller hears of
    // the success, not some time later. No id is passed, so Create has to supply one itself.
    GameManager::Create(
        eGameSetupType::onlineJoin, [&] { isGone = Settings::offlineGameSaveState().empty(); }, nullptr);
    EXPECT_TRUE(isGone);
    EXPECT_FALSE(session.id.empty());
    // onlineJoin can't be used for creating a game, so it is logged and falls back to
    // SinglePlayer, whereas localGroup above gave PassPlay.
    EXPECT_EQ(session.type, int(GameManager::eGameType::SinglePlayer));
    EXPECT_THAT(log, testing::Contains("Error trying to create a game with invalid type onlineJoin"));
}

// Unlike after a failed load, the game and its seats still exist here, so checking for a running
// match alone wouldn't protect the save.
TEST_F(GameManagerTest, AReadableSaveIsNeverReplacedByAnotherText)
{
    Begin(eGameMode::WorldDomination, 3);
    const std::string saved = Settings::offlineGameSaveState();
    GameManager::gameData = nullptr; // then the text has no rules
    GameManager::SaveGameState();
    EXPECT_EQ(Settings::offlineGameSaveState(), saved);
}

TEST_F(GameManagerTest, AResumedMatchShowsTheWholeNameOfItsPlayer)
{
    struct Account : MatchAccount {
        std::string DisplayName() const override { return "Παλαμάς"; }
        void FillProfile(PhotonUser& seat) const override { seat.SetName(DisplayName()); }
    } account;
    MatchHost::Set(&account);
    Begin(eGameMode::WorldDomination, 3);
    // Gives this seat the name of the account. Its letters take two bytes each in UTF-8, so 7
    // letters are 14 bytes, and a name cut or measured by bytes on its way through the text would
    // come back broken.
    Seat(1).SetName("Παλαμάς");
    const std::string saved = GameState::complete();
    ASSERT_TRUE(GameManager::LoadGameState(saved, GameManager::eGameStateType::OfflineRestore, false));
    EXPECT_EQ(Seat(0).DisplayName(), "Player 0");
    EXPECT_EQ(Seat(1).DisplayName(), "Παλαμάς");
}

TEST_F(GameManagerTest, AMatchGoesOnWhereItWasEvenAtItsEnd)
{
    Begin(eGameMode::RapidRound, 2);
    GameManager::GameStarted(); // back in the room of an online match
    EXPECT_EQ(Seat(0).cards.size(), 1u) << "dealt once";
    // Puts the match at its end without any check noticing, so the text saved next is one whose
    // end still has to be found after loading.
    GameManager::currentRound = GameManager::roundLimit;
    const std::string saved = GameState::complete();
    struct Screen : MatchScreen {
        int winners = 0;
        void SetupWinner(Player&) override
        {
            ++winners;
            GameManager::ClearGameState();
        }
    } screen;
    MatchHost::Set(&screen);
    // Loads the same text twice. The second pass begins with hasEnded still set by the first, and
    // the winner has to be announced all the same, so a load must not keep the old flag.
    for (int times : {1, 2}) {
        ASSERT_TRUE(GameManager::LoadGameState(saved, GameManager::eGameStateType::OfflineRestore, false));
        GameManager::GameStarted();
        EXPECT_TRUE(GameManager::hasEnded);
        EXPECT_EQ(screen.winners, times);
        EXPECT_TRUE(Settings::offlineGameSaveState().empty()) << "nobody goes on with it again";
    }
    GameManager::ClearGame();
    Begin(eGameMode::RapidRound, 2);
    EXPECT_FALSE(GameManager::hasEnded || GameManager::isProcessingResults);
}

TEST_F(GameManagerTest, EveryChangeIsShownBetweenTheEndCheckAndAForcedTrade)
{
    struct Screen : MatchScreen {
        bool isReady = false;
        int refreshes = 0;
        bool Refresh() override
        {
            ++refreshes;
            return isReady;
        }
    } screen;
    struct Tray : MatchTroopTray {
        bool isOpen = true;
        bool IsOpen() const override { return isOpen; }
    } tray;
    StartMatch({"P", "Ann"});
    MatchHost::Set(&screen);
    MatchHost::Set(&tray);
    GameControl& game = *GameManager::game();
    game.SetMode(GameControl::eMode::combat);
    // Five cards in hand force a trade, which pulls the mode from combat back to deploy, but only
    // once Refresh() returns true.
    Seat(0).cards.assign(5, {});
    GameManager::UpdateState();
    EXPECT_EQ(screen.refreshes, 0) << "units are being chosen";
    tray.isOpen = false;
    GameManager::UpdateState();
    EXPECT_EQ(screen.refreshes, 1);
    EXPECT_EQ(game.mode(), GameControl::eMode::combat) << "the screen wasn't ready";
    screen.isReady = true;
    GameManager::UpdateState();
    EXPECT_EQ(game.mode(), GameControl::eMode::deploy);
    EXPECT_TRUE(game.cards().IsForcedTradeCards());

    // Opens the tray again to show that the end check comes first: an open tray holds back the
    // refresh, not the end of the match.
    tray.isOpen = true;
    for (Territory* country : MapManager::Map()->Territories()) country->SetPlayer(&Seat(0));
    GameManager::UpdateState();
    EXPECT_TRUE(GameManager::hasEnded);
}

TEST_F(GameManagerTest, ReadsTheTextsOfAnOnlineMatch)
{
    GameManager::ParseGameStatusProgress(Json::Read(R"({"gameData": {"update": ["p", "s"], "setup": ["o"]}})"));
    EXPECT_EQ(GameManager::gameStatePlayers + GameManager::gameStateSelection + GameManager::gameStateSetup, "pso");
    // With one of the two update texts absent nothing is taken, not even "p", and the texts of the
    // previous message are dropped, so old and new parts don't mix.
    GameManager::ParseGameStatusProgress(Json::Read(R"({"gameData": {"update": ["p"]}})"));
    EXPECT_EQ(GameManager::gameStatePlayers + GameManager::gameStateSelection + GameManager::gameStateSetup, "");
}

TEST_F(GameManagerTest, TheSamePlayersPlayAgain)
{
    Begin(eGameMode::WorldDomination, 3);
    EXPECT_EQ(Seat(0).statsMovedOffline, 0) << "the deal is no move";
    const std::vector<Player*> players = GameManager::players;
    Seat(0).AddAttackedBy(&Seat(1));
    GameManager::currentRound = 9;
    Seat(0).OnTradedInCards();
    Seat(0).TrackDice(3);
    ASSERT_TRUE(GameManager::Setup(false, GameManager::TakeSeats()));
    EXPECT_EQ(GameManager::players, players);
    EXPECT_TRUE(Seat(0).attackedBy.empty());
    EXPECT_EQ(Seat(0).LastCardTradeRound(), -1) << "an AI player would keep its cards until that round";
    EXPECT_EQ(Seat(0).statsDice[3], 0);
    // Those of a match that can't be are gone, from the board too.
    GameManager::gameMode = eGameMode::SecretMission;
    // These seats come out of the match itself, so unlike a refusal of fresh seats this one leaves
    // no players behind. The board has to let go of them too, previous owners included, or its
    // pointers would outlive the players.
    EXPECT_FALSE(GameManager::Setup(false, GameManager::TakeSeats()));
    EXPECT_EQ(GameManager::PlayerCount(), 0);
    EXPECT_EQ(MapManager::Map()->UnclaimedCountryCount(), 42);
    EXPECT_FALSE(Land(0).PrevPlayer());
}

TEST_F(GameManagerTest, RanksByTheOrderOfDefeat)
{
    Begin(eGameMode::WorldDomination, 4);
    for (Territory* country : MapManager::Map()->Territories()) country->SetPlayer(&Seat(country->ID() < 12 ? 1 : 3));
    // Lists the defeated in the order of their fall, Seat(2) first. The ranking reads it
    // backwards, so whoever held out longer stands higher.
    GameManager::game()->playersLost = {&Seat(2), &Seat(0)};
    // The argument puts Seat(1) on top despite its smaller share of land; without it the land
    // decides and Seat(3) leads.
    EXPECT_THAT(GameManager::GetPlayerRanking(&Seat(1)), testing::ElementsAre(&Seat(1), &Seat(3), &Seat(0), &Seat(2)));
    EXPECT_THAT(GameManager::GetPlayerRanking(), testing::ElementsAre(&Seat(3), &Seat(1), &Seat(0), &Seat(2)));
    // The first to fall scores -2000 and the next one 100 more, which keeps the scores in the
    // order of the ranking.
    EXPECT_EQ(GameManager::GetPlayerRankingScore(&Seat(2)), -2000);
    EXPECT_EQ(GameManager::GetPlayerRankingScore(&Seat(0)), -1900);
}

TEST_F(GameManagerTest, LeavingWhileLeadingIsNoVictory)
{
    struct Account : MatchAccount {
        // Stays empty until SetWonLastGame is called, so the first pass also shows that Quit
        // reports a loss instead of reporting nothing.
        std::optional<bool> hasWon;
        void SetWonLastGame(bool isWon) override { hasWon = isWon; }
    } account;
    struct Screen : MatchScreen {
        bool isCurrent = true;
        int winners = 0;
        bool IsCurrent() const override { return isCurrent; }
        std::string StateName() const override { return "home"; }
        void SetupWinner(Player&) override { ++winners; }
    } screen;
    MatchHost::Set(&account);
    MatchHost::Set(&screen);
    // With none the player leaves holding all land before the end was found, with here
    // CheckGameOver finds it first, and with onAnotherDevice just the flag is set.
    enum End { none, here, onAnotherDevice };
    for (End end : {none, here, onAnotherDevice}) {
        StartMatch({"P", "Ann"});
        for (Territory* country : MapManager::Map()->Territories()) country->SetPlayer(&Seat(0));
        GameManager::game()->SetMode(GameControl::eMode::combat);
        if (end == onAnotherDevice) GameManager::hasEnded = true;
        if (end == here) {
            EXPECT_TRUE(GameManager::CheckGameOver());
            EXPECT_FALSE(GameManager::CheckGameOver()) << "only once";
        }
        bool hasLeft = false;
        GameManager::Quit(false, [&](bool isPossible) { hasLeft = isPossible; });
        EXPECT_TRUE(hasLeft);
        EXPECT_FALSE(GameManager::game());
        EXPECT_EQ(account.hasWon, end != none);
    }
    // One winner over three passes: the end found here announces one, while Quit and a flag set
    // from elsewhere don't.
    EXPECT_EQ(screen.winners, 1);
    screen.isCurrent = false;
    bool hasLeft = true;
    GameManager::Quit(true, [&](bool isPossible) { hasLeft = isPossible; });
    EXPECT_FALSE(hasLeft);
    EXPECT_THAT(log, testing::Contains("Cannot quit game from screen | Screen: home"));
}

TEST_F(GameManagerTest, AScenarioSeatsThePlayerOfThisDevice)
{
    struct Account : MatchAccount {
        void FillProfile(PhotonUser& seat) const override { seat.avatarID = "mine"; }
        // Asks for the colour that Seat(1) already has to provoke a clash. Were it left
        // unresolved, the set of colours below would be smaller than the number of players.
        std::string ColorID() const override { return Seat(1).colorID; }
    } account;
    MatchHost::Set(&account);
    for (int i = 0; i < GameData::scenario().Count(); ++i) {
        const DScenario* scenario = GameData::scenario().Item(i);
        SCOPED_TRACE(scenario->id);
        GameManager::StartScenario(scenario);
        ASSERT_TRUE(GameManager::game());
        Player* own = GameManager::game()->devicePlayer();
        ASSERT_TRUE(own);
        EXPECT_EQ(own->Name(), "P");
        EXPECT_EQ(own->avatarID, "mine");
        if (scenario->reorganisePlayers) EXPECT_EQ(own, &Seat(0));
        EXPECT_FALSE(GameManager::CheckGameOver());
        std::set<std::string> colors;
        for (const Player* player : GameManager::players) colors.insert(player->colorID);
        EXPECT_EQ(colors.size(), GameManager::players.size());
    }
}

TEST_F(GameManagerTest, AIPlayersDiffer)
{
    using enum AI::Persona;
    GameManager::botDifficulty = AI::Difficulty::hard;
    for (int i = 0; i < 50; ++i) {
        std::vector<AI::Persona> personas = GameManager::GetStartAIPersonas(5);
        ASSERT_EQ(personas.size(), 5u);
        EXPECT_EQ(personas[0], continental);
        // The other personas may repeat among the five, these two may not. A single draw could
        // comply by luck, hence the 50 rounds.
        for (AI::Persona single : {aggressive, stacker}) EXPECT_LE(std::ranges::count(personas, single), 1);
    }
    GameManager::botDifficulty = AI::Difficulty::beginner;
    EXPECT_EQ(GameManager::GetStartAIPersonas(3), std::vector(3, friendly));
    // The id only goes up: a 3 that comes after 5 is ignored.
    GameManager::SetSequenceCallID(5);
    GameManager::SetSequenceCallID(3);
    EXPECT_EQ(GameManager::SequenceCallID(), 5);
}
