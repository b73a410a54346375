/*
 * Checks the leaderboard, the profile card and the news on the real screens, with a scripted
 * backend. Requests go through a carrier into a list and are answered from the fields of the
 * fixture, at once or, when isSlow is set, only when the test says so. That lets a test choose the
 * order in which answers arrive. A test sets those fields first, then goes to a screen and waits,
 * and reads what the labels and cards show. The bar lengths are checked alone, without any screen.
 */
#include "RealScreensFixture.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "backend/social/ZorvLeaderboard.h"
#include "core/ZorvErrorCode.h"
#include "engine/base/Worker.h"
#include "engine/canvas/Label.h"
#include "engine/controls/ScrollView.h"
#include "screens/news/NewsItem.h"
#include "screens/profile/LeaderboardItem.h"
#include "screens/profile/OverlayProfile.h"
#include "screens/profile/ProfilePanel.h"
#include "screens/profile/ProfileTroops.h"
#include "ui/screens/PopupContentFriendsMessage.h"
#include <cmath>
#include <fmt/format.h>
#include <gmock/gmock.h>

// The real screens beside a backend that answers by script.
class ProfileTest : public RealScreensFixture {
protected:
    using eState = BaseScreen::eState;
    // A request that was made but not yet answered. The result takes a payload and an error; on
    // failure the payload is null.
    struct Call {
        std::string name;
        Json parameters;
        std::function<void(const Json* payload, int error)> result;
    };

    void SetUp() override
    {
        RealScreensFixture::SetUp();
        Zorv::InitializeModules();
        Zorv::SetUserID(7);
        // The name holds an opening tag without an end, to show that names are displayed as they
        // are and not read as markup.
        Zorv::SetDisplayName("Ana <b>the Navigator");
        // The carrier captures this fixture, so TearDown has to remove it before the fixture is
        // gone.
        DServerApi::SetCarrier([this](const DServerApi& operation, Json::Object parameters, auto result) {
            calls.push_back({std::string(operation.id), Json(std::move(parameters)), std::move(result)});
            if (!isSlow) AnswerAll();
        });
        BuildScreens({"profile/leaderboard", "news/news"}, {"profile/card"});
    }
    void TearDown() override
    {
        DServerApi::SetCarrier({});
        Zorv::ResetUserAndProgress();
        Platform::Init({});
        InterfaceFixture::TearDown();
    }

    virtual Json Answer(const Call& call)
    {
        if (call.name == "StatsUserPosn") return Json::Object{{"posn", ownPlace}};
        if (call.name == "StatsUser") return Player(call.parameters["user"].To<int64_t>().value());
        if (call.name == "NewsGet") return Json::Object{{"results", posts}};
        if (call.name != "StatsLeaderboard") return Json::Object{{"status", "OK"}};
        // Pages count from 1 and hold 100 rows: page 2 begins at place 101. With 500 players page
        // 5 ends at place 500, and a page after that has an empty list.
        const int first = (call.parameters["page"].To<int>().value() - 1) * 100 + 1;
        Json::List rows;
        for (int place = first; place < first + 100 && place <= players; ++place)
            rows.push_back(Player(before + place));
        return Json::Object{{"results", rows}};
    }
    Json Player(int64_t id) const
    {
        // The place is worked out from the ID, the reverse of the sum in Answer: ID 1003 less 1000
        // is place 3.
        return Json::Object{{"userID", id}, {"displayName", fmt::format("Player {}", id)}, {"posn", id - before}};
    }
    void AnswerAll()
    {
        // The list is taken out before the loop, as a result may ask for more and so add to calls,
        // which would break a loop over that same vector.
        for (const Call& call : std::exchange(calls, {})) {
            const Json payload = Answer(call);
            if (call.result) call.result(&payload, SUCCESS);
        }
    }
    static void Go(eState state)
    {
        UIManager::Goto(state);
        Wait(1.5);
    }
    static void Wait(double seconds)
    {
        for (; seconds > 0; seconds -= 0.05) {
            Worker::FinishAll();
            FinishBackground();
            Loop::Step(0.05);
        }
    }
    std::vector<std::string> SeenNames() const
    {
        std::vector<std::string> names;
        // Rows that stand 100 or more to the side are left out, so only names within the list
        // count as seen.
        for (LeaderboardItem* row :
             UIManager::current->Get("all/page/room/list/scroller/content")->GetBelow<LeaderboardItem>())
            if (row->Place().AnchoredPosition().x < 100)
                names.push_back(PartFinder::Get<Label>(row->Self(), "line/name")->VisibleText());
        return names;
    }

