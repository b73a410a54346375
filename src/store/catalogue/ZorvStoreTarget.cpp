/*
 * Reads the conditions that describe a group of players. ZorvStoreTarget replaces its list with
 * one criterion for each object under "criteria", and each criterion reads its own category,
 * subcategory and range.
 */
#include "store/catalogue/ZorvStoreTarget.h"
#include "core/values/DictionaryUtil.h"
#include "engine/base/Log.h"

void ZorvStoreTargetCriteria::Initialize(const Json& data)
{
    _category = GetCategory(DictionaryUtil::Get<std::string>(data, "category"));
    // Stays unset when the key is absent, which keeps "none given" apart from an empty text.
    if (data.Find("subcategory")) _subcategory = DictionaryUtil::Get<std::string>(data, "subcategory");
    // The range counts only as a pair: with just one bound sent, neither is read.
    if (!data.Find("min") || !data.Find("max")) return;
    _min = DictionaryUtil::Get<int>(data, "min");
    _max = DictionaryUtil::Get<int>(data, "max");
}

ZorvStoreTargetCriteria::TargetCategory ZorvStoreTargetCriteria::GetCategory(std::string_view value)
{
    if (value == "contentItems") return TargetCategory::Content;
    if (value == "games") return TargetCategory::Game;
    if (value == "level") return TargetCategory::Level;
    Log::Error("[GetCategory] Invalid category type: " + std::string(value));
    return TargetCategory::None;
}

void ZorvStoreTarget::Initialize(const Json& data)
{
    _criterias.clear();
    for (const Json& criterion : data["criteria"].Items())
        if (criterion.IsObject()) _criterias.emplace_back().Initialize(criterion);
}
