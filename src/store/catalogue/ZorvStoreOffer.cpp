/*
 * Reads an offer's words, colours, pictures and list of contents, and answers what is in it. The
 * base reads the common fields first; the contents are kept here, apart from the base's single
 * content, so the gem amount is looked up in this list instead.
 */
#include "store/catalogue/ZorvStoreOffer.h"
#include "core/values/DictionaryUtil.h"
#include "engine/base/Color.h"
#include <algorithm>

bool ZorvStoreOffer::Contains(const DContent& data) const
{
    // Compares addresses, so an equal copy of the content doesn't match.
    return std::ranges::any_of(_contents, [&](const ZorvStoreContentItem& item) { return item.GetData() == &data; });
}

bool ZorvStoreOffer::Contains(const ZorvStoreContentItem& content) const
{
    return std::ranges::any_of(_contents, [&](const ZorvStoreContentItem& item) {
        return item.Type() == content.Type() && item.Reference() == content.Reference();
    });
}

void ZorvStoreOffer::Initialize(const Json& data, StoreCategoryType category)
{
    ZorvStoreItem::Initialize(data, category);
    auto text = [&](std::string_view key) { return DictionaryUtil::Get<std::string>(data, key); };
    auto color = [&](std::string_view key, std::string_view otherwise) {
        // The fallback is read even when the backend sends a valid colour, so each one given below
        // must itself be readable.
        return Color::Read(text(key)).value_or(*Color::Read(otherwise)); // a card that looks like a panel
    };
    auto media = [&](std::string_view key, std::optional<ZorvStoreMedia>& value) {
        if (const Json* found = data.Find(key)) value.emplace().Initialize(*found);
    };
    _subtitle = text("subtitle");
    _purchaseCopy = text("purchaseCopy");
    _value = DictionaryUtil::Get<int>(data, "value");
    _banterText = text("banter");
    _color = color("colour", "#1D4A68");
    _borderColor = color("borderColour", "#E2B75C");
    _shadowColor = color("shadowColour", "#08233A");
    _boxColor = color("boxColour", "#2A5F82");
    _purchaseCopyColor = color("purchaseCopyColour", "#FFFFFF");
    _showOfferScreen = DictionaryUtil::Get<bool>(data, "offerScreen");
    _offerScreenTitle = text("screenTitle");
    _offerScreenSubtitle = text("screenSubTitle");
    _offerScreenDisclaimer = text("screenDisclaimer");
    media("backgroundMedia", _background);
    media("screenBackground", _offerScreenBackground);
    // Entries are appended and those that aren't objects are skipped, so a position here can
    // differ from that in the data.
    for (const Json& item : data["contents"].Items())
        if (item.IsObject()) _contents.emplace_back().Initialize(item);
}

// Amounts aren't added up: gems of 100 followed by 250 give 250, and an offer without gems gives
// 0.
int ZorvStoreOffer::GetGemContentAmount() const
{
    int amount = 0;
    for (const ZorvStoreContentItem& item : _contents)
        if (item.Type() == ContentItemType::Gem) amount = item.Amount();
    return amount;
}
