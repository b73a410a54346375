/*
 * Answers what a thing costs right now. Initialize fills the currency, the base cost and the
 * sales; GetActiveSale then picks one sale, and GetCost takes that sale's cost or the base cost.
 * The formatted cost and the gem check both build on GetCost.
 */
#include "store/catalogue/ZorvStorePrice.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "core/values/DictionaryUtil.h"
#include "engine/base/Culture.h"
#include "engine/base/Log.h"

const ZorvStoreSale* ZorvStorePrice::GetActiveSale() const
{
    const ZorvStoreSale* active = nullptr;
    // The loop runs on after a hit, so a later sale wins even over a cheaper earlier one: base 100
    // with sales at 50 and 80 costs 80. At base 0 no sale at 0 or more can pass the strict
    // comparison.
    for (const ZorvStoreSale& sale : _sales)
        if (sale.IsActive() && sale.GetCost() < GetBaseCost()) active = &sale;
    // Points into _sales, so it is valid only until the next Initialize.
    return active;
}

int ZorvStorePrice::GetCost() const
{
    const ZorvStoreSale* sale = GetActiveSale();
    return sale ? sale->GetCost() : GetBaseCost();
}

std::string ZorvStorePrice::GetBaseFormattedCost() const
{
    return Culture::Number(GetBaseCost());
}

std::string ZorvStorePrice::GetFormattedCost() const
{
    return Culture::Number(GetCost());
}

bool ZorvStorePrice::CanAfford() const
{
    return _currency != PriceCurrency::Gem || Zorv::User().Info().Gems() >= GetCost();
}

void ZorvStorePrice::Initialize(const Json& data)
{
    if (!data.IsObject()) return;
    // Read before the sales, since each of them is given this currency.
    _currency = GetCurrency(DictionaryUtil::Get<std::string>(data, "currency"));
    if (_currency == PriceCurrency::Gem) _cost = DictionaryUtil::Get<int>(data, "cost");
    _sales.clear();
    for (const Json& sale : data["sales"].Items())
        if (sale.IsObject()) _sales.emplace_back().Initialize(_currency, sale);
}

ZorvStorePrice::PriceCurrency ZorvStorePrice::GetCurrency(std::string_view value)
{
    if (value == "gem") return PriceCurrency::Gem;
    if (value != "free") Log::Error("[GetCurrency] Invalid currency type: " + std::string(value));
    return PriceCurrency::Free;
}
