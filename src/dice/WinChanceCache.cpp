#include "dice/WinChanceCache.h"
#include <algorithm>
#include <atomic>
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

// What this thread asked for last: AI players ask for the same table a million times.
struct Recent {
    std::shared_ptr<WinChanceInfo> table;
    unsigned clearings = 0;
};
thread_local Recent recent;
std::atomic<unsigned> clearings = 0;

bool Is(const WinChanceInfo& table, const RoundConfig& roundConfig, const std::optional<BalanceConfig>& balanceConfig)
{
    return table.RoundConfig() == roundConfig && table.BalanceConfig() == balanceConfig;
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
    const bool isRecent = recent.table && recent.clearings == clearings && recent.table->Size() > requiredSize;
    if (isRecent && Is(*recent.table, roundConfig, balanceConfig)) return recent.table;

    std::lock_guard guard(Shared().lock);
    auto& cache = Shared().cache;
    auto known = std::ranges::find_if(cache, [&](const auto& table) { return Is(*table, roundConfig, balanceConfig); });
    if (known != cache.end() && (*known)->Size() <= requiredSize) {
        cache.erase(known);
        known = cache.end();
    }
    if (known == cache.end())
        known = cache.insert(cache.end(), std::make_shared<WinChanceInfo>(GetNextCacheSize(requiredSize) + 1,
                                                                          roundConfig, balanceConfig));
    recent = {*known, clearings};
    return *known;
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
    ++clearings;
}

} // namespace Qel::Dice
