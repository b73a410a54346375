#include "screens/game/GameMapScreen.h"
#include "map/GameInput.h"
#include "match/GameManager.h"
#include "screens/game/GameAnnouncement.h"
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

bool GameMapScreen::HasAnnouncement() const
{
    return _screen.Announcement()->HasAny();
}
