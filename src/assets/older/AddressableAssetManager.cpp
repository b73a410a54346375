/*
 * Loads templates by key from AddressableStore and remembers the copies made of them. GetOrLoad
 * puts a key in _loadingAssets until the store answers, then in _loadedAssets, and raises
 * OnAssetLoaded; Unload takes it out again and destroys its copies. Labels take another path:
 * LoadAssetsByLabelAsync starts its own loads and enters them under GUIDs. The maps are static and
 * without a lock, and names is empty until Initialise has run.
 */
#include "assets/older/AddressableAssetManager.h"
#include "core/objects/MonoTracker.h"
#include "core/values/StringUtil.h"
#include "engine/base/Log.h"
#include <algorithm>
#include <fmt/format.h>

using Handle = AddressableAssetManager::Handle;

Event<const std::string&, const Handle&> AddressableAssetManager::OnAssetLoaded;
Event<const std::string&> AddressableAssetManager::OnAssetUnloaded;
std::map<std::string, Handle> AddressableAssetManager::_loadingAssets, AddressableAssetManager::_loadedAssets;

namespace {
struct Copy {
    Ref<Object> object;
    EventToken destroyed; // tells when it goes
};
std::map<std::string, std::vector<Copy>> instantiatedObjects;
std::map<std::string, std::string> names; // to keys
bool isInitialised = false;

// "0f8fad5b-d9cb-469f-a165-70867728950e", also without dashes or in brackets.
bool IsGuid(const std::string& key)
{
    // Only the hex digits are counted, 8+4+4+4+12 = 32 in the example; where the dashes and
    // brackets stand isn't checked.
    int digits = 0;
    for (char letter : key) {
        if (std::isxdigit(static_cast<unsigned char>(letter)))
            ++digits;
        else if (std::string_view("-{}()").find(letter) == std::string_view::npos)
            return false;
    }
    return digits == 32;
}

// What a GUID leads to, if that is one thing.
std::optional<std::string> LocationID(const std::string& key)
{
    const auto locations = IsGuid(key) ? AddressableStore::Get().Locate(key) : std::nullopt;
    if (!locations || locations->size() != 1) return {};
    return locations->front().internalId;
}
} // namespace

void AddressableAssetManager::Initialise()
{
    if (std::exchange(isInitialised, true)) return;
    for (const std::string& key : AddressableStore::Get().Keys())
        if (key.find(".bundle") == key.npos) names.emplace(key, key);
}

std::optional<std::string> AddressableAssetManager::GetAddressableReference(const std::string& name)
{
    auto found = names.find(name);
    return found == names.end() ? std::nullopt : std::optional(found->second);
}

void AddressableAssetManager::Reset()
{
    // Only the records go: Destroy isn't called on the copies and OnAssetUnloaded isn't raised.
    _loadingAssets.clear();
    _loadedAssets.clear();
    instantiatedObjects.clear();
    names.clear();
    isInitialised = false;
}

bool AddressableAssetManager::IsLoaded(const std::string& key)
{
    return _loadedAssets.contains(key);
}

bool AddressableAssetManager::IsLoading(const std::string& key)
{
    return _loadingAssets.contains(key);
}

bool AddressableAssetManager::IsInstantiated(const std::string& key)
{
    // Tells whether there is an entry, which stays with a count of 0 when the copies went one by
    // one.
    return instantiatedObjects.contains(key);
}

int AddressableAssetManager::InstantiatedCount(const std::string& key)
{
    return IsInstantiated(key) ? int(instantiatedObjects[key].size()) : 0;
}

int AddressableAssetManager::loadedAssetsCount()
{
    return int(_loadedAssets.size());
}

int AddressableAssetManager::loadingAssetsCount()
{
    return int(_loadingAssets.size());
}

int AddressableAssetManager::instantiatedAssetsCount()
{
    int count = 0;
    for (const auto& [key, copies] : instantiatedObjects) count += int(copies.size());
    return count;
}

