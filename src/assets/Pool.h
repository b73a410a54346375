#pragma once
#include "assets/PrefabPool.h"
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
    Object* Spawn(std::string_view prefabName);
    Object* Spawn(const Object& prefab);
    Object* TrySpawn(std::string_view prefabName); // none, and no error, for an unknown template
    template <class T> T* Spawn(std::string_view prefabName)
    {
        PrefabPool* pool = GetPrefabPool(prefabName);
        return pool ? pool->Spawn<T>() : nullptr;
    }
    PrefabPool* GetPrefabPool(std::string_view prefabName); // none, and an error, when there is none
    Object* GetPrefab(std::string_view prefabName);
    void Despawn(Object& instance);
    void DespawnAll(std::string_view prefabName);
    void DespawnAll(const Object& prefab);

    void Read(const LayoutNode& settings) override;
    void Created() override;
    void Destroyed() override;

private:
    PrefabPool* Find(std::string_view prefabName) const;

    Fresh<std::map<std::string, std::unique_ptr<PrefabPool>, std::less<>>> _poolsByName;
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
