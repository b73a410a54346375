/*
 * Answers the older asset manager from the engine's addresses, unless Set has put another store in
 * their place.
 */
#include "assets/older/AddressableStore.h"
#include "engine/scene/Addresses.h"

namespace {
AddressableStore* chosen = nullptr;
}

std::vector<std::string> AddressableStore::Keys() const
{
    return Addresses::All();
}

std::optional<std::vector<AddressableStore::Location>> AddressableStore::Locate(const std::string& key) const
{
    if (!Addresses::Has(key)) return {};
    // An address leads to one thing: itself.
    return {{{key, key}}};
}

void AddressableStore::Load(const std::string& key, std::function<void(Asset<Object>)> then)
{
    Addresses::Load<Object>(key, std::move(then));
}

AddressableStore& AddressableStore::Get()
{
    static AddressableStore own;
    return chosen ? *chosen : own;
}

void AddressableStore::Set(AddressableStore* store)
{
    // Only the pointer is kept, so the store must live until the next Set.
    chosen = store;
}
