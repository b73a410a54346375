#pragma once
#include "backend/ZorvModule.h"
#include "platform/ZorvSocialNetwork.h"
#include <functional>
#include <memory>
#include <vector>

// The accounts at other services that are linked to the player's own, and what hangs on them: under which name others
// see the player, and whether there is a way back into the account.
class ZorvSocial final : public ZorvModule {
public:
    void Add(std::unique_ptr<ZorvSocialNetwork> link) { _socials.push_back(std::move(link)); }
    const std::vector<std::unique_ptr<ZorvSocialNetwork>>& Socials() const { return _socials; }
    ZorvSocialNetwork* GetSocialNetwork(Zorv::SocialNetworkID type) const; // none without such a link

    bool IsRequiredAge() const { return Zorv::Age() > 12; } // for links to other services
    void ChangeNameSource(Zorv::SocialNetworkID newSource);
    void FetchSocialNames(std::function<void(int error)> callback); // asks the server only when one is missing
    bool WillLogoutDestroyAccount() const;                          // nobody could sign in to it again
    bool WillDisconnectDestroyAccount(Zorv::SocialNetworkID toDisconnect) const;

private:
    std::vector<std::unique_ptr<ZorvSocialNetwork>> _socials;
};
