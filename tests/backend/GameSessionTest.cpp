/*
 * Checks what a match tells the backend, with a carrier in place of the network. The carrier keeps
 * every call with its data and its answer function, so a test decides when a reply comes, with
 * which code, or whether it comes at all. The fixture signs in user 7, picks the game data and
 * makes its own session the match host. The tests then create or begin a match, drive the session
 * and the clock by hand, and compare the recorded calls in order.
 */
#include "backend/matches/GameSession.h"
#include "backend/Zorv.h"
#include "core/ZorvErrorCode.h"
#include "data/GameData.h"
#include "engine/base/Log.h"
#include "match/MatchFixture.h"
#include "match/MatchHost.h"

using testing::ElementsAre;

// Writes down what goes to the backend, and answers when the test says so.
class GameSessionTest : public MatchFixture {
protected:
    struct Call {
        std::string id;
        Json data;
        DServerApi::Result answer;
    };
    GameSessionTest()
    {
        CachedPrefs::DeleteAll();
        GameData::FindReferences();
        Zorv::SetUserID(7);
        GameManager::gameData = GameData::custom().custom_classic();
        MatchHost::Set(&session);
        DServerApi::SetCarrier([this](const DServerApi& operation, Json::Object data, DServerApi::Result answer) {
            calls.push_back({std::string(operation.id), std::move(data), std::move(answer)});
        });
    }
    ~GameSessionTest() override
    {
        // The carrier holds this object, so it has to go before the list of calls does; members
        // are destroyed only after this body.
        DServerApi::SetCarrier({});
        CachedPrefs::DeleteAll();
    }
    std::vector<std::string> Ids() const
    {
        std::vector<std::string> ids;
        for (const Call& call : calls) ids.push_back(call.id);
        return ids;
    }
    // Four seats: the player of this device, a guest, and two AI players.
    void Begin()
    {
        StartMatch({"Anna", "Bo", "Cy", "Di"});
        // The same id as the signed-in user, which makes this seat the player of this device.
        Seat(0).userId = 7;
        Seat(1).ClearAI();
        session.Start(false);
    }

    GameSession session;
    std::vector<Call> calls;
};

TEST_F(GameSessionTest, TellsHowTheMatchIsSetUp)
{
    GameManager::gameMode = eGameMode::CapitalConquest;
    GameManager::isFixedCardValues = false;
    GameManager::botDifficulty = AI::Difficulty::expert;
    GameManager::maxTroops = eMaxTroops::Max60;
    GameManager::portals = ePortals::On;
    GameManager::Create(eGameSetupType::localSingle, {}, {}, "key");
    ASSERT_THAT(Ids(), ElementsAre("GameCreate"));
    // The settings travel as numbers: the cap of 60 troops goes out as 61, and card values that
    // aren't fixed as 2.
    for (auto [key, value] : {std::pair("mode", 5),
                              {"cardLevel", 2},
                              {"AILevel", 4},
                              {"maxTroops", 61},
                              {"portals", 2},
                              {"type", 1},
                              {"placement", 0}})
        EXPECT_EQ(calls[0].data[key], Json(value)) << key;
    EXPECT_EQ(calls[0].data["key"], Json("key"));
    EXPECT_EQ(calls[0].data["gameConfig"], Json("custom_classic"));
}

// A record that isn't there never keeps anybody from playing alone.
TEST_F(GameSessionTest, AMatchOnThisDeviceWaitsAMomentForItsRecord)
{
    int begun = 0, failed = 0;
    auto create = [&] { GameManager::Create(eGameSetupType::localSingle, [&] { ++begun; }, [&](int) { ++failed; }); };
    create();
    // The wait ends between 4.9 and 5.1 seconds, and then the match begins without an answer.
    Loop::RunFor(4.9);
    EXPECT_EQ(begun, 0);
    Loop::RunFor(0.2);
    EXPECT_EQ(begun, 1);
    calls.back().answer(nullptr, CALL_ERROR_TIMEOUT); // too late to count
    create();
    // An answer that reports no connection begins the match at once, without the wait.
    calls.back().answer(nullptr, CALL_ERROR_NORESPONSE);
    EXPECT_EQ(begun, 2);
    create();
    // A refusal by the backend is different: it counts as the one failure, and even 6 seconds
    // later no match has begun.
    calls.back().answer(nullptr, USER_BLOCKED);
    Loop::RunFor(6);
    EXPECT_EQ(begun, 2);
    EXPECT_EQ(failed, 1);

    Zorv::SetUserID(0); // nobody is signed in
    const std::size_t before = calls.size();
    create();
    Begin();
    // Without a user and a game id, the end of the match makes neither a call nor an entry in the
    // log.
    session.gameID.clear();
    const unsigned told = Log::Count();
    session.End(GameManager::players, &Seat(0));
    EXPECT_EQ(Log::Count(), told);
    EXPECT_EQ(begun, 3);
    EXPECT_EQ(calls.size(), before);
}

