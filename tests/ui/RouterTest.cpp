/*
 * Sends UIManager from screen to screen and checks where it arrives, what the history holds and
 * what the screens were told. Goto only starts a change when it fades, so tests of the change
 * itself call it directly and step through time, while the others use GoTo, which waits. The back
 * key, hits under the pointer and service errors are checked against the screen that is current.
 */
#include "ScreenFixture.h"
#include "core/settings/Settings.h"
#include "engine/canvas/Label.h"
#include "engine/controls/Button.h"

using RouterTest = ScreenFixture;
using Calls = std::vector<std::string>;

TEST_F(RouterTest, ChangesOverBlackInTheirOrder)
{
    UIManager::Goto(eState::home, false, false);
    EXPECT_EQ(Now(), eState::home); // without a fade it is there at once
    EXPECT_EQ(Told<eState::background>(), Calls{"enter"});
    // Takes home's "enter" off the list, so that "exit" stands alone in it further down.
    Told<eState::home>();

    UIManager::Goto(eState::game);
    EXPECT_TRUE(UIManager::IsTransitioning());
    EXPECT_EQ(Now(), eState::home);
    // The screen is swapped within 0.15 seconds, and the fade is over within 0.35.
    Loop::RunFor(0.15);
    EXPECT_EQ(Now(), eState::game);
    EXPECT_EQ(UIManager::last, eState::home);
    EXPECT_EQ(Told<eState::home>(), Calls{"exit"});
    EXPECT_EQ(Told<eState::background>(), Calls{"exit"}); // a match has its board
    EXPECT_TRUE(UIManager::IsTransitioning());
    Loop::RunFor(0.2);
    EXPECT_FALSE(UIManager::IsTransitioning());
    EXPECT_EQ(UIManager::previous(), UIManager::Get(eState::home));
}

TEST_F(RouterTest, FindsTheWayBack)
{
    for (eState state : {eState::news, eState::home, eState::profile, eState::settings, eState::login}) GoTo(state);
    UIManager::BackTo(eState::home); // settings, profile and home leave the history
    Loop::RunFor(1);
    EXPECT_EQ(Now(), eState::home);
    // Stops the test here on a wrong count, because previous() is dereferenced next.
    ASSERT_EQ(UIManager::listPrevious.size(), 1u);
    EXPECT_EQ(UIManager::previous()->State(), eState::news);

    GoTo(eState::game);
    GoTo(eState::settings);
    UIManager::Back(); // never into a match that was left
    Loop::RunFor(1);
    EXPECT_EQ(Now(), eState::home);
    // Not only home but also news, still in the list before the match, is gone from it.
    EXPECT_TRUE(UIManager::listPrevious.empty());

    GoTo(eState::news);
    GoTo(eState::settings);
    // Without history, settings isn't recorded. The last entry is then news itself, which Back
    // passes over to reach home.
    GoTo(eState::news, false);
    UIManager::Back(); // not to where one is
    Loop::RunFor(1);
    EXPECT_EQ(Now(), eState::home);

    for (int i = 0; i < 15; ++i) GoTo(eState::news), GoTo(eState::home);
    EXPECT_EQ(UIManager::listPrevious.size(), 20u);
}

TEST_F(RouterTest, RefusesWhatCantBeAndStaysUsable)
{
    GoTo(eState::home);
    Told<eState::home>();
    GoTo(eState::statistics); // there is no such screen
    EXPECT_EQ(Now(), eState::home);
    EXPECT_EQ(Told<eState::home>(), Calls{});

    // A screen that throws while entering still becomes current, and the router goes on working.
    // The hook is static and stays set until the next SetUp clears it.
    PlainScreen<eState::settings>::entering = [] { throw std::runtime_error("broken"); };
    GoTo(eState::settings);
    EXPECT_EQ(Now(), eState::settings);
    expectedLines = {"Entering a screen failed: broken"};
    UIManager::Back();
    Loop::RunFor(1);
    EXPECT_EQ(Now(), eState::home);

    // A screen that leads on by itself, over black and at once.
    PlainScreen<eState::profile>::entering = [] { UIManager::Goto(eState::news, false, false); };
    GoTo(eState::profile);
    EXPECT_EQ(Now(), eState::news);
    EXPECT_FALSE(UIManager::IsTransitioning() && UIManager::current->State() == eState::profile);
    GoTo(eState::home);
    EXPECT_EQ(Now(), eState::home);

    GoTo(eState::updateRequired);
    GoTo(eState::home);
    EXPECT_EQ(Now(), eState::updateRequired);
}

TEST_F(RouterTest, SteamNeedsNoAgeGate)
{
    // Replaces the desktop profile from SetUp. Asking for the age screen then leads to login, with
    // 16 stored as the age.
    Platform::Init(*Platform::Profile("steam"));
    GoTo(eState::age);
    EXPECT_EQ(Now(), eState::login);
    EXPECT_EQ(Settings::age(), 16);
}

