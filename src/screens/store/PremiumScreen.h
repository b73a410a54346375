#pragma once
#include "assets/ZorvAddressableHandle.h"
#include "engine/drawing/Sprite.h"
#include "screens/store/StoreBaseScreen.h"
#include "store/ZorvStore.h"

class Image;
class StoreHeader;
class StorePurchaseButton;
class ZorvStoreOffer;

// An offer that has a screen for itself: one picture, a title above it, and below it what one gets.
class PremiumScreen final : public StoreBaseScreen {
public:
    PremiumScreen() : StoreBaseScreen(eState::premium, false) {}

    void Open(ZorvStore::Item data);
    void Refresh();

    void Init() override;
    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;
    void OnBackButtonPressed() override; // to the offer's place in the store

private:
    const ZorvStoreItem* Offered() const override { return _data.get(); }
    void PlaceRays();
    void RefreshLabels(const ZorvStoreOffer* offer);
    void RefreshSubtitle(const ZorvStoreOffer* offer);
    void AddSubtitleDivider(Object& container);
    void AddSubtitleText(Object& container, const std::string& text, bool isGolden);
    void RefreshBackground(const ZorvStoreOffer* offer);
    void OnPreviewMapsPressed();
    void OnPurchasePressed();
    void OnTimerExpired();

    ZorvStore::Item _data;
    std::string _background; // its address
    ZorvAddressableHandle<Sprite> _backgroundHandle;
    std::vector<Ref<Object>> _subtitleContentList;
    Ref<StoreHeader> _header;
    Ref<StorePurchaseButton> _purchaseButton;
    Ref<Image> _backgroundImage;
    EventToken _screenChanged;
};
