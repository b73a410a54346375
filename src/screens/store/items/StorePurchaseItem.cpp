#include "screens/store/items/StorePurchaseItem.h"
#include "backend/inventory/ZorvStoreContentItem.h"
#include "engine/canvas/Label.h"
#include "screens/store/StoreTexts.h"

void StorePurchaseItem::SetContent(const ZorvStoreContentItem* content)
{
    StoreThumbnailItem::SetContent(content);
    if (!content) return;
    Get<Label>("inside/names/name")->SetText(content->Name());
    Label& category = *Get<Label>("inside/names/category");
    if (const DContent* thing = content->GetData())
        StoreTexts::ShowCategory(category, *thing);
    else
        category.SetText(content->GetTypeDisplay());
}