std::vector<Object*> AddressableAssetManager::LoadedAssets()
{
    std::vector<Object*> assets;
    for (const auto& [key, handle] : _loadedAssets) assets.push_back(handle->asset.Get());
    return assets;
}

Handle AddressableAssetManager::Start(const std::string& key, std::function<void(const Handle&)> whenDone)
{
    auto handle = std::make_shared<Loading>(key);
    AddressableStore::Get().Load(key, [handle, whenDone = std::move(whenDone)](Asset<Object> asset) {
        // Asset and isDone come first, so that whenDone and the waiting calls find the handle
        // finished; whenDone runs before those calls, so they find the key entered. Emptying the
        // list also lets go of calls that hold this handle themselves.
        handle->asset = std::move(asset);
        handle->isDone = true;
        whenDone(handle);
        for (const auto& call : std::exchange(handle->waiting, {})) call();
    });
    return handle;
}

Handle AddressableAssetManager::GetOrLoad(const std::string& key)
{
    if (key.empty())
        throw std::invalid_argument("AddressableAssetManager::CheckRuntimeKey RuntimeKey is not valid for ''.");
    for (const auto* known : {&_loadedAssets, &_loadingAssets})
        if (auto found = known->find(key); found != known->end()) return found->second;
    // The answer can come at once; one that was unloaded meanwhile isn't entered.
    auto wanted = std::make_shared<Handle>();
    const Handle handle = Start(key, [wanted](const Handle& done) {
        // *wanted is still empty when the answer comes within Start, which is then entered. A
        // later answer counts only while _loadingAssets has this very handle: after a load, an
        // Unload and a second load of one key, the first answer finds the second handle and is
        // left out.
        if (*wanted && !(_loadingAssets.contains(done->key) && _loadingAssets[done->key] == done)) return;
        _loadingAssets.erase(done->key);
        // A handle without an asset is entered too, so the key counts as loaded and isn't tried
        // again until it is taken out.
        _loadedAssets[done->key] = done;
        OnAssetLoaded.Raise(done->key, done);
    });
    *wanted = handle;
    // An answer within Start has entered the key already; adding it here would leave it loading
    // for good.
    if (!handle->isDone) _loadingAssets[key] = handle;
    return handle;
}

bool AddressableAssetManager::TryGetOrLoadObjectAsync(const std::string& key, Answer<Object> then)
{
    const Handle handle = GetOrLoad(key);
    const bool isLoaded = handle->isDone;
    handle->Then([handle, then = std::move(then)] { then(handle->asset.Get()); });
    return isLoaded;
}

Object* AddressableAssetManager::TryGetObjectSync(const std::string& key)
{
    auto found = _loadedAssets.find(key);
    return found == _loadedAssets.end() ? nullptr : found->second->asset.Get();
}

Object& AddressableAssetManager::Instantiate(const std::string& key, Object& original, const glm::vec3& position,
                                             const glm::quat& rotation, Object* parent)
{
    Object& copy = original.Clone(parent);
    copy.SetPosition(position);
    copy.SetRotation(rotation);
    copy.SetActive(true);
    MonoTracker& tracker = copy.Add<MonoTracker>();
    tracker.key = key;
    EventToken destroyed = tracker.OnDestroyed.Add([key](MonoTracker&) {
        // Looks the key up anew, as DestroyAllInstances or Reset may have removed the entry.
        auto copies = instantiatedObjects.find(key);
        if (copies != instantiatedObjects.end())
            std::erase_if(copies->second, [](const Copy& one) { return !one.object; });
    });
    instantiatedObjects[key].push_back({copy, std::move(destroyed)});
    return copy;
}

