#include "screens/game/players/GameChatComponents.h"
#include "engine/canvas/Layout.h"
#include "screens/game/players/GameChatAvatar.h"
#include "screens/game/players/GameChatAvatarCards.h"
#include "screens/game/players/GameChatBaseAvatar.h"
#include "screens/game/players/GameChatSidebar.h"
#include "screens/game/players/GameChatSidebarPlayer.h"
#include "screens/game/players/GameChatSidebarPlayerBubble.h"
#include "screens/game/players/GameChatSidebarPlayerStats.h"

void RegisterGameChatComponents()
{
    Layout::Register<GameChatAvatar>("GameChatAvatar");
    Layout::Register<GameChatAvatarCards>("GameChatAvatarCards");
    Layout::Register<GameChatBaseAvatar>("GameChatBaseAvatar");
    Layout::Register<GameChatSidebar>("GameChatSidebar");
    Layout::Register<GameChatSidebarPlayer>("GameChatSidebarPlayer");
    Layout::Register<GameChatSidebarPlayerBubble>("GameChatSidebarPlayerBubble");
    Layout::Register<GameChatSidebarPlayerStats>("GameChatSidebarPlayerStats");
}
