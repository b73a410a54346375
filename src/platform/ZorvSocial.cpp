/*
 * Works on the linked accounts in _socials to find the name to show, to see whether names must be
 * fetched, and to tell whether signing out or unlinking would leave no way back in. The shown name
 * and its source are kept by Zorv, not here.
 */
#include "platform/ZorvSocial.h"
#include "backend/account/ZorvUser.h"
#include "core/ZorvErrorCode.h"
#include <algorithm>

ZorvSocialNetwork* ZorvSocial::GetSocialNetwork(Zorv::SocialNetworkID type) const
{
    auto found = std::ranges::find_if(_socials, [&](const auto& link) { return link->Type() == type; });
    // The link stays owned by _socials, so callers must not delete it.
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
    // Copied into the request below, so it doesn't depend on this method still running when the
    // answer comes. The callback, if there is one, runs before the event, and the event is raised
    // after a failure too.
    const auto tell = [callback = std::move(callback)](int error) {
        if (callback) callback(error);
        Zorv::OnZorvUserChanged.Raise();
    };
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
    // Without another active link, a username and a password are needed together here, whereas
    // WillLogoutDestroyAccount is content with an email or a password.
    if (account.HasUsername() && account.HasPassword()) return false;
    return std::ranges::none_of(_socials,
                                [&](const auto& link) { return link->Type() != toDisconnect && link->IsActive(); });
}

ZorvSocial& Zorv::Social()
{
    // Made on first use and never deleted, so it can still be reached while other statics are
    // destroyed.
    static ZorvSocial& social = *new ZorvSocial;
    return social;
}
