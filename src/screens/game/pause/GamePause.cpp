/*
 * Runs the tray of a paused match: it says who paused, lists the seats and offers to go on, go
 * home or start again. SetPause writes the title and opens the tray, and the open and close hooks
 * stop and restart the match itself. Starting again is answered later, so _isReplayingGame links
 * StartAgain with that answer: if it is cleared in between, the new match isn't entered.
 */
#include "screens/game/pause/GamePause.h"
#include "core/device/Telemetry.h"
#include "core/settings/Config.h"
#include "core/values/IntUtil.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Label.h"
#include "engine/text/Literal.h"
#include "map/BoardModules.h"
#include "map/GameUnits.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchRelay.h"
#include "screens/game/GameAction.h"
#include "screens/game/GameScreen.h"
#include "screens/game/announcements/GameAnnouncement.h"
#include "screens/game/help/GameTutorial.h"
#include "screens/game/pause/GamePauseCard.h"
#include "screens/game/players/GameChatSidebar.h"
#include "ui/elements/UICopy.h"
#include "ui/elements/UIExtension.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

void GamePause::Init()
{
    GameModule::Init();
    Object& first = *Get("room/panel/ContainerPlayers/player0");
    // The layout holds one card, which serves as the first seat; the others are clones under the
    // same parent, named player1 to player5.
    for (std::size_t i = 0; i < _pauseCards.size(); ++i) {
        Object& card = i == 0 ? first : first.Clone(first.Parent());
        card.SetName("player" + IntUtil::ToString(int(i)));
        _pauseCards[i] = card.Get<GamePauseCard>();
    }
    _playButton = Get<HoverButton>("buttons/btnPlay");
    _homeButton = Get<HoverButton>("buttons/btnHome");
    _replayButton = Get<HoverButton>("buttons/btnReplay");
    auto onClick = [this](HoverButton& button, std::function<void()> call) {
        button.hover().selectedGraphic = button.Self().Get<Graphic>();
        button.Clicked.Add(*this, std::move(call));
    };
    onClick(*_playButton, [this] { OnClickResume(); });
    onClick(*_homeButton, [this] { OnClickHome(); });
    onClick(*_replayButton, [this] { OnClickReplay(); });
    _pausedTitle = Get<Label>("txtWhoPaused");
    _glow = Get<Rectangle>("mask/glow");
    RectChanged();
}

void GamePause::Enter()
{
    GameModule::Enter();
    _isReplayingGame = false;
}

// A record that comes later belongs to no match.
void GamePause::Exit()
{
    GameModule::Exit();
    _isReplayingGame = false;
}

void GamePause::RectChanged()
{
    constexpr float narrow = 900;
    // A resize may come before Init has made the cards. They are filled in order, so the last one
    // being there means that all are, and Init calls this itself at its end.
    if (!_pauseCards.back()) return;
    const bool isNarrow = Place().Width() < narrow;
    Get("room/panel/heads")->SetActive(!isNarrow);
    for (const Ref<GamePauseCard>& card : _pauseCards) card->SetNarrow(isNarrow);
}

void GamePause::OnUpdate()
{
    constexpr float degreesPerSecond = 7.5f;
    // A full turn takes 48 seconds, and the remainder keeps the angle below 360: at 50 seconds 375
    // becomes 15.
    const float turn = std::fmod(float(Clock::Unscaled()) * degreesPerSecond, 360.0f);
    _glow->Self().SetLocalEuler({0, 0, -turn});
}

void GamePause::SetPause(Player* player, bool isPaused)
{
    GameScreen& screen = Screen();
    // The tray is already as asked, so a pause reported twice neither opens it again nor changes
    // who paused.
    if ((screen.CurrentTray() == eTray::gamePause) == isPaused) return;
    if (isPaused) {
        ShowWhoPaused(player);
        return screen.OpenTray(eTray::gamePause);
    }
    CloseTray();
    // A waiting announcement goes first: the units tray that was put off opens only when
    // CheckQueue returns false.
    if (screen.Announcement()->CheckQueue()) return; // it may have been in the middle of them
    if (GameUnits* units = BoardModules::units.Get(); units && units->isPostponendAfterAnnoucement) units->Open();
}

void GamePause::ShowWhoPaused(Player* player)
{
    pausedPlayer = player;
    const bool isOnline = Config::SetupIsOnline(), isOwn = player && player->isDevice();
    std::string title;
    if (isOnline && isOwn)
        title = UICopy::Row("ui_game_pause_youPaused")->copy();
    else if (isOnline && player)
        title = UICopy::Row("ui_game_pause_otherPaused")->Vars(Literal(player->DisplayName()));
    _pausedTitle->SetText(title);
    constexpr float buttons = 240, line = 60;
    Rectangle& room = *Get<Rectangle>("room");
    // The offset is 240 without a title and 300 with one, which frees a line for it.
    room.SetLowerOffset({0, title.empty() ? buttons : buttons + line});
    // Online only the one who paused can go on, so the others get no play button. Starting again
    // is offered only offline.
    UIExtension::SetVisible(*_playButton, !isOnline || isOwn);
    UIExtension::SetVisible(*_replayButton, !isOnline);
}

