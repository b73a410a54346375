/*
 * Lends out copies of loaded templates and takes them back for reuse. A map by key owns the pools:
 * GetOrCreate registers one and starts its load, and when the template arrives the first copies
 * are made and parked, OnPoolReady is raised and the calls that had to wait are run. From then on
 * a take hands over the first free copy, refilling beforehand when few are left. Dispose, called
 * directly or when the key is unloaded, ends the pool and answers whatever still waits.
 */
#include "assets/older/AssetReferencePool.h"
#include "core/objects/MonoTracker.h"
#include "engine/base/Log.h"
#include <algorithm>
#include <fmt/format.h>

namespace {
std::map<std::string, std::shared_ptr<AssetReferencePool>> allPools;
}

AssetReferencePool::AssetReferencePool(std::string key, int initialCapacity, Object* objectsParent, Instantiated action)
    : _key(std::move(key)), _initialCapacity(initialCapacity), _objectsParent(objectsParent),
      _objectInstantiatedAction(std::move(action))
{
}

std::shared_ptr<AssetReferencePool> AssetReferencePool::GetOrCreate(const std::string& key, int initialCapacity,
                                                                    Object* objectsParent,
                                                                    Instantiated objectInstantiatedAction)
{
    // A known pool comes back as it is; the capacity, parent and action of this call are then
    // ignored.
    if (auto known = TryGetPool(key)) return known;
    std::shared_ptr<AssetReferencePool> pool(
        new AssetReferencePool(key, initialCapacity, objectsParent, std::move(objectInstantiatedAction)));
    allPools[key] = pool;
    pool->Load();
    return pool;
}

std::shared_ptr<AssetReferencePool> AssetReferencePool::TryGetPool(const std::string& key)
{
    auto found = allPools.find(key);
    return found == allPools.end() ? nullptr : found->second;
}

void AssetReferencePool::LogAllPools()
{
    for (const auto& [key, pool] : allPools)
        Log::Info(fmt::format("AssetReferencePool::AssetReferencePool: Key {} | Value {} - {} instantiated objects.",
                              key, key, pool->Count()));
}

void AssetReferencePool::Load()
{
    _unloaded = AddressableAssetManager::OnAssetUnloaded.Add([this](const std::string& key) {
        if (key == _key) Dispose();
    });
    // The callback holds the pool itself, so one disposed of during the load still exists when the
    // answer comes and can drop it.
    AddressableAssetManager::TryGetOrLoadObjectAsync(_key, [self = shared_from_this()](Object*) {
        if (self->_disposed) return;
        // Set before AddToPool, which would otherwise queue its own request instead of making
        // copies.
        self->_isReady = true;
        self->AddToPool(self->_initialCapacity);
        self->OnPoolReady.Raise();
        // Emptied first, so a call that queues another doesn't change the list being walked.
        for (const auto& call : std::exchange(self->_waiting, {})) call();
    });
}

void AssetReferencePool::AddToPool(int count)
{
    if (_disposed) return;
    if (!_isReady) return _waiting.push_back([this, count] { AddToPool(count); });
    const glm::vec3 position = _objectsParent ? _objectsParent->Position() : glm::vec3(0);
    const auto copies = AddressableAssetManager::TryInstantiateMultiSync<Object>(_key, count, position, {1, 0, 0, 0},
                                                                                 _objectsParent.Get());
    if (!copies) return;
    for (Object* copy : *copies) {
        PoolObject& poolObject = copy->Add<PoolObject>();
        // Must precede ReturnToPool, which hands the copy to myPool and marks it free.
        poolObject.myPool = this;
        poolObject.ReturnToPool();
        _list.push_back({poolObject, copy->Get<MonoTracker>()->OnDestroyed.Add([this](MonoTracker&) {
                             std::erase_if(_list, [](const Copy& one) { return !one.object; });
                         })});
        if (_objectInstantiatedAction) _objectInstantiatedAction(*copy);
        OnObjectInstantiated.Raise(*copy);
    }
}

void AssetReferencePool::PoolObjectReturned(PoolObject& poolObject)
{
    if (_objectsParent) poolObject.Self().SetParent(_objectsParent.Get());
}

bool AssetReferencePool::IsFree(const Copy& copy)
{
    return copy.object && copy.object->inPool();
}

int AssetReferencePool::FreeCount() const
{
    return int(std::ranges::count_if(_list, IsFree));
}

Object* AssetReferencePool::TakeSync(const glm::vec3& position, const glm::quat& rotation, Object* parent)
{
    if (!_isReady) {
        Log::Error("AssetReferencePool Error: not ready.");
        return nullptr;
    }
    // With the defaults, ten copies serve five takes; the sixth finds five free, makes five more
    // and leaves nine.
    if (FreeCount() <= minimumCapacity) AddToPool(5);
    auto found = std::ranges::find_if(_list, IsFree);
    if (found == _list.end()) {
        Log::Error("AssetReferencePool Error: Empty. Consider setting a higher minimumCapacity");
        return nullptr;
    }
    PoolObject& taken = *found->object;
    taken.Self().SetPosition(position);
    taken.Self().SetRotation(rotation);
    if (parent) taken.Self().SetParent(parent, Keep::World);
    taken.AwakeFromPool();
    return &taken.Self();
}

bool AssetReferencePool::TryTake(const glm::vec3& position, const glm::quat& rotation, Object* parent,
                                 std::function<void(Object*)> then)
{
    const bool isAtOnce = _isReady;
    // The parent is kept as a Ref: if it goes while the call waits, the copy stays where the pool
    // keeps it.
    auto take = [this, position, rotation, parent = Ref<Object>(parent), then = std::move(then)] {
        then(TakeSync(position, rotation, parent.Get()));
    };
    isAtOnce || _disposed ? take() : _waiting.push_back(std::move(take));
    return isAtOnce;
}

void AssetReferencePool::Dispose()
{
    if (std::exchange(_disposed, true)) return;
    // Holds the pool through the erase below, which may drop the last other owner.
    const auto self = shared_from_this();
    _unloaded.Clear();
    _list.clear();
    _isReady = false;
    if (TryGetPool(_key) == self) allPools.erase(_key);
    // Queued refills stop at _disposed and queued takes fail on _isReady, which is why both flags
    // change first.
    for (const auto& call : std::exchange(_waiting, {})) call(); // they get none
}
