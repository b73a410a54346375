/*
 * Shows map packs and opens a pressed one in the map preview.
 */
#include "screens/store/sections/StoreMapPacksSection.h"
#include "screens/store/MapPreviewScreen.h"
#include "store/catalogue/ZorvStoreSections.h"
#include "ui/screens/UIManager.h"

// Another order is seen the next time.
void StoreMapPacksSection::Initialize(ZorvStoreSection& data)
{
    StoreBaseSection::Initialize(data);
    // The tiles are already built, so they keep their order for now. The cast is unchecked: the
    // data must be ZorvStoreMapPacks.
    static_cast<ZorvStoreMapPacks&>(data).ReorderMapPacks();
}

void StoreMapPacksSection::OnItemClick(StoreBaseItem& item)
{
    using enum StoreBaseItem::StateType;
    if (item.State() == Normal || item.State() == Sale) UIManager::MapPreview()->Open(item.Data());
}
