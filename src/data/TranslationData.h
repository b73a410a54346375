/*
 * Gives the program's texts through one static accessor a table. Each accessor asks AnySheet::Get
 * for its table, which builds it on the first call and returns the same one from then on. A caller
 * then passes the id of a row to Text, as ZorvUserVip does with copy, and gets the words in the
 * current language. No order of calls is needed, since a table comes into being when it is first
 * asked for.
 */
#pragma once
#include "TranslationDataTypes/SheetAiAdvice.h"
#include "TranslationDataTypes/SheetAiAdviceHeader.h"
#include "TranslationDataTypes/SheetAlert.h"
#include "TranslationDataTypes/SheetAvatar.h"
#include "TranslationDataTypes/SheetChat.h"
#include "TranslationDataTypes/SheetChatEmote.h"
#include "TranslationDataTypes/SheetCopy.h"
#include "TranslationDataTypes/SheetCountry.h"
#include "TranslationDataTypes/SheetDice.h"
#include "TranslationDataTypes/SheetDiscordRichPresence.h"
#include "TranslationDataTypes/SheetError.h"
#include "TranslationDataTypes/SheetExtra.h"
#include "TranslationDataTypes/SheetFloating.h"
#include "TranslationDataTypes/SheetFrame.h"
#include "TranslationDataTypes/SheetGameMode.h"
#include "TranslationDataTypes/SheetHelp.h"
#include "TranslationDataTypes/SheetMap.h"
#include "TranslationDataTypes/SheetMapPack.h"
#include "TranslationDataTypes/SheetNotification.h"
#include "TranslationDataTypes/SheetPlayerColor.h"
#include "TranslationDataTypes/SheetPreloader.h"
#include "TranslationDataTypes/SheetRegion.h"
#include "TranslationDataTypes/SheetSteamRichPresence.h"
#include "TranslationDataTypes/SheetTerritory.h"
#include "TranslationDataTypes/SheetTooltip.h"
#include "TranslationDataTypes/SheetTooltipBox.h"
#include "TranslationDataTypes/SheetTroopPiece.h"
#include <vector>

// All texts of the program, one table a topic.
class TranslationData {
public:
    // An id that no row has gives an empty text from Text and null from Item, so a caller that
    // needs to tell a missing row from an empty one must use Item or Contains.
    static const auto& copy() { return AnySheet::Get<TranslationDataTypes::SheetCopy>(); }
    static const auto& error() { return AnySheet::Get<TranslationDataTypes::SheetError>(); }
    static const auto& notification() { return AnySheet::Get<TranslationDataTypes::SheetNotification>(); }
    static const auto& help() { return AnySheet::Get<TranslationDataTypes::SheetHelp>(); }
    static const auto& tooltip() { return AnySheet::Get<TranslationDataTypes::SheetTooltip>(); }
    static const auto& alert() { return AnySheet::Get<TranslationDataTypes::SheetAlert>(); }
    // Shares its class name with the table of MapData::map but lies in another namespace: this one
    // has the texts, that one the map's own rows.
    static const auto& map() { return AnySheet::Get<TranslationDataTypes::SheetMap>(); }
    static const auto& region() { return AnySheet::Get<TranslationDataTypes::SheetRegion>(); }
    static const auto& territory() { return AnySheet::Get<TranslationDataTypes::SheetTerritory>(); }
    static const auto& chat() { return AnySheet::Get<TranslationDataTypes::SheetChat>(); }
    static const auto& chatEmote() { return AnySheet::Get<TranslationDataTypes::SheetChatEmote>(); }
    static const auto& mapPack() { return AnySheet::Get<TranslationDataTypes::SheetMapPack>(); }
    static const auto& avatar() { return AnySheet::Get<TranslationDataTypes::SheetAvatar>(); }
    static const auto& dice() { return AnySheet::Get<TranslationDataTypes::SheetDice>(); }
    static const auto& troopPiece() { return AnySheet::Get<TranslationDataTypes::SheetTroopPiece>(); }
    static const auto& frame() { return AnySheet::Get<TranslationDataTypes::SheetFrame>(); }
    static const auto& playerColor() { return AnySheet::Get<TranslationDataTypes::SheetPlayerColor>(); }
    static const auto& aiAdvice() { return AnySheet::Get<TranslationDataTypes::SheetAiAdvice>(); }
    static const auto& aiAdviceHeader() { return AnySheet::Get<TranslationDataTypes::SheetAiAdviceHeader>(); }
    static const auto& preloader() { return AnySheet::Get<TranslationDataTypes::SheetPreloader>(); }
    static const auto& floating() { return AnySheet::Get<TranslationDataTypes::SheetFloating>(); }
    static const auto& tooltipBox() { return AnySheet::Get<TranslationDataTypes::SheetTooltipBox>(); }
    static const auto& gameMode() { return AnySheet::Get<TranslationDataTypes::SheetGameMode>(); }
    static const auto& steamRichPresence() { return AnySheet::Get<TranslationDataTypes::SheetSteamRichPresence>(); }
    static const auto& discordRichPresence() { return AnySheet::Get<TranslationDataTypes::SheetDiscordRichPresence>(); }
    static const auto& country() { return AnySheet::Get<TranslationDataTypes::SheetCountry>(); }

    // What none of them has. It stands apart: AllSheets names the 26 above.
    static const auto& extra() { return AnySheet::Get<TranslationDataTypes::SheetExtra>(); }

    // Makes a new list at each call, while the tables in it are the shared ones. They must not be
    // deleted.
    static std::vector<AnySheet*> AllSheets();
    // Does not call the virtual FindReferences of the tables; a caller who wants that has to go
    // through AllSheets.
    static void FindReferences() {} // texts refer to no other rows
};
