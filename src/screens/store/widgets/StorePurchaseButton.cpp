/*
 * Fills a purchase button from an item: price, sale ribbon, free label and, where the layout has
 * one, a header. The item is kept, so that the sound of a press follows what the player can afford
 * at that moment.
 */
#include "screens/store/widgets/StorePurchaseButton.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Style.h"
#include "screens/store/widgets/StorePrice.h"
#include "screens/store/widgets/StoreRibbon.h"
#include "store/catalogue/ZorvStoreItem.h"

void StorePurchaseButton::SetItem(std::shared_ptr<ZorvStoreItem> data)
{
    // The item must not be null, as its price is read at once.
    _data = std::move(data);
    const ZorvStorePrice& cost = _data->Price();
    auto& price = *PartFinder::Get<StorePrice>(Self(), "price");
    price.Initialize(cost);
    price.Label()->SetColor(cost.CanAfford() ? glm::vec4(1) : *Style::Color("bad-bright"));
    PartFinder::Get<StoreRibbon>(Self(), "ribbon")->ShowSale(cost);
    // What is free says so where others have their price.
    PartFinder::Get(Self(), "free")->SetActive(cost.Currency() == StoreCurrency::Free);
    Object* header = Self().Find("header"); // above the price, where there is room
    if (!header) return;
    const bool isPack = _data->Category() == StoreCategoryType::MapPack;
    header->SetActive(isPack);
    // The price's upper edge makes room for the header of a map pack, by 50 units: -62 instead of
    // -12.
    price.Place().SetUpperOffset({price.Place().UpperOffset().x, isPack ? -62 : -12});
}

std::string_view StorePurchaseButton::AudioId() const
{
    // Before SetItem there is no price to ask, and the usual sound is taken.
    return !_data || _data->Price().CanAfford() ? GenericButton::AudioId() : "sfx_Error";
}
