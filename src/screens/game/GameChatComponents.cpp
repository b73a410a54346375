/*
 * Registers the classes of the match's chat avatars and sidebar with Layout, each under its class
 * name as key.
 */
#include "screens/game/GameChatComponents.h"
#include "engine/canvas/Layout.h"
#include "screens/game/GameChatAvatar.h"
#include "screens/game/GameChatAvatarCards.h"
#include "screens/game/GameChatBaseAvatar.h"
#include "screens/game/GameChatSidebar.h"
#include "screens/game/GameChatSidebarPlayer.h"
#include "screens/game/GameChatSidebarPlayerBubble.h"
#include "screens/game/GameChatSidebarPlayerStats.h"

// Called from RegisterClasses in GameFolder.cpp; a class added to this group needs its include and
// its line here.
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
