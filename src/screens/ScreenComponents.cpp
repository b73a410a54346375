#include "screens/ScreenComponents.h"
#include "engine/canvas/Layout.h"
#include "screens/game/GameScreen.h"

void RegisterScreenComponents()
{
    Layout::Register<GameScreen>("GameScreen");
}
