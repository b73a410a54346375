#include "screens/ScreenComponents.h"
#include "engine/canvas/Layout.h"
#include "screens/game/GameAnnouncementComponents.h"
#include "screens/game/GameChatComponents.h"
#include "screens/game/GameCover.h"
#include "screens/game/GameHeader.h"
#include "screens/game/GameScreen.h"
#include "screens/game/GameSettings.h"
#include "screens/game/GameStatus.h"
#include "screens/game/GameStatusDice.h"
#include "screens/game/GameStatusLight.h"
#include "screens/game/GameTimer.h"
#include "screens/game/InfoNotification.h"

void RegisterScreenComponents()
{
    Layout::Register<GameScreen>("GameScreen");
    Layout::Register<GameCover>("GameCover");
    Layout::Register<GameHeader>("GameHeader");
    Layout::Register<InfoNotification>("InfoNotification");
    Layout::Register<GameSettings>("GameSettings");
    Layout::Register<GameStatus>("GameStatus");
    Layout::Register<GameStatusDice>("GameStatusDice");
    Layout::Register<GameStatusLight>("GameStatusLight");
    Layout::Register<GameTimer>("GameTimer");
    RegisterGameAnnouncementComponents();
    RegisterGameChatComponents();
}
