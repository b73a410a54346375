#include "core/device/Platform.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Selectable.h"
#include "match/GameManager.h"
#include "match/players/Player.h"
#include "match/turns/GameControl.h"
#include "screens/game/GameScreen.h"
#include "screens/game/hud/GameFooter.h"
#include "screens/game/hud/GameHeader.h"
#include "ui/focus/HoverManager.h"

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

void GameScreen::SetBackgroundButtonsVisible(bool visible)
{
    visible ? Header()->ShowButtons() : Header()->HideButtons();
    Footer()->SetCovered(!visible);
    Get("Input/btnMap")->SetActive(visible && Platform::isTvOS()); // elsewhere land is clicked itself
}

// A turn begins. What was announced or asked just now keeps the focus.
void GameScreen::ReturnFocus()
{
    const Object* focus = EventSystem::Selected();
    if (!Platform::isTvOS() || (focus && focus->IsActiveInTree())) return;
    hoverManager->SetFocus(hoverManager->selectableLastActive(), HoverManager::ScrollFocus::No);
}
