/*
 * Passes what the match rules want shown to the board. Selections and labels go through the screen
 * that BoardModules holds, explosions and fortify arrows straight to the action module, and each
 * of these calls sends true as the master flag, where GameMirror sends false for what came from
 * another device. The object enters itself in MatchHost when it is built and takes itself out when
 * it is destroyed.
 */
#include "screens/game/GameMapFeedback.h"
#include "map/BoardModules.h"
#include "map/GameInput.h"
#include "map/MapDisplay.h"
#include "map/MapScreen.h"
#include "map/MapThemeInfo.h"
#include "match/MatchHost.h"
#include "match/turns/Card.h"
#include "screens/game/GameAction.h"
#include "screens/game/GameScreen.h"
#include "screens/game/hud/GameFooter.h"
#include "screens/game/hud/GameFooterStatsButton.h"

GameMapFeedback::GameMapFeedback(GameScreen& screen) : _screen(screen)
{
    MatchHost::Set(static_cast<MatchMapFeedback*>(this));
}

GameMapFeedback::~GameMapFeedback()
{
    // A newer object may hold the entry by now. Clearing it without this test would unhook the
    // newer one.
    if (&MatchHost::MapFeedback() == this) MatchHost::Set(static_cast<MatchMapFeedback*>(nullptr));
}

int GameMapFeedback::SelectionCount() const
{
    // Without board input this counts as no selection, so the back key in GameScreen goes on to
    // the chats or to quitting.
    return BoardModules::input ? BoardModules::input->selectionCount() : 0;
}

void GameMapFeedback::ClearInput()
{
    if (BoardModules::input) BoardModules::input->Clear();
}

void GameMapFeedback::ClearSelection()
{
    BoardModules::Screen().TriggerSelectionClear(true);
}

void GameMapFeedback::Select(std::span<Territory* const> territories)
{
    BoardModules::Screen().TriggerSelection(true, territories);
}

void GameMapFeedback::ShowLabel(Territory& territory, std::string_view text, const glm::vec4& color, double delay)
{
    BoardModules::Screen().TriggerLabelOnCountry(true, territory, text, color, delay);
}

void GameMapFeedback::ShowExplosion(Territory& territory, const glm::vec4& color, bool isBig)
{
    _screen.Action()->TriggerExplosionOnCountry(true, territory, color, isBig);
}

void GameMapFeedback::ShowArrowsFortify(Territory& from, Territory& to, bool isFlat)
{
    _screen.Action()->TriggerArrowsFortify(true, isFlat, from, to);
}

void GameMapFeedback::OnUpdate()
{
    if (BoardView* board = MapDisplay::Board()) board->OnUpdate();
    BoardModules::RefreshMap();
}

void GameMapFeedback::OnRegionOverlay(bool isShown)
{
    if (BoardView* board = MapDisplay::Board()) board->ShowContinents(isShown);
    GameFooter* footer = _screen.Footer();
    if (footer) footer->StatsButton()->OnRegionOverlay(isShown);
}

void GameMapFeedback::Show()
{
    MapDisplay::Show(false, true);
}

std::string GameMapFeedback::CardFigureName(int cardType) const
{
    const MapThemeInfo* theme = MapDisplay::MapTheme();
    if (!theme) return {};
    // The list is a local, so the name is copied into a string of its own before the list is gone.
    const std::vector<CardFigureAsset> figures = theme->CardFigureAssets();
    // One comparison guards both ends, because a negative difference turns into a huge number in
    // the cast. With three figures, Card::A gives 0 and finds the first, while Card::A + 3 gives 3
    // and Card::A - 1 wraps around, and both return an empty name.
    const auto place = std::size_t(cardType - Card::A);
    return place < figures.size() ? std::string(figures[place].name) : std::string();
}
