// What home looks after in Steam's own edition.
#include "backend/Zorv.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "engine/base/CommandLine.h"
#include "engine/base/NumberText.h"
#include "network/room/NetworkManager.h"
#include "platform/links/ZorvSocial.h"
#include "platform/links/ZorvSteam.h"
#include "platform/services/SteamSocial.h"
#include "screens/lobby/MultiplayerScreen.h"
#include "screens/menus/HomeChecks.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

using eState = BaseScreen::eState;

// Whoever is signed in at Steam plays here, and nobody else with that account.
bool HomeChecks::CheckForSteamAccount()
{
    if (!Platform::isSteam()) return false;
    const SteamSocial& steam = SteamSocial::Get();
    // Connecting takes up to two rounds: each step ends in Run, which comes back here and finds
    // the next one to do. If a step has failed, its flag makes ConnectSteam return false and the
    // rest of the chain follows.
    if (!steam.IsInitialized()) return ConnectSteam(&SteamSocial::Init, _attemptedSteamInit);
    if (!steam.IsAuthenticated()) return ConnectSteam(&SteamSocial::Authenticate, _attemptedSteamAuth);
    Zorv::Social().Steam().SendFriendList();
    const std::optional<int64_t> linked = NumberText::ReadInteger(Zorv::Social().Steam().ID());
    // Without a readable linked ID or a Steam ID there is nothing to compare, so the player stays.
    // Otherwise the two must be equal: linked 41 with 42 signed in leads to the logout.
    if (!linked || steam.SteamID() == 0 || uint64_t(*linked) == steam.SteamID()) return false;
    UIManager::overlay()->Spinner()->Open(false, true, UICopy::Row("ui_settings_connectingSteam"));
    // The callback doesn't look at the result and doesn't call Run, since the player is taken away
    // from home either way.
    Zorv::Logout([](const DServerApi&, int) {
        UIManager::overlay()->Spinner()->Close();
        UIManager::Goto(eState::age);
        UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error,
                                            UICopy::Row("ui_createProfileLogin_steamAccountMismatch"),
                                            {std::to_string(STEAM_ACCOUNT_MISMATCH)});
    });
    return true;
}

// Once; the game goes on without Steam, too.
bool HomeChecks::ConnectSteam(void (SteamSocial::*step)(std::function<void(bool)>), bool& hasTried)
{
    // The flag is set before the step starts, and the old value decides. Otherwise a failed step
    // would be started again by the Run in its own callback.
    if (std::exchange(hasTried, true)) return false;
    UIManager::overlay()->Spinner()->Open(false, true, UICopy::Row("ui_settings_connectingSteam"));
    (SteamSocial::Get().*step)([this](bool) {
        // The result isn't needed here: Run asks SteamSocial itself how far it has come.
        UIManager::overlay()->Spinner()->Close();
        Run();
    });
    return true;
}

// Steam starts the game with what a friend's invitation leads to.
bool HomeChecks::CheckForSteamInvites()
{
    using Key = SteamSocial::LaunchKey;
    MultiplayerScreen* games = UIManager::multiplayerGames<MultiplayerScreen>();
    if (!Platform::isSteam() || _hasProcessedSteamInvites || !games) return false;
    if (!NetworkManager::isOnline() || !SteamSocial::Get().IsAuthenticated()) return false;
    // Set only once there is a connection and Steam has authenticated the player, so an invitation
    // waits for both. After that it is used up, because the command line stays the same for the
    // whole run and would lead to the same match again.
    _hasProcessedSteamInvites = true;
    for (std::string_view key : {Key::CONNECT_LOBBY, Key::CONNECT_SHAREKEY, Key::CONNECT_GAMEKEY}) {
        if (!CommandLine::Has(key)) continue;
        const std::string value = CommandLine::After(key);
        const std::optional<int64_t> lobby = NumberText::ReadInteger(value);
        // A lobby number that can't be read counts as 0 and is refused like a negative one, so the
        // number used below is present and above zero. A key with a useless value ends the search;
        // the later keys aren't tried.
        if (value.empty() || (key == Key::CONNECT_LOBBY && lobby.value_or(0) <= 0)) return false;
        if (key == Key::CONNECT_LOBBY)
            games->JoinAfterInviteBySteamLobbyID(uint64_t(*lobby));
        else if (key == Key::CONNECT_SHAREKEY)
            games->JoinAfterInviteByShareKey(value);
        else
            games->JoinAfterInvite(value);
        Config::SetSetupGameType(eGameSetupType::friendsJoin);
        UIManager::Goto(eState::multiplayerGames);
        return true;
    }
    return false;
}
