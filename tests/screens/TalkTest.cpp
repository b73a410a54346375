/*
 * Checks the chats, the alliance area, the report and the profile in a match of three seats. SetUp
 * puts in its own account and content hosts, seats the players by hand and waits for the screen.
 * The tests then press avatars and buttons and look at which panel is open, whether the header has
 * its buttons and where the focus is. These panels share the screen, the header and the focus, so
 * most tests open one while another is still there or just closing.
 */
#include "MatchScreenFixture.h"
#include "backend/Zorv.h"
#include "backend/account/OwnAccount.h"
#include "backend/matches/ZorvGame.h"
#include "backend/social/ZorvChat.h"
#include "data/DPlayerColor.h"
#include "data/DataHost.h"
#include "engine/canvas/Label.h"
#include "engine/controls/EventSystem.h"
#include "map/BoardModules.h"
#include "map/MapScreen.h"
#include "match/MatchHost.h"
#include "match/host/MatchSession.h"
#include "screens/game/hud/GameHeader.h"
#include "screens/game/players/GameChatAvatar.h"
#include "screens/game/players/GameChatPrivate.h"
#include "screens/game/players/GameChatProfile.h"
#include "screens/game/players/GameChatPublic.h"
#include "screens/game/players/GameChatSidebar.h"
#include "screens/game/players/GameChatSidebarPlayer.h"
#include "screens/game/players/GameChatSidebarPlayerStats.h"
#include "screens/game/players/GameReport.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"

namespace {
// A match that is set up for several devices; this one is alone.
class TalkTest : public MatchScreenFixture {
protected:
    void SetUp() override
    {
        MatchScreenFixture::SetUp();
        Zorv::InitializeModules();
        // The hosts are set before the match is set up and the screen is entered, so that both
        // find them in place.
        MatchHost::Set(&_account);
        DataHost::Set(&_content);
        Settings::SetUserID(11);
        Config::SetSetupGameType(eGameSetupType::friendsHost);
        GameManager::Seats seats;
        for (int i = 0; i < 3; ++i) {
            seats.push_back(std::make_unique<Player>("Player " + std::to_string(i)));
            seats.back()->lobbyIndex = i;
            seats.back()->colorID = DPlayerColor::GetOriginalColor(i)->id;
            // The seats get the users 11, 12 and 13. Seat 0 matches the user ID set above and has
            // this device's ID, which makes it the player's own; the others belong to devices that
            // don't exist.
            seats.back()->userId = 11 + i;
            seats.back()->deviceId = i ? "device" + std::to_string(i) : Settings::deviceID();
        }
        ASSERT_TRUE(GameManager::Setup(false, std::move(seats)));
        UIManager::Goto(BaseScreen::eState::game);
        Wait(5);
    }
    void TearDown() override
    {
        // Set is overloaded for accounts and sessions, so a bare nullptr would be ambiguous. Both
        // hosts are members of this fixture and have to be let go before it is destroyed.
        MatchHost::Set(static_cast<MatchAccount*>(nullptr));
        DataHost::Set(nullptr);
        MatchScreenFixture::TearDown();
    }
    // Raises the button's event directly instead of going through a pointer, so it doesn't test
    // whether the button can be hit. A failed ASSERT here leaves only this function; the test goes
    // on.
    static void Click(const char* path)
    {
        Object* found = Screen().FindPart(path);
        ASSERT_TRUE(found) << path;
        found->Get<HoverButton>()->Clicked.Raise();
        Wait(0.5);
    }

private:
    // Owns whatever is asked for, so that nothing in the collection is locked.
    struct Everything : DataHost {
        bool HasItem(std::string_view) const override { return true; }
    } _content;
    OwnAccount _account;
};
} // namespace

