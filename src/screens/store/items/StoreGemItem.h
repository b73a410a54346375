#pragma once
#include "assets/ZorvAddressableHandle.h"
#include "engine/drawing/Texture.h"
#include "screens/store/items/StoreBaseItem.h"

class ZorvStoreGem;

// A bundle of gems: how many, and the pile that they make.
class StoreGemItem final : public StoreBaseItem {
public:
    const ZorvStoreGem* GemData() const; // or none
    void SetPanelType(bool isShort) { _isShortPanel = isShort; }

    void Initialize(Item data) override;
    void Unload() override;
    void Read(const LayoutNode& settings) override;

protected:
    void UpdateState(bool isAnimated) override;

private:
    void LoadPicture();

    bool _isShortPanel = false;
    ZorvAddressableHandle<Texture> _thumbnailHandle;
};
