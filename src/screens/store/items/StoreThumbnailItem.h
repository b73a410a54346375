#pragma once
#include "screens/store/items/StoreBaseItem.h"

class AssetThumbnail;
class ZorvStoreContentItem;

// A tile with the picture of a thing, or of gems.
class StoreThumbnailItem : public StoreBaseItem {
public:
    const ZorvStoreContentItem* Content() const { return _content; } // or none
    bool AutoLoadThumbnail() const { return _autoLoadThumbnail; }
    void SetAutoLoadThumbnail(bool loads) { _autoLoadThumbnail = loads; }
    virtual void SetContent(const ZorvStoreContentItem* content); // a part of its entry
    void LoadThumbnail();

    void Initialize(Item data) override;
    void Replace(Item data) override;
    void Unload() override;
    void Read(const LayoutNode& settings) override;

protected:
    AssetThumbnail* Thumbnail() const;
    void ShowCategory(bool isColorized); // "RARE DICE"

private:
    Fresh<const ZorvStoreContentItem*> _content; // a part of the entry
    bool _autoLoadThumbnail = true, _isEmoteAutoPlay = false, _useDiceThumbnail = false;
    float _scale = 1; // of the picture
};
