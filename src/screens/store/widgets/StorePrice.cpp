/*
 * Fills a price tag from a price: the cost now, the gem beside it and the cost before the sale. A
 * free thing hides the whole tag, and one that isn't available has a message in place of its cost.
 */
#include "screens/store/widgets/StorePrice.h"
#include "data/DTranslation.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/canvas/Shape.h"
#include "store/catalogue/ZorvStorePrice.h"
#include "ui/elements/UICopy.h"

void StorePrice::Read(const LayoutNode& settings)
{
    settings.Read("hides-base", _hideBaseCost);
}

Label* StorePrice::Label() const
{
    // The method hides the class of the same name in here, hence the leading colons.
    return Get<::Label>("cost");
}

void StorePrice::Initialize(const ZorvStorePrice& price)
{
    const bool isInGems = price.Currency() == StoreCurrency::Gem;
    Self().SetActive(price.Currency() != StoreCurrency::Free);
    Get("gem")->SetActive(isInGems);
    // The old cost is seen only for gems in a running sale, and not where the layout sets
    // "hides-base".
    Get("before")->SetActive(isInGems && price.HasActiveSale() && !_hideBaseCost);
    Get<::Label>("before")->SetText(price.GetBaseFormattedCost());
    if (price.IsAvailable())
        Label()->SetText(price.GetFormattedCost());
    else
        Label()->SetText(UICopy::Row("store_price_unavailable")->copy());
}

void StorePrice::SetOnSale(bool isOnSale)
{
    Self().Get<Shape>()->SetStyle(isOnSale ? "price-sale" : "price-plate");
}

void StorePrice::SetContentAlpha(float alpha)
{
    // The plate behind these parts keeps its own alpha.
    for (const char* part : {"gem", "before", "cost"}) Get<Graphic>(part)->SetAlpha(alpha);
}
