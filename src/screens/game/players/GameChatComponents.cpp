/*
 * Ties each component class of the chat in a match to the name that layouts use for it. It keeps
 * no state and has to run before a layout with one of these names is built.
 */
#include "screens/game/players/GameChatComponents.h"
#include "engine/canvas/Layout.h"
#include "screens/game/players/DepressButtonAlliance.h"
#include "screens/game/players/GameChatAvatar.h"
#include "screens/game/players/GameChatAvatarCards.h"
#include "screens/game/players/GameChatBaseAvatar.h"
#include "screens/game/players/GameChatEmoji.h"
#include "screens/game/players/GameChatEmote.h"
#include "screens/game/players/GameChatMessage.h"
#include "screens/game/players/GameChatPrivate.h"
#include "screens/game/players/GameChatProfile.h"
#include "screens/game/players/GameChatPublic.h"
#include "screens/game/players/GameChatPublicCollection.h"
#include "screens/game/players/GameChatSidebar.h"
#include "screens/game/players/GameChatSidebarPlayer.h"
#include "screens/game/players/GameChatSidebarPlayerBubble.h"
#include "screens/game/players/GameChatSidebarPlayerStats.h"
#include "screens/game/players/GameReport.h"

void RegisterGameChatComponents()
{
    // The names are plain strings, so renaming a class leaves its string as it was, and the
    // compiler can't tell when a layout and this list no longer agree.
    Layout::Register<DepressButtonAlliance>("DepressButtonAlliance");
    Layout::Register<GameChatAvatar>("GameChatAvatar");
    Layout::Register<GameChatAvatarCards>("GameChatAvatarCards");
    Layout::Register<GameChatBaseAvatar>("GameChatBaseAvatar");
    Layout::Register<GameChatEmoji>("GameChatEmoji");
    Layout::Register<GameChatEmote>("GameChatEmote");
    // Registered in its own right although others derive from it, as cells with nothing more to
    // them use it directly.
    Layout::Register<GameChatItem>("GameChatItem");
    Layout::Register<GameChatMessage>("GameChatMessage");
    // Its base GameChatPanel has no entry: with pure virtual functions it can't be created by
    // itself.
    Layout::Register<GameChatPrivate>("GameChatPrivate");
    Layout::Register<GameChatProfile>("GameChatProfile");
    Layout::Register<GameChatPublic>("GameChatPublic");
    Layout::Register<GameChatPublicCollection>("GameChatPublicCollection");
    Layout::Register<GameChatSidebar>("GameChatSidebar");
    Layout::Register<GameChatSidebarPlayer>("GameChatSidebarPlayer");
    Layout::Register<GameChatSidebarPlayerBubble>("GameChatSidebarPlayerBubble");
    Layout::Register<GameChatSidebarPlayerStats>("GameChatSidebarPlayerStats");
    Layout::Register<GameReport>("GameReport");
}
