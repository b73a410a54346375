#include "data/TranslationData.h"

std::vector<AnySheet*> TranslationData::AllSheets()
{
    using namespace TranslationDataTypes;
    return {&AnySheet::Get<SheetCopy>(),
            &AnySheet::Get<SheetError>(),
            &AnySheet::Get<SheetNotification>(),
            &AnySheet::Get<SheetHelp>(),
            &AnySheet::Get<SheetTooltip>(),
            &AnySheet::Get<SheetAlert>(),
            &AnySheet::Get<SheetMap>(),
            &AnySheet::Get<SheetRegion>(),
            &AnySheet::Get<SheetTerritory>(),
            &AnySheet::Get<SheetChat>(),
            &AnySheet::Get<SheetChatEmote>(),
            &AnySheet::Get<SheetMapPack>(),
            &AnySheet::Get<SheetAvatar>(),
            &AnySheet::Get<SheetDice>(),
            &AnySheet::Get<SheetTroopPiece>(),
            &AnySheet::Get<SheetFrame>(),
            &AnySheet::Get<SheetPlayerColor>(),
            &AnySheet::Get<SheetAiAdvice>(),
            &AnySheet::Get<SheetAiAdviceHeader>(),
            &AnySheet::Get<SheetPreloader>(),
            &AnySheet::Get<SheetFloating>(),
            &AnySheet::Get<SheetTooltipBox>(),
            &AnySheet::Get<SheetGameMode>(),
            &AnySheet::Get<SheetSteamRichPresence>(),
            &AnySheet::Get<SheetDiscordRichPresence>(),
            &AnySheet::Get<SheetCountry>()};
}
