#include "map/MapComponents.h"
#include "map/BoardAsset.h"

void RegisterMapComponents()
{
    RegisterBoardReader();
}
