#include "screens/store/items/StorePurchaseItem.h"
#include "backend/inventory/ZorvStoreContentItem.h"
#include "engine/canvas/Label.h"

void StorePurchaseItem::SetContent(const ZorvStoreContentItem* content)
{
    StoreThumbnailItem::SetContent(content);
    if (!content) return;
    const DContent* thing = content->GetData();
    Get<Label>("inside/names/name")->SetText(content->Name());
    Get<Label>("inside/names/category")->SetText(thing ? thing->GetCategoryLabel() : content->GetTypeDisplay());
}
