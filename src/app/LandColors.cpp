/*
 * Colours the lands and counts their units during a match. The event only raises a flag and Step
 * does the work, so many changes between two steps cost one Refresh. Step makes the labels when a
 * match runs and drops them afterwards, and _ground keeps the colour last sent to each land.
 */
#include "app/LandColors.h"
#include "app/BoardScene.h"
#include "match/GameManager.h"
#include "match/MapManager.h"
#include "ui/screens/UIManager.h"
#include <utility>

void LandColors::Created()
{
    _scene = *Self().Get<BoardScene>();
    _token = GameControl::GameStateChanged.Add([this] { _isChanged = true; });
}

void LandColors::Step()
{
    const bool isPlaying = UIManager::InGameScreen() && MapManager::Map();
    BoardView* board = _scene->Board();
    if (isPlaying && !_labels && board && UIManager::current) {
        _labels = BoardLabels::Create(*board, _scene->Camera(), UIManager::current->Self());
        _ground.assign(board->Territories().size(), {});
        _isChanged = true;
    } else if (!isPlaying && _labels) {
        _labels->Self().Destroy();
    }
    if (_labels && std::exchange(_isChanged, false)) Refresh(*board);
}

void LandColors::Refresh(BoardView& board)
{
    for (const Territory* territory : MapManager::Map()->Territories()) {
        const Player* owner = territory->Player();
        if (!owner) continue;
        // Compares the old colour with the new while storing it, so a land is repainted only when
        // its owner's colour differs.
        if (std::exchange(_ground.at(std::size_t(territory->ID())), owner->Color()) != owner->Color())
            board.GetTerritoryByID(territory->ID())->ChangeTargetTilingColor(owner->Color(), true);
        BoardLabels::Item& label = _labels->Label(territory->ID());
        label.SetColor(owner->PlayerColor().UI());
        if (label.Units() != territory->Units()) label.SetUnits(territory->Units());
    }
}
