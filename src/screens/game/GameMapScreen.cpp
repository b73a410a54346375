#include "screens/game/GameMapScreen.h"
#include "map/GameInput.h"
#include "match/GameManager.h"
#include "screens/game/GameFooter.h"
#include "screens/game/GameFooterStatsButton.h"
#include "screens/game/GameHeader.h"
#include "screens/game/GameScreen.h"

// Until there is a tray for battles, the whole army attacks.
void GameMapScreen::StartBattle()
{
    GameInput& input = *_screen.Input();
    if (input.selectionCount() != 2) return;
    GameManager::game()->Blitz(
        input.selectionFirst(), input.selectionLast(), 0,
        [](bool) {
            MatchHost::MapFeedback().ClearInput();
            GameManager::UpdateState();
        },
        [](int units, std::span<Territory* const> countries, bool) {
            GameManager::game()->ProcessUnitsAfterAttack(*countries[0], *countries[1], units);
            GameManager::UpdateState();
        });
}

void GameMapScreen::SetHeaderButtonsVisible(bool visible)
{
    GameHeader* header = _screen.Header();
    if (header) visible ? header->ShowButtons() : header->HideButtons();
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
    if (enabled) return footer->StatsButton()->Enable();
    footer->StatsButton()->Close();
    footer->StatsButton()->Disable();
}

void GameMapScreen::DisableContinentView()
{
    if (GameFooter* footer = _screen.Footer()) footer->StatsButton()->DisableContinentView();
}
