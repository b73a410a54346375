/*
 * Gives the whole program access to its tables, one static accessor for each. They hand out const
 * references to shared tables, so nobody owns or copies one. Const does not mean unchanging,
 * though: some rows keep mutable state, such as the seen marks of the tutorial, and everyone who
 * reads the table shares it. FindReferences has to run at start-up before rows are asked for their
 * texts. A new table needs its include and accessor here and an entry in AllSheets.
 */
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
    // Item gives null for an id without a map, which DataHost::IsMapAvailable counts as not
    // available.
    static const GameDataTypes::SheetMap& map() { return Sheet<GameDataTypes::SheetMap>(); }
    // DataHost::HasItem compares with the id of mapPack_free() from here, so that row has to
    // exist.
    static const GameDataTypes::SheetMapPack& mapPack() { return Sheet<GameDataTypes::SheetMapPack>(); }
    static const GameDataTypes::SheetMapTheme& mapTheme() { return Sheet<GameDataTypes::SheetMapTheme>(); }
    static const GameDataTypes::SheetCustom& custom() { return Sheet<GameDataTypes::SheetCustom>(); }
    static const GameDataTypes::SheetScenario& scenario() { return Sheet<GameDataTypes::SheetScenario>(); }
    static const GameDataTypes::SheetGameMode& gameMode() { return Sheet<GameDataTypes::SheetGameMode>(); }
    static const GameDataTypes::SheetPreloaderTheme& preloaderTheme()
    {
        return Sheet<GameDataTypes::SheetPreloaderTheme>();
    }
    static const GameDataTypes::SheetPreloaderQuote& preloaderQuote()
    {
        return Sheet<GameDataTypes::SheetPreloaderQuote>();
    }
    static const GameDataTypes::SheetChatMessage& chatMessage() { return Sheet<GameDataTypes::SheetChatMessage>(); }
    static const GameDataTypes::SheetChatEmoji& chatEmoji() { return Sheet<GameDataTypes::SheetChatEmoji>(); }
    static const GameDataTypes::SheetChatEmote& chatEmote() { return Sheet<GameDataTypes::SheetChatEmote>(); }
    static const GameDataTypes::SheetChatReaction& chatReaction() { return Sheet<GameDataTypes::SheetChatReaction>(); }
    static const GameDataTypes::SheetAvatars& avatars() { return Sheet<GameDataTypes::SheetAvatars>(); }
    static const GameDataTypes::SheetDice& dice() { return Sheet<GameDataTypes::SheetDice>(); }
    // DTroopPiece::GetTroop falls back to troop_classic_stance_idle() from here when an id is
    // unknown.
    static const GameDataTypes::SheetTroopPiece& troopPiece() { return Sheet<GameDataTypes::SheetTroopPiece>(); }
    static const GameDataTypes::SheetFrame& frame() { return Sheet<GameDataTypes::SheetFrame>(); }
    static const GameDataTypes::SheetPlayerColor& playerColor() { return Sheet<GameDataTypes::SheetPlayerColor>(); }
    static const GameDataTypes::SheetColorPreset& colorPreset() { return Sheet<GameDataTypes::SheetColorPreset>(); }
    static const GameDataTypes::SheetAiStats& aiStats() { return Sheet<GameDataTypes::SheetAiStats>(); }
    static const GameDataTypes::SheetAvatarAnimations& avatarAnimations()
    {
        return Sheet<GameDataTypes::SheetAvatarAnimations>();
    }
    static const GameDataTypes::SheetAchievements& achievements() { return Sheet<GameDataTypes::SheetAchievements>(); }
    // Its rows carry the seen marks of the current match. They outlast the match unless
    // DTutorial::ResetAllTutorials clears them.
    static const GameDataTypes::SheetTutorial& tutorial() { return Sheet<GameDataTypes::SheetTutorial>(); }
    static const GameDataTypes::SheetLink& link() { return Sheet<GameDataTypes::SheetLink>(); }
    static const GameDataTypes::SheetAni& ani() { return Sheet<GameDataTypes::SheetAni>(); }
    // A row holds a single waiting callback and a single last reply, so two users of the same call
    // share both.
    static const GameDataTypes::SheetServerApi& serverApi() { return Sheet<GameDataTypes::SheetServerApi>(); }
    static const GameDataTypes::SheetBotNamesM& botNamesM() { return Sheet<GameDataTypes::SheetBotNamesM>(); }
    static const GameDataTypes::SheetBotNamesF& botNamesF() { return Sheet<GameDataTypes::SheetBotNamesF>(); }
    static const GameDataTypes::SheetBotNamesSur& botNamesSur() { return Sheet<GameDataTypes::SheetBotNamesSur>(); }
    static const GameDataTypes::SheetAudio& audio() { return Sheet<GameDataTypes::SheetAudio>(); }
    static const GameDataTypes::SheetMusic& music() { return Sheet<GameDataTypes::SheetMusic>(); }
    // The lowest ratings in the rows can change while the program runs, through
    // DPlayerRating::SetThresholds, so don't keep copies of them.
    static const GameDataTypes::SheetPlayerRating& playerRating() { return Sheet<GameDataTypes::SheetPlayerRating>(); }
    // A row holds the asset it has loaded until Unload, for all who use the row.
    static const GameDataTypes::SheetResource& resource() { return Sheet<GameDataTypes::SheetResource>(); }

    // Builds a new vector on each call, but the pointers in it lead to the shared tables, and
    // unlike the accessors they allow changes.
    static std::vector<AnySheet*> AllSheets();
    static void FindReferences(); // start-up: from here on the rows know their texts
};
