// What the rules ask of the match screen, and what it shows after every change of the match.
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "map/GameCamera.h"
#include "map/GameInput.h"
#include "map/GameMap.h"
#include "map/GameUnits.h"
#include "map/MapDisplay.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchTroopTray.h"
#include "network/match/MatchActivity.h"
#include "platform/lighting/GameSenseManager.h"
#include "screens/game/GameAction.h"
#include "screens/game/GameMapScreen.h"
#include "screens/game/GameScreen.h"
#include "screens/game/battle/GameAttackDice.h"
#include "screens/game/battle/GameAttackPlayers.h"
#include "screens/game/battle/GameAttackTray.h"
#include "screens/game/cards/GameCards.h"
#include "screens/game/end/GameEndScreen.h"
#include "screens/game/help/GameTutorial.h"
#include "screens/game/hud/GameFooter.h"
#include "screens/game/hud/GameHeader.h"
#include "screens/game/hud/GameStatus.h"
#include "screens/game/hud/GameTimer.h"
#include "screens/game/players/GameChatPrivate.h"
#include "screens/game/players/GameChatSidebar.h"
#include "screens/game/players/GameReport.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

// Brings the parts of the screen in line with the match and carries out what the rules ask of it.
// A change runs through Refresh: the parts update themselves, the arrows follow the selected
// lands, and a selection of two may open the attack tray. The other methods close trays when time
// is up, open the cards tray after a delay, or pass a call on to a part or to the UIManager. Most
// of the work on battles depends on the selection held by GameInput and on which tray is open.
bool GameScreen::Refresh()
{
    // The end screen is updated ahead of the test below, so it follows the match even while this
    // screen is inactive or nobody is on turn.
    if (GameEndScreen* end = UIManager::gameEnd()) end->OnUpdateState();
    const GameControl* game = GameManager::game();
    if (!IsActive() || !game || !game->player() || !game->devicePlayer()) return false;
    Cards()->OnUpdateState();
    Camera()->OnUpdateState();
    Map()->OnUpdateState();
    Status()->OnUpdateState();
    AttackTray()->OnUpdateState();
    Timer()->OnUpdateState();
    Footer()->OnUpdateState();
    Header()->OnUpdateState();
    ChatSidebar()->OnUpdateState();
    ChatPrivate()->UpdateAllianceState();
    ChatPrivate()->UpdateAIState();
    if (BoardView* board = MapDisplay::Board()) board->OnUpdate();
    ShowArrows();
    Tutorial()->OnUpdateState();
    // False leaves out the rest: presence and lighting stay as they are until a refresh gets past
    // the battle check.
    if (!CheckBattle()) return false;
    UpdateRichPresence();
    GameSenseManager::UpdateStaticGame();
    return true;
}

// One selected land shows what it can attack, two the attack between them.
void GameScreen::ShowArrows()
{
    const GameControl& game = *GameManager::game();
    GameMapArrow::Arrows &battle = AttackPlayers()->ArrowsBattle(), &linked = AttackPlayers()->ArrowsLinked();
    const GameInput& input = *Input();
    const bool isAttacking =
        game.isDevicePlayer() && game.mode() == GameControl::eMode::combat && !GameManager::isProcessingResults;
    // Outside the device player's own combat phase the count is taken as 0, which hides both sets
    // even if lands are still selected. With 1 only the linked arrows stay, with 2 only the battle
    // arrows.
    const int selected = isAttacking ? input.selectionCount() : 0;
    if (selected != 1) GameMapArrowExtension::SetupArrowsHide(linked);
    if (selected != 2) GameMapArrowExtension::SetupArrowsHide(battle);
    if (selected == 1) {
        Action()->TriggerArrows(true, false, *input.selectionFirst());
        GameMapArrowExtension::SetupArrows(linked, *input.selectionFirst());
    } else if (selected == 2) {
        Action()->TriggerArrows(true, false, *input.selectionFirst(), *input.selectionLast());
        GameMapArrowExtension::SetupArrows(battle, *input.selectionFirst(), *input.selectionLast());
    }
}

