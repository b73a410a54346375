/*
 * Answers the board's questions about the match screen and carries out its wishes by handing them
 * to the battle, chat, header, footer and help modules. Nothing is stored here, so each answer is
 * as fresh as the module that gives it. GameScreen has to have built its modules before the board
 * calls in, since many of these methods use a module without asking whether it exists. What needs
 * more than a hand-over is the free space around the board, the focus on the map and the footer
 * with its stats button.
 */
#include "screens/game/GameMapScreen.h"
#include "core/device/Platform.h"
#include "engine/drawing/Window.h"
#include "map/HoverButtonGameMap.h"
#include "match/GameManager.h"
#include "network/match/MatchActivity.h"
#include "screens/game/GameAction.h"
#include "screens/game/GameScreen.h"
#include "screens/game/announcements/GameAnnouncement.h"
#include "screens/game/battle/GameAttackDice.h"
#include "screens/game/battle/GameAttackPlayers.h"
#include "screens/game/battle/GameAttackTray.h"
#include "screens/game/help/GameAIAssistant.h"
#include "screens/game/help/GameTutorial.h"
#include "screens/game/hud/GameFooter.h"
#include "screens/game/hud/GameFooterStatsButton.h"
#include "screens/game/hud/GameHeader.h"
#include "screens/game/players/GameChatPrivate.h"
#include "screens/game/players/GameChatPublic.h"
#include "screens/game/players/GameChatSidebar.h"
#include "ui/focus/HoverManager.h"

void GameMapScreen::StartBattle()
{
    _screen.AttackTray()->StartBattle();
}

void GameMapScreen::CheckIfCloseAttackTray()
{
    _screen.AttackTray()->CheckIfCloseTray();
}

void GameMapScreen::CloseBattle()
{
    // Closing goes through the players' panel, not through the tray that started the battle.
    _screen.AttackPlayers()->ForceClose();
}

bool GameMapScreen::IsAttackTrayOpen() const
{
    return _screen.AttackTray()->IsTrayOpen();
}

bool GameMapScreen::IsAttacking() const
{
    return _screen.AttackTray()->IsAttacking();
}

bool GameMapScreen::IsAttackInSequence() const
{
    return _screen.AttackTray()->IsInSequence();
}

bool GameMapScreen::IsDiceOpen() const
{
    return _screen.AttackDices()->IsOpen();
}

bool GameMapScreen::IsDiceInSequence() const
{
    return _screen.AttackDices()->IsInSequence();
}

bool GameMapScreen::IsBattleShowing() const
{
    return _screen.AttackPlayers()->IsShowing();
}

void GameMapScreen::SetArrowMaterial(Material& curved)
{
    // The battle arrows and the linked ones are set separately. Leaving one out would give the two
    // different looks.
    GameMapArrowExtension::SetMaterial(_screen.AttackPlayers()->ArrowsBattle(), curved);
    GameMapArrowExtension::SetMaterial(_screen.AttackPlayers()->ArrowsLinked(), curved);
}

void GameMapScreen::TriggerSelection(bool isMaster, std::span<Territory* const> countries)
{
    // The master flag goes on unchanged, so the caller decides whether the selection counts as
    // made on this device.
    _screen.Action()->TriggerSelection(isMaster, countries);
}

std::span<Territory* const> GameMapScreen::CountrySelection() const
{
    // The span owns nothing. Don't hold on to it across a change of the selection.
    return _screen.Action()->countrySelection();
}

void GameMapScreen::TriggerArrowsFortify(bool isMaster, bool isFlat, Pairs path)
{
    _screen.Action()->TriggerArrowsFortify(isMaster, isFlat, path);
}

void GameMapScreen::TriggerArrowsClear(bool isMaster)
{
    _screen.Action()->TriggerArrowsClear(isMaster);
}

void GameMapScreen::TriggerLabelOnCountry(bool isMaster, Territory& country, std::string_view text,
                                          const glm::vec4& color, double delay)
{
    _screen.Action()->TriggerLabelOnCountry(isMaster, country, text, color, delay);
}

