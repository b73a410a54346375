#include "data/GameData.h"

std::vector<AnySheet*> GameData::AllSheets()
{
    using namespace GameDataTypes;
    return {&AnySheet::Get<SheetMap>(),
            &AnySheet::Get<SheetMapPack>(),
            &AnySheet::Get<SheetMapTheme>(),
            &AnySheet::Get<SheetCustom>(),
            &AnySheet::Get<SheetScenario>(),
            &AnySheet::Get<SheetGameMode>(),
            &AnySheet::Get<SheetPreloaderTheme>(),
            &AnySheet::Get<SheetPreloaderQuote>(),
            &AnySheet::Get<SheetChatMessage>(),
            &AnySheet::Get<SheetChatEmoji>(),
            &AnySheet::Get<SheetChatEmote>(),
            &AnySheet::Get<SheetChatReaction>(),
            &AnySheet::Get<SheetAvatars>(),
            &AnySheet::Get<SheetDice>(),
            &AnySheet::Get<SheetTroopPiece>(),
            &AnySheet::Get<SheetFrame>(),
            &AnySheet::Get<SheetPlayerColor>(),
            &AnySheet::Get<SheetColorPreset>(),
            &AnySheet::Get<SheetAiStats>(),
            &AnySheet::Get<SheetAvatarAnimations>(),
            &AnySheet::Get<SheetAchievements>(),
            &AnySheet::Get<SheetTutorial>(),
            &AnySheet::Get<SheetLink>(),
            &AnySheet::Get<SheetAni>(),
            &AnySheet::Get<SheetServerApi>(),
            &AnySheet::Get<SheetBotNamesM>(),
            &AnySheet::Get<SheetBotNamesF>(),
            &AnySheet::Get<SheetBotNamesSur>(),
            &AnySheet::Get<SheetAudio>(),
            &AnySheet::Get<SheetMusic>(),
            &AnySheet::Get<SheetPlayerRating>(),
            &AnySheet::Get<SheetResource>()};
}

void GameData::FindReferences()
{
    for (AnySheet* sheet : AllSheets()) sheet->FindReferences();
}
