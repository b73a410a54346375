/*
 * Throws random keys, trays, popups, spinners, tooltips and screen changes at the game screen with
 * hardly a pause, and then checks that it recovers. Each seed runs 25 actions through DoSomething,
 * lets everything settle, returns to the game with its status tray open and asserts that no fade,
 * tray or freeze is left. A failure shows the seed and the actions done.
 */
#include "ScreenFixture.h"
#include "data/TranslationData.h"
#include "engine/canvas/Image.h"
#include "ui/focus/HoverManager.h"
#include <random>

namespace {
// A player who opens, closes and leaves everything before it has finished moving.
class ImpatientTest : public ScreenFixture {
protected:
    void SetUp() override
    {
        ScreenFixture::SetUp();
        game = *UIManager::Get(eState::game);
        AddTray(*game, "status", eTray::gameStatus, {});
        // Closing cards or pause leads back to the status tray, which is why the test expects that
        // one at rest in the end.
        AddTray(*game, "cards", eTray::gameCards, {.doFadeBkg = true, .onCloseGoto = eTray::gameStatus});
        AddTray(*game, "pause", eTray::gamePause,
                {.doFadeBkg = true, .onCloseGoto = eTray::gameStatus, .isMoveVertical = false});
    }
    void TearDown() override
    {
        // Accepts whatever was logged, since random play can't foretell it; it has to come before
        // the base's TearDown.
        expectedLines = lines; // of the focus that comes back
        ScreenFixture::TearDown();
    }
    static void CloseTray() { UIManager::current->CloseTray(UIManager::current->CurrentTray()); }

    // Numbers 0 to 5 are keys, 6 to 8 trays; 7, for example, opens trays[1], the cards. Away from
    // the game screen, 6 to 8 and 14 match no branch and do nothing.
    void DoSomething(int what)
    {
        using enum OverlayPopup::Type;
        constexpr KeyCode keys[] = {KeyCode::Escape, KeyCode::Return, KeyCode::Left,
                                    KeyCode::Right,  KeyCode::Up,     KeyCode::Down};
        constexpr eTray trays[] = {eTray::gameStatus, eTray::gameCards, eTray::gamePause};
        const DTranslation* text = UICopy::Row("popup_quitApp");
        if (what < 6) return Tap(keys[what]);
        if (what < 9 && Now() == eState::game) return game->OpenTray(trays[what - 6]);
        if (what == 9) return CloseTray();
        if (what == 10) return Popup().Open(Attention, true, true, [](auto) { CloseTray(); }, text);
        if (what == 11) return Popup().Open(Error, text);
        if (what == 12) return Overlay().Spinner()->Open(true, true, text);
        if (what == 13) return Overlay().Spinner()->Close();
        if (what == 14 && Now() == eState::game)
            return Overlay().Tooltip()->Open(TranslationData::tooltip().Item("tip_homeProfileButton"),
                                             *game->Get<Rectangle>("first"), 0.2);
        if (what == 15) return UIManager::Goto(eState::settings);
        if (what == 16) return UIManager::Goto(eState::game);
        if (what == 17) return UIManager::Back();
    }

    Ref<BaseScreen> game;
};
} // namespace

TEST_F(ImpatientTest, NothingLocksOrStaysDark)
{
    for (unsigned seed = 0; seed < 60; ++seed) {
        // Odd seeds play as tv. Independently, seeds with a remainder of 0 or 1 by 4 draw from all
        // 18 actions, the others from 0 to 14: seed 5 is tv with all, seed 6 desktop without 15 to
        // 17.
        Platform::Init(*Platform::Profile(seed % 2 ? "tv" : "desktop"));
        GoTo(eState::game);
        std::mt19937 random(seed);
        std::string done = "seed " + std::to_string(seed) + ":";
        for (int i = 0; i < 25; ++i) {
            int what = int(random() % (seed % 4 < 2 ? 18 : 15)); // some stay in the match
            done += " " + std::to_string(what);
            DoSomething(what);
            // Waits 0 to 0.3 s, so actions often meet movements under way.
            Loop::RunFor(0.1 * double(random() % 4));
        }
        SCOPED_TRACE(done);
        Overlay().Spinner()->Close();
        Loop::RunFor(4);
        // Bounded, so that something that won't close can't hang the test.
        for (int i = 0; i < 3 && (Popup().isOpen() || Overlay().Tooltip()->isOpen()); ++i) {
            Tap(KeyCode::Escape);
            Loop::RunFor(1);
        }
        GoTo(eState::game);
        game->OpenTray(eTray::gameStatus);
        Loop::RunFor(1);

        ASSERT_EQ(Now(), eState::game);
        ASSERT_EQ(Overlay().Self().Find("fade")->Get<Image>()->Alpha(), 0);
        ASSERT_EQ(game->Self().Find("fade")->Get<Image>()->Alpha(), 0);
        ASSERT_FALSE(game->Self().Find("cards")->IsActive() || game->Self().Find("pause")->IsActive());
        ASSERT_NEAR(game->Get<Rectangle>("status")->AnchoredPosition().y, 0, 0.5);
        // Finds a leftover layer that catches presses even if it can't be seen.
        Graphic* hit = EventSystem::HitAt(game->Get<Rectangle>("first")->CenterPixel());
        ASSERT_EQ(hit ? hit->Self().Name() : "", "first");
        ASSERT_TRUE(game->Get<Selectable>("second")->IsEnabled());
        for (int i = 0; i < 3; ++i) Tap(KeyCode::Left);
        ASSERT_EQ(EventSystem::Selected(), game->Self().Find("first"));
    }
}
