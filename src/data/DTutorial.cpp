#include "data/DTutorial.h"
#include "data/GameData.h"

void DTutorial::ResetAllTutorials()
{
    for (const DTutorial* step : GameData::tutorial()) step->_hasBeenSeen = false;
}
