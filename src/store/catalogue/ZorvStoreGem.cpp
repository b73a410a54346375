/*
 * Turns the backend's words for a gem bundle into a badge and a pile size, and reads its pictures.
 * Initialize lets the base read the common fields first; words that aren't recognized become None,
 * for which GetValueName returns an empty string.
 */
#include "store/catalogue/ZorvStoreGem.h"
#include "core/values/DictionaryUtil.h"
#include "core/values/StringUtil.h"
#include "data/TranslationData.h"
#include <algorithm>

std::string ZorvStoreGem::GetValueName() const
{
    const auto& texts = TranslationData::copy();
    if (_value == ValueType::Popular) return std::string(texts.store_gems_mostPopular()->copy());
    if (_value == ValueType::Value) return std::string(texts.store_gems_bestValue()->copy());
    return {};
}

void ZorvStoreGem::Initialize(const Json& data, StoreCategoryType category)
{
    ZorvStoreItem::Initialize(data, category);
    _value = GetValue(DictionaryUtil::Get<std::string>(data, "category"));
    _gemSize = GetGemSize(DictionaryUtil::Get<std::string>(data, "gemSize"));
    // A picture the data doesn't mention stays without a value, so callers must check before using
    // it.
    if (const Json* media = data.Find("thumbnail")) _thumbnail.emplace().Initialize(*media);
    if (const Json* media = data.Find("thumbnailLarge")) _thumbnailLarge.emplace().Initialize(*media);
}

ZorvStoreGem::ValueType ZorvStoreGem::GetValue(std::string_view data)
{
    const std::string name = StringUtil::ToLower(data);
    return name == "popular" ? ValueType::Popular : name == "value" ? ValueType::Value : ValueType::None;
}

ZorvStoreGem::GemSizes ZorvStoreGem::GetGemSize(std::string_view data)
{
    static constexpr std::string_view sizes[] = {"xs", "s", "m", "l", "xl", "xxl"};
    const auto* size = std::ranges::find(sizes, StringUtil::ToLower(data));
    // The position gives the value: "xs" at 0 becomes 1 and "xxl" at 5 becomes 6. The list must
    // therefore keep the order of GemSizes.
    return size == std::end(sizes) ? GemSizes::None : GemSizes(size - sizes + 1);
}
