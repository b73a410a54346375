#include "data/DCountry.h"
#include "data/TranslationData.h"

const DCountry* DCountry::GetCountry(std::string_view iso)
{
    const auto& countries = TranslationData::country();
    const DCountry* country = countries.Item("country_" + std::string(iso));
    return country ? country : countries.Item("country_XX");
}
