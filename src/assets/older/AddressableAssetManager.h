#pragma once
#include "assets/older/AddressableStore.h"
#include "engine/base/Event.h"
#include <map>
#include <memory>
#include <stdexcept>

// A loaded template lacks the part that was asked for.
class ConversionException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Loads templates by key and makes copies of them. Nobody counts who uses a key: one Unload ends it for all, with every
// copy. The game itself uses ZorvAddressable; this is for the lab's older views. Main thread only.
class AddressableAssetManager {
public:
    struct Load {
        std::string key;
        Asset<Object> asset; // none when it can't be had
        bool isDone = false;
        std::vector<std::function<void()>> waiting; // are called when it is done
        void Then(std::function<void()> call) { isDone ? call() : waiting.push_back(std::move(call)); }
    };
    using Handle = std::shared_ptr<Load>;
    template <class T> using Answer = std::function<void(T*)>;

    static Event<const std::string&, const Handle&> OnAssetLoaded; // also one that can't be had
    static Event<const std::string&> OnAssetUnloaded;

    static void Initialise(); // reads the names; before, there are none
    static std::optional<std::string> GetAddressableReference(const std::string& name);
    static void Reset(); // back to the start

    static bool IsLoaded(const std::string& key);
    static bool IsLoading(const std::string& key);
    static bool IsInstantiated(const std::string& key);
    static int InstantiatedCount(const std::string& key);
    static int loadedAssetsCount();
    static int loadingAssetsCount();
    static int instantiatedAssetsCount();

    // T is Object, or a component of the template. Answers at once, and is true, when it is loaded already; later with
    // none when it can't be had.
    template <class T> static bool TryGetOrLoadAsync(const std::string& key, Answer<T> then);
    template <class T> static T* TryGetSync(const std::string& key); // none while it isn't loaded

    // Copies, which are remembered under their key.
    template <class T> static bool TryInstantiateMultiOrLoadAsync(const std::string& key, int count,
                                                                  const glm::vec3& position, const glm::quat& rotation,
                                                                  Object* parent,
                                                                  std::function<void(std::vector<T*>)> then);
    template <class T> static std::vector<T*> TryInstantiateMultiSync(const std::string& key, int count,
                                                                      const glm::vec3& position,
                                                                      const glm::quat& rotation, Object* parent);
    static void DestroyAllInstances(const std::string& key);
    static void Unload(const std::string& key);

    // Everything under a label, entered under the GUIDs that lead to it and to nothing else.
    static void LoadAssetsByLabelAsync(const std::string& label, std::function<void(std::vector<Handle>)> then);
    static void UnloadByLabel(const std::string& label);

private:
    static Handle Start(const std::string& key, std::function<void(const Handle&)> whenDone);
    static Handle GetOrLoad(const std::string& key);
    static Object& Instantiate(const std::string& key, Object& original, const glm::vec3& position,
                               const glm::quat& rotation, Object* parent);
    template <class T> static T* Convert(Object* object);
    static std::map<std::string, Handle> _loadingAssets, _loadedAssets;
};

template <class T> T* AddressableAssetManager::Convert(Object* object)
{
    if constexpr (std::is_same_v<T, Object>) {
        return object;
    } else {
        T* part = object ? object->Get<T>() : nullptr;
        if (object && !part)
            throw ConversionException(std::string("AddressableAssetManager:: Cannot Get of Type ") + typeid(T).name() +
                                      ".");
        return part;
    }
}

template <class T> bool AddressableAssetManager::TryGetOrLoadAsync(const std::string& key, Answer<T> then)
{
    const Handle handle = GetOrLoad(key);
    const bool isLoaded = handle->isDone;
    handle->Then([handle, then = std::move(then)] { then(Convert<T>(handle->asset.Get())); });
    return isLoaded;
}

template <class T> T* AddressableAssetManager::TryGetSync(const std::string& key)
{
    auto found = _loadedAssets.find(key);
    return found == _loadedAssets.end() ? nullptr : Convert<T>(found->second->asset.Get());
}

template <class T> std::vector<T*> AddressableAssetManager::TryInstantiateMultiSync(const std::string& key, int count,
                                                                                    const glm::vec3& position,
                                                                                    const glm::quat& rotation,
                                                                                    Object* parent)
{
    std::vector<T*> copies;
    if (!TryGetSync<T>(key)) return copies;
    Object& original = *TryGetSync<Object>(key);
    for (int i = 0; i < count; ++i)
        copies.push_back(Convert<T>(&Instantiate(key, original, position, rotation, parent)));
    return copies;
}

template <class T>
bool AddressableAssetManager::TryInstantiateMultiOrLoadAsync(const std::string& key, int count,
                                                             const glm::vec3& position, const glm::quat& rotation,
                                                             Object* parent, std::function<void(std::vector<T*>)> then)
{
    return TryGetOrLoadAsync<T>(key, [=, parent = Ref<Object>(parent), then = std::move(then)](T*) {
        then(TryInstantiateMultiSync<T>(key, count, position, rotation, parent.Get()));
    });
}