// Runs with every full refresh, so it must bear being asked repeatedly. True is also the answer
// when there is nothing to open, and an open tray or a dice sequence leaves the running attack
// alone.
bool GameScreen::CheckBattle()
{
    constexpr float lastSecond = 1;
    const GameControl& game = *GameManager::game();
    GameInput& input = *Input();
    if (!game.isDevicePlayer() || game.mode() != GameControl::eMode::combat || input.selectionCount() != 2) return true;
    if (AttackTray()->IsTrayOpen() || AttackDices()->IsInSequence()) return true;
    if (CurrentTray() == eTray::gamePause) return true; // its end looks here again
    // No battle is begun in the last second: 1.0 is refused, 1.1 still passes.
    if (Timer()->timeRemaining() <= lastSecond) return false;
    if (Config::SetupIsOnline() && MatchActivity::inactivityWarningState) return false;
    if (Units()->isOpen()) return true;
    // Who is played automatically may have lost the troops meanwhile: the tray would close at once and open for ever.
    const Territory &from = *input.selectionFirst(), &to = *input.selectionLast();
    // Three troops facing another player's land open the tray; a single troop, or two lands in the
    // same hands, drop the selection instead.
    if (from.Player() != to.Player() && from.Units() > 1) {
        OpenTray(eTray::gameAttackTray);
    } else {
        // Cleared before the update, so that a refresh it brings about finds no pair and doesn't
        // come here again.
        input.Clear();
        GameManager::UpdateState();
    }
    return true;
}

void GameScreen::CloseForTimeOut()
{
    OverlayScreen& overlay = *UIManager::overlay();
    if (overlay.Tooltip()->isOpen()) overlay.Tooltip()->Close(false);
    // Compared by text row, so a popup asking anything else stays open.
    for (const char* question : {"popup_gameConfirmNextPhaseFromAttack", "popup_gameConfirmNextPhaseFromFortify"})
        if (overlay.Popup()->IsOpen() && overlay.Popup()->CopyID() == question) overlay.Popup()->Close();
    // What lies on the overlay is closed in any case; trays and camera are left alone while this
    // screen is inactive.
    if (!IsActive()) return;
    // The attack is settled before CloseAttackUI forces its tray shut.
    AttackTray()->SettleAttack();
    MatchHost::TroopTray().ForceClose();
    CloseAttackUI();
    Camera()->Set(GameCamera::eType::initial, {});
}

void GameScreen::CloseAttackUI()
{
    AttackTray()->ForceClose();
    AttackDices()->ForceClose();
    AttackPlayers()->ForceClose();
    // On tvOS the focus goes back to the map, but not while another screen is current, which would
    // lose its own.
    if (Platform::isTvOS() && IsCurrentState()) _mapScreen->FocusMap();
}

void GameScreen::HideTroopPieces()
{
    AttackPlayers()->HideTroopPieces();
}

bool GameScreen::IsAttackerLeft() const
{
    return AttackTray()->IsAttackerLeft();
}

void GameScreen::OpenCardsTray(double delay)
{
    // The tween is kept so that ClearCardSelection can stop it. When it fires, the turn may be
    // over or the tray already open, hence the questions inside.
    _openCards = Delay(*this, delay, [this] {
        const GameControl* game = GameManager::game();
        if (game && game->isDevicePlayer() && CurrentTray() != eTray::gameCards) OpenTray(eTray::gameCards);
    });
    _openCards.OnGameTime(); // after a pause
}

void GameScreen::ClearCardSelection()
{
    // Stopped first, or a tray still waiting for its delay would open after the others were
    // closed.
    _openCards.Kill();
    Cards()->ClearSelection();
    CloseAllTrays(ChatSidebar());
}

void GameScreen::CloseReport()
{
    Report()->Close();
}

void GameScreen::SetTurn(Player& player)
{
    if (GameChatSidebar* players = ChatSidebar()) players->SetTurn(&player);
}

void GameScreen::SetPlayerDefeated(Player& player)
{
    if (GameChatSidebar* players = ChatSidebar()) players->SetPlayerDefeated(player);
}

void GameScreen::SetupWinner(Player& player)
{
    UIManager::gameEnd()->SetupWinner(player);
}

void GameScreen::SetupLost(Player& player)
{
    UIManager::gameEnd()->SetupLost(player);
}

bool GameScreen::InGameScreen() const
{
    return UIManager::InGameScreen();
}

void GameScreen::Open()
{
    MapDisplay::Show(true, true); // is read while the screens change
    UIManager::Goto(eState::game);
}

void GameScreen::OpenHome()
{
    UIManager::Goto(eState::home);
}

std::string GameScreen::StateName() const
{
    // Empty as long as no screen is current.
    return UIManager::current ? EnumUtil::ToString(UIManager::current->State()) : "";
}
