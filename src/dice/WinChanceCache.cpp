#include "dice/WinChanceCache.h"
#include <algorithm>
#include <bit>
#include <mutex>

namespace Qel::Dice {

namespace {
struct Tables {
    std::mutex lock;
    std::vector<std::shared_ptr<WinChanceInfo>> cache;
};

Tables& Shared()
{
    static auto& tables = *new Tables; // never destroyed: calculations may still run at exit
    return tables;
}

// Grows by powers of two, so that slightly larger armies don't need a new table each time.
int GetNextCacheSize(int requiredSize)
{
    return std::max(64, int(std::bit_ceil(unsigned(requiredSize) + 1)));
}
} // namespace

std::shared_ptr<WinChanceInfo> WinChanceCache::Get(int requiredSize, const RoundConfig& roundConfig,
                                                   const std::optional<BalanceConfig>& balanceConfig)
{
    std::lock_guard guard(Shared().lock);
    auto& cache = Shared().cache;
    auto known = std::ranges::find_if(cache, [&](const auto& table) {
        return table->RoundConfig() == roundConfig && table->BalanceConfig() == balanceConfig;
    });
    if (known != cache.end()) {
        if ((*known)->Size() > requiredSize) return *known;
        cache.erase(known);
    }
    int size = GetNextCacheSize(requiredSize) + 1;
    return cache.emplace_back(std::make_shared<WinChanceInfo>(size, roundConfig, balanceConfig));
}

std::vector<std::shared_ptr<WinChanceInfo>> WinChanceCache::Cache()
{
    std::lock_guard guard(Shared().lock);
    return Shared().cache;
}

void WinChanceCache::Clear()
{
    std::lock_guard guard(Shared().lock);
    Shared().cache.clear();
}

} // namespace Qel::Dice
