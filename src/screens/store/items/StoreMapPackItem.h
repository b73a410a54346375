#pragma once
#include "screens/store/items/StoreThumbnailItem.h"

class ZorvStoreMapPack;

// The box of a map pack. It turns as it passes, and sinks a little towards the edges of the window.
class StoreMapPackItem final : public StoreThumbnailItem {
public:
    const ZorvStoreMapPack* MapPackData() const; // or none

    void Initialize(Item data) override;
    void Refresh() override;
    void Unload() override;
    void Read(const LayoutNode& settings) override;
    void Step() override;

protected:
    void UpdateState(bool isAnimated) override;
    bool IsStillSold() const override; // without its present

private:
    void ShowName();
    void ShowTimer();
    void ShowBonus();

    glm::vec2 _rotationRange{-20, 20}; // at the right and at the left edge of the window
    float _drawbackRange = -12;        // as far from the middle as the window is wide
    Fresh<float> _initialThumbnailY;
    EventToken _expired;
};
