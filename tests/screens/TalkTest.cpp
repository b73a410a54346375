#include "MatchScreenFixture.h"
#include "backend/Zorv.h"
#include "backend/social/ZorvChat.h"
#include "network/room/Network.h"
#include "screens/game/hud/GameHeader.h"
#include "screens/game/players/GameChatPublic.h"
#include "screens/game/players/GameChatSidebar.h"
#include "screens/game/players/GameChatSidebarPlayer.h"
#include "ui/focus/HoverButton.h"

namespace {
// A match that is set up for several devices; this one is alone.
class TalkTest : public MatchScreenFixture {
protected:
    void SetUp() override
    {
        MatchScreenFixture::SetUp();
        Zorv::InitializeModules();
        Config::SetSetupGameType(eGameSetupType::friendsHost);
        GameManager::Seats seats;
        for (int i = 0; i < 3; ++i) {
            seats.push_back(std::make_unique<Player>("Player " + std::to_string(i)));
            seats.back()->lobbyIndex = i;
            seats.back()->deviceId = i ? "device" + std::to_string(i) : Settings::deviceID();
        }
        ASSERT_TRUE(GameManager::Setup(false, std::move(seats)));
        UIManager::Goto(BaseScreen::eState::game);
        Wait(5);
    }
    static void Click(const char* path)
    {
        Object* found = Screen().FindPart(path);
        ASSERT_TRUE(found) << path;
        found->Get<HoverButton>()->Clicked.Raise();
        Wait(0.5);
    }
};
} // namespace

TEST_F(TalkTest, ThePanelForEverybody)
{
    GameChatPublic& panel = *Screen().ChatPublic();
    Click("Footer/buttons/chat");
    EXPECT_TRUE(panel.IsOpen());
    EXPECT_FALSE(Screen().Header()->IsShowingButtons());
    Click("items/collection");
    EXPECT_TRUE(panel.Self().Find("place/panel/window/pages/collection")->IsActive());
    EXPECT_EQ(panel.Self().Find("place/panel/window/pages")->OwnRectangle()->AnchoredPosition().x, -420);
}