void AddressableAssetManager::DestroyAllInstances(const std::string& key)
{
    auto found = instantiatedObjects.find(key);
    if (found == instantiatedObjects.end())
        return Log::Warning(fmt::format("AssetReference '{}' has not been instantiated. 0 Instances destroyed.", key));
    // The entry goes before the copies do, so the listener from Instantiate finds nothing and
    // can't change the list during this loop.
    const std::vector<Copy> copies = std::move(found->second);
    instantiatedObjects.erase(found);
    // The newest copy goes first, and one that is gone already is passed over.
    for (auto copy = copies.rbegin(); copy != copies.rend(); ++copy)
        if (copy->object) copy->object->Destroy();
}

void AddressableAssetManager::Unload(const std::string& key)
{
    // For a key that GetOrLoad is loading, leaving _loadingAssets is what keeps the late answer
    // out of _loadedAssets; calls waiting on the handle still get it.
    if (!_loadingAssets.erase(key) && !_loadedAssets.erase(key))
        return Log::Warning(
            fmt::format("AddressableAssetManager::Cannot Unload RuntimeKey '{}': It is not loading or loaded.", key));
    if (IsInstantiated(key)) DestroyAllInstances(key);
    OnAssetUnloaded.Raise(key);
}

void AddressableAssetManager::LoadAssetsByLabelAsync(const std::string& label,
                                                     std::function<void(std::vector<Handle>)> then)
{
    // The callbacks keep this alive until the last answer. Two locations with the same internalId
    // are both loaded, but requested keeps the first in order and loaded the first to answer.
    struct Operation {
        std::vector<Handle> handles;
        std::map<std::string, Handle> requested, loaded; // by what they are; the first of each
        std::size_t open = 0;
        bool isStarted = false;
        std::function<void(std::vector<Handle>)> then;

        void Finish()
        {
            for (const std::string& key : AddressableStore::Get().Keys()) {
                const auto id = LocationID(key);
                if (!id || !loaded.contains(*id)) continue;
                _loadingAssets.erase(key);
                // A key that is loaded already keeps its handle and raises nothing.
                if (_loadedAssets.emplace(key, loaded[*id]).second) OnAssetLoaded.Raise(key, loaded[*id]);
            }
            then(handles);
        }
    };
    // An unknown label counts as no locations, so the caller gets an empty list at once.
    const auto locations = AddressableStore::Get().Locate(label).value_or(std::vector<AddressableStore::Location>());
    auto operation = std::make_shared<Operation>();
    operation->then = std::move(then);
    operation->open = locations.size();
    for (const AddressableStore::Location& location : locations) {
        const Handle handle = Start(location.primaryKey, [operation, id = location.internalId](const Handle& done) {
            operation->loaded.emplace(id, done);
            // isStarted holds Finish back while requests are still being made. With two locations
            // answered at once, open goes from 2 to 0 here and Finish runs from the end of the
            // function; if one is late, its answer calls Finish.
            if (--operation->open == 0 && operation->isStarted) operation->Finish();
        });
        operation->handles.push_back(handle);
        operation->requested.emplace(location.internalId, handle);
    }
    for (const std::string& key : AddressableStore::Get().Keys()) {
        const auto id = LocationID(key);
        if (id && operation->requested.contains(*id)) _loadingAssets.emplace(key, operation->requested[*id]);
    }
    operation->isStarted = true;
    if (operation->open == 0) operation->Finish();
}

void AddressableAssetManager::UnloadByLabel(const std::string& label)
{
    if (StringUtil::Trim(label).empty())
        return Log::Error("AddressableAssetManager::UnloadByLabel Label cannot be empty.");
    const auto locations = AddressableStore::Get().Locate(label);
    if (!locations)
        return Log::Error(fmt::format("AddressableAssetManager::UnloadByLabel Cannot Unload by label '{}'", label));
    for (const std::string& key : AddressableStore::Get().Keys()) {
        const auto id = LocationID(key);
        const bool isMeant = id && std::ranges::count(*locations, *id, &AddressableStore::Location::internalId);
        // Only keys in use are passed on, since Unload warns about others; several GUIDs of one
        // thing go each in turn.
        if (isMeant && (IsLoaded(key) || IsLoading(key))) Unload(key);
    }
}
