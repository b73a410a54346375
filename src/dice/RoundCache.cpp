/*
 * Hands out one shared RoundInfo for each configuration, so that a round calculated once serves
 * every later battle that throws it. One mutex guards both the list and the last round found. Get
 * does not calculate anything: callers do that on the result, outside the lock. The whole list can
 * be written to a buffer and read back.
 */
#include "dice/RoundCache.h"
#include "dice/PreCacheFile.h"
#include <mutex>

namespace Qel::Dice {

namespace {
struct Rounds {
    std::mutex lock;
    std::vector<std::shared_ptr<RoundInfo>> cache;
    std::shared_ptr<RoundInfo> last; // the same round is often asked for again
};

Rounds& Shared()
{
    static auto& rounds = *new Rounds; // never destroyed: calculations may still run at exit
    return rounds;
}

// The caller must hold the lock, as this may append a new round that has no odds yet.
std::shared_ptr<RoundInfo> Find(std::vector<std::shared_ptr<RoundInfo>>& cache, const RoundConfig& config)
{
    for (const auto& round : cache)
        if (round->Config() == config) return round;
    return cache.emplace_back(std::make_shared<RoundInfo>(config));
}
} // namespace

std::shared_ptr<RoundInfo> RoundCache::Get(const RoundConfig& config)
{
    Rounds& rounds = Shared();
    std::lock_guard guard(rounds.lock);
    if (!rounds.last || rounds.last->Config() != config) rounds.last = Find(rounds.cache, config);
    return rounds.last;
}

std::vector<std::shared_ptr<RoundInfo>> RoundCache::Cache()
{
    std::lock_guard guard(Shared().lock);
    return Shared().cache;
}

void RoundCache::Clear()
{
    std::lock_guard guard(Shared().lock);
    // The last round has to go too, or Get could return one that is no longer in the list.
    Shared().last = nullptr;
    Shared().cache.clear();
}

void RoundCache::LoadPreCache()
{
    // The cache is emptied even when there is no file to load.
    Clear();
    if (auto buffer = PreCacheFile::Read(PreCachePath)) SetPreCache(*buffer);
}

void RoundCache::SetPreCache(Utility::ByteBuffer& buffer)
{
    Clear();
    while (!buffer.IsComplete()) {
        auto round = std::make_shared<RoundInfo>();
        round->ReadBytes(buffer);
        // Reading is done before the lock is taken, so other threads wait just for the push.
        std::lock_guard guard(Shared().lock);
        Shared().cache.push_back(std::move(round));
    }
}

Utility::ByteBuffer RoundCache::GetPreCache()
{
    // A copy of the list, so the lengths and the bytes cover the same rounds even if another
    // thread adds one meanwhile.
    const auto rounds = Cache();
    int length = 0;
    for (const auto& round : rounds) length += round->GetByteLength();
    Utility::ByteBuffer buffer(length);
    for (const auto& round : rounds) round->WriteBytes(buffer);
    buffer.Reset();
    return buffer;
}

} // namespace Qel::Dice
