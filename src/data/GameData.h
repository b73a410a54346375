#pragma once
#include "GameDataTypes/SheetAchievements.h"
#include "GameDataTypes/SheetAiStats.h"
#include "GameDataTypes/SheetAni.h"
#include "GameDataTypes/SheetAudio.h"
#include "GameDataTypes/SheetAvatarAnimations.h"
#include "GameDataTypes/SheetAvatars.h"
#include "GameDataTypes/SheetBotNamesF.h"
#include "GameDataTypes/SheetBotNamesM.h"
#include "GameDataTypes/SheetBotNamesSur.h"
#include "GameDataTypes/SheetChatEmoji.h"
#include "GameDataTypes/SheetChatEmote.h"
#include "GameDataTypes/SheetChatMessage.h"
#include "GameDataTypes/SheetChatReaction.h"
#include "GameDataTypes/SheetColorPreset.h"
#include "GameDataTypes/SheetCustom.h"
#include "GameDataTypes/SheetDice.h"
#include "GameDataTypes/SheetFrame.h"
#include "GameDataTypes/SheetGameMode.h"
#include "GameDataTypes/SheetLink.h"
#include "GameDataTypes/SheetMap.h"
#include "GameDataTypes/SheetMapPack.h"
#include "GameDataTypes/SheetMapTheme.h"
#include "GameDataTypes/SheetMusic.h"
#include "GameDataTypes/SheetPlayerColor.h"
#include "GameDataTypes/SheetPlayerRating.h"
#include "GameDataTypes/SheetPreloaderQuote.h"
#include "GameDataTypes/SheetPreloaderTheme.h"
#include "GameDataTypes/SheetResource.h"
#include "GameDataTypes/SheetScenario.h"
#include "GameDataTypes/SheetServerApi.h"
#include "GameDataTypes/SheetTroopPiece.h"
#include "GameDataTypes/SheetTutorial.h"
#include <vector>

// The tables of the game.
class GameData {
public:
    static const auto& map() { return AnySheet::Get<GameDataTypes::SheetMap>(); }
    static const auto& mapPack() { return AnySheet::Get<GameDataTypes::SheetMapPack>(); }
    static const auto& mapTheme() { return AnySheet::Get<GameDataTypes::SheetMapTheme>(); }
    static const auto& custom() { return AnySheet::Get<GameDataTypes::SheetCustom>(); }
    static const auto& scenario() { return AnySheet::Get<GameDataTypes::SheetScenario>(); }
    static const auto& gameMode() { return AnySheet::Get<GameDataTypes::SheetGameMode>(); }
    static const auto& preloaderTheme() { return AnySheet::Get<GameDataTypes::SheetPreloaderTheme>(); }
    static const auto& preloaderQuote() { return AnySheet::Get<GameDataTypes::SheetPreloaderQuote>(); }
    static const auto& chatMessage() { return AnySheet::Get<GameDataTypes::SheetChatMessage>(); }
    static const auto& chatEmoji() { return AnySheet::Get<GameDataTypes::SheetChatEmoji>(); }
    static const auto& chatEmote() { return AnySheet::Get<GameDataTypes::SheetChatEmote>(); }
    static const auto& chatReaction() { return AnySheet::Get<GameDataTypes::SheetChatReaction>(); }
    static const auto& avatars() { return AnySheet::Get<GameDataTypes::SheetAvatars>(); }
    static const auto& dice() { return AnySheet::Get<GameDataTypes::SheetDice>(); }
    static const auto& troopPiece() { return AnySheet::Get<GameDataTypes::SheetTroopPiece>(); }
    static const auto& frame() { return AnySheet::Get<GameDataTypes::SheetFrame>(); }
    static const auto& playerColor() { return AnySheet::Get<GameDataTypes::SheetPlayerColor>(); }
    static const auto& colorPreset() { return AnySheet::Get<GameDataTypes::SheetColorPreset>(); }
    static const auto& aiStats() { return AnySheet::Get<GameDataTypes::SheetAiStats>(); }
    static const auto& avatarAnimations() { return AnySheet::Get<GameDataTypes::SheetAvatarAnimations>(); }
    static const auto& achievements() { return AnySheet::Get<GameDataTypes::SheetAchievements>(); }
    static const auto& tutorial() { return AnySheet::Get<GameDataTypes::SheetTutorial>(); }
    static const auto& link() { return AnySheet::Get<GameDataTypes::SheetLink>(); }
    static const auto& ani() { return AnySheet::Get<GameDataTypes::SheetAni>(); }
    static const auto& serverApi() { return AnySheet::Get<GameDataTypes::SheetServerApi>(); }
    static const auto& botNamesM() { return AnySheet::Get<GameDataTypes::SheetBotNamesM>(); }
    static const auto& botNamesF() { return AnySheet::Get<GameDataTypes::SheetBotNamesF>(); }
    static const auto& botNamesSur() { return AnySheet::Get<GameDataTypes::SheetBotNamesSur>(); }
    static const auto& audio() { return AnySheet::Get<GameDataTypes::SheetAudio>(); }
    static const auto& music() { return AnySheet::Get<GameDataTypes::SheetMusic>(); }
    static const auto& playerRating() { return AnySheet::Get<GameDataTypes::SheetPlayerRating>(); }
    static const auto& resource() { return AnySheet::Get<GameDataTypes::SheetResource>(); }

    static std::vector<AnySheet*> AllSheets();
    static void FindReferences(); // start-up: from here on the rows know their texts
};
