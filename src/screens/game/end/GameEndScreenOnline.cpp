// The ways on from a match with others: watching it, new friends, and a host who is out.
#include "backend/Zorv.h"
#include "backend/matches/MatchStatus.h"
#include "backend/social/ZorvFriends.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Telemetry.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/text/Literal.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchSession.h"
#include "network/match/NetworkZorv.h"
#include "network/room/NetworkManager.h"
#include "screens/game/end/GameEndFriends.h"
#include "screens/game/end/GameEndScreen.h"
#include "ui/elements/UICopy.h"
#include "ui/elements/UIExtension.h"
#include "ui/focus/HoverButton.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <fmt/format.h>

// The fog hides the board from whoever is out, but not among friends.
bool GameEndScreen::CanSpectate() const
{
    return Config::SetupIsOnline() && !_gameEnded && (!GameManager::isFogOfWar || Config::SetupIsFriends());
}

void GameEndScreen::OnClickSpectate()
{
    const std::string key = MatchHost::Session().gameID;
    if (!GameManager::game() || key.empty()) return GoHome();
    Telemetry::Get().SendEvent("GameSpectate");
    UIManager::overlay()->Spinner()->Open(false, true, UICopy::Row("ui_spinner_multiplayer_connecting"));
    MatchStatus::Ask(key, [this](const MatchStatus& status, int error) { OnSpectateGameStatus(status, error); });
    // Hidden until the answer is there, so that the match isn't asked about twice. After an error
    // they come back.
    for (HoverButton* button : {_spectateButton.Get(), _battleLogButton.Get()}) UIExtension::Hide(*button);
}

void GameEndScreen::OnSpectateGameStatus(const MatchStatus& status, int error)
{
    // The answer can arrive when the player has already gone elsewhere or the match has been
    // cleared.
    if (!IsCurrentState() || !GameManager::game()) return;
    OverlayScreen& overlay = *UIManager::overlay();
    if (status.isRunning) {
        // The mark matters beyond the display: LeaveRoom keeps a spectator in the room when Exit
        // runs on the way to the game.
        if (Player* own = GameManager::game()->devicePlayer()) own->isSpectator = true;
        NetworkZorv::SetSpectator();
        // The spinner stays open on this path. CheckSpectate, called from Step, closes it and
        // changes the screen; _watchTime starts its 8 seconds.
        _isGoingToWatch = true;
        _watchTime = Clock::Game();
        // Enter has cleared the stored match, so watching has to store it again.
        return ::Settings::StoreLastOnlineGame(MatchHost::Session().gameID);
    }
    overlay.Spinner()->Close();
    if (status.isCompleted) {
        if (!status.winnerName.empty())
            overlay.Popup()->Open(OverlayPopup::Type::Error, UICopy::Row("popup_gameOnlineCompletedWinnerOther"),
                                  {Literal(status.winnerName)});
        return;
    }
    // Neither running nor completed is treated as a failed call. A lost connection gets its own
    // message and isn't logged as an error.
    const bool isOffline = ZorvErrorCodeUtil::IsOffline(error);
    if (!isOffline) Log::Error(fmt::format("[OnSpectateGameStatus] Error with the call GameStatus: {}", error));
    overlay.Popup()->Open(OverlayPopup::Type::Error, UICopy::Row(isOffline ? "error_noConnection" : "error_unhandled"),
                          {std::to_string(error)});
    for (HoverButton* button : {_spectateButton.Get(), _battleLogButton.Get()}) UIExtension::Show(*button);
}

// A battle that is going on is over first, but whoever fights it may be gone. Who has lost the line doesn't hear of it,
// and finds back from the match.
void GameEndScreen::CheckSpectate()
{
    constexpr double longestBattle = 8;
    if (!_isGoingToWatch || !GameManager::game()) return;
    // If the ID was 40 when the ways on appeared, combat mode with ID 40 still counts as the same
    // battle, and 41 means that the match has gone past it.
    const bool isFighting =
        GameManager::game()->mode() == GameControl::eMode::combat && GameManager::SequenceCallID() <= _prevSequenceID;
    // Waiting ends with whichever comes first: the battle is over, the connection to the room is
    // gone, or 8 seconds have passed.
    if (isFighting && NetworkManager::isJoined() && Clock::Game() - _watchTime < longestBattle) return;
    _isGoingToWatch = false;
    UIManager::overlay()->Spinner()->Close();
    UIManager::Goto(eState::game, false, false);
}

// Who is out can't be counted on to stay: somebody who plays on moves for the AI players.
void GameEndScreen::CheckAssignHost()
{
    constexpr double pause = 3;
    // Step calls this in every frame, so the time check lets it through once in 3 seconds at most.
    // It keeps trying while this device is host and others are in the room.
    if (GameManager::hasEnded || !GameManager::game() || Clock::Game() - _assignHostTime < pause) return;
    _assignHostTime = Clock::Game();
    if (NetworkManager::isHost() && NetworkManager::players().size() > 1) NetworkManager::AssignNewHost();
}

void GameEndScreen::LeaveRoom()
{
    const Player* own = GameManager::game() ? GameManager::game()->devicePlayer() : nullptr;
    // The room is left only by somebody who is still joined and won't watch, and not while results
    // are being processed.
    if (own && !own->isSpectator && NetworkManager::isJoined() && !GameManager::isProcessingResults)
        NetworkManager::Leave(false, true);
}

bool GameEndScreen::OfferFriends()
{
    if (!Config::SetupIsOnline() || !GameManager::game()) return false;
    std::vector<Player*> others;
    std::ranges::copy_if(GameManager::players, std::back_inserter(others), [](const Player* player) {
        return !player->isAi() && player->userId > 0 && player->userId != Zorv::UserID();
    });
    const auto isFriend = [](const Player* player) {
        return Zorv::Friends().IsFriend(ZorvFriends::UserQueryInfo::ByUserID(player->userId));
    };
    // all_of is true for an empty list too, so an online match against nobody but AI players makes
    // no offer, and the caller goes home.
    if (std::ranges::all_of(others, isFriend)) return false;
    SetNextButtonVisibility(false);
    // The tray takes the place of the page, and Enter switches the page on again for the next
    // match.
    for (const char* part : {"page", "room/ways/btnSpectate", "room/ways/btnBattleLog"})
        BaseScreen::Get(part)->SetActive(false);
    // All the others are passed on, including those who are friends already; one who isn't is
    // enough to open the tray.
    _endFriends->SetupPlayers(others);
    OpenTray(eTray::endFriends);
    return true;
}