TEST_F(TalkTest, OnePanelIsOpenAtATime)
{
    GameChatPublic& everybody = *Screen().ChatPublic();
    GameChatPrivate& partner = *Screen().ChatPrivate();
    auto press = [](int seat, double seconds = 0.5) {
        Screen().ChatSidebar()->FindMainPlayer(GameManager::players[std::size_t(seat)])->Avatar().OnSubmit();
        Wait(seconds);
    };
    Click("Footer/buttons/chat");
    EXPECT_TRUE(everybody.IsOpen());
    EXPECT_FALSE(Screen().Header()->IsShowingButtons());
    press(1);
    EXPECT_FALSE(everybody.IsVisible());
    EXPECT_EQ(partner.Player(), GameManager::players[1]);
    EXPECT_FALSE(Screen().Header()->IsShowingButtons()) << "the panel that went gave them back before";
    press(2);
    EXPECT_EQ(partner.Player(), GameManager::players[2]);
    // A second press on the same avatar closes the panel, while a press on another one, as just
    // before, changes the partner and leaves it open.
    press(2);
    EXPECT_FALSE(partner.IsVisible());
    EXPECT_TRUE(Screen().Header()->IsShowingButtons());
    press(1);
    // No time passes between this press and the next, so the panel for seat 2 is still on its way
    // when seat 0 asks for the public chat. It has to be called off, or two panels would be open.
    press(2, 0);
    press(0);
    EXPECT_TRUE(everybody.IsOpen());
    EXPECT_FALSE(partner.IsOpen()) << "one pressed on before it came";
    BoardModules::Screen().CloseChats();
    EXPECT_FALSE(BoardModules::Screen().IsChatOpen());
}

TEST_F(TalkTest, WhatIsUsedFromTheCollectionComesFirst)
{
    GameChatPublic& panel = *Screen().ChatPublic();
    // Counted from 0, so the ninth is the one named "Emoji 8" below. The pointer is taken before
    // it is used, since using it changes the order of the active ones.
    const DChatEmoji* ninth = Zorv::Chat().GetAvailableEmojis().at(8);
    Click("Footer/buttons/chat");
    Click("main/items/collection");
    // The pages lie side by side and are shifted: -420 shows the collection, 0 the first page.
    // Opening the panel anew must begin at 0 again.
    EXPECT_EQ(panel.Self().Find("place/panel/window/pages")->OwnRectangle()->AnchoredPosition().x, -420);
    Click("scroller/content/items/Emoji 8");
    EXPECT_FALSE(panel.IsOpen());
    EXPECT_EQ(Zorv::Chat().GetActiveEmojis().front(), ninth);
    Click("Footer/buttons/chat");
    EXPECT_EQ(panel.Self().Find("place/panel/window/pages")->OwnRectangle()->AnchoredPosition().x, 0);
}

TEST_F(TalkTest, TheAllianceAreaSaysWhatIsPossible)
{
    GameChatPrivate& panel = *Screen().ChatPrivate();
    Player &own = *GameManager::players[0], &other = *GameManager::players[1];
    // Updates the area before looking, so that each change made to the match below is seen without
    // waiting.
    auto shows = [&](const char* part) {
        panel.UpdateAllianceState();
        return panel.Self().Find(std::string("place/panel/alliance/") + part)->IsActive();
    };
    GameManager::isAlliance = false;
    panel.Open(other);
    EXPECT_TRUE(shows("state"));
    GameManager::isAlliance = true;
    EXPECT_TRUE(shows("button/button/Default"));
    own.GetSocialInfo(&other)->allianceState = AllianceState::Pending;
    EXPECT_TRUE(shows("accept"));
    EXPECT_FALSE(shows("button"));
    own.GetSocialInfo(&other)->allianceState = AllianceState::Active;
    EXPECT_TRUE(shows("button/button/Accepted"));
    // The alliance is still Active here, but a player under automation can't be dealt with, so the
    // state text replaces the button.
    other.SetAutomationValue(true);
    EXPECT_TRUE(shows("state"));
    EXPECT_FALSE(shows("button"));

    // An AI that takes a seat is marked among those whom an ally could attack.
    const Object& mark = *panel.Self().Find("place/panel/players/player " + other.Name() + "/ai");
    EXPECT_FALSE(mark.IsActive());
    other.SetupAI(AI::Type::classic, AI::Difficulty::easy, AI::Persona::none);
    Screen().Refresh();
    EXPECT_TRUE(mark.IsActive());
}

TEST_F(TalkTest, OnlyWhoIsOutLooksLikeIt)
{
    GameChatPrivate& panel = *Screen().ChatPrivate();
    const Object& veil = *panel.Self().Find("place/panel/head/avatar/defeated");
    GameManager::game()->AddPlayerLost(*GameManager::players[1]);
    // The same panel shows first the player who has lost and then one who hasn't, so the veil has
    // to be taken off again and not just put on.
    for (int seat : {1, 2}) {
        panel.Open(*GameManager::players[std::size_t(seat)]);
        EXPECT_EQ(veil.IsActive(), seat == 1);
        panel.Close();
        Wait(0.5);
    }
}

