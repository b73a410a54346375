#pragma once
#include "backend/Zorv.h"

// The player's account at another service, linked to that of the game: a way to sign in, and a name to be shown.
class ZorvSocialNetwork {
public:
    virtual ~ZorvSocialNetwork() = default;

    virtual Zorv::SocialNetworkID Type() const = 0;
    virtual std::string ID() const = 0; // of the player there
    bool IsActive() const { return !ID().empty(); }

    virtual bool SupportsName() const = 0;
    virtual std::string Name() const = 0;
    virtual std::string LocalisedNetworkName() const = 0; // "Steam name"
    bool NameCensoredByServer() const { return CachedPrefs::Get(EnumUtil::ToString(Type()) + "nameCensored", false); }
    bool HasShownName() const { return IsActive() && SupportsName() && !Name().empty() && !NameCensoredByServer(); }
};
