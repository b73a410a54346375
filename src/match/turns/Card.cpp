/*
 * Finds the display text of a card type through the translations, except for the wild card's fixed
 * one.
 */
#include "match/turns/Card.h"
#include "data/TranslationData.h"
#include "match/MatchHost.h"
#include "match/host/MatchMapFeedback.h"

std::string Card::GetTypeCopy(int cardType)
{
    if (cardType == Wild) return "Wild";
    if (cardType < A || cardType > C) return {};
    static constexpr std::string_view figures[] = {"gameCards_infantry", "gameCards_cavalry", "gameCards_artillery"};
    std::string figure = MatchHost::MapFeedback().CardFigureName(cardType);
    // The map's own figure comes first; otherwise A, being 1, picks index 0.
    const DTranslation* copy = TranslationData::copy().Item(figure.empty() ? figures[cardType - A] : figure);
    return copy ? std::string(copy->copy()) : std::string();
}
