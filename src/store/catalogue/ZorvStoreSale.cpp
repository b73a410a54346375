/*
 * Holds one reduced cost with its optional time and target, and does the arithmetic for showing
 * it. Both comparisons with a base cost end in Nearest, which rounds in whole numbers.
 */
#include "store/catalogue/ZorvStoreSale.h"
#include "core/values/DictionaryUtil.h"
#include "engine/base/Culture.h"
#include <algorithm>

namespace {
// The nearest whole number to a share of two others, halves to even.
int Nearest(int64_t share, int64_t of)
{
    if (of <= 0) return 0;
    // The doubled remainder is compared with the divisor: 5 of 2 gives 2, remainder 1, a tie that
    // stays at the even 2; 7 of 2 gives 3 and goes up to 4.
    const int64_t whole = share / of, twice = share % of * 2;
    return int(whole + (twice > of || (twice == of && whole % 2 != 0)));
}
} // namespace

std::string ZorvStoreSale::GetFormattedCost() const
{
    return Culture::Number(GetCost());
}

int ZorvStoreSale::GetPercentOff(int baseCost) const
{
    // Widened first, so the difference can't overflow an int. Base 300 and cost 200 give 10000 of
    // 300, so 33.
    const int64_t off = std::clamp<int64_t>(int64_t(baseCost) - _cost, 0, std::max(baseCost, 0));
    return Nearest(off * 100, baseCost);
}

int ZorvStoreSale::GetValueAmount(int baseCost) const
{
    return Nearest(std::max(baseCost, 0), _cost);
}

void ZorvStoreSale::Initialize(StoreCurrency currency, const Json& data)
{
    _currency = currency;
    if (currency == StoreCurrency::Gem) _cost = DictionaryUtil::Get<int>(data, "cost");
    if (const Json& time = data["time"]; time.IsObject()) _time.emplace().Initialize(time);
    if (const Json& target = data["targetGroup"]; target.IsObject()) _target.emplace().Initialize(target);
}
