/*
 * Holds the five links to other services and hands the module's events on to them. The backend's
 * reply comes in through OnUserData, and the links keep the ID and name from it in the
 * preferences. From these follow the display name and the answer whether the player would still
 * have a way back into the account. A link is reached by its type or through a typed getter.
 */
#include "platform/links/ZorvSocial.h"
#include "backend/account/ZorvUser.h"
#include "core/ZorvErrorCode.h"
#include "platform/links/ZorvAppleID.h"
#include "platform/links/ZorvFacebook.h"
#include "platform/links/ZorvGameCenter.h"
#include "platform/links/ZorvGooglePlay.h"
#include "platform/links/ZorvSteam.h"
#include <algorithm>

ZorvSocial::ZorvSocial()
{
    Initialize();
}

ZorvSocial::~ZorvSocial() = default;

// All links that there can be; what they know lies in the preferences.
void ZorvSocial::Initialize()
{
    // The typed getters below cast by position, so this order and their indices must change
    // together. A second call replaces the link objects, and references taken before it dangle.
    _socials = {std::make_unique<ZorvGooglePlay>(), ZorvFacebook::Make(), std::make_unique<ZorvGameCenter>(),
                std::make_unique<ZorvAppleID>(), std::make_unique<ZorvSteam>()};
}

void ZorvSocial::Update()
{
    for (const auto& link : _socials) link->Update();
}

void ZorvSocial::Reset()
{
    for (const auto& link : _socials) link->Reset();
}

void ZorvSocial::OnLogout()
{
    for (const auto& link : _socials) link->Logout();
}

void ZorvSocial::OnUserData(const Json& reply)
{
    // Comes before the parsing, so that a name in the reply itself has the last word over the
    // display name.
    if (ZorvSocialNetwork* source = GetSocialNetwork(Zorv::NameSource())) source->SetName(Zorv::DisplayName());
    for (const auto& link : _socials) link->ParseUserDataResponse(reply);
}

ZorvGooglePlay& ZorvSocial::GooglePlay() const
{
    return static_cast<ZorvGooglePlay&>(*_socials[0]);
}

ZorvFacebook& ZorvSocial::Facebook() const
{
    return static_cast<ZorvFacebook&>(*_socials[1]);
}

ZorvGameCenter& ZorvSocial::GameCenter() const
{
    return static_cast<ZorvGameCenter&>(*_socials[2]);
}

ZorvAppleID& ZorvSocial::AppleID() const
{
    return static_cast<ZorvAppleID&>(*_socials[3]);
}

ZorvSteam& ZorvSocial::Steam() const
{
    return static_cast<ZorvSteam&>(*_socials[4]);
}

ZorvSocialNetwork* ZorvSocial::GetSocialNetwork(Zorv::SocialNetworkID type) const
{
    auto found = std::ranges::find_if(_socials, [&](const auto& link) { return link->Type() == type; });
    return found == _socials.end() ? nullptr : found->get();
}

void ZorvSocial::ChangeNameSource(Zorv::SocialNetworkID newSource)
{
    Zorv::SetNameSource(newSource);
    if (newSource == Zorv::SocialNetworkID::None) return Zorv::SetDisplayName("Logged Out");
    if (newSource == Zorv::SocialNetworkID::Zorv || newSource == Zorv::SocialNetworkID::ZorvNoPassword)
        return Zorv::SetDisplayName(Zorv::User().Account().Username());
    const ZorvSocialNetwork* link = GetSocialNetwork(newSource);
    Zorv::SetDisplayName(link ? link->Name() : "Unknown");
}

void ZorvSocial::FetchSocialNames(std::function<void(int error)> callback)
{
    const auto tell = [callback = std::move(callback)](int error) {
        // The callback runs before the event, in both ways out, whether the server was asked or
        // not.
        if (callback) callback(error);
        Zorv::OnZorvUserChanged.Raise();
    };
    // A link without an ID needs no name and doesn't cause a request.
    const bool isMissing =
        std::ranges::any_of(_socials, [](const auto& link) { return link->IsActive() && link->Name().empty(); });
    if (!isMissing) return tell(SUCCESS);
    Zorv::RefreshUserInfo([tell](const DServerApi&, int error) { tell(error); });
}

bool ZorvSocial::WillLogoutDestroyAccount() const
{
    const ZorvUserAccount& account = Zorv::User().Account();
    if (account.HasEmail() || account.HasPassword()) return false;
    return std::ranges::none_of(_socials, [](const auto& link) { return link->IsActive(); });
}

bool ZorvSocial::WillDisconnectDestroyAccount(Zorv::SocialNetworkID toDisconnect) const
{
    const ZorvUserAccount& account = Zorv::User().Account();
    if (account.HasUsername() && account.HasPassword()) return false;
    // The link to be cut doesn't count. With Steam as the one active link and no password, asking
    // for Steam gives true, asking for Facebook false.
    return std::ranges::none_of(_socials,
                                [&](const auto& link) { return link->Type() != toDisconnect && link->IsActive(); });
}

ZorvSocial& Zorv::Social()
{
    // Made at the first call and not deleted, so that it can still be used while other statics are
    // destroyed at exit.
    static ZorvSocial& social = *new ZorvSocial;
    return social;
}
