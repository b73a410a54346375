/*
 * Greets the player and, online, takes the devices through a confirmation. Offline, Open shows the
 * player and five seconds later sends the avatar to the sidebar. Online, the host waits six
 * seconds and then asks MatchStart for the countdown, while a guest confirms its arrival and
 * waits; StartGetReadyCountdown, CountDown and OnCounted follow in that order, then ReadyForGame.
 * One _waiting timer serves all these waits in turn, so StartGetReadyCountdown and ReadyForGame
 * kill it before its handler can leave the match. Close stops every timer and allows a new
 * countdown.
 */
#include "screens/game/announcements/GameAnnouncementGetReady.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "core/values/IntUtil.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/canvas/Label.h"
#include "engine/text/Literal.h"
#include "match/GameManager.h"
#include "network/match/MatchStart.h"
#include "network/room/NetworkManager.h"
#include "screens/game/GameScreen.h"
#include "screens/game/announcements/GameAnnouncement.h"
#include "screens/game/announcements/GameAnnouncementCharacter.h"
#include "screens/game/players/GameChatSidebar.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"
#include "ui/widgets/Ticker.h"

static std::string_view Text(std::string_view name)
{
    return UICopy::Row("ui_game_announcement_getReady" + std::string(name))->copy();
}

void GameAnnouncementGetReady::Initialize()
{
    _confirmation = Announcement().Get("confirm");
    _confirmationButton = Announcement().Get<GenericButton>("confirm/inside/button");
    _confirmationButtonLabel = Announcement().Get<Label>("confirm/inside/button/text");
    _countdownTimerTicker = Announcement().Get<Ticker>("confirm/inside/countdown/number");
    _clicked = _confirmationButton->OnClick.Add([this] { OnConfirmationClick(); });
}

void GameAnnouncementGetReady::Open(const GameAnnouncementCall& call)
{
    constexpr double seconds = 5;
    const bool isOnline = Config::SetupIsOnline();
    _isConfirmationStage = _confirmedInGame = _gameStarted = false;
    // The board is hidden online, and also when a local group plays with fog of war.
    if (isOnline || (Config::setupGameType() == eGameSetupType::localGroup && GameManager::isFogOfWar))
        Announcement().HideBoard();
    Announcement().SetupTitle(Text("ActiveTitle"));
    GameData::audio().sfx_GameGetReady()->Play();
    if (call.player) ShowPlayer(*call.player);
    if (isOnline) return WaitForOthers();
    // With a player, the flight of the avatar ends the greeting; without one there is no avatar to
    // send off, so the announcement is closed directly.
    _flight = Delay(*this, seconds, [this, player = call.player] {
        player ? Announcement().Character().CloseAvatarToSidebar(*player) : Announcement().OnClose();
    });
}

void GameAnnouncementGetReady::ShowPlayer(const Player& player)
{
    // Counted from whoever begins.
    const Player* first = GameManager::game()->player();
    const int count = GameManager::PlayerCount(), begins = first ? first->IdxPlayer() : 0;
    // Adding count keeps the left side of % from going negative. With 4 players and index 2
    // beginning, index 2 gets (2 - 2 + 4) % 4 + 1 = 1, and index 1 gets (1 - 2 + 4) % 4 + 1 = 4.
    const int place = (player.IdxPlayer() - begins + count) % count + 1;
    Announcement().SetupDescription(UICopy::Row("ui_game_announcement_getReadyInactiveBody")
                                        ->Vars(place, player.ColorName(), player.GetPlayerShapeText()));
    Announcement().SetupTooltip(TranslationData::tooltip().ui_turn_tip()->copy());
    Announcement().Character().Setup(player, Avatar::AnimationType::popup);
}

// Clearing _confirmationCountdownStarted is what lets StartGetReadyCountdown work again.
// _gameStarted keeps its value until the next Open or countdown.
void GameAnnouncementGetReady::Close()
{
    for (Tween* tween : {&_flight, &_waiting, &_counting, &_pulse, &_closing}) tween->Kill();
    _isConfirmationStage = _confirmationCountdownStarted = false;
    _confirmationCountdown = 0;
    if (_confirmation) _confirmation->SetActive(false);
}

// The start of a match on several devices

void GameAnnouncementGetReady::WaitForOthers()
{
    // The guests' limit is longer than the host's wait, which leaves 9 seconds for the host's
    // countdown to reach them before OnHostSilent gives up.
    constexpr double forGuests = 6, forHost = 15;
    _isConfirmationStage = true;
    if (GameChatSidebar* players = UIManager::game()->ChatSidebar()) players->Close();
    Announcement().SetupTooltip("");
    if (NetworkManager::isHost()) {
        Announcement().SetupDescription(Text("WaitingPlayers"));
        _waiting = Delay(*this, forGuests, [this] { OnHostReady(); });
    } else {
        Announcement().SetupDescription(Text("WaitingHost"));
        MatchStart::ConfirmInitialInGamePlayer();
        _waiting = Delay(*this, forHost, [this] { OnHostSilent(); });
    }
}

void GameAnnouncementGetReady::OnHostReady()
{
    constexpr int seconds = 10;
    // The role is asked again when the timer fires, since it may have changed during the six
    // seconds. Whoever is no longer host leaves, with a message only if still joined.
    if (NetworkManager::isHost()) return MatchStart::StartConfirmationCountdown(seconds);
    NetworkManager::isJoined() ? Leave("popup_gameCancelled", false) : MatchStart::LeaveWithoutLine();
}

