/*
 * Labels a tile for one part of a bundle, after its base class has dealt with the picture.
 */
#include "screens/store/items/StorePurchaseItem.h"
#include "backend/inventory/ZorvStoreContentItem.h"
#include "engine/base/Culture.h"
#include "engine/canvas/Label.h"
#include "screens/store/StoreTexts.h"

void StorePurchaseItem::SetContent(const ZorvStoreContentItem* content)
{
    StoreThumbnailItem::SetContent(content);
    if (!content) return;
    const bool isGems = content->Type() == ContentItemType::Gem;
    // Gems show how many there are instead of a name, so 500 of them read "+500".
    Get<Label>("inside/names/name")->SetText(isGems ? "+" + Culture::Number(content->Amount()) : content->Name());
    Label& category = *Get<Label>("inside/names/category");
    if (const DContent* thing = content->GetData())
        StoreTexts::ShowCategory(category, *thing);
    else
        category.SetText(content->GetTypeDisplay());
}
