#include "data/DGameMode.h"
#include "data/GameData.h"

const DGameMode* DGameMode::GetGameMode(eGameMode mode)
{
    return GameData::gameMode().Find([mode](const DGameMode& row) { return row.Mode() == mode; });
}
