#include "RealScreensFixture.h"
#include "backend/Zorv.h"
#include "backend/ZorvAlerts.h"
#include "core/ZorvErrorCode.h"
#include "core/settings/Config.h"
#include "match/GameManager.h"
#include "network/room/NetworkManager.h"
#include "screens/menus/HomeReviewPopup.h"
#include "ui/screens/OverlayScreen.h"

static std::vector<std::string_view> Dialogs()
{
    std::vector<std::string_view> dialogs = ScreenFolders::Friends().dialogs;
    std::ranges::copy(ScreenFolders::Store().dialogs, std::back_inserter(dialogs));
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
    NetworkManager::Init("zorv", [](RelayLine::Listener&) { return std::unique_ptr<RelayLine>(); });
    BuildHome();
    DServerApi::SetCarrier([](const DServerApi&, const Json::Object&, const DServerApi::Result& answer) {
        const Json reply = Json::Read( // the winner's id differs from the own one only beyond 32 bits
            R"({"started":1,"completed":1,"winner":{"userID":5000000001,"userDisplayName":"Ann"}})");
        if (answer) answer(&reply, SUCCESS);
    });
    Zorv::SetUserID(705032705);
    Settings::StoreLastOnlineGame("room");
    Config::SetServer("none"); // as without a network
    UIManager::Goto(BaseScreen::eState::home);
    Loop::RunFor(2);
    OverlayPopup& popup = *UIManager::overlay()->Popup();
    EXPECT_FALSE(popup.IsOpen());
    Config::SetServer("127.0.0.1:1");
    Loop::RunFor(1);
    Click(*popup.Self().Find("buttons/btnOk"));
    EXPECT_EQ(popup.CopyID(), "popup_gameOnlineCompletedWinnerOther");
    DServerApi::SetCarrier({});
    NetworkManager::Init("", nullptr);
    Zorv::ResetUserAndProgress();
    Config::Init();
}

TEST_F(RealScreensFixture, WhoBeginsWithoutAnAccountIsAskedForAFaceLater)
{
    BuildHome();
    UIManager::Goto(BaseScreen::eState::home);
    Loop::RunFor(2);
    EXPECT_TRUE(ZorvAlerts::HasAvatarAlert());
}

TEST_F(RealScreensFixture, OnAPhoneWhoRatesTheGameIsLedToItsStore)
{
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
    EXPECT_EQ(Zorv::ReviewState(), Zorv::ReviewStateType::ReviewLater);
}

TEST_F(RealScreensFixture, AQuestionThatIsJustComingGoesWithItsScreen)
{
    GameManager::Init();
    BuildScreens({"home", "lobby/games"}, Dialogs());
    const OverlayPopup& popup = *UIManager::overlay()->Popup();
    UIManager::Goto(BaseScreen::eState::multiplayerGames);
    Loop::RunFor(0.2);
    EXPECT_EQ(popup.CopyID(), "popup_firstTimePlayer");
    EXPECT_TRUE(popup.IsTransitioning());
    UIManager::Goto(BaseScreen::eState::home);
    Loop::RunFor(2);
    EXPECT_FALSE(popup.IsOpen());
}
