#pragma once
#include "engine/scene/Asset.h"
#include <functional>
#include <optional>
#include <string>
#include <vector>

// What the older asset manager asks of whoever has the assets. Keys are addresses, and GUIDs and labels where there are
// any.
class AddressableStore {
public:
    struct Location {
        std::string primaryKey, internalId; // what to load, and what it is
    };
    virtual ~AddressableStore() = default;
    virtual std::vector<std::string> Keys() const;
    virtual std::optional<std::vector<Location>> Locate(const std::string& key) const;  // none: it is unknown
    virtual void Load(const std::string& key, std::function<void(Asset<Object>)> then); // none: it can't be had

    static AddressableStore& Get();           // the game's own addresses
    static void Set(AddressableStore* store); // tests: another one; none goes back
};
