#pragma once
#include "core/objects/Registered.h"
#include <functional>
#include <memory>
#include <string_view>

class AvatarAssets;
class DContent;
class ZorvStoreItem;

// What the rows of the tables ask the modules above. Without these only the free content is there.
class DataHost : public Registered<DataHost> {
public:
    // The player.
    virtual bool HasItem(std::string_view contentID) const;      // owns it
    virtual int CurrentAvatar() const { return -1; }             // its number
    virtual std::string_view CurrentColor() const { return {}; } // the id of the colour worn outside matches

    // The maps of this week.
    virtual bool IsMapAvailable(std::string_view mapID) const;
    virtual bool IsFreeMap(std::string_view mapID) const { return false; } // for a while, to all

    // What sells it in the store, or none.
    virtual std::shared_ptr<ZorvStoreItem> GetStoreItem(const DContent& content) const { return nullptr; }
    virtual bool HasActiveSale(const ZorvStoreItem& item) const { return false; }

    // Answers once, perhaps before it returns. The pictures stay loaded while somebody holds the result.
    virtual std::shared_ptr<void> LoadAvatar(std::string_view address, std::function<void(const AvatarAssets*)> loaded)
    {
        loaded(nullptr);
        return nullptr;
    }

    // Tells a service for achievements. Does nothing while the player isn't signed in there.
    enum class Service { GooglePlay, GameCenter, Steam };
    virtual void UnlockAchievement(Service service, std::string_view id, std::function<void(bool)> done) {}
};