    std::vector<Call> calls;
    bool isSlow = false;
    int players = 500, ownPlace = 0;
    int64_t before = 1000; // the first player's id
    Json::List posts;
};

TEST(ProfilePanelTest, BarsShowWhatCanBeSeen)
{
    // A share of 0.05 is raised to 0.15 so that the bar can be seen, while 0.01 gives no bar at
    // all. Not a number counts as 0.
    for (auto [share, seen] : {std::pair(0.7f, 0.7f), {0.05f, 0.15f}, {0.01f, 0.0f}, {std::nanf(""), 0.0f}})
        EXPECT_FLOAT_EQ(ProfilePanel::BarShare(share), seen);
    // 600 of 1000 troops fill 0.45 and not 0.6, whereas 800 of 1000 fill exactly 0.8. Without any
    // troops the result is 0 and not a division by zero.
    EXPECT_FLOAT_EQ(ProfileTroops::FillShare(600, 400), 0.45f);
    EXPECT_FLOAT_EQ(ProfileTroops::FillShare(800, 200), 0.8f);
    EXPECT_FLOAT_EQ(ProfileTroops::FillShare(0, 0), 0);
}

TEST_F(ProfileTest, TenRowsShowAllPlayers)
{
    Go(eState::leaderboard);
    std::vector<std::string> names = SeenNames();
    EXPECT_EQ(names.size(), 10u);
    EXPECT_THAT(names, testing::Contains("Player 1001"));
    Rectangle& list = *UIManager::current->Get<Rectangle>("all/page/room/list/scroller/content");
    // A row is 100 high and ten are built, so steps of 7 places pass over no row. The last step is
    // place 498, at 49700, which is why Player 1498 is seen. On the way all five pages have been
    // asked for.
    for (int place = 1; place < 500; place += 7) {
        list.SetAnchoredY(float(place) * 100 - 100);
        Loop::Step(0.01);
    }
    names = SeenNames();
    EXPECT_THAT(names, testing::Contains("Player 1498"));
    EXPECT_EQ(Zorv::Leaderboard().Players().size(), 500u);
}

TEST_F(ProfileTest, ANoticeCoversNoPlace)
{
    Go(eState::leaderboard);
    const Rectangle& list = *UIManager::current->Get<Rectangle>("all/page/room/list");
    const float top = list.Pixels().high.y;
    OverlayPopup& popup = *UIManager::overlay()->Popup();
    popup.FriendsMessage()->OpenNotificationInfo("", "Anna", "color_red", "would like to be friends", true, true, {});
    Wait(1);
    // The notice reaches below the former top of the list, so it would cover the first rows if the
    // list didn't move down. Once it is skipped, the list is back at the same height.
    EXPECT_LT(popup.Place().Pixels().low.y, top);
    EXPECT_LT(list.Pixels().high.y, popup.Place().Pixels().low.y);
    popup.OnClickSkip();
    Wait(1);
    EXPECT_EQ(list.Pixels().high.y, top);
}

TEST_F(ProfileTest, TheOwnPlaceIsTheNewestKnown)
{
    // The page still gives place 3 to Player 1003, but the separate question for the own place
    // says 3 as well. The own row takes that place and the other name must not be seen.
    ownPlace = 3;
    Go(eState::leaderboard);
    EXPECT_THAT(SeenNames(), testing::AllOf(testing::Contains(testing::HasSubstr("b>the Navigator")),
                                            testing::Not(testing::Contains("Player 1003"))));
}

