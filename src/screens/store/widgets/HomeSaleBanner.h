#pragma once
#include "assets/ZorvAddressableHandle.h"
#include "engine/base/Event.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Tween.h"
#include "store/ZorvStore.h"
#include "ui/elements/PartFinder.h"

// The strip that unfolds at the edge of home: map packs on sale, one after the other.
class HomeSaleBanner final : public PartFinder {
public:
    void SetData(const std::vector<ZorvStore::Item>& saleList); // of all that is on sale
    void Unload();

    void Created() override;
    void Step() override;

private:
    const ZorvStoreItem* CurrentSale() const; // or none
    void Fill();
    void ShowThumbnail(const std::string& address);
    void ForgetEnded();
    void ShowNext();
    void AnimateIn(double delay);
    void AnimateOut(double delay, std::function<void()> then);

    float _cycleDuration = 7, _cycleTime = 0;
    std::size_t _saleIndex = 0;
    std::vector<ZorvStore::Item> _saleList;
    Tween _animateInOutTween;
    float _inSize = 450;
    std::string _thumbnail; // its address
    ZorvAddressableHandle<Sprite> _thumbnailHandle;
    EventToken _clicked;
};
