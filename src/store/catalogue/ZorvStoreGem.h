/*
 * Describes a gem bundle as a store item with a badge, a pile size and up to two pictures, all set
 * by Initialize and only read afterwards.
 */
#pragma once
#include "store/catalogue/ZorvStoreItem.h"

// A bundle of gems.
class ZorvStoreGem final : public ZorvStoreItem {
public:
    enum class ValueType { None = 0, Popular = 1, Value = 2 };                      // its badge
    // GetGemSize computes these numbers from a position in its list, so a new size must be added
    // in both places.
    enum class GemSizes { None = 0, xs = 1, s = 2, m = 3, l = 4, xl = 5, xxl = 6 }; // of the pile

    ValueType Value() const { return _value; }
    GemSizes GemSize() const { return _gemSize; }
    const std::optional<ZorvStoreMedia>& Thumbnail() const { return _thumbnail; }
    const std::optional<ZorvStoreMedia>& ThumbnailLarge() const { return _thumbnailLarge; }
    std::string GetValueName() const; // "MOST POPULAR"

    // Always seen, so the stored mark of the base class isn't consulted.
    bool HasSeen() const override { return true; }
    using ZorvStoreItem::Initialize;
    void Initialize(const Json& data, StoreCategoryType category) override;
    static ValueType GetValue(std::string_view data); // in any letter case
    static GemSizes GetGemSize(std::string_view data);

private:
    ValueType _value = ValueType::None;
    GemSizes _gemSize = GemSizes::None;
    std::optional<ZorvStoreMedia> _thumbnail, _thumbnailLarge;
};
