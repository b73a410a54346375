#pragma once
#include "data/DTranslation.h"

// What the assistant says in one situation.
class DAIAdvice : public DTranslation {
public:
    enum class PersonalityType { Standard = 0 };
    enum class AdviceType { Claim = 0, CapitalSelect = 1, CardTrade = 2, Deploy = 3, Attack = 4, Fortify = 5 };

    PersonalityType personality = PersonalityType::Standard;
    AdviceType advice = AdviceType::Claim;
    std::string_view reason;              // as the assistant's enumeration of this kind of advice names it
    const DTranslation* header = nullptr; // stands above

    // One of those that fit, or none.
    static const DAIAdvice* GetAdivce(PersonalityType personality, AdviceType advice, std::string_view reason);
};