// Seats stand at the left, in a tall window in rows below the header.
MapScreen::Margins GameMapScreen::Covered() const
{
    constexpr float seats = GameChatSidebar::turnWidth, hint = 80, panel = 184, buttons = 130, gap = 20, header = 112,
                    row = 112, status = 72;
    const int count = GameManager::PlayerCount(), columns = GameChatSidebar::ColumnsFor(count);
    // Division that rounds up: 5 players in 2 columns give (5 + 1) / 2 = 3 rows, so a half-filled
    // row still gets its full height. ColumnsFor has to return at least 1.
    const int rows = (count + columns - 1) / columns;
    // The footer buttons take room of their own only when they stand above the panel: 184 + 130 =
    // 314, otherwise 184.
    const float bottom = _screen.Footer()->IsAbovePanel() ? panel + buttons : panel;
    // In rows the seats take their room from the top instead of the left. Three rows give 112 + 3
    // * 112 = 448 at the top, and a status line in the footer lifts the bottom margin from 314 to
    // 386.
    if (_screen.ChatSidebar()->IsInRows())
        return {gap, header + row * float(rows), gap, GameFooter::TellsStatus() ? bottom + status : bottom};
    return {seats, hint, gap, bottom};
}

bool GameMapScreen::IsFree(const Rect& pixels) const
{
    const Rect window{{0, 0}, glm::vec2(Window::Size())};
    // The overlap equals the rectangle only if no part of it sticks out of the window. One from
    // 1900 to 1950 in a window 1920 wide is cut at 1920, differs from the original and isn't free.
    return window.Overlap(pixels) == pixels && !_screen.ChatSidebar()->Covers(pixels);
}

void GameMapScreen::SetHeaderButtonsVisible(bool visible)
{
    GameHeader* header = _screen.Header();
    if (header) visible ? header->ShowButtons() : header->HideButtons();
}

void GameMapScreen::CloseChats()
{
    _screen.ChatPublic()->Close();
    _screen.ChatPrivate()->Close();
}

bool GameMapScreen::IsChatOpen() const
{
    return _screen.ChatPublic()->IsOpen() || _screen.ChatPrivate()->IsOpen();
}

bool GameMapScreen::HasAnnouncement() const
{
    // The pause tray counts as well, so the board treats a paused match like one with a call on
    // show.
    return _screen.Announcement()->HasAny() || _screen.CurrentTray() == BaseTray::eTray::gamePause;
}

bool GameMapScreen::IsTutorialOpen() const
{
    const GameTutorial& tutorial = *_screen.Tutorial();
    if (tutorial.CurrentTutorial()) return true;
    return Platform::isTvOS() && tutorial.IsTransitioning(); // the press that closed it would count twice
}

bool GameMapScreen::IsAssistantAdvising() const
{
    return _screen.AIAssistant()->IsAdvising();
}

void GameMapScreen::OnBoardTouched()
{
    // The same sign of life that GameScreen sends when something is pressed, here for touches that
    // the board handles itself.
    MatchActivity::PingActivityTouch();
}

void GameMapScreen::FocusMap()
{
    auto* board = _screen.Get<HoverButtonGameMap>("Input/btnMap");
    // GameScreen also calls the map unreachable while a report is open, so the focus stays where
    // it is then too.
    if (_screen.IsReachable(board->Self())) _screen.hoverManager->SetFocus(board); // not behind a pause
}

void GameMapScreen::SetFooterVisible(bool visible)
{
    GameFooter* footer = _screen.Footer();
    if (footer) visible ? footer->ShowFooter() : footer->HideFooter();
}

void GameMapScreen::SetStatsButtonEnabled(bool enabled)
{
    GameFooter* footer = _screen.Footer();
    if (!footer) return;
    // Enabling doesn't undo all that disabling did: a footer hidden below has to be brought back
    // with SetFooterVisible.
    if (enabled) return footer->StatsButton()->Enable();
    footer->StatsButton()->Close();
    footer->StatsButton()->Disable();
    if (footer->IsAbovePanel()) footer->HideFooter(); // where the unit picker needs the room
}

void GameMapScreen::DisableContinentView()
{
    if (GameFooter* footer = _screen.Footer()) footer->StatsButton()->DisableContinentView();
}
