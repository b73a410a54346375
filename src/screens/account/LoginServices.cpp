/*
 * Signs in with accounts of other services and links a password account to the store's own. Enter
 * shows the buttons that the build and the player's age allow, and on Steam or Facebook Cloud
 * starts that service by itself. SignIn remembers the service, shows the spinner and passes the
 * result to OnLinkedAccount, which goes home, hands the error to the screen or, on Facebook Cloud,
 * tries again. In the Steam edition CheckSteam holds back a sign-in until Steam is authenticated.
 */
#include "screens/account/LoginServices.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "data/TranslationData.h"
#include "engine/scene/Tween.h"
#include "platform/links/ZorvSocial.h"
#include "platform/services/SteamSocial.h"
#include "screens/account/LoginScreen.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"

using Network = Zorv::SocialNetworkID;

static constexpr std::pair<const char*, Network> buttons[] = {{"google", Network::Google},
                                                              {"facebook", Network::Facebook},
                                                              {"gameCenter", Network::GameCenter},
                                                              {"apple", Network::AppleID},
                                                              {"steam", Network::Steam}};

static void ShowSpinner()
{
    UIManager::overlay()->Spinner()->Open(true, true, TranslationData::copy().ui_createProfile_spinner_logIn());
}

void LoginServices::Init()
{
    for (const auto& [name, network] : buttons)
        _screen.Get<GenericButton>(std::string("all/social/buttons/") + name)->OnClick.Add(_screen, [this, network] {
            SignIn(network);
        });
}

void LoginServices::Enter()
{
    bool isAnyOffered = false;
    for (const auto& [name, network] : buttons) {
        const bool isOffered = IsOffered(network);
        _screen.Get(std::string("all/social/buttons/") + name)->SetActive(isOffered);
        isAnyOffered |= isOffered;
    }
    _screen.Get("all/social")->SetActive(isAnyOffered);
    if (Platform::isSteam()) AskSteam();
    if (Platform::isFacebookCloud()) SignIn(Network::Facebook);
}

bool LoginServices::IsOffered(Network network) const
{
    // The store's own service is offered whatever the age, the others only from the required age
    // on: a younger player in the Steam edition can still be offered Steam, but not Google.
    const bool isOwnStore = network == Network::Steam || (network == Network::Facebook && Platform::isFacebookCloud());
    return Zorv::Social().GetSocialNetwork(network)->IsSupported() && (isOwnStore || Zorv::Social().IsRequiredAge());
}

// Gets Steam ready, one step after the other.
void LoginServices::AskSteam()
{
    // Each call takes one step: the first starts the initialization, whose success calls this
    // again to authenticate. While a step is running a call does nothing, so callers needn't check
    // first.
    SteamSocial& steam = SteamSocial::Get();
    if (!steam.IsInitialized() && !steam.IsInitializing())
        steam.Init([this](bool success) {
            if (success) AskSteam();
        });
    else if (steam.IsInitialized() && !steam.IsAuthenticated() && !steam.IsAuthenticating())
        steam.Authenticate({});
}

bool LoginServices::CheckSteam()
{
    const SteamSocial& steam = SteamSocial::Get();
    if (!Platform::isSteam() || steam.IsAuthenticated()) return true;
    // Taken before AskSteam, which may change the state, so the player reads the code of what
    // stopped this press. AskSteam then takes the step that is due, and a later press may pass.
    const int error = steam.IsInitialized() ? STEAM_AUTH_ERROR : STEAM_INIT_ERROR;
    AskSteam();
    UIManager::overlay()->Popup()->Open(
        OverlayPopup::Type::Error, UICopy::Row("ui_createProfileLogin_steamConnectError"), {std::to_string(error)});
    return false;
}

void LoginServices::SignIn(Network network)
{
    if (!CheckSteam()) return;
    _lastNetworkAttempt = network;
    ShowSpinner();
    Zorv::Social().GetSocialNetwork(network)->Login([this](int error) { OnLinkedAccount(error); }, false, false, false);
}

void LoginServices::OnLinkedAccount(int error)
{
    constexpr double pause = 0.5;
    constexpr int mostTries = 10;
    if (error == SUCCESS) {
        UIManager::overlay()->Spinner()->Close();
        if (Zorv::IsLoggedIn()) _screen.GotoHome();
        return;
    }
    _screen.HandleError(error);
    // The count starts at 0 and rises before each retry, so the first attempt and eleven retries
    // can fail: at 10 another try is made, at 11 the maintenance error comes.
    if (_facebookCloudLoginErrorCount > mostTries) {
        UIManager::overlay()->Spinner()->Close();
        return _screen.ShowMaintenanceModeError(SERVER_UNDER_MAINTENANCE);
    }
    Delay(_screen, pause, [this] {
        UIManager::overlay()->Spinner()->Close();
        // Only Facebook Cloud tries again by itself, and not once the player has left this screen.
        if (!Platform::isFacebookCloud() || !_screen.IsCurrentState()) return;
        ++_facebookCloudLoginErrorCount;
        SignIn(Network::Facebook);
    });
}

void LoginServices::RetryAfterLogout()
{
    Zorv::Logout([this](const DServerApi&, int error) {
        if (error != SUCCESS) return _screen.HandleError(error);
        // None means that no service has been tried yet, so there is nothing to repeat.
        if (_lastNetworkAttempt != Network::None) SignIn(_lastNetworkAttempt);
    });
}

bool LoginServices::LinksAfterwards() const
{
    return Platform::isSteam() || Platform::isFacebookCloud();
}

void LoginServices::Link(std::function<void()> then)
{
    // Whatever isn't Steam is taken for Facebook, so ask LinksAfterwards before calling this.
    const bool isSteam = Platform::isSteam();
    const auto answer = [then = std::move(then), isSteam](int error) {
        UIManager::overlay()->Spinner()->Close();
        if (error == SUCCESS) return then();
        const DTranslation* service =
            UICopy::Row(isSteam ? "ui_createProfile_btnSteam" : "ui_createProfile_btnFacebook");
        UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, UICopy::Row("popup_loginConnectionError"),
                                            {std::string(service->copy()), std::to_string(error)});
    };
    ShowSpinner();
    // The answer is captured by value, as it runs after Link has returned.
    Delay(_screen, 1, [answer, isSteam] {
        Zorv::Social()
            .GetSocialNetwork(isSteam ? Network::Steam : Network::Facebook)
            ->Login(answer, false, false, true);
    });
}