void GamePause::OnOpenTray()
{
    GameModule::OnOpenTray();
    _isReplayingGame = false;
    UIManager::overlay()->SetHelpVisible(false);
    UIManager::overlay()->Title()->Open(true, UICopy::Row("ui_game_pause_title"));
    GameScreen& screen = Screen();
    if (GameAction* action = screen.Action()) action->ClearScreen();
    if (GameChatSidebar* players = screen.ChatSidebar()) players->Close();
    const auto& players = GameManager::players;
    // There are six cards for any number of players: with four, cards 4 and 5 get null and hide.
    for (std::size_t i = 0; i < _pauseCards.size(); ++i)
        _pauseCards[i]->SetData(i < players.size() ? players[i] : nullptr);
    GameManager::SetIsPaused(true);
    MoveGuide(false);
    // ShowWhoPaused may have hidden the play button, so it gets the focus only while it is active.
    if (_playButton->Self().IsActive()) screen.hoverManager->SetFocus(_playButton.Get());
}

void GamePause::OnCloseTray()
{
    GameModule::OnCloseTray();
    UIManager::overlay()->SetHelpVisible(true);
    UIManager::overlay()->Title()->Close();
    if (GameChatSidebar* players = Screen().ChatSidebar()) players->Open();
    GameManager::SetIsPaused(false);
    MoveGuide(true);
}

// The one of the tutorial lies in the dark meanwhile.
void GamePause::MoveGuide(bool isBack)
{
    GameTutorial* tutorial = Screen().Tutorial();
    if (tutorial && tutorial->IsOpen()) tutorial->PopUpDownGuide(isBack);
}

void GamePause::CloseTray()
{
    GameModule::CloseTray();
    UIManager::overlay()->Title()->Close();
}

void GamePause::OnClickResume()
{
    const GameControl* game = GameManager::game();
    Player* own = game ? game->devicePlayer() : nullptr; // none when AI players are alone
    // The relay is told before the tray closes. With AI players alone there is nobody to name, but
    // the tray still closes, as SetPause reads the player only when pausing.
    if (own) MatchHost::Relay().SetPause(own->IdxPlayer(), false);
    SetPause(own, false);
}

void GamePause::OnClickHome()
{
    GameData::audio().sfx_UiSmallButton()->Play();
    UIManager::overlay()->Popup()->Open(
        OverlayPopup::Type::Attention, true, true,
        [this](OverlayPopup::Response response) {
            if (response != OverlayPopup::Response::Confirm) return;
            // With the flag cleared, a match still being created by StartAgain won't be entered
            // after the player has chosen to quit.
            _isReplayingGame = false;
            GameManager::Quit(true, nullptr);
        },
        UICopy::Row("popup_gameExitGame"));
}

// It asks first: the button stands beside the one that goes on, and a whole evening would be gone.
void GamePause::OnClickReplay()
{
    GameData::audio().sfx_UiSmallButton()->Play();
    if (_isReplayingGame) return;
    UIManager::overlay()->Popup()->Open(
        OverlayPopup::Type::Attention, true, true,
        [this](OverlayPopup::Response response) {
            if (response == OverlayPopup::Response::Confirm) StartAgain();
        },
        TranslationData::extra().popup_gameStartAgain());
}

void GamePause::StartAgain()
{
    // Tested again after the question, since a second confirmation would otherwise clear and
    // create the match twice.
    if (std::exchange(_isReplayingGame, true)) return;
    Telemetry::Get().SendEvent("GameRestart");
    GameManager::ClearGame();
    // The answers may come after this module has gone, so they hold a Ref and test it instead of
    // using this.
    const Ref<GamePause> self = this;
    GameManager::Create(
        Config::setupGameType(),
        [self] {
            if (self && self->_isReplayingGame) self->Replay();
        },
        [self](int error) {
            if (!self || !self->Screen().IsCurrentState()) return; // the player has gone already
            UIManager::Goto(BaseScreen::eState::home);
            UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, UICopy::Row("popup_onlineServerErrorCreate"),
                                                {IntUtil::ToString(error)});
        },
        {}, true);
}

// The router doesn't leave a screen for itself: it is entered anew in place.
void GamePause::Replay()
{
    // The order matters: the tray closes while the screen still stands, Exit ends the old stay,
    // and SetupAgain comes before Enter begins the next one.
    _isReplayingGame = false;
    CloseTray();
    Screen().Exit(BaseScreen::eState::game, true);
    GameScreen::SetupAgain();
    Screen().Enter();
}