void GameAnnouncementGetReady::OnHostSilent()
{
    if (GameManager::hasStarted) return;
    NetworkManager::isJoined() ? Leave("popup_gameHostLeftBeforeStart", false) : MatchStart::LeaveWithoutLine();
}

void GameAnnouncementGetReady::Leave(std::string_view message, bool isQuestion)
{
    OverlayPopup& popup = *UIManager::overlay()->Popup();
    MatchStart::LeaveForGames();
    if (isQuestion)
        popup.Open(OverlayPopup::Type::Attention, true, false, {}, UICopy::Row(message));
    else
        popup.Open(OverlayPopup::Type::Error, UICopy::Row(message), {Literal(Settings::name())});
}

void GameAnnouncementGetReady::StartGetReadyCountdown(int seconds)
{
    // A repeated call is ignored until Close, so the running number cannot jump back.
    if (std::exchange(_confirmationCountdownStarted, true)) return;
    // Without this a guest's 15 second limit could run out in the middle of the countdown and
    // OnHostSilent would leave the match.
    _waiting.Kill();
    _gameStarted = false;
    _confirmationCountdown = seconds;
    Announcement().SetupDescription("");
    _confirmation->SetActive(true);
    _confirmation->SetLocalScale(glm::vec3(0));
    _closing = Tween::Scale(*_confirmation, 1, 0.15).SetEase(Ease::CubicOut);
    _countdownTimerTicker->SetText(IntUtil::ToString(seconds), true);
    // The host counts as having confirmed, so it gets the grey button and no vibration.
    _confirmedInGame = NetworkManager::isHost();
    if (_confirmedInGame)
        if (Player* own = GameManager::game()->devicePlayer()) own->respondedOkStart = true;
    ShowButton(!_confirmedInGame);
    GameData::audio().sfx_ReadyCountdown()->Play();
    _counting = Delay(*this, 1, [this] { CountDown(); });
    _counting.SetLoops(-1);
}

void GameAnnouncementGetReady::CountDown()
{
    constexpr int first = 8, last = 4; // seconds left
    // From 10, nine ticks show 9 down to 1, and the tenth reaches 0 and goes to OnCounted instead
    // of showing it. The tween loops endlessly, so OnCounted has to stop it.
    if (--_confirmationCountdown < 1) return OnCounted();
    _countdownTimerTicker->SetText(IntUtil::ToString(_confirmationCountdown), false);
    GameData::audio().sfx_ReadyCountdown()->Play();
    // Only a player who has not pressed yet is reminded; in a countdown from 10 that is after 2
    // and after 6 seconds.
    if (!_confirmedInGame && (_confirmationCountdown == first || _confirmationCountdown == last)) Settings::Vibrate();
}

void GameAnnouncementGetReady::OnCounted()
{
    constexpr double longestWait = 10;
    _pulse.Kill();
    _confirmation->SetActive(false);
    Announcement().SetupTitle(Text("Validating"));
    MatchStart::EndConfirmationPhase();
    // The flag is checked although ReadyForGame kills this timer: had ReadyForGame already run
    // inside EndConfirmationPhase, the timer would only be created afterwards and would still
    // fire.
    _waiting = Delay(*this, longestWait, [this] {
        if (!_gameStarted && UIManager::game()->IsCurrentState()) Leave("popup_gameHostLeftBeforeStart", true);
    });
    _counting.Kill(); // this very call's
}

void GameAnnouncementGetReady::OnConfirmationClick()
{
    // The first press counts; later ones send nothing more to MatchStart.
    if (std::exchange(_confirmedInGame, true)) return;
    ShowButton(false);
    MatchStart::ConfirmInGamePlayer();
}

void GameAnnouncementGetReady::ShowButton(bool isActive)
{
    constexpr float large = 1.18f;
    constexpr double beat = 0.14;
    DepressButtonScale& button = *_confirmationButton->Button();
    _confirmationButton->SetColor(isActive ? GenericButton::ButtonColor::Gold : GenericButton::ButtonColor::Grey);
    _confirmationButtonLabel->SetText(Text(isActive ? "ConfirmButtonActive" : "ConfirmButtonInactive"));
    button.SetInteractable(isActive);
    _pulse.Kill();
    if (!isActive) {
        // The killed pulse may have left the button anywhere up to 1.18 times its size, so it is
        // brought back to 1.
        _pulse = Tween::Scale(button.Self(), 1, 0.075).SetEase(Ease::QuadIn);
        return;
    }
    UIManager::game()->hoverManager->SetFocus(&button);
    Sequence pulse;
    pulse.Gap(1.25);
    for (int i = 0; i < 2; ++i) {
        pulse.Append(Tween::Scale(button.Self(), large, beat).SetEase(Ease::QuadOut));
        pulse.Append(Tween::Scale(button.Self(), 1, beat).SetEase(Ease::QuadIn));
        pulse.Gap(0.1);
    }
    // One round takes 1.25 + 2 × (0.14 + 0.14 + 0.1) + 0.9 = 2.91 seconds and repeats until _pulse
    // is killed.
    pulse.Gap(0.9).SetLoops(-1);
    _pulse = pulse;
}

void GameAnnouncementGetReady::ReadyForGame()
{
    constexpr double lastLook = 3;
    _gameStarted = true;
    _waiting.Kill();
    Announcement().SetupTitle(Text("Starting"));
    // The title stays for three seconds before the avatar closes. This takes over _closing from
    // the panel's opening tween, and Close kills it as well.
    _closing = Delay(*this, lastLook, [this] {
        Announcement().SetupTitle("");
        Announcement().Character().CloseAvatar();
        if (GameChatSidebar* players = UIManager::game()->ChatSidebar()) players->Open();
    });
}
