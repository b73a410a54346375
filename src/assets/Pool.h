#pragma once
#include "assets/PrefabPool.h"
#include <concepts>
#include <map>
#include <memory>
#include <string>

// Lends out copies of templates, which is cheaper than making them anew. Everybody finds it by its object's name:
// Pools::Get("UI")->Spawn<Row>("Map Select List Item"). In a layout, Pool.prefab="row" names a template below it.
class Pool : public Component {
public:
    void Add(PrefabPoolDescriptor descriptor); // before it is initialised
    void Initialize();                         // by itself when it is created, unless told otherwise
    bool IsInitialized() const { return _initialized; }

    bool Contains(const Object* prefab) const; // also for any pooled copy
    // By the template, one of its components, or its name: of several with one name that means the last. An unknown one
    // gives none, and an error in the log.
    Object* Spawn(std::string_view prefabName) { return SpawnFrom(GetPrefabPool(prefabName)); }
    Object* Spawn(const Object& prefab) { return SpawnFrom(GetPrefabPool(prefab)); }
    template <class T> T* Spawn(std::string_view prefabName) { return SpawnFrom<T>(GetPrefabPool(prefabName)); }
    template <std::derived_from<Component> T> T* Spawn(const T& prefab)
    {
        return SpawnFrom<T>(GetPrefabPool(prefab.Self()));
    }
    // The same without the error.
    Object* TrySpawn(std::string_view prefabName) { return SpawnFrom(Find(prefabName)); }
    Object* TrySpawn(const Object& prefab) { return SpawnFrom(Find(prefab)); }
    template <class T> T* TrySpawn(std::string_view prefabName) { return SpawnFrom<T>(Find(prefabName)); }
    template <std::derived_from<Component> T> T* TrySpawn(const T& prefab) { return SpawnFrom<T>(Find(prefab.Self())); }

    PrefabPool* GetPrefabPool(std::string_view prefabName);
    PrefabPool* GetPrefabPool(const Object& prefab);
    Object* GetPrefab(std::string_view prefabName);
    void Despawn(Object& instance);
    void DespawnAll(std::string_view prefabName);
    void DespawnAll(const Object& prefab);

    void Read(const LayoutNode& settings) override;
    void Created() override;
    void Destroyed() override;

private:
    PrefabPool* Find(std::string_view prefabName) const;
    PrefabPool* Find(const Object& prefab) const;
    PrefabPool* Known(PrefabPool* pool, std::string_view prefabName) const; // else an error
    static Object* SpawnFrom(PrefabPool* pool) { return pool ? pool->Spawn() : nullptr; }
    template <class T> static T* SpawnFrom(PrefabPool* pool) { return pool ? pool->Spawn<T>() : nullptr; }

    Fresh<std::vector<std::unique_ptr<PrefabPool>>> _pools;
    Fresh<std::map<std::string, PrefabPool*, std::less<>>> _poolsByName;
    std::vector<PrefabPoolDescriptor> _poolDescriptors;
    PrefabPoolDescriptor _written; // in the layout
    bool _autoInitialize = true;
    Fresh<bool> _initialized;
};

// The pools by name.
class Pools {
public:
    static Pool* Get(std::string_view name);
    static Pool* Get(const Object& prefab); // that lends out this template
    static bool Exists(std::string_view name) { return Get(name); }
    static void Register(Pool& pool);
    static void Deregister(Pool& pool);
};
