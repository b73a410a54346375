/*
 * Moves one state from uninitialized through initialized to logged in, and answers each request
 * through its callback. Init and LogIn work alike: a local finish reads the outcome from the SDK,
 * sets the state and answers; it is called at once if the SDK is already that far, otherwise when
 * the SDK is done. A failure falls back to the state before, so the step can be tried again.
 */
#include "platform/links/FacebookSocial.h"
#include "backend/Zorv.h"
#include "core/device/Platform.h"
#include "platform/links/FacebookConfig.h"
#include "platform/links/ZorvSocial.h"
#include "store/ads/ZorvAds.h"
#include <algorithm>

using enum FacebookSocial::ConnectionState;

bool FacebookSocial::HasPermission(std::string_view permission) const
{
    return std::ranges::find(_permissions, permission) != _permissions.end();
}

void FacebookSocial::Init(Answer onInit)
{
    if (!Platform::SupportsFacebook() || _state != Uninitialized) return onInit(false);
    const auto finish = [this, onInit = std::move(onInit)] {
        const bool isReady = FacebookSdk::Get().IsInitialized();
        _state = isReady ? Initialized : Uninitialized;
        if (isReady) {
            UpdateTracking();
            FacebookSdk::Get().ActivateApp();
        }
        onInit(isReady);
    };
    if (FacebookSdk::Get().IsInitialized()) return finish();
    _state = Initializing;
    FacebookSdk::Get().Init(finish);
}

void FacebookSocial::UpdateTracking()
{
    constexpr int unitedStates = 1, california = 1000; // as Facebook counts them
    // All three must hold; age and consent are asked for only once the player is logged in.
    const bool isOn = Zorv::IsLoggedIn() && Zorv::Social().IsRequiredAge() && ZorvAds::HasConsented();
    FacebookSdk::Get().SetTracking(isOn);
    // LDU limits how Facebook uses the data, for the place given; the empty list lifts that limit
    // when tracking is on.
    isOn ? FacebookSdk::Get().SetDataProcessingOptions({}, 0, 0)
         : FacebookSdk::Get().SetDataProcessingOptions({"LDU"}, unitedStates, california);
}

void FacebookSocial::LogIn(Answer onLoggedIn)
{
    if (!IsInitialized()) return onLoggedIn(false);
    const auto finish = [this, onLoggedIn = std::move(onLoggedIn)] {
        const bool isReady = FacebookSdk::Get().IsLoggedIn();
        _state = isReady ? LoggedIn : Initialized;
        if (isReady) {
            _accessToken = FacebookSdk::Get().AccessToken();
            _permissions = FacebookSdk::Get().Permissions();
        }
        onLoggedIn(isReady);
    };
    if (FacebookSdk::Get().IsLoggedIn()) return finish();
    _state = LoggingIn;
    FacebookSdk::Get().LogIn({FacebookConfig::Permissions::GAMING_PROFILE}, finish);
}

void FacebookSocial::LogOut()
{
    if (IsLoggedIn()) {
        _permissions.clear();
        _accessToken.clear();
        FacebookSdk::Get().LogOut();
    }
    // Back to Initialized rather than Uninitialized, so LogIn works again without another Init.
    if (IsInitialized()) _state = Initialized;
}
