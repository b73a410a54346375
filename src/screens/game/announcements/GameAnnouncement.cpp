/*
 * Shows announcements one at a time over the board and holds the match meanwhile. Open filters a
 * call and queues it, CheckQueue picks the next one when the screen is free, and Process hands it
 * to the view chosen by its type and opens the tray if there is something to see. OnClose ends it,
 * called by a tap, the timer or the view's side, and either goes on with the queue or gives the
 * board back. Init has to run before all this, since the views are found there.
 */
#include "screens/game/announcements/GameAnnouncement.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Label.h"
#include "engine/controls/Button.h"
#include "engine/controls/EventSystem.h"
#include "map/BoardModules.h"
#include "map/GameUnits.h"
#include "map/MapScreen.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchDebug.h"
#include "match/host/MatchPopups.h"
#include "match/host/MatchScreen.h"
#include "match/turns/GameControlCards.h"
#include "screens/game/GameAction.h"
#include "screens/game/GameScreen.h"
#include "screens/game/announcements/GameAnnouncementCharacter.h"
#include "screens/game/log/OverlayBattleLog.h"
#include "screens/game/players/GameChatSidebar.h"
#include "screens/game/players/GameReport.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

namespace {
// The view of each type, by the type's number.
constexpr const char* views[] = {
    "getReady", "nextPlayer",    "defeated",       "Cards",   "Cards",
    "Cards",    "unitsReceived", "zombieOutbreak", "capital", "phaseChange",
};

// Nobody else plays on at this device when this player is out.
bool IsLastPersonHere(const Player& loser)
{
    // An online match answers true without looking at the players. On a shared device one other
    // human who still owns a country is enough for false; AI players don't count.
    return Config::SetupIsOnline() || std::ranges::none_of(GameManager::players, [&](const Player* player) {
               return player != &loser && !player->isAi() && player->CountriesOwnCount();
           });
}
} // namespace

GameAnnouncement& GameAnnouncementBase::Announcement() const
{
    return *Self().GetAbove<GameAnnouncement>();
}

bool GameAnnouncement::IsBoardSecret()
{
    return Config::setupGameType() == eGameSetupType::localGroup && GameManager::isFogOfWar;
}

void GameAnnouncement::Init()
{
    GameModule::Init();
    _background = Get<Graphic>("background");
    _glow = Get("glow");
    _title = Get<Label>("title");
    _description = Get<Label>("description");
    _tooltip = Get<Label>("tooltip");
    _character = Get<GameAnnouncementCharacter>("character");
    _character->Initialize();
    // The place in this list is the type's number, so the names must keep the order of eType.
    // Three types share one view: cardsSeized is 4 and finds the second "Cards".
    for (const char* name : views) _views.emplace_back(Get<GameAnnouncementBase>(name));
    _playerTurn = Get<GameAnnouncementBase>("playerTurn");
    // Searched by class and not through _views, where the shared Cards view would come up three
    // times and playerTurn not at all.
    for (GameAnnouncementBase* view : Self().GetBelow<GameAnnouncementBase>(Inactive::Include)) view->Initialize();
    _tapped = Get<Button>("blocker")->Clicked.Add([this] { OnTap(); });
}

void GameAnnouncement::Exit()
{
    GameModule::Exit();
    _autoClose.Kill();
    _nextCheck.Kill();
}

void GameAnnouncement::Open(GameAnnouncementCall call)
{
    const bool isHere = UIState() && UIState()->IsCurrentState();
    // When nobody is left to play on here, LoseHere takes over and this call is neither queued nor
    // shown.
    if (call.type == eType::defeated && call.player && call.player->isDevice() && isHere &&
        IsLastPersonHere(*call.player))
        return GameManager::LoseHere(*call.player);
    const bool isNeeded = call.type == eType::nextPlayer || call.type == eType::getReady;
    const eTray tray = UIState() ? UIState()->CurrentTray() : eTray::none;
    if (!isNeeded && (tray == eTray::gameSettings || tray == eTray::gameCards)) return;
    OverlayPopup& popup = *UIManager::overlay()->Popup();
    if (!isNeeded && popup.IsOpen()) {
        if (call.type != eType::defeated) return;
        AddQueue(std::move(call)); // often it tells what the winner got for the loser's cards
        _popupClosed = popup.OnOpenChanged.Add([this](bool) { CheckQueue(); });
        return;
    }
    AddQueue(std::move(call));
    CheckQueue();
    // A nextPlayer call that has to wait behind the one on screen covers the board right away, not
    // only when its turn comes.
    KeepBoardSecret();
}

// Whoever looks now isn't whose turn it is already.
void GameAnnouncement::KeepBoardSecret()
{
    if (_activeCall && IsBoardSecret() && _queue.Has(eType::nextPlayer)) HideBoard();
}

void GameAnnouncement::OpenPhase(Player& player, GameControl::eMode phase)
{
    // Set even if Open then drops the call, so LastPhase can be ahead of what was shown.
    _lastPhase = phase;
    Open({.type = eType::phaseChange, .player = player});
}

