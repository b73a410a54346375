#pragma once
#include "assets/older/AddressableAssetManager.h"
#include "assets/older/PoolObject.h"

// Lends out copies of one loaded template. There is one pool for each key, until it is disposed of or its key is
// unloaded; the copies go with the key.
class AssetReferencePool final : public IPool, public std::enable_shared_from_this<AssetReferencePool> {
public:
    using Instantiated = std::function<void(Object&)>;
    static constexpr int MinimumCapacityDefault = 5;

    static std::shared_ptr<AssetReferencePool> GetOrCreate(const std::string& key, int initialCapacity = 10,
                                                           Object* objectsParent = nullptr,
                                                           Instantiated objectInstantiatedAction = {});
    static std::shared_ptr<AssetReferencePool> TryGetPool(const std::string& key); // or none
    static void LogAllPools();

    Event<> OnPoolReady; // the template is loaded, and the first copies are there
    Event<Object&> OnObjectInstantiated;
    int minimumCapacity = MinimumCapacityDefault; // it makes five more when no more than these are free
    bool isReady() const { return _isReady; }
    int Count() const { return int(_list.size()); } // free and taken ones

    void AddToPool(int count); // as soon as it is ready
    // The answer comes at once, and this is true, when it is ready. A pool that is gone lends none.
    bool TryTake(const glm::vec3& position, const glm::quat& rotation, Object* parent,
                 std::function<void(Object*)> then);
    Object* TakeSync(const glm::vec3& position, const glm::quat& rotation, Object* parent); // none when it has none
    void PoolObjectReturned(PoolObject& poolObject) override;
    void Dispose();

private:
    AssetReferencePool(std::string key, int initialCapacity, Object* objectsParent, Instantiated action);
    void Load();
    struct Copy {
        Ref<PoolObject> object;
        EventToken destroyed; // tells when it goes
    };
    static bool IsFree(const Copy& copy);
    int FreeCount() const;

    std::string _key;
    int _initialCapacity;
    Ref<Object> _objectsParent; // where copies wait
    Instantiated _objectInstantiatedAction;
    bool _isReady = false, _disposed = false;
    std::vector<Copy> _list; // in the order in which they were made
    std::vector<std::function<void()>> _waiting;
    EventToken _unloaded;
};