TEST_F(ProfileTest, ACardNeverShowsTheFormerPlayer)
{
    Go(eState::leaderboard);
    // Set only after the leaderboard has loaded; from here on requests wait in calls.
    isSlow = true;
    OverlayProfile& card = *UIManager::overlay()->Module<OverlayProfile>();
    const Object &inside = *card.Get("all/card/inside"), &sorry = *card.Get("all/card/error");
    for (const int error : {int(SUCCESS), int(CALL_ERROR_TIMEOUT)}) {
        card.Open(1001, true);
        card.Close();
        card.Open(1002, true);
        // Each Open asked once: the first request is about 1001, the second about 1002, and
        // neither has an answer yet.
        const std::vector<Call> asked = std::exchange(calls, {});
        const Json former = Answer(asked[0]);
        asked[0].result(error == SUCCESS ? &former : nullptr, error); // about the first player, to whoever asked last
        // The late answer, good or failed, must change nothing: the card shows neither a player
        // nor an error until its own answer comes.
        EXPECT_FALSE(inside.IsActive() || sorry.IsActive());
        calls = {asked[1]};
        AnswerAll();
        EXPECT_TRUE(inside.IsActive());
        EXPECT_EQ(card.Get<Label>("all/card/inside/who/texts/name/name")->VisibleText(), "Player 1002");
        card.Close();
    }
}

TEST_F(ProfileTest, LargeIdsLeadToTheirPlayerToo)
{
    // More than 4294967295, the largest number of 32 bits, so an ID that is cut short anywhere
    // between the row and the card would lead to another player.
    before = 5'000'000'000;
    Go(eState::leaderboard);
    Click(*UIManager::current->Get("all/page/room/list/scroller/content")
               ->GetBelow<LeaderboardItem>()
               .front()
               ->Self()
               .Find("line"));
    Wait(0.5);
    const OverlayProfile& card = *UIManager::overlay()->Module<OverlayProfile>();
    EXPECT_EQ(card.Get<Label>("all/card/inside/who/texts/name/name")->VisibleText(), "Player 5000000001");
}

TEST_F(ProfileTest, WhatCouldBeSeenWholeHasBeenRead)
{
    std::string words;
    // 200 times five letters make 1000, too long for a card that isn't expanded.
    for (int i = 0; i < 200; ++i) words += "word ";
    const auto post = [](int id, std::string body, int alert) {
        return Json::Object{{"id", id}, {"title", fmt::format("{}", id)}, {"body", std::move(body)}, {"alert", alert}};
    };
    posts = {post(1, "Short, with <b>a tag</b>", 0), post(2, words, 0), post(3, words, 1)};
    Go(eState::news);
    std::vector<NewsItem*> cards = UIManager::current->Self().GetBelow<NewsItem>();
    ASSERT_EQ(cards.size(), 3u);
    // The alert was sent last but stands first, and it is expanded from the start, so its long
    // text counts as read at once.
    EXPECT_TRUE(cards[0]->IsAlert());
    EXPECT_TRUE(cards[0]->IsExpanded());
    EXPECT_TRUE(cards[0]->IsRead());
    NewsItem &brief = *cards[1], &cut = *cards[2];
    EXPECT_FALSE(brief.IsExpanded());
    // Scrolling brings both other cards into view. The short one is whole without being expanded
    // and is read; the long one is cut off and stays the only unread post until it is expanded.
    UIManager::current->Get<ScrollView>("all/scroller")->ShowElement(cut.Place());
    Wait(1);
    EXPECT_TRUE(brief.IsRead());
    EXPECT_FALSE(cut.IsRead());
    EXPECT_EQ(::Settings::newsUnreadCount(), 1);
    cut.SetIsExpanded(true);
    Wait(1);
    EXPECT_TRUE(cut.IsRead());
    EXPECT_EQ(::Settings::newsUnreadCount(), 0);
}