void GameAnnouncement::AddQueue(GameAnnouncementCall call)
{
    // With isAIBattle set nothing enters the queue, not even the calls that Open treats as needed.
    if (!MatchHost::debug.isAIBattle) _queue.Add(std::move(call));
}

bool GameAnnouncement::CheckQueue()
{
    if (!UIState() || !UIState()->IsCurrentState()) return false;
    const eTray tray = UIState()->CurrentTray();
    if (tray == eTray::gameAnnouncement || tray == eTray::gamePause) return false; // they look when they close
    // Asked only after the tests above, so that no call is picked for a screen that can't show it
    // now.
    std::optional<GameAnnouncementCall> call = _queue.Next();
    if (!call) return false;
    Process(std::move(*call));
    return true;
}

void GameAnnouncement::Unfreeze()
{
    // Clearing the flag shows nothing by itself, hence the check right after it.
    _queue.isFrozen = false;
    CheckQueue();
}

void GameAnnouncement::Process(GameAnnouncementCall call)
{
    // A delay left from the call before would otherwise close the new one too early or put another
    // in its place.
    _autoClose.Kill();
    _nextCheck.Kill();
    _activeCall = std::move(call);
    if (BoardModules::units && BoardModules::units->isOpen()) BoardModules::units->Hide();
    OverlayScreen& overlay = *UIManager::overlay();
    if (overlay.Title()->isOpen()) overlay.Title()->Close();
    if (OverlayBattleLog::ShouldClose(_activeCall->type, _activeCall->player.Get()))
        overlay.Module<OverlayBattleLog>()->Close();

    Self().SetActive(true);
    CanvasGroup()->SetAlpha(0);
    for (const Ref<GameAnnouncementBase>& view : _views) view->Self().SetActive(false);
    _playerTurn->Self().SetActive(false);
    _character->Hide();
    // These defaults come before the view's Open, because the view sets its own texts there. What
    // it leaves alone must not stem from the last announcement.
    SetBackdrop(IsOverPlayers() ? 0.88f : 0.56f);
    SetGlow(true);
    for (Label* label : {_title.Get(), _description.Get(), _tooltip.Get()}) label->SetText("");

    GameAnnouncementBase& view = View();
    if (IsCall(eType::unitsReceived)) {
        _playerTurn->Self().SetActive(true);
        _playerTurn->Open(*_activeCall);
    }
    view.Self().SetActive(true);
    view.Open(*_activeCall);
    // Asked after Open, so that a view can settle there how long it stays. With 0 it goes straight
    // to OnClose and the announcement's tray isn't opened.
    if (view.Duration() == 0) return OnClose();
    UIState()->OpenTray(eTray::gameAnnouncement);
    BoardModules::Screen().TriggerArrowsClear(false);
    Screen().Action()->ClearScreen();
    // The alpha was set to 0 above, so a board that had been covered must be covered again while a
    // nextPlayer call still waits.
    KeepBoardSecret();
    // A negative duration, as waits with its -1, starts no timer, and neither does a view that a
    // tutorial ends. Then OnClose has to come from a tap, the view or the tutorial's callback.
    if (view.Duration() > 0 && !view.IsClosedByTutorial())
        _autoClose = Delay(*this, view.Duration(), [this] { OnClose(); });
}

GameAnnouncementBase& GameAnnouncement::View() const
{
    // Needs _activeCall to be set: Process fills it first and OnTap tests it.
    return *_views[std::size_t(_activeCall->type)];
}

void GameAnnouncement::OnTap()
{
    if (_activeCall && View().ClosesOnTap()) OnClose();
}

void GameAnnouncement::OnClose()
{
    _autoClose.Kill();
    if (!_activeCall || !UIState()->IsCurrentState()) return; // a pause took its place
    UIState()->SetNextButtonVisibility(false);
    // The device changes hands, so the next call is looked for at once. Waiting for the closing
    // animation as below would leave the board open to view.
    if (_queue.Has(eType::nextPlayer) && IsBoardSecret()) {
        CloseTray();
        CheckQueue();
        return;
    }
    if (_queue.Count()) {
        UIState()->OpenTray(eTray::none);
        // The tray gets the time of its closing animation before the next announcement may open it
        // again.
        _nextCheck = Delay(*this, GameData::ani().trayClose()->duration, [this] { CheckQueue(); });
        return;
    }
    GameManager::SetIsPaused(false);
    BoardModules::Screen().SetFooterVisible(true);
    SetTakesClicks(false); // while it fades, they go to the board already
    CloseTray();
    GameControl* game = GameManager::game();
    if (Platform::isTvOS() && game && game->isDevicePlayer()) BoardModules::Screen().FocusMap();
    // The units panel that was put off goes first. Only without one is the hand checked for a
    // forced trade, so the two don't come up together.
    if (BoardModules::units && BoardModules::units->isPostponendAfterAnnoucement)
        BoardModules::units->Open();
    else if (game && game->isDevicePlayer())
        game->cards().CheckForceTradeCards();
}

