/*
 * Lists the tables as AnySheet, so that one loop can treat them alike whatever their rows are.
 * FindReferences uses that list to let each table link its rows.
 */
#include "data/GameData.h"

std::vector<AnySheet*> GameData::AllSheets()
{
    using namespace GameDataTypes;
    // The list is written by hand and has to keep pace with the accessors in GameData. A table
    // left out would still compile and be readable, but FindReferences would pass it by. The
    // pointers are to the shared tables, so the caller must not delete them.
    return {&Sheet<SheetMap>(),
            &Sheet<SheetMapPack>(),
            &Sheet<SheetMapTheme>(),
            &Sheet<SheetCustom>(),
            &Sheet<SheetScenario>(),
            &Sheet<SheetGameMode>(),
            &Sheet<SheetPreloaderTheme>(),
            &Sheet<SheetPreloaderQuote>(),
            &Sheet<SheetChatMessage>(),
            &Sheet<SheetChatEmoji>(),
            &Sheet<SheetChatEmote>(),
            &Sheet<SheetChatReaction>(),
            &Sheet<SheetAvatars>(),
            &Sheet<SheetDice>(),
            &Sheet<SheetTroopPiece>(),
            &Sheet<SheetFrame>(),
            &Sheet<SheetPlayerColor>(),
            &Sheet<SheetColorPreset>(),
            &Sheet<SheetAiStats>(),
            &Sheet<SheetAvatarAnimations>(),
            &Sheet<SheetAchievements>(),
            &Sheet<SheetTutorial>(),
            &Sheet<SheetLink>(),
            &Sheet<SheetAni>(),
            &Sheet<SheetServerApi>(),
            &Sheet<SheetBotNamesM>(),
            &Sheet<SheetBotNamesF>(),
            &Sheet<SheetBotNamesSur>(),
            &Sheet<SheetAudio>(),
            &Sheet<SheetMusic>(),
            &Sheet<SheetPlayerRating>(),
            &Sheet<SheetResource>()};
}

void GameData::FindReferences()
{
    for (AnySheet* sheet : AllSheets()) sheet->FindReferences();
}
