/*
 * Looks up an interface text and makes a lasting substitute for a missing one, so callers needn't
 * check for null.
 */
#include "ui/UICopy.h"
#include "data/TranslationData.h"
#include "engine/Log.h"
#include <fmt/format.h>
#include <map>

const DTranslation* UICopy::Row(std::string_view key)
{
    if (const DTranslation* row = TranslationData::copy().Item(key)) return row;
    // Never freed, and a map doesn't move its entries, so a returned pointer stays valid. A key is
    // logged only when it is first added.
    static auto& missing = *new std::map<std::string, DTranslation, std::less<>>;
    auto known = missing.find(key);
    if (known == missing.end()) {
        Log::Error(fmt::format("Unable to find copy of ID: {}", key));
        known = missing.emplace(key, DTranslation()).first;
        known->second.id = known->second.en = known->first;
    }
    return &known->second;
}
