#pragma once
#include <string>

class ZorvStoreItem;

// Texts that several places of the store have in common.
namespace StoreTexts {
// With what comes with it for a while, in gold.
std::string TitleWithBonus(const ZorvStoreItem& item, const std::string& title);
} // namespace StoreTexts
