#pragma once
#include "engine/scene/Tween.h"
#include "ui/elements/PartFinder.h"

class ZorvStorePrice;

// Hangs from the upper edge of what is worth so many times its price, or costs so much less. Now and then it swings.
class StoreRibbon final : public PartFinder {
public:
    enum class CategoryType { None = 0, Value = 1, Percent = 2 };

    void Initialize(CategoryType category, int value);
    void ShowSale(const ZorvStorePrice& price); // or nothing, without one
    void AnimationEnded();

    void Read(const LayoutNode& settings) override;
    void Created() override;

private:
    float _minDelay = 4, _maxDelay = 6;
    Fresh<Tween> _loopTween;
};
