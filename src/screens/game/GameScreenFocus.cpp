#include "engine/controls/Selectable.h"
#include "match/GameManager.h"
#include "match/players/Player.h"
#include "match/turns/GameControl.h"
#include "screens/game/GameScreen.h"

bool GameScreen::IsNeverFrozen(const Selectable& control) const
{
    return control.Self().Name() == "btnHelp";
}

// The button to skip a turn's show leaves to the map's, when it is this player's turn.
Selectable* GameScreen::FocusInsteadOf(const Object& gone) const
{
    const GameControl* game = GameManager::game();
    if (gone.Name() != "btnSkip" || !game || !game->player() || !game->player()->isDevice()) return nullptr;
    for (Selectable* control : Self().GetBelow<Selectable>())
        if (control->Self().Name() == "btnMap") return control;
    return nullptr;
}
