/*
 * Checks what home asks or tells when it appears, and when it must keep quiet because the player
 * is on the way elsewhere. A test builds home with its dialogs, prepares the account and the
 * stored state, often with a carrier that plays the server, then goes to home and lets the loop
 * run before it looks at the popup. Much of this state is static, so several tests put it back at
 * their end.
 */
#include "RealScreensFixture.h"
#include "backend/Zorv.h"
#include "backend/ZorvAlerts.h"
#include "backend/ZorvNotification.h"
#include "backend/inventory/ZorvInventory.h"
#include "backend/social/ZorvInvites.h"
#include "core/ZorvErrorCode.h"
#include "core/settings/Config.h"
#include "match/GameManager.h"
#include "network/room/NetworkManager.h"
#include "platform/notices/NotificationManager.h"
#include "screens/menus/HomeReviewPopup.h"
#include "screens/news/OverlayDirectMessage.h"
#include "ui/screens/OverlayScreen.h"

static std::vector<std::string_view> Dialogs()
{
    // A copy, so adding the dialogs of the store and the news leaves the folder itself unchanged.
    std::vector<std::string_view> dialogs = ScreenFolders::Friends().dialogs;
    for (const ScreenFolder& folder : {ScreenFolders::Store(), ScreenFolders::News()})
        std::ranges::copy(folder.dialogs, std::back_inserter(dialogs));
    return dialogs;
}

static void BuildHome()
{
    const std::vector<std::string_view> screens = {"menus/background", "menus/home", "ui/overlay"};
    UIManager::Build(screens, Dialogs());
}

TEST_F(RealScreensFixture, HomeTellsWhoWonTheMatchThatWasLeft)
{
    GameManager::Init();
    Config::SetServer("127.0.0.1:1");
    // The maker returns null, so the manager is set up without any line to a relay.
    NetworkManager::Init("zorv", [](RelayLine::Listener&) { return std::unique_ptr<RelayLine>(); });
    BuildHome();
    DServerApi::SetCarrier([](const DServerApi&, const Json::Object&, const DServerApi::Result& answer) {
        const Json reply = Json::Read( // the winner's id differs from the own one only beyond 32 bits
            R"({"started":1,"completed":1,"winner":{"userID":5000000001,"userDisplayName":"Ann"}})");
        if (answer) answer(&reply, SUCCESS);
    });
    // 5000000001 less 4294967296 is 705032705, so an id cut to 32 bits would make the winner and
    // this player the same.
    Zorv::SetUserID(705032705);
    Settings::StoreLastOnlineGame("room");
    Config::SetServer("none"); // as without a network
    UIManager::Goto(BaseScreen::eState::home);
    Loop::RunFor(2);
    OverlayPopup& popup = *UIManager::overlay()->Popup();
    EXPECT_FALSE(popup.IsOpen());
    // Home is open already. The return of the server must be enough for it to ask, without another
    // Goto.
    Config::SetServer("127.0.0.1:1");
    Loop::RunFor(1);
    Click(*popup.Self().Find("buttons/btnOk"));
    EXPECT_EQ(popup.CopyID(), "popup_gameOnlineCompletedWinnerOther");
    DServerApi::SetCarrier({});
    NetworkManager::Init("", nullptr);
    Zorv::ResetUserAndProgress();
    Config::Init();
}

// The letter that was open closes, and would make room for the next question.
TEST_F(RealScreensFixture, HomeAsksNothingOfWhoIsOnTheWayToAFriendsMatch)
{
    std::string joined;
    NotificationManager::joinMatch = [&](const std::string& key) { joined = key; };
    DServerApi::SetCarrier([](const DServerApi&, const Json::Object&, const DServerApi::Result&) {});
    BuildHome();
    Zorv::SetUserID(1);
    Zorv::DirectMessage().Parse(Json::Read(R"({"directMessages":[{"id":1,"message":"Hello!","from":"Ann"}]})"));
    // Gives home a question that it could ask once the letter is closed. Without it a closed popup
    // at the end would prove nothing.
    Settings::SetOfflineGameSaveState("a match");
    UIManager::Goto(BaseScreen::eState::home);
    Loop::RunFor(2);
    const BaseModule& letter = *UIManager::overlay()->Module<OverlayDirectMessage>();
    EXPECT_TRUE(letter.IsVisible());

    const Json ann = Json::Read(R"({"userID":2,"displayName":"Ann"})");
    ZorvGameInviteData invite;
    invite.Parse(Json::Object{{"ID", 1}, {"Key", "G"}, {"fromUser", ann}});
    Zorv::Invites().SetGameInvites({invite});
    NotificationManager::Instance().CheckStartupNotifications();
    // The same invitation is in the list above and now comes as a notification too, with the same
    // id and key.
    Zorv::Notification().ParseNotification(
        Json::Object{{"ID", 1}, {"type", "invite"}, {"gameKey", "G"}, {"fromUser", ann}});
    Loop::RunFor(2);
    OverlayPopup& popup = *UIManager::overlay()->Popup();
    Click(*popup.Self().Find("friendsMessage/btnOk"));
    Loop::RunFor(1);
    // Looked at before the match is joined below, since the time in between is when the next
    // question could slip in.
    EXPECT_FALSE(letter.IsVisible() || popup.IsOpen());
    Loop::RunFor(2);
    EXPECT_EQ(joined, "G");
    // The function refers to the local joined, so it must go before this test returns.
    NotificationManager::joinMatch = nullptr;
    DServerApi::SetCarrier({});
    Zorv::DirectMessage().Reset();
    Zorv::Invites().SetGameInvites({});
    Zorv::ResetUserAndProgress();
}

