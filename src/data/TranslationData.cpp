/*
 * Gathers the text tables behind one base type, so that code can walk them without knowing their
 * rows. The pointers own nothing.
 */
#include "data/TranslationData.h"

std::vector<AnySheet*> TranslationData::AllSheets()
{
    using namespace TranslationDataTypes;
    // Each entry is named by hand, so a new table is left out until it is added here. SheetMap
    // means the one of TranslationDataTypes, not the table of the same name in MapDataTypes.
    return {&Sheet<SheetCopy>(),
            &Sheet<SheetError>(),
            &Sheet<SheetNotification>(),
            &Sheet<SheetHelp>(),
            &Sheet<SheetTooltip>(),
            &Sheet<SheetAlert>(),
            &Sheet<SheetMap>(),
            &Sheet<SheetRegion>(),
            &Sheet<SheetTerritory>(),
            &Sheet<SheetChat>(),
            &Sheet<SheetChatEmote>(),
            &Sheet<SheetMapPack>(),
            &Sheet<SheetAvatar>(),
            &Sheet<SheetDice>(),
            &Sheet<SheetTroopPiece>(),
            &Sheet<SheetFrame>(),
            &Sheet<SheetPlayerColor>(),
            &Sheet<SheetAiAdvice>(),
            &Sheet<SheetAiAdviceHeader>(),
            &Sheet<SheetPreloader>(),
            &Sheet<SheetFloating>(),
            &Sheet<SheetTooltipBox>(),
            &Sheet<SheetGameMode>(),
            &Sheet<SheetSteamRichPresence>(),
            &Sheet<SheetDiscordRichPresence>(),
            &Sheet<SheetCountry>()};
}
