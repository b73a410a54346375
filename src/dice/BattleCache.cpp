/*
 * Keeps the battles asked for, grouped by round configuration, and hands out the same shared
 * object for the same question. Get finds or adds a battle, Cache copies the lists out, and the
 * pre-cache methods turn the whole store into bytes and back. All of them share one store behind
 * one mutex. That mutex is not recursive, so code that holds it must not call back into the cache.
 */
#include "dice/BattleCache.h"
#include "dice/PreCacheFile.h"
#include <mutex>
#include <stdexcept>

namespace Qel::Dice {

namespace {
struct BattleConfigHash {
    std::size_t operator()(const BattleConfig& config) const { return std::size_t(config.GetHashCode()); }
};

// The battles of one round configuration, in their order and by their units.
struct Group {
    BattleCache::Battles battles;
    // Plain pointers are enough, as battles in the same group owns the objects. They stay valid
    // when the group is moved.
    std::unordered_map<BattleConfig, BattleInfo*, BattleConfigHash> byConfig;

    void Add(std::shared_ptr<BattleInfo> battle)
    {
        // Comes before the move, which empties battle. If a configuration appears twice, the first
        // one stays the one that is found.
        byConfig.try_emplace(battle->BattleConfig(), battle.get());
        battles.push_back(std::move(battle));
    }
};

struct Groups {
    std::mutex lock;
    std::unordered_map<RoundConfig, Group, RoundConfigComparer, RoundConfigComparer> cache;
};

Groups& Shared()
{
    static auto& groups = *new Groups; // never destroyed: calculations may still run at exit
    return groups;
}
} // namespace

std::shared_ptr<BattleInfo> BattleCache::Get(const RoundConfig& roundConfig, const BattleConfig& battleConfig)
{
    if (battleConfig.IsEarlyStop()) return std::make_shared<BattleInfo>(battleConfig, roundConfig);
    std::lock_guard guard(Shared().lock);
    // Creates an empty group when the round configuration is new.
    Group& group = Shared().cache[roundConfig];
    auto known = group.byConfig.find(battleConfig);
    // Shares ownership with the list, so the caller's battle lives on after Clear.
    if (known != group.byConfig.end()) return known->second->shared_from_this();
    group.Add(std::make_shared<BattleInfo>(battleConfig, roundConfig));
    return group.battles.back();
}

std::unordered_map<RoundConfig, BattleCache::Battles, RoundConfigComparer, RoundConfigComparer> BattleCache::Cache()
{
    std::lock_guard guard(Shared().lock);
    std::unordered_map<RoundConfig, Battles, RoundConfigComparer, RoundConfigComparer> cache;
    // Copies the lists but shares the battles, so callers can walk the result without the lock.
    for (const auto& [roundConfig, group] : Shared().cache) cache[roundConfig] = group.battles;
    return cache;
}

void BattleCache::Clear()
{
    std::lock_guard guard(Shared().lock);
    Shared().cache.clear();
}

void BattleCache::LoadPreCache()
{
    Clear();
    // If nothing can be read, the cache stays empty after the Clear above.
    if (auto buffer = PreCacheFile::Read(PreCachePath)) SetPreCache(*buffer);
}

void BattleCache::SetPreCache(Utility::ByteBuffer& buffer)
{
    Clear();
    while (!buffer.IsComplete()) {
        RoundConfig roundConfig;
        roundConfig.ReadBytes(buffer);
        Group group;
        // The length of a battle without content tells ReadCount how small a record can be.
        const int smallestRecord = BattleInfo(roundConfig).GetByteLength();
        for (int left = buffer.ReadCount(smallestRecord); left > 0; --left) {
            auto battle = std::make_shared<BattleInfo>(roundConfig);
            battle->ReadBytes(buffer);
            group.Add(std::move(battle));
        }
        // Locked only once the group is read in full, so a throw while reading leaves no partial
        // group behind.
        std::lock_guard guard(Shared().lock);
        if (!Shared().cache.try_emplace(roundConfig, std::move(group)).second)
            throw std::invalid_argument("the battles of one round configuration come twice");
    }
}

Utility::ByteBuffer BattleCache::GetPreCache()
{
    const auto groups = Cache();
    int length = 0;
    for (const auto& [roundConfig, battles] : groups) {
        // The extra int is the number of battles, written below ahead of them. The sum must match
        // what the second loop writes, since the buffer is made to this length.
        length += roundConfig.GetByteLength() + int(sizeof(int32_t));
        for (const auto& battle : battles) length += battle->GetByteLength();
    }
    Utility::ByteBuffer buffer(length);
    for (const auto& [roundConfig, battles] : groups) {
        roundConfig.WriteBytes(buffer);
        buffer.WriteInt(int(battles.size()));
        for (const auto& battle : battles) battle->WriteBytes(buffer);
    }
    // Goes back to the start, so that the buffer can be read straight away.
    buffer.Reset();
    return buffer;
}

} // namespace Qel::Dice