// The store answers late: what home would ask next would lie on the other screen.
TEST_F(RealScreensFixture, HomeAsksNothingOfWhoIsOnTheWayToAnotherScreen)
{
    DServerApi::Result confirm;
    DServerApi::SetCarrier([&confirm](const DServerApi& call, const Json::Object&, const DServerApi::Result& answer) {
        // Holds back the reply to ShopConfirm and leaves other calls unanswered. Calls are told
        // apart by address.
        if (&call == GameData::serverApi().ShopConfirm()) confirm = answer;
    });
    GameManager::Init();
    UIManager::Build(std::vector<std::string_view>{"menus/background", "menus/home", "lobby/games", "ui/overlay"},
                     Dialogs());
    Zorv::SetUserID(1);
    Zorv::Inventory().Parse(Json::Read(R"({"tradesToConfirm":[{"type":"gem","amount":50,"date":1,"sourceRef":"1"}]})"));
    Settings::SetOfflineGameSaveState("a match");
    UIManager::Goto(BaseScreen::eState::home);
    Loop::RunFor(2);
    // The trade to confirm must have made home call the store, or there would be no late answer to
    // give.
    ASSERT_TRUE(confirm);
    UIManager::Goto(BaseScreen::eState::multiplayerGames);
    // A single frame: the change of screens has just begun when the store answers.
    Loop::Step(1.0 / 60);
    const Json nothing = Json::Read(R"({"tradesToConfirm":[]})");
    confirm(&nothing, SUCCESS);
    EXPECT_FALSE(UIManager::overlay()->Popup()->IsOpen());
    DServerApi::SetCarrier({});
    Zorv::ResetUserAndProgress();
}

TEST_F(RealScreensFixture, WhoBeginsWithoutAnAccountIsAskedForAFaceLater)
{
    // No user id is set in this test. Home then leaves an alert about the avatar.
    BuildHome();
    UIManager::Goto(BaseScreen::eState::home);
    Loop::RunFor(2);
    EXPECT_TRUE(ZorvAlerts::HasAvatarAlert());
}

TEST_F(RealScreensFixture, OnAPhoneWhoRatesTheGameIsLedToItsStore)
{
    // The profile is set before the screens are built, so that they are built for a phone.
    Platform::Init(*Platform::Profile("ios"));
    BuildHome();
    UIManager::Goto(BaseScreen::eState::home);
    Loop::RunFor(2);
    auto& question = *UIManager::Get(BaseScreen::eState::home)->Self().Find("review")->Get<HomeReviewPopup>();
    question.Open({});
    Loop::RunFor(2);
    Click(*question.Self().Find("Container/buttons/Review Button"));
    OverlayPopup& popup = *UIManager::overlay()->Popup();
    EXPECT_EQ(popup.CopyID(), "ui_popup_tarvexApp");
    Loop::RunFor(1);
    Click(*popup.Self().Find("buttons/btnCancel"));
    // Pressing the review button alone doesn't count as a review: who cancels the way to the store
    // is put down for later.
    EXPECT_EQ(Zorv::ReviewState(), Zorv::ReviewStateType::ReviewLater);
}

TEST_F(RealScreensFixture, AQuestionThatIsJustComingGoesWithItsScreen)
{
    GameManager::Init();
    BuildScreens({"home", "lobby/games"}, Dialogs());
    const OverlayPopup& popup = *UIManager::overlay()->Popup();
    UIManager::Goto(BaseScreen::eState::multiplayerGames);
    // Short enough to catch the popup with its text set but still in transition, which the next
    // two checks confirm. A popup that had come to rest would be another case.
    Loop::RunFor(0.2);
    EXPECT_EQ(popup.CopyID(), "popup_firstTimePlayer");
    EXPECT_TRUE(popup.IsTransitioning());
    UIManager::Goto(BaseScreen::eState::home);
    Loop::RunFor(2);
    EXPECT_FALSE(popup.IsOpen());
}
