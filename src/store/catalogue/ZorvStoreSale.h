#pragma once
#include "store/catalogue/ZorvStoreTarget.h"
#include "store/catalogue/ZorvStoreTime.h"
#include <optional>
#include <string>

enum class StoreCurrency { None = 0, Gem = 1, Free = 2 };

// A lower price for a time.
class ZorvStoreSale {
public:
    StoreCurrency Currency() const { return _currency; }
    const std::optional<ZorvStoreTime>& Time() const { return _time; } // without one it lasts as long as the price
    const std::optional<ZorvStoreTarget>& Target() const { return _target; }

    bool IsActive() const { return !_time || _time->IsActive(); }
    int GetCost() const { return _currency == StoreCurrency::Gem ? _cost : 0; }
    std::string GetFormattedCost() const;
    int GetPercentOff(int baseCost) const;  // 0 to 100
    int GetValueAmount(int baseCost) const; // how many one gets for the price of one

    void Initialize(StoreCurrency currency, const Json& data);

private:
    StoreCurrency _currency = StoreCurrency::None;
    int _cost = 0;
    std::optional<ZorvStoreTime> _time;
    std::optional<ZorvStoreTarget> _target;
};
