#pragma once
#include "assets/ZorvAddressableHandle.h"
#include "engine/drawing/Texture.h"
#include "screens/store/items/StoreBaseItem.h"

class ZorvStoreOffer;

// The card of a bundle, in colours of its own. Its picture is one, or a small scene with the things that are in it.
class StoreOfferItem final : public StoreBaseItem {
public:
    const ZorvStoreOffer* OfferData() const; // or none

    void Initialize(Item data) override;
    void Refresh() override;
    void Unload() override;

protected:
    void SetNormalState(bool isAnimated) override;
    void SetActiveState(bool isAnimated) override;
    void SetLockedState(bool isAnimated) override;
    void SetSaleState(bool isAnimated) override { SetNormalState(isAnimated); }

private:
    void LoadBackground();
    void ShowScene(Object& scene);
    void ShowRibbon();

    ZorvAddressableHandle<Texture> _thumbnailHandle;
    ZorvAddressableHandle<Object> _playableDirectorHandle;
    Ref<Object> _animatedPrefab;
    EventToken _expired;
};
