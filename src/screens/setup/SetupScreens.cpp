/*
 * Gives the setup screens their shared pieces: the presence on Steam and Discord, the board
 * preview, the focus on TVs and the way back after a failed session. Both presence methods build
 * their text keys from KindOfMatch, so its return values have to match the ends of the row names.
 * No state is kept here; it is read from Config, GameManager and MatchHost.
 */
#include "screens/setup/SetupScreens.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "data/DGameMode.h"
#include "data/TranslationData.h"
#include "engine/canvas/Layout.h"
#include "map/BoardModules.h"
#include "map/GameCamera.h"
#include "map/MapDisplay.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchSession.h"
#include "platform/services/SteamSocial.h"
#include "screens/setup/SeatList.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <fmt/format.h>

// As the rows of Steam's texts name the kind of match.
static std::string KindOfMatch()
{
    // Friends is asked first, so a match that passes both checks counts as friends.
    if (Config::SetupIsFriends()) return "friends";
    if (Config::SetupIsOnline()) return "online";
    return Config::setupGameType() == eGameSetupType::localGroup ? "passAndPlay" : "singlePlayer";
}

static std::string ForDiscord(const std::string& kind)
{
    // Only this kind is spelt differently in the Discord rows; the others pass unchanged.
    return kind == "singlePlayer" ? "singleplayer" : kind;
}

void SetupScreens::ShowRichPresence()
{
    const std::string kind = KindOfMatch();
    BaseScreen::ShowRichPresence("status_creatingGame_" + kind, "state_gameCreate",
                                 TranslationData::discordRichPresence().Text("detail_gameCreate_" + ForDiscord(kind)));
}

Presence SetupScreens::GetLobbyPresence(const SeatList& seats, const std::string& shareKey)
{
    using Key = SteamSocial::RichPresenceKey;
    const std::string kind = KindOfMatch();
    const bool isRanked = kind == "online" && GameManager::isRanked;
    Presence presence{.steamRow = "status_lobbyGame_" + kind, .map = MapManager::MapData()};
    presence.discordState = TranslationData::discordRichPresence().Text(
        "state_gameLobby_" + (isRanked ? std::string("ranked") : ForDiscord(kind)));
    presence.discordDetails = DGameMode::GetGameMode(GameManager::gameMode)->name->copy();
    if (kind == "singlePlayer") return presence;
    presence.partyID = MatchHost::Session().gameID;
    presence.partySize = seats.CountValidPlayers();
    presence.partyMost = seats.Count();
    if (kind != "passAndPlay") presence.steamKeys.emplace_back(Key::PLAYER_GROUP, presence.partyID);
    // Counts people only, while partySize also counts computer players: online, two people, a
    // robot and an open seat give 2 here, 3 for partySize and 4 for partyMost.
    presence.steamKeys.emplace_back(Key::PLAYER_GROUP_SIZE, std::to_string(seats.CountHumanPlayers()));
    // CONNECT and joinKey are set only for a friends match that has a share key.
    if (kind != "friends" || shareKey.empty()) return presence;
    presence.steamKeys.emplace_back(Key::CONNECT,
                                    fmt::format("{} \"{}\"", SteamSocial::LaunchKey::CONNECT_SHAREKEY, shareKey));
    presence.joinKey = shareKey;
    return presence;
}

void SetupScreens::ShowBoard()
{
    MapManager::Clear(true);
    MapDisplay::Show(true, true);
    // Without a camera the board shows, but there is no flight.
    if (BoardModules::camera) BoardModules::camera->StartSequence(GameCamera::SequenceType::Normal);
}

void SetupScreens::FocusNext()
{
    if (Platform::isTvOS())
        UIManager::current->hoverManager->SetFocus(static_cast<Selectable*>(UIManager::overlay()->BtnNext()));
}

void SetupScreens::OnErrorCreateServerSession(int errorCode)
{
    // By the time the error arrives the player may be home already, and Back would then leave the
    // wrong screen.
    if (!UIManager::current || UIManager::current->State() == BaseScreen::eState::home) return;
    UIManager::Back();
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, UICopy::Row("popup_onlineServerErrorCreate"),
                                        {std::to_string(errorCode)});
}
