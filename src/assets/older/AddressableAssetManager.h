#pragma once
#include "assets/older/AddressableStore.h"
#include "engine/base/Event.h"
#include <map>
#include <memory>
#include <stdexcept>

// What was loaded is no template, or lacks the part that was asked for.
class ConversionException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Loads templates by key and makes copies of them. Nobody counts who uses a key: one Unload ends it for all, with every
// copy. The game itself uses ZorvAddressable; this is for the lab's older views. Main thread only.
class AddressableAssetManager {
public:
    struct Loading {
        std::string key;
        Asset<Object> asset; // none when it can't be had
        bool isDone = false;
        std::vector<std::function<void()>> waiting; // are called when it is done
        void Then(std::function<void()> call) { isDone ? call() : waiting.push_back(std::move(call)); }
    };
    using Handle = std::shared_ptr<Loading>;
    template <class T> using Answer = std::function<void(T*)>;
    template <class T> using Copies = std::optional<std::vector<T*>>; // none when there is nothing to copy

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
    static std::vector<Object*> LoadedAssets(); // none for one that can't be had

    // Answers at once, and is true, when it is loaded already; later with none when it can't be had. Only of what is
    // loaded one can know that it lacks a part, or isn't there at all: asking for the part then throws.
    static bool TryGetOrLoadObjectAsync(const std::string& key, Answer<Object> then);
    template <class T> static bool TryGetOrLoadComponentAsync(const std::string& key, Answer<T> then);
    static Object* TryGetObjectSync(const std::string& key); // none while it isn't loaded
    template <class T> static T* TryGetComponentSync(const std::string& key);
    // The first call gets what is loaded, and the second one to pass it on to.
    template <class T = Object, class Call>
    static void Load(const std::string& key, std::function<void(T*, const Call&)> onCompleteLoad, Call onComplete);

    // Copies, which are remembered under their key. T is Object, or a component of the template.
    template <class T> static bool TryInstantiateOrLoadAsync(const std::string& key, const glm::vec3& position,
                                                             const glm::quat& rotation, Object* parent, Answer<T> then);
    template <class T> static T* TryInstantiateSync(const std::string& key, const glm::vec3& position,
                                                    const glm::quat& rotation, Object* parent);
    template <class T> static bool TryInstantiateMultiOrLoadAsync(const std::string& key, int count,
                                                                  const glm::vec3& position, const glm::quat& rotation,
                                                                  Object* parent, std::function<void(Copies<T>)> then);
    template <class T> static Copies<T> TryInstantiateMultiSync(const std::string& key, int count,
                                                                const glm::vec3& position, const glm::quat& rotation,
                                                                Object* parent);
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
    template <class T> static T* Find(Object* object); // or none
    template <class T> static T* Convert(Object* object);
    static std::map<std::string, Handle> _loadingAssets, _loadedAssets;
};

template <class T> T* AddressableAssetManager::Find(Object* object)
{
    if constexpr (std::is_same_v<T, Object>)
        return object;
    else
        return object ? object->Get<T>() : nullptr;
}

template <class T> T* AddressableAssetManager::Convert(Object* object)
{
    T* found = Find<T>(object);
    if (found || std::is_same_v<T, Object>) return found;
    if (!object) throw ConversionException("AddressableAssetManager::Cannot convert Result to Object.");
    throw ConversionException(std::string("AddressableAssetManager::Cannot Get of Type ") + typeid(T).name() + ".");
}

template <class T> bool AddressableAssetManager::TryGetOrLoadComponentAsync(const std::string& key, Answer<T> then)
{
    if (IsLoaded(key)) return then(TryGetComponentSync<T>(key)), true;
    return TryGetOrLoadObjectAsync(key, [then = std::move(then)](Object* asset) { then(Find<T>(asset)); });
}

template <class T> T* AddressableAssetManager::TryGetComponentSync(const std::string& key)
{
    return IsLoaded(key) ? Convert<T>(TryGetObjectSync(key)) : nullptr;
}

template <class T, class Call> void AddressableAssetManager::Load(const std::string& key,
                                                                  std::function<void(T*, const Call&)> onCompleteLoad,
                                                                  Call onComplete)
{
    TryGetOrLoadComponentAsync<T>(key, [onCompleteLoad = std::move(onCompleteLoad), onComplete = std::move(onComplete)](
                                           T* asset) { onCompleteLoad(asset, onComplete); });
}

template <class T> AddressableAssetManager::Copies<T>
AddressableAssetManager::TryInstantiateMultiSync(const std::string& key, int count, const glm::vec3& position,
                                                 const glm::quat& rotation, Object* parent)
{
    if (!TryGetComponentSync<T>(key)) return {};
    std::vector<T*> copies;
    Object& original = *TryGetObjectSync(key);
    for (int i = 0; i < count; ++i)
        copies.push_back(Convert<T>(&Instantiate(key, original, position, rotation, parent)));
    return copies;
}

template <class T>
bool AddressableAssetManager::TryInstantiateMultiOrLoadAsync(const std::string& key, int count,
                                                             const glm::vec3& position, const glm::quat& rotation,
                                                             Object* parent, std::function<void(Copies<T>)> then)
{
    return TryGetOrLoadComponentAsync<T>(key, [=, parent = Ref<Object>(parent), then = std::move(then)](T* loaded) {
        then(loaded ? TryInstantiateMultiSync<T>(key, count, position, rotation, parent.Get()) : std::nullopt);
    });
}

template <class T> T* AddressableAssetManager::TryInstantiateSync(const std::string& key, const glm::vec3& position,
                                                                  const glm::quat& rotation, Object* parent)
{
    const Copies<T> copies = TryInstantiateMultiSync<T>(key, 1, position, rotation, parent);
    return copies ? copies->front() : nullptr;
}

template <class T>
bool AddressableAssetManager::TryInstantiateOrLoadAsync(const std::string& key, const glm::vec3& position,
                                                        const glm::quat& rotation, Object* parent, Answer<T> then)
{
    return TryInstantiateMultiOrLoadAsync<T>(
        key, 1, position, rotation, parent,
        [then = std::move(then)](const Copies<T>& copies) { then(copies ? copies->front() : nullptr); });
}
