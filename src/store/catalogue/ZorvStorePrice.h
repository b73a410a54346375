#pragma once
#include "store/catalogue/ZorvStoreSale.h"
#include <string_view>
#include <vector>

// What something costs, and its sales. Each question looks at the clock anew: a sale that ends counts no more at once.
class ZorvStorePrice {
public:
    using PriceCurrency = StoreCurrency;

    PriceCurrency Currency() const { return _currency; }
    int GetBaseCost() const { return _currency == PriceCurrency::Gem ? _cost : 0; } // before sales
    const ZorvStoreSale* GetActiveSale() const; // the last one that makes it cheaper now, or none
    bool HasActiveSale() const { return GetActiveSale(); }
    int GetCost() const;
    std::string GetBaseFormattedCost() const; // "1,500"
    std::string GetFormattedCost() const;
    bool CanAfford() const;                                               // with the player's gems
    bool IsAvailable() const { return _currency != PriceCurrency::None; } // else nobody can buy it

    void Initialize(const Json& data); // unchanged when it is no object
    static PriceCurrency GetCurrency(std::string_view value);

private:
    PriceCurrency _currency = PriceCurrency::None;
    int _cost = 0;
    std::vector<ZorvStoreSale> _sales;
};
