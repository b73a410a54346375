/*
 * Builds title and category texts for the store. Both functions keep no state and fall back to
 * plain text when there is no bonus or no material.
 */
#include "screens/store/StoreTexts.h"
#include "data/DContent.h"
#include "data/DTranslation.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Style.h"
#include "store/catalogue/ZorvStoreMapPack.h"
#include "ui/elements/UICopy.h"

std::string StoreTexts::TitleWithBonus(const ZorvStoreItem& item, const std::string& title)
{
    // Gives null for entries of another kind, whose title is returned unchanged.
    const auto* pack = dynamic_cast<const ZorvStoreMapPack*>(&item);
    if (!pack || !pack->HasActiveBonus()) return title;
    std::string bonus = pack->Bonus()->Title();
    // A bonus without a title gets a general text, followed by the type of its content if it has
    // some.
    if (bonus.empty()) {
        bonus = UICopy::Row("store_item_bonus")->copy();
        if (pack->Bonus()->Content()) bonus += " " + pack->Bonus()->Content()->GetTypeDisplay();
    }
    return title + " <style=GOLD2>+ " + bonus + "</style>";
}

void StoreTexts::ShowCategory(Label& label, const DContent& thing, bool isColorized)
{
    // The rarity's number is the index, so the order must match and a coloured thing's rarity must
    // be 0 to 2.
    constexpr std::string_view looks[] = {"Glober Heavy SDF Common", "Glober Heavy SDF Rare",
                                          "Glober Heavy SDF Legendary"};
    FontMaterial* material = isColorized ? FontMaterial::Find(looks[int(thing.rarity)]) : nullptr;
    label.SetMaterial(material ? *material : FontMaterial::Plain());
    // White leaves the material's own colours unchanged.
    label.SetColor(material ? glm::vec4(1) : *Style::Color("cream"));
    label.SetText(thing.GetCategoryLabel(isColorized));
}
