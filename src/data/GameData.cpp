#include "data/GameData.h"

std::vector<AnySheet*> GameData::AllSheets()
{
    using namespace GameDataTypes;
    return {&Sheet<SheetMap>(),        &Sheet<SheetMapPack>(),      &Sheet<SheetCustom>(),
            &Sheet<SheetScenario>(),   &Sheet<SheetGameMode>(),     &Sheet<SheetDice>(),
            &Sheet<SheetTroopPiece>(), &Sheet<SheetPlayerColor>(),  &Sheet<SheetColorPreset>(),
            &Sheet<SheetAiStats>(),    &Sheet<SheetAchievements>(), &Sheet<SheetPlayerRating>()};
}

void GameData::FindReferences()
{
    for (AnySheet* sheet : AllSheets()) sheet->FindReferences();
}
