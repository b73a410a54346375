/*
 * Ties the names by which layouts call for components to the C++ classes that are made for them.
 * Most parts of the match screen are listed here one by one, while announcements, chat, menus and
 * setup bring functions that register their own. No entry uses the result of another. It has to
 * run before a layout that needs these names is loaded.
 */
#include "screens/ScreenComponents.h"
#include "engine/canvas/Layout.h"
#include "screens/game/GameAIAssistant.h"
#include "screens/game/GameAIAssistantAdviceCounter.h"
#include "screens/game/GameAIAssistantBubbles.h"
#include "screens/game/GameAIAssistantHighlighter.h"
#include "screens/game/GameAction.h"
#include "screens/game/GameAnnouncementComponents.h"
#include "screens/game/GameAttackDice.h"
#include "screens/game/GameAttackPlayers.h"
#include "screens/game/GameAttackPlayersDiceAugment.h"
#include "screens/game/GameAttackTray.h"
#include "screens/game/GameAttackTrayDice.h"
#include "screens/game/GameCards.h"
#include "screens/game/GameChatComponents.h"
#include "screens/game/GameCover.h"
#include "screens/game/GameEndScreen.h"
#include "screens/game/GameFooter.h"
#include "screens/game/GameFooterContinentButton.h"
#include "screens/game/GameFooterStatsButton.h"
#include "screens/game/GameHeader.h"
#include "screens/game/GamePause.h"
#include "screens/game/GamePauseCard.h"
#include "screens/game/GameScreen.h"
#include "screens/game/GameSettings.h"
#include "screens/game/GameStatus.h"
#include "screens/game/GameStatusDice.h"
#include "screens/game/GameStatusLight.h"
#include "screens/game/GameTimer.h"
#include "screens/game/GameTutorial.h"
#include "screens/game/InfoNotification.h"
#include "screens/game/OverlayBattleLog.h"
#include "screens/menus/MenuScreens.h"
#include "screens/setup/SetupScreens.h"

void RegisterScreenComponents()
{
    // The name is plain text that the compiler doesn't compare with the class. If a class is
    // renamed, the old text can stay; if the text changes, the layouts that use it must change
    // with it.
    Layout::Register<GameScreen>("GameScreen");
    Layout::Register<GameEndScreen>("GameEndScreen");
    Layout::Register<GameCards>("GameCards");
    Layout::Register<GameCover>("GameCover");
    Layout::Register<GameFooter>("GameFooter");
    Layout::Register<GameFooterStatsButton>("GameFooterStatsButton");
    Layout::Register<GameFooterContinentButton>("GameFooterContinentButton");
    Layout::Register<GameHeader>("GameHeader");
    Layout::Register<InfoNotification>("InfoNotification");
    Layout::Register<GamePause>("GamePause");
    Layout::Register<GamePauseCard>("GamePauseCard");
    Layout::Register<GameSettings>("GameSettings");
    Layout::Register<GameStatus>("GameStatus");
    Layout::Register<GameStatusDice>("GameStatusDice");
    Layout::Register<GameStatusLight>("GameStatusLight");
    Layout::Register<GameTimer>("GameTimer");
    Layout::Register<GameTutorial>("GameTutorial");
    Layout::Register<OverlayBattleLog>("OverlayBattleLog");
    // Announcements consist of several components, which are registered together beside their
    // classes. A new one belongs there and not in this list.
    RegisterGameAnnouncementComponents();
    Layout::Register<GameAIAssistant>("GameAIAssistant");
    Layout::Register<GameAIAssistantAdviceCounter>("GameAIAssistantAdviceCounter");
    Layout::Register<GameAIAssistantHighlighter>("GameAIAssistantHighlighter");
    // Both bubbles are registered under their own names, as no single class stands for the two.
    Layout::Register<GameAIAssistantMessageBubble>("GameAIAssistantMessageBubble");
    Layout::Register<GameAIAssistantThinkingBubble>("GameAIAssistantThinkingBubble");
    Layout::Register<GameAction>("GameAction");
    // The labels and the side info are components in their own right, so each needs its entry
    // besides the part it is named after.
    Layout::Register<GameActionLabel>("GameActionLabel");
    Layout::Register<GameAttackTray>("GameAttackTray");
    Layout::Register<GameAttackTrayDice>("GameAttackTrayDice");
    Layout::Register<GameAttackPlayers>("GameAttackPlayers");
    Layout::Register<GameAttackPlayersSideInfo>("GameAttackPlayersSideInfo");
    Layout::Register<GameAttackPlayersDiceAugment>("GameAttackPlayersDiceAugment");
    Layout::Register<GameAttackDice>("GameAttackDice");
    Layout::Register<GameDiceLabel>("GameDiceLabel");
    // As with the announcements, the chat's components are registered by one call.
    RegisterGameChatComponents();
    // From here on it is no longer about the match: menus and setup keep their own lists.
    MenuScreens::Register();
    SetupScreens::Register();
}