TEST_F(TalkTest, AReportBlocksAtOnceAndHidesAnOffensiveName)
{
    // Keeps the callback instead of calling it, so that the test decides when the answer comes and
    // can look at the screen before that.
    struct Session : MatchSession {
        int reason = 0;
        std::function<void(int)> answer;
        void Report(Player&, int why, std::string_view, std::function<void(int)> then) override
        {
            reason = why;
            answer = std::move(then);
        }
    } session;
    MatchHost::Set(&session);
    Player& cheater = *GameManager::players[1];
    Screen().Report()->SetCheater(*GameManager::players[2]);
    Screen().Report()->Open();
    Click("reasons/next");
    Screen().Report()->Close(); // as when one's turn begins
    Wait(1);
    Screen().Report()->SetCheater(cheater); // for whom one begins anew
    Screen().Report()->Open();
    Wait(1);
    EXPECT_TRUE(Screen().IsReachable(Screen().Report()->Self()));
    EXPECT_FALSE(Screen().IsReachable(Screen().ChatSidebar()->Self())) << "keys don't leave the report";
    // The "next" pressed for the other player must be forgotten. Had it been kept, this step would
    // only undo it, and another reason than 26 would be sent.
    Click("reasons/previous");
    Click("report/all/panel/send");
    EXPECT_EQ(session.reason, 26);
    // The name gives way to that of the colour while the report is still unanswered; the answer
    // comes only further down.
    EXPECT_EQ(cheater.DisplayName(), cheater.ColorName());
    EXPECT_EQ(Screen().ChatSidebar()->FindMainPlayer(&cheater)->Stats().Self().Find("name")->Get<Label>()->Text(),
              cheater.ColorName());
    // User 12 is the reported player, from 11 + seat 1.
    EXPECT_TRUE(Zorv::Game().IsGameBlockedOrUnlisted("room", 12, {}));
    session.answer(7);
    Wait(1);
    EXPECT_FALSE(Screen().Report()->IsVisible());
    EXPECT_TRUE(UIManager::overlay()->Popup()->IsOpen());
    // The session is a local of this test and must not stay set once it is gone.
    MatchHost::Set(static_cast<MatchSession*>(nullptr));
}

TEST_F(TalkTest, OnTVsThePanelTakesTheFocus)
{
    Platform::Init(*Platform::Profile("tv"));
    auto focus = [] { return EventSystem::Selected() ? EventSystem::Selected()->Name() : "none"; };
    Screen().hoverManager->SetFocus(Screen().FindPart("buttons/chat")->Get<HoverButton>());
    Screen().ChatPublic()->Open();
    Wait(0.5);
    EXPECT_EQ(focus(), "Emoji 0");
    // While the panel is open these are inactive and not merely covered, so the arrow keys can't
    // lead to them.
    for (const char* behind : {"buttons/chat", "buttons/settings", "Input/btnMap"})
        EXPECT_FALSE(Screen().FindPart(behind)->IsActiveInTree()) << behind;
    Screen().ChatPublic()->MovePanels(true, false);
    Wait(0.5);
    EXPECT_EQ(focus(), "Emoji 0");
    // Both pages have an "Emoji 0", so the name alone doesn't tell whether the focus moved. The
    // grandparent "content" is found only on the collection's page.
    EXPECT_EQ(EventSystem::Selected()->Parent()->Parent()->Name(), "content");
    Screen().ChatPublic()->Close();
    Wait(1);
    // The focus returns to the button that had it before the panel was opened.
    EXPECT_EQ(focus(), "chat");
    Screen().ChatPrivate()->Open(*GameManager::players[1]);
    Wait(0.5);
    EXPECT_EQ(focus(), "mute");
    Screen().Report()->SetCheater(*GameManager::players[1]);
    Screen().ChatPrivate()->Close();
    Screen().Report()->Open();
    Wait(1);
    EXPECT_EQ(focus(), "send");
    // The platform is global, so it is put back for the tests that follow.
    Platform::Init(*Platform::Profile("desktop"));
}

TEST_F(TalkTest, TwoClicksCloseOnlyTheProfile)
{
    GameChatProfile& profile = *Screen().ChatProfile();
    profile.Initialize(*GameManager::players[1]);
    Wait(1);
    HoverButton& close = *profile.Self().Find("all/tray/close")->Get<HoverButton>();
    // Both clicks come before any time passes, when the profile is only beginning to close. The
    // second must not go on to close the status tray beneath it.
    for (int i = 0; i < 2; ++i) close.Clicked.Raise();
    EXPECT_EQ(Screen().CurrentTray(), BaseTray::eTray::gameStatus);
}
