#include "data/TranslationData.h"

std::vector<const AnySheet*> TranslationData::AllSheets()
{
    return {&copy(),
            &error(),
            &notification(),
            &help(),
            &tooltip(),
            &alert(),
            &map(),
            &region(),
            &territory(),
            &chat(),
            &chatEmote(),
            &mapPack(),
            &avatar(),
            &dice(),
            &troopPiece(),
            &frame(),
            &playerColor(),
            &aiAdvice(),
            &aiAdviceHeader(),
            &preloader(),
            &floating(),
            &tooltipBox(),
            &gameMode(),
            &steamRichPresence(),
            &discordRichPresence(),
            &country()};
}
