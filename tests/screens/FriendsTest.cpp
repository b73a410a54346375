/*
 * Checks the overlay of friends: its pages, rows and times, invitations, requests, and the field
 * that adds a friend by id. Calls to the server are caught and wait in a list. A test acts,
 * compares the text of the waiting call, and then gives the reply through Answer at a moment of
 * its choice, so that scrolling or typing can happen between the two. Loop::RunFor lets time pass
 * between the steps.
 */
#include "RealScreensFixture.h"
#include "backend/Zorv.h"
#include "backend/social/ZorvInvites.h"
#include "core/ZorvErrorCode.h"
#include "core/device/NetworkTime.h"
#include "engine/canvas/Label.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/TextField.h"
#include "screens/friends/OverlayFriends.h"
#include "screens/friends/OverlayFriendsButton.h"
#include "screens/friends/OverlayFriendsItem.h"

namespace {
// The frame of friends over a plain screen, beside a backend that answers when the test says so.
class FriendsTest : public RealScreensFixture {
protected:
    void SetUp() override
    {
        RealScreensFixture::SetUp();
        Zorv::ResetUserAndProgress();
        // Keeps the callback instead of running it. The text is the id and the parameters, as in
        // GameInvite {"user":2}. The lambda holds this, so TearDown must take the carrier away
        // before the test object is gone.
        DServerApi::SetCarrier([this](const DServerApi& call, Json::Object parameters, DServerApi::Result result) {
            calls.push_back({std::string(call.id) + " " + Json(parameters).Write(), std::move(result)});
        });
        BuildScreens({"home"}, {"friends/button", "friends/friends"});
        UIManager::Goto(BaseScreen::eState::home);
        Loop::RunFor(1);
    }
    void TearDown() override
    {
        DServerApi::SetCarrier({});
        Platform::Init({});
        InterfaceFixture::TearDown();
    }

    // Ids start at 1 and names at A, so "B" is user 2. Beyond 26 the names would run past Z.
    static ZorvFriends::Players Players(int count)
    {
        ZorvFriends::Players players;
        for (int i = 0; i < count; ++i)
            players.emplace_back(Json(Json::Object{{"userID", i + 1}, {"displayName", std::string(1, char('A' + i))}}));
        return players;
    }
    static OverlayFriends& Frame() { return *UIManager::overlay()->Module<OverlayFriends>(); }
    static Object& At(const std::string& path) { return *Frame().Self().Find("all/panel/" + path); }
    static void Open(OverlayFriends::Type type)
    {
        Frame().Open(type);
        Loop::RunFor(0.5);
    }
    // The row that shows this friend.
    static Object& Row(const std::string& name)
    {
        // Rows show other friends after scrolling, so a friend is found by the name on show and
        // not by position. The loop has no bound: the name must stand in an active row.
        for (int i = 0;; ++i) {
            Object& row = At("friendsPanel/scroller/content/item" + std::to_string(i));
            if (row.IsActive() && row.Find("friend/parts/who/name/text")->Get<Label>()->Text() == name) return row;
        }
    }
    static void ScrollTo(float y)
    {
        At("friendsPanel/scroller").Get<ScrollView>()->Content()->SetAnchoredY(y);
        Loop::RunFor(0.1);
    }
    // Replies to the call that has waited longest. One must be waiting, as front is taken without
    // a check.
    void Answer(int error, const Json& reply = {})
    {
        // The entry leaves the list before its callback runs, since the callback may send another
        // call and so change the list. On an error the callback gets a null reply.
        auto result = std::move(calls.front().result);
        calls.erase(calls.begin());
        result(error == SUCCESS ? &reply : nullptr, error);
        Loop::RunFor(0.1);
    }

    struct Call {
        std::string text;
        DServerApi::Result result;
    };
    std::vector<Call> calls;
};
} // namespace

TEST_F(FriendsTest, TheFrameOpensOnWhoWaitsForAnAnswer)
{
    using enum OverlayFriends::Type;
    // The cases follow each other on the same frame. A waiting request brings Common to the
    // invites, but not Invite, and the last case shows that the page of the visit before isn't
    // kept.
    const struct {
        OverlayFriends::Type type;
        int requests;
        const char* page;
    } cases[] = {{Common, 0, "friendsPanel"},
                 {Common, 1, "invitesPanel"},
                 {Invite, 1, "friendsPanel"},
                 {Common, 1, "invitesPanel"}};
    for (const auto& [type, requests, page] : cases) {
        Zorv::Friends().SetFriendRequests(Players(requests));
        Open(type);
        for (const char* one : {"friendsPanel", "invitesPanel", "addPanel"})
            EXPECT_EQ(At(one).IsActive(), one == std::string_view(page));
        Frame().Close();
    }
}

TEST_F(FriendsTest, TheFrameComesToItsPlaceHoweverFastItIsOpenedAgain)
{
    const Rectangle& frame = *Frame().Panel();
    // This must be a copy: frame is a reference and its position changes as the panel moves.
    const glm::vec2 place = frame.AnchoredPosition();
    UIManager::overlay()->Module<OverlayFriendsButton>()->Self().SetActive(true); // it grows out of that
    Frame().Open(OverlayFriends::Type::Common);
    Loop::RunFor(0.1);
    // Makes sure the panel is still on its way. Only then does closing and opening it again show
    // whether a place halfway is mistaken for the final one.
    EXPECT_NE(frame.AnchoredPosition(), place);
    Frame().Close();
    Open(OverlayFriends::Type::Common);
    EXPECT_EQ(frame.AnchoredPosition(), place);
}

