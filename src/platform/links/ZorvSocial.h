#pragma once
#include "backend/ZorvModule.h"
#include "platform/links/ZorvSocialNetwork.h"
#include <array>
#include <functional>
#include <memory>

class ZorvAppleID;
class ZorvFacebook;
class ZorvGameCenter;
class ZorvGooglePlay;
class ZorvSteam;

// The accounts at other services that are linked to the player's own, and what hangs on them: under which name others
// see the player, and whether there is a way back into the account.
class ZorvSocial final : public ZorvModule {
public:
    using Links = std::array<std::unique_ptr<ZorvSocialNetwork>, 5>;
    ZorvSocial();
    ~ZorvSocial() override;

    const Links& Socials() const { return _socials; }                      // also those that this build doesn't support
    ZorvSocialNetwork* GetSocialNetwork(Zorv::SocialNetworkID type) const; // none without such a link
    ZorvGooglePlay& GooglePlay() const;
    ZorvFacebook& Facebook() const;
    ZorvGameCenter& GameCenter() const;
    ZorvAppleID& AppleID() const;
    ZorvSteam& Steam() const;

    bool IsRequiredAge() const { return Zorv::Age() > 12; } // for links to other services
    void ChangeNameSource(Zorv::SocialNetworkID newSource);
    void FetchSocialNames(std::function<void(int error)> callback); // asks the server only when one is missing
    bool WillLogoutDestroyAccount() const;                          // nobody could sign in to it again
    bool WillDisconnectDestroyAccount(Zorv::SocialNetworkID toDisconnect) const;

    void Initialize() override;
    void Update() override;
    void Reset() override;
    void OnUserData(const Json& reply) override;
    void OnLogout() override;

private:
    Links _socials;
};
