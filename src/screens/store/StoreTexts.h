#pragma once
#include <string>

class DContent;
class Label;
class ZorvStoreItem;

// Texts that several places of the store have in common.
namespace StoreTexts {
// With what comes with it for a while, in gold.
std::string TitleWithBonus(const ZorvStoreItem& item, const std::string& title);
// "RARE FRAME", all of it in the colour of its rarity if it is coloured.
void ShowCategory(Label& label, const DContent& thing, bool isColorized = true);
} // namespace StoreTexts