void GameAnnouncement::OnNextPressed()
{
    if (!IsCall(eType::nextPlayer)) return;
    // Hidden before the animation starts, so that a second press can't start it again. CloseAvatar
    // leads to OnClose by itself, after a delay.
    UIState()->SetNextButtonVisibility(false);
    _character->CloseAvatar();
}

void GameAnnouncement::OnOpenTray()
{
    GameModule::OnOpenTray();
    SetTakesClicks(true);
    GameManager::SetIsPaused(true);
}

void GameAnnouncement::OnCloseTray()
{
    GameModule::OnCloseTray();
    _queue.ForgetLast();
    _activeCall.reset();
    // Each view in the list is closed, not just the one shown, so Close must bear being called on
    // a view that never opened.
    for (const Ref<GameAnnouncementBase>& view : _views) view->Close();
    if (!_queue.Count()) Screen().Report()->ShowTitle();
    GameManager::SetIsPaused(false); // the panel that comes now refreshes the screen: here a battle would open below it
    const GameControl* game = GameManager::game();
    MatchPopups& tutorial = MatchHost::Popups();
    if (game && game->isDevicePlayer() && tutorial.HasSeenTutorial("tutorial_gameObjective"))
        tutorial.ShowTutorial("tutorial_yourTurn");
}

void GameAnnouncement::Reset()
{
    _autoClose.Kill();
    _nextCheck.Kill();
    // Lifts the pause only if an announcement was up; otherwise the pause may belong to something
    // else.
    if (_activeCall) GameManager::SetIsPaused(false);
    if (UIState() && UIState()->CurrentTray() == eTray::gameAnnouncement) UIState()->SetCurrentTray(eTray::none);
    _queue.Clear();
    _activeCall.reset();
    for (const Ref<GameAnnouncementBase>& view : _views) view->Close();
}

void GameAnnouncement::OnUpdate()
{
    GameModule::OnUpdate();
    constexpr float speed = -7.5f; // degrees a second
    // Scaled by the frame's time, so the speed doesn't depend on the frame rate: at 60 frames a
    // second each frame turns it by 0.125 degrees, and a full turn takes 48 seconds.
    _glow->SetLocalRotation(_glow->LocalRotation() *
                            glm::angleAxis(glm::radians(speed * float(Clock::Delta())), glm::vec3(0, 0, 1)));
    HoldFocus();
}

void GameAnnouncement::HoldFocus()
{
    const OverlayScreen& overlay = *UIManager::overlay();
    if (!IsTrayOpen() || !overlay.isNextVisible() || overlay.TakesKeysFrom(overlay.BtnNext()->Self())) return;
    if (HoverManager::IsFocused(overlay.BtnNext())) return;
    // On tvOS the focus is taken back whatever holds it, elsewhere only from the blocker.
    if (Platform::isTvOS())
        Log::Info("Fixing focus for Next button in annoucement");
    else if (EventSystem::Selected() != Get("blocker"))
        return; // the player has chosen something else
    UIState()->hoverManager->SetFocus(overlay.BtnNext());
}

bool GameAnnouncement::IsOverPlayers() const
{
    return Screen().ChatSidebar()->IsInRows();
}

void GameAnnouncement::SetBackdrop(float alpha)
{
    _background->SetAlpha(alpha);
}

void GameAnnouncement::SetTakesClicks(bool takes)
{
    Get<Button>("blocker")->Self().SetActive(takes);
    CanvasGroup()->SetBlocksInput(takes);
}

void GameAnnouncement::SetGlow(bool isShown)
{
    _glow->SetActive(isShown);
}

void GameAnnouncement::HideBoard()
{
    _background->SetAlpha(1);
    // An opaque background alone would hide nothing, as Process leaves the whole group at alpha 0.
    CanvasGroup()->SetAlpha(1);
}

void GameAnnouncement::SetupTitle(std::string_view text)
{
    constexpr float y = -136, above = 80;
    constexpr double seconds = 0.5, wait = 0.3;
    // The old tweens are stopped before the label is set back, or they would go on moving and
    // fading it. The title starts unseen at -136 + 80 = -56, waits 0.3 seconds and reaches -136
    // half a second later.
    _titleMove.Kill();
    _titleFade.Kill();
    _title->SetText(text);
    _title->SetAlpha(0);
    _title->Place().SetAnchoredY(y + above);
    _titleMove = Tween::AnchoredY(_title->Place(), y, seconds).SetDelay(wait);
    _titleFade = Tween::Alpha(*_title, 1, seconds).SetDelay(wait);
}

void GameAnnouncement::SetupDescription(std::string_view text)
{
    _description->SetText(text);
}

void GameAnnouncement::SetupTooltip(std::string_view text)
{
    _tooltip->SetText(text);
}
