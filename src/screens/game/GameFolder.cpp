/*
 * Describes the match's screens to the rest of the program. ScreenFolders::Game returns a
 * ScreenFolder that holds a function for registering classes and two lists of folder paths. That
 * function ties the component classes to text keys in Layout and calls two helpers for the
 * announcement and chat classes. Nothing is registered by asking for the folder; that happens when
 * its receiver runs the function.
 */
#include "engine/canvas/Layout.h"
#include "screens/ScreenFolders.h"
#include "screens/game/GameAction.h"
#include "screens/game/GameScreen.h"
#include "screens/game/announcements/GameAnnouncementComponents.h"
#include "screens/game/battle/GameAttackDice.h"
#include "screens/game/battle/GameAttackPlayers.h"
#include "screens/game/battle/GameAttackPlayersDiceAugment.h"
#include "screens/game/battle/GameAttackTray.h"
#include "screens/game/battle/GameAttackTrayDice.h"
#include "screens/game/cards/GameCards.h"
#include "screens/game/devtools/GameDebug.h"
#include "screens/game/end/GameEndAIBattleResults.h"
#include "screens/game/end/GameEndFriends.h"
#include "screens/game/end/GameEndScreen.h"
#include "screens/game/help/GameAIAssistant.h"
#include "screens/game/help/GameAIAssistantAdviceCounter.h"
#include "screens/game/help/GameAIAssistantBubbles.h"
#include "screens/game/help/GameAIAssistantHighlighter.h"
#include "screens/game/help/GameTutorial.h"
#include "screens/game/hud/GameCover.h"
#include "screens/game/hud/GameFooter.h"
#include "screens/game/hud/GameFooterContinentButton.h"
#include "screens/game/hud/GameFooterStatsButton.h"
#include "screens/game/hud/GameHeader.h"
#include "screens/game/hud/GameStatus.h"
#include "screens/game/hud/GameStatusDice.h"
#include "screens/game/hud/GameStatusLight.h"
#include "screens/game/hud/GameTimer.h"
#include "screens/game/hud/InfoNotification.h"
#include "screens/game/log/OverlayBattleLog.h"
#include "screens/game/pause/GamePause.h"
#include "screens/game/pause/GamePauseCard.h"
#include "screens/game/pause/GameSettings.h"
#include "screens/game/players/GameChatComponents.h"

// Has internal linkage, so other files reach it only through the pointer that ScreenFolders::Game
// hands out. Each key repeats the class name as plain text, which the compiler can't compare with
// the type beside it. No line uses the result of another.
static void RegisterClasses()
{
    Layout::Register<GameScreen>("GameScreen");
    Layout::Register<GameEndScreen>("GameEndScreen");
    Layout::Register<GameEndFriends>("GameEndFriends");
    Layout::Register<GameEndAIBattleResults>("GameEndAIBattleResults");
    Layout::Register<GameCards>("GameCards");
    Layout::Register<GameCover>("GameCover");
    Layout::Register<GameDebug>("GameDebug");
    Layout::Register<GameDebugItem>("GameDebugItem");
    Layout::Register<GameDebugStats>("GameDebugStats");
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
    // Adds the announcement classes and GameCard from their own list, which saves this file the
    // include of every one of them.
    RegisterGameAnnouncementComponents();
    Layout::Register<GameAIAssistant>("GameAIAssistant");
    Layout::Register<GameAIAssistantAdviceCounter>("GameAIAssistantAdviceCounter");
    Layout::Register<GameAIAssistantHighlighter>("GameAIAssistantHighlighter");
    Layout::Register<GameAIAssistantMessageBubble>("GameAIAssistantMessageBubble");
    Layout::Register<GameAIAssistantThinkingBubble>("GameAIAssistantThinkingBubble");
    Layout::Register<GameAction>("GameAction");
    // Its header comes in through GameAction.h. GameAction::Init looks for this component on
    // "txtAction" and clones it, so both classes have to be registered for the effects to work.
    Layout::Register<GameActionLabel>("GameActionLabel");
    Layout::Register<GameAttackTray>("GameAttackTray");
    Layout::Register<GameAttackTrayDice>("GameAttackTrayDice");
    Layout::Register<GameAttackPlayers>("GameAttackPlayers");
    Layout::Register<GameAttackPlayersSideInfo>("GameAttackPlayersSideInfo");
    Layout::Register<GameAttackPlayersDiceAugment>("GameAttackPlayersDiceAugment");
    Layout::Register<GameAttackDice>("GameAttackDice");
    Layout::Register<GameDiceLabel>("GameDiceLabel");
    // Adds the chat avatars and the sidebar, again from a list of their own.
    RegisterGameChatComponents();
}

ScreenFolder ScreenFolders::Game()
{
    // RegisterClasses is passed as a function and not called here. The paths are plain text too,
    // so a renamed folder has to be changed here by hand.
    return {RegisterClasses, {"game/screen", "game/end"}, {"game/battleLog"}};
}