TEST_F(RouterTest, TheBackKeyClosesTheTopmostThing)
{
    GoTo(eState::home);
    UIManager::Goto(eState::settings);
    // The change itself is over by now, yet the back key isn't heard half a second after it began.
    Loop::RunFor(0.5);
    Tap(KeyCode::Escape); // too soon after the change
    Loop::RunFor(1);
    EXPECT_EQ(Now(), eState::settings);

    Overlay().Spinner()->Open(true, true, UICopy::Row("ui_spinner_lobby_loading"));
    Tap(KeyCode::Escape);
    Loop::RunFor(1);
    EXPECT_EQ(Now(), eState::settings);
    Overlay().Spinner()->Close();

    Popup().Open(OverlayPopup::Type::Error, true, false, {}, UICopy::Row("popup_quitApp"));
    Loop::RunFor(1);
    Tap(KeyCode::Escape);
    EXPECT_FALSE(Popup().isOpen());
    Loop::RunFor(1);
    EXPECT_EQ(Now(), eState::settings);

    UIManager::backButtonEnabled = false;
    Tap(KeyCode::Escape);
    Loop::RunFor(1);
    EXPECT_EQ(Now(), eState::settings);
    // The flag is static and would otherwise stay off for the presses below.
    UIManager::backButtonEnabled = true;

    struct Dialog final : OverlayModule {
        int BackKeyOrder() const override { return 1; }
    };
    Dialog& dialog = Object::New("dialog", &Overlay().Self()).Add<Dialog>();
    Overlay().AddModule(&dialog);
    // An open module takes the key before the screen does: the first press closes the dialog, the
    // second leaves settings.
    Tap(KeyCode::Escape);
    Loop::RunFor(1);
    EXPECT_FALSE(dialog.IsModuleOpen());
    EXPECT_EQ(Now(), eState::settings);
    Tap(KeyCode::Escape);
    Loop::RunFor(1);
    EXPECT_EQ(Now(), eState::home);
}

TEST_F(RouterTest, KnowsWhatLiesUnderThePointer)
{
    GoTo(eState::game);
    Object& game = UIManager::current->Self();
    EXPECT_TRUE(UIManager::GetHit({960, 540})); // a group all over it takes the input
    game.Find("pause")->SetActive(false);
    EXPECT_TRUE(UIManager::GetHit(game.Find("first")->OwnRectangle()->CenterPixel()));
    // Without pause the middle is free, with a button 400 to either side and the rest at the
    // bottom.
    EXPECT_FALSE(UIManager::GetHit({960, 540}));
    game.Find("first")->SetActive(false);
    EXPECT_FALSE(UIManager::GetHit(game.Find("first")->OwnRectangle()->CenterPixel()));

    int changes = 0;
    EventToken token = UIManager::instance->OnScreenChanged.Add([&] { ++changes; });
    Window::SetSize({1080, 1920});
    Loop::RunFor(0.1);
    EXPECT_EQ(changes, 1);
}

TEST_F(RouterTest, ErrorsOfServicesBecomeMessages)
{
    GoTo(eState::home);
    Settings::SetMaintenanceDuration(90000);
    // An empty copyID stands for a code that shows no popup; its type is then not compared.
    struct Case {
        int code;
        const char* copyID;
        OverlayPopup::Type type;
    };
    using enum OverlayPopup::Type;
    for (const Case& one : {Case{13, "error_serverMaintenanceDuration", Attention},
                            {25, "error_userBlocked", Attention},
                            {902, "error_serverTimedOut", Error},
                            {955, "error_serverFailedConnectDatabase", Error},
                            {1234, "error_unhandled", Error},
                            {907, "", Error},
                            {929, "", Error}}) {
        // Cleared before each case, or a popup left from the last one would count for a code that
        // shows none.
        Popup().Close();
        Loop::RunFor(1);
        UIManager::current->HandleError(one.code);
        EXPECT_EQ(Popup().isOpen(), *one.copyID != 0) << one.code;
        if (!Popup().isOpen()) continue;
        EXPECT_EQ(Popup().CopyID(), one.copyID) << "the server is on this machine, whatever its network";
        EXPECT_EQ(Popup().CurrentType(), one.type);
    }
}

TEST(BaseErrorTest, MaintenanceIsNeverInNoTime)
{
    // Whole minutes are counted, but at least one: 59 seconds would be 0 and become 1, while 5430
    // seconds are 90 minutes and a half, told as 1 hour and 30.
    EXPECT_EQ(BaseError::HoursAndMinutes(59), (std::vector<std::string>{"0", "1"}));
    EXPECT_EQ(BaseError::HoursAndMinutes(5'430), (std::vector<std::string>{"1", "30"}));
}
