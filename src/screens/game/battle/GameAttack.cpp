/*
 * Records who attacks what when an attack begins and answers later whether that still holds. The
 * constructor needs a running match and keeps both owners, the match and its turn number, against
 * which IsConquered and IsRunning compare the present state. The color methods work on the view of
 * the defended land and do nothing when there is no board.
 */
#include "screens/game/battle/GameAttack.h"
#include "map/MapDisplay.h"
#include "match/GameManager.h"

GameAttack::GameAttack(Territory& attackCountry, Territory& defendCountry, int diceCount)
    : attackCountry(attackCountry), defendCountry(defendCountry), attacker(attackCountry.Player()),
      defender(defendCountry.Player()), diceCount(diceCount), _game(GameManager::game()), _turn(_game->turnsPassed)
{
}

bool GameAttack::IsConquered() const
{
    return attacker && defendCountry && defendCountry->Player() == attacker.Get();
}

bool GameAttack::IsRunning() const
{
    return step != Step::finished && _game && _game == GameManager::game() && _game->turnsPassed == _turn &&
           _game->player() == attacker.Get();
}

TerritoryView* GameAttack::DefendView() const
{
    const BoardView* board = MapDisplay::Board();
    return board && defendCountry ? board->GetTerritoryByID(defendCountry->ID()) : nullptr;
}

void GameAttack::HoldColor()
{
    if (TerritoryView* view = DefendView()) view->disableUpdateColor = true;
}

void GameAttack::ReleaseColor()
{
    TerritoryView* view = DefendView();
    // Recolors only if the color was held, so a second call has no effect.
    if (view && std::exchange(view->disableUpdateColor, false)) view->UpdateColors(true);
}

void GameAttack::SpreadColor()
{
    TerritoryView* view = DefendView();
    if (!view || !attackCountry || !defender) return;
    view->disableUpdateColor = false;
    view->ColourBleed(*attackCountry, defender->Color());
}
