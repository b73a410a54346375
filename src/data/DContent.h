#pragma once
#include "data/ContentItemType.h"
#include <string>
#include <string_view>

class DTranslation;

// One thing of the catalogue: a map pack, a game, a look that players wear, something to say in a chat. Rows never
// change; what the player owns or has seen is asked for each time.
class DContent {
public:
    enum class eRarity { Common = 0, Rare = 1, Legendary = 2 };

    std::string_view id; // also its key in the inventory, the store and the preferences
    int uid = 0;         // stands for the id where numbers are stored or sent
    bool debugOnly = false;
    eRarity rarity = eRarity::Common;
    const DTranslation* name = nullptr; // none before the tables are linked
    const DTranslation* description = nullptr;
    std::string_view thumbnail, addressable; // addresses of assets
    bool canPurchase = false;

    DContent(const DContent&) = delete;
    virtual ~DContent() = default;
    virtual bool IsVisible() const; // in this build
    virtual bool IsOwned() const;
    virtual bool IsFree() const { return false; }
    bool IsLocked() const { return !IsOwned() && !IsFree(); }
    bool IsAvailable() const { return !IsLocked() && IsVisible(); }
    bool HasSeen() const; // what is owned has been seen
    void SetHasSeen(bool value) const;
    virtual ContentItemType Category() const { return ContentItemType::None; }
    std::string GetCategoryLabel(bool colorized = true) const; // "LEGENDARY AVATAR"

protected:
    DContent() = default;

private:
    std::string SeenKey() const;
};

// A thing of no kind that the tables have.
class DContentItem final : public DContent {};
