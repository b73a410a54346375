/*
 * Gathers the rows whose personality, advice and reason all match, and draws one at random.
 */
#include "data/DAIAdvice.h"
#include "data/TranslationData.h"

const DAIAdvice* DAIAdvice::GetAdivce(PersonalityType personality, AdviceType advice, std::string_view reason)
{
    return Random::Element(TranslationData::aiAdvice().FindAll([=](const DAIAdvice& row) {
        return row.personality == personality && row.advice == advice && row.reason == reason;
    }));
}