TEST_F(GameSessionTest, ALateRecordLeavesTheRunningMatchSaved)
{
    Settings::SetOfflineGameSaveState("former match");
    GameManager::Create(eGameSetupType::localSingle, {}, {});
    Begin();
    GameManager::hasStarted = true;
    Settings::SetOfflineGameSaveState("running match");
    // The first call is the one from Create, whatever Begin has sent since. Its answer comes after
    // the start and must leave the new saved state alone.
    calls.front().answer(nullptr, SUCCESS);
    EXPECT_EQ(Settings::offlineGameSaveState(), "running match");
    GameManager::ClearGame();
    GameManager::Create(eGameSetupType::localSingle, {}, {});
    // This time no match has started when the answer comes, so no saved state may be left.
    calls.back().answer(nullptr, SUCCESS);
    EXPECT_FALSE(Settings::hasOfflineGameSaved());
}

TEST_F(GameSessionTest, AForcedTradeCanBeginAgainAfterTheLineWasCut)
{
    Begin();
    GameManager::game()->cards().SetIsForcingCardTrade(true);
    session.ReConnected();
    EXPECT_FALSE(GameManager::game()->cards().IsForcingCardTrade());
}

TEST_F(GameSessionTest, TellsWhoPlaysAndHowItEnds)
{
    Begin();
    const Json& start = calls[0].data;
    // A player with an account goes out by id and without a name, a guest by name.
    EXPECT_EQ(start["playerID_1"], Json(7));
    EXPECT_FALSE(start.Find("playerName_1"));
    EXPECT_EQ(start["playerName_2"], Json("Bo"));
    EXPECT_EQ(start["playerType_2"], Json(1));
    EXPECT_EQ(start["playerType_3"], Json(2));

    Loop::RunFor(1);
    // The updates come at 1, 5 and 9 seconds, and the list below has room for only one GameUpdate.
    for (int i = 0; i < 3; ++i) {
        session.Update();
        Loop::RunFor(4); // the second one is left out
    }
    Seat(0).statsTimePlayed = 94.2f;
    // Positions go by seat, not by rank: seat 0 is second in this list, so position_1 is 2, and
    // seat 1 is last, so position_2 is 4.
    const std::vector<Player*> ranking = {&Seat(2), &Seat(0), &Seat(3), &Seat(1)};
    session.End(ranking, &Seat(2));
    // A second End and an Update after it add no call, while Leave still does.
    session.End(ranking, &Seat(2));
    session.Update();
    session.Leave();
    ASSERT_THAT(Ids(), ElementsAre("GameStart", "GameUpdate", "GameEnd", "GameLeave"));
    const Json& end = calls[2].data;
    EXPECT_THAT((std::vector{end["position_1"], end["position_2"], end["position_3"], end["position_4"]}),
                ElementsAre(Json(2), Json(4), Json(1), Json(3)));
    // 94.2 seconds are rounded up and sent as text.
    EXPECT_EQ(end["timePlayed_1"], Json("95"));
    EXPECT_EQ(Settings::gamesRequiredForStrangers(), 2);
    // Copied out of the list, because this answer makes another call, and adding that one may move
    // the elements.
    const DServerApi::Result answer = calls[2].answer;
    answer(nullptr, SUCCESS);
    EXPECT_EQ(Ids().back(), "SessionWhoAmI") << "for what it has earned";
}

TEST_F(GameSessionTest, WhoDidntComeIsPlayedByAnAI)
{
    StartMatch({"Anna", "Bo"});
    Seat(0).userId = 7;
    // Seat 0 has an account but is listed as inactive, so it goes out like an AI player: type 2,
    // with name and avatar instead of its id.
    Player* const inactive[] = {&Seat(0)};
    session.Start(true, inactive);
    const Json& start = calls[0].data;
    EXPECT_FALSE(start.Find("playerID_1"));
    EXPECT_EQ(start["playerName_1"], Json("Anna"));
    EXPECT_EQ(start["playerAvatar_1"], Json(2));
    EXPECT_EQ(start["playerType_1"], Json(2));
}

TEST_F(GameSessionTest, TheHostTakesTheRecordOver)
{
    Begin();
    Loop::RunFor(1);
    session.Update();
    calls.back().answer(nullptr, WRONG_HOST_1);
    EXPECT_THAT(Ids(), ElementsAre("GameStart", "GameUpdate", "GameTakeControl"));
}

TEST_F(GameSessionTest, TheTutorialCountsAsCompleted)
{
    GameManager::gameData = GameData::scenario().scenario_tutorial();
    Begin();
    session.End(GameManager::players, &Seat(0));
    EXPECT_TRUE(Zorv::HasCompletedTutorial());
}
