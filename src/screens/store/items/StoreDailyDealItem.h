#pragma once
#include "screens/store/items/StoreThumbnailItem.h"

class ZorvStoreDailyDeal;

// A deal of the day. The first one is free.
class StoreDailyDealItem final : public StoreThumbnailItem {
public:
    const ZorvStoreDailyDeal* DailyDealData() const; // or none

    void Read(const LayoutNode& settings) override;

protected:
    void CheckState() override;
    void UpdateState(bool isAnimated) override;
    void SetNormalState(bool isAnimated) override;
    void SetActiveState(bool isAnimated) override;
    void SetLockedState(bool isAnimated) override;

private:
    bool IsFirst() const;
    void ShowPrice(float alpha);
    Look _free;
};
