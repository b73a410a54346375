/*
 * Finds a country by its two letters through an index built on the first call, so the table must
 * be filled before.
 */
#include "data/DCountry.h"
#include "data/TranslationData.h"
#include <unordered_map>

const DCountry* DCountry::GetCountry(std::string_view iso)
{
    static const auto countries = [] {
        std::unordered_map<std::string_view, const DCountry*> byCode;
        // Keys are views into the rows' ids.
        for (const DCountry* country : TranslationData::country()) byCode[country->ISO()] = country;
        return byCode;
    }();
    const auto found = countries.find(iso);
    return found == countries.end() ? TranslationData::country().country_XX() : found->second;
}
