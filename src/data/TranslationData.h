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
    static const TranslationDataTypes::SheetCopy& copy() { return Sheet<TranslationDataTypes::SheetCopy>(); }
    static const TranslationDataTypes::SheetError& error() { return Sheet<TranslationDataTypes::SheetError>(); }
    static const TranslationDataTypes::SheetNotification& notification()
    {
        return Sheet<TranslationDataTypes::SheetNotification>();
    }
    static const TranslationDataTypes::SheetHelp& help() { return Sheet<TranslationDataTypes::SheetHelp>(); }
    static const TranslationDataTypes::SheetTooltip& tooltip() { return Sheet<TranslationDataTypes::SheetTooltip>(); }
    static const TranslationDataTypes::SheetAlert& alert() { return Sheet<TranslationDataTypes::SheetAlert>(); }
    static const TranslationDataTypes::SheetMap& map() { return Sheet<TranslationDataTypes::SheetMap>(); }
    static const TranslationDataTypes::SheetRegion& region() { return Sheet<TranslationDataTypes::SheetRegion>(); }
    static const TranslationDataTypes::SheetTerritory& territory()
    {
        return Sheet<TranslationDataTypes::SheetTerritory>();
    }
    static const TranslationDataTypes::SheetChat& chat() { return Sheet<TranslationDataTypes::SheetChat>(); }
    static const TranslationDataTypes::SheetChatEmote& chatEmote()
    {
        return Sheet<TranslationDataTypes::SheetChatEmote>();
    }
    static const TranslationDataTypes::SheetMapPack& mapPack() { return Sheet<TranslationDataTypes::SheetMapPack>(); }
    static const TranslationDataTypes::SheetAvatar& avatar() { return Sheet<TranslationDataTypes::SheetAvatar>(); }
    static const TranslationDataTypes::SheetDice& dice() { return Sheet<TranslationDataTypes::SheetDice>(); }
    static const TranslationDataTypes::SheetTroopPiece& troopPiece()
    {
        return Sheet<TranslationDataTypes::SheetTroopPiece>();
    }
    static const TranslationDataTypes::SheetFrame& frame() { return Sheet<TranslationDataTypes::SheetFrame>(); }
    static const TranslationDataTypes::SheetPlayerColor& playerColor()
    {
        return Sheet<TranslationDataTypes::SheetPlayerColor>();
    }
    static const TranslationDataTypes::SheetAiAdvice& aiAdvice()
    {
        return Sheet<TranslationDataTypes::SheetAiAdvice>();
    }
    static const TranslationDataTypes::SheetAiAdviceHeader& aiAdviceHeader()
    {
        return Sheet<TranslationDataTypes::SheetAiAdviceHeader>();
    }
    static const TranslationDataTypes::SheetPreloader& preloader()
    {
        return Sheet<TranslationDataTypes::SheetPreloader>();
    }
    static const TranslationDataTypes::SheetFloating& floating()
    {
        return Sheet<TranslationDataTypes::SheetFloating>();
    }
    static const TranslationDataTypes::SheetTooltipBox& tooltipBox()
    {
        return Sheet<TranslationDataTypes::SheetTooltipBox>();
    }
    static const TranslationDataTypes::SheetGameMode& gameMode()
    {
        return Sheet<TranslationDataTypes::SheetGameMode>();
    }
    static const TranslationDataTypes::SheetSteamRichPresence& steamRichPresence()
    {
        return Sheet<TranslationDataTypes::SheetSteamRichPresence>();
    }
    static const TranslationDataTypes::SheetDiscordRichPresence& discordRichPresence()
    {
        return Sheet<TranslationDataTypes::SheetDiscordRichPresence>();
    }
    static const TranslationDataTypes::SheetCountry& country() { return Sheet<TranslationDataTypes::SheetCountry>(); }

    static std::vector<AnySheet*> AllSheets();
};
