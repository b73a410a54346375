#include "screens/store/StoreTexts.h"
#include "data/DTranslation.h"
#include "store/catalogue/ZorvStoreMapPack.h"
#include "ui/elements/UICopy.h"

std::string StoreTexts::TitleWithBonus(const ZorvStoreItem& item, const std::string& title)
{
    const auto* pack = dynamic_cast<const ZorvStoreMapPack*>(&item);
    if (!pack || !pack->HasActiveBonus()) return title;
    std::string bonus = pack->Bonus()->Title();
    if (bonus.empty()) {
        bonus = UICopy::Row("store_item_bonus")->copy();
        if (pack->Bonus()->Content()) bonus += " " + pack->Bonus()->Content()->GetTypeDisplay();
    }
    return title + " <style=GOLD2>+ " + bonus + "</style>";
}
