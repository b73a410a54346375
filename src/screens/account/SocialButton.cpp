/*
 * Shows for one service whether the account is linked to it, and starts the opposite flow at a
 * press. Read takes the service from the layout, and Created needs that to decide whether the
 * button is there at all. Later changes arrive through NotifyConnectionStateChanged, while ShowAll
 * refreshes a whole row when a screen shows it.
 */
#include "screens/account/SocialButton.h"
#include "core/device/Platform.h"
#include "engine/canvas/LayoutNode.h"
#include "platform/links/ZorvSocial.h"
#include "screens/account/SettingsSocialUtilities.h"
#include <algorithm>

bool SocialButton::AreOffered()
{
    const ZorvSocial& social = Zorv::Social();
    return social.IsRequiredAge() && !Platform::isSteam() && !Platform::isFacebookCloud() &&
           std::ranges::any_of(social.Socials(), [](const auto& link) { return link->IsSupported(); });
}

void SocialButton::ShowAll(Object& row)
{
    row.SetActive(AreOffered());
    if (!row.IsActive()) return;
    // Inactive buttons are refreshed too, but this doesn't switch them on: one that Created hid as
    // unsupported stays hidden.
    for (SocialButton* button : row.GetBelow<SocialButton>(Inactive::Include)) button->UpdateColorAndCopy();
}

void SocialButton::Read(const LayoutNode& settings)
{
    GenericButton::Read(settings);
    std::string network;
    settings.Read("network", network);
    socialNetworkID = EnumUtil::Parse(network, socialNetworkID);
}

void SocialButton::Created()
{
    GenericButton::Created();
    Self().SetActive(SocialNetwork() && SocialNetwork()->IsSupported());
    OnClick.Add(*this, [this] { OnPressed(); });
    _stateChanged = SettingsSocialUtilities::NotifyConnectionStateChanged.Add([this] { UpdateColorAndCopy(); });
}

ZorvSocialNetwork* SocialButton::SocialNetwork() const
{
    // Can be null, so the callers check it before use.
    return Zorv::Social().GetSocialNetwork(socialNetworkID);
}

void SocialButton::UpdateColorAndCopy()
{
    const bool isConnected = SocialNetwork() && SocialNetwork()->IsActive();
    SetColor(isConnected ? ButtonColor::Green : ButtonColor::Red);
    SetTextCenterId(isConnected ? "ui_settings_connected" : "ui_settings_disconnected");
}

void SocialButton::OnPressed()
{
    ZorvSocialNetwork* link = SocialNetwork();
    if (!link) return;
    // The state is asked for anew at the press, not taken from the colour shown.
    link->IsActive() ? SettingsSocialUtilities::TryDisconnect(socialNetworkID)
                     : SettingsSocialUtilities::TryConnect(*link);
}