TEST_F(FriendsTest, ArrowsStayOnTheFrame)
{
    Selectable& play = *UIManager::current->Self().Find("play")->Get<Selectable>();
    Open(OverlayFriends::Type::Common);
    EXPECT_EQ(At("friendsTab").Get<Selectable>()->FindInDirection(Direction::Left), nullptr);
    // The button under the frame does find a neighbour, so the null above isn't just a search that
    // finds nothing.
    EXPECT_NE(play.FindInDirection(Direction::Right), nullptr);
}

TEST_F(FriendsTest, TimesAreShort)
{
    // A time still to come and one of 30 seconds both give the least, "1m". Parts are cut, not
    // rounded: 3599 seconds are "59m", and one more makes "1h".
    const std::pair<int, const char*> cases[] = {{-60, "1m"},  {30, "1m"},     {3599, "59m"},
                                                 {3600, "1h"}, {86399, "23h"}, {86400, "1d"}};
    for (const auto& [seconds, text] : cases)
        EXPECT_EQ(OverlayFriendsItem::GetTime(NetworkTime::UtcNow() - TimeSpan::FromSeconds(seconds)), text);
}

TEST_F(FriendsTest, AnInvitationStaysWithItsFriend)
{
    Zorv::Friends().SetFriends(Players(24));
    Open(OverlayFriends::Type::Invite);
    Click(*Row("B").Find("friend/parts/invite/button"));
    ASSERT_EQ(calls.size(), 1u);
    EXPECT_EQ(calls[0].text, R"(GameInvite {"user":2})");
    ScrollTo(1500); // other friends stand in the rows now
    Answer(SUCCESS, Json::Object{{"status", "OK"}, {"more", 1}});
    const auto isSent = [](const char* name) { return Row(name).Find("friend/parts/invite/sent")->IsActive(); };
    // The mark belongs to the friend, not to the row whose button was pressed.
    for (const char* other : {"M", "N", "O"}) EXPECT_FALSE(isSent(other));
    ScrollTo(0);
    EXPECT_TRUE(isSent("B"));
    EXPECT_FALSE(isSent("A"));
}

// The next request takes the place of the answered one, and the button keeps the focus.
TEST_F(FriendsTest, TwoPressesAnswerOneRequest)
{
    Zorv::Friends().SetFriendRequests(Players(3));
    Open(OverlayFriends::Type::Common);
    Object& button = At("invitesPanel/scroller/content/item1/friend/parts/request/reject");
    const auto click = [] { Press(true), Press(false); };
    const auto tap = [] { Tap(KeyCode::Return); };
    // Answer and the line after it let 0.2 seconds pass, so the second press falls on a button
    // that already stands for the next request and must send nothing. The half second at the end
    // lets the button take presses again.
    const auto pressTwice = [&](const std::function<void()>& press, const char* call) {
        press();
        ASSERT_EQ(calls.size(), 1u);
        EXPECT_EQ(calls[0].text, call);
        Answer(SUCCESS, Json::Object{{"status", "OK"}, {"more", 1}});
        Loop::RunFor(0.1);
        press();
        EXPECT_TRUE(calls.empty());
        Loop::RunFor(0.5);
    };
    Point(button.OwnRectangle()->CenterPixel());
    pressTwice(click, R"(FriendsRemove {"user":1})");
    EventSystem::Select(&button);
    // User 2 is still there to be rejected, so the extra click didn't reach that request.
    pressTwice(tap, R"(FriendsRemove {"user":2})");
}

TEST_F(FriendsTest, AnIdIsSentOnceAndStaysWhenItIsRefused)
{
    Open(OverlayFriends::Type::Common);
    Frame().OpenPanel(OverlayFriends::PanelType::AddFriends);
    Loop::RunFor(0.2);
    TextField& field = *At("addPanel/ways/field").Get<TextField>();
    // Leaving the field is what sends the id, so the focus is given and taken away. A null text
    // leaves the value as it was.
    const auto enter = [&](const char* text) {
        field.Edit();
        if (text) field.SetValue(text);
        EventSystem::Select(nullptr);
    };
    OverlayPopup& popup = *UIManager::overlay()->Popup();
    enter("K7RM-2QX");
    // This id is turned down on the device: the popup opens though nothing was sent.
    EXPECT_TRUE(calls.empty());
    EXPECT_TRUE(popup.IsOpen());
    popup.Close();
    Loop::RunFor(1);
    enter(nullptr); // the popup gave the focus back
    EXPECT_FALSE(popup.IsOpen());

    enter("ab12cd34");
    enter("ab12cd35"); // too soon
    ASSERT_EQ(calls.size(), 1u);
    EXPECT_EQ(calls[0].text, R"(FriendsAdd {"userref":"ab12cd34"})");
    Answer(FRIEND_SELF);
    EXPECT_TRUE(popup.IsOpen());
    // The refusal was for the first id, while the field keeps what was typed since.
    EXPECT_EQ(field.Value(), "ab12cd35");
    popup.Close();
    At("addPanel/ways/field/send").Get<Button>()->OnClick({}); // perhaps it isn't refused any more
    ASSERT_EQ(calls.size(), 1u);
    Answer(FRIEND_SELF);
    enter("ab12cd36");
    Answer(SUCCESS, Json::Object{{"statusID", 3}, {"inFriendsList", 0}});
    // Success empties the field, where a refusal left the text to be corrected.
    EXPECT_EQ(field.Value(), "");
}
