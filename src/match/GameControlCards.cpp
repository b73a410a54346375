/*
 * Arms, carries out and ends a forced trade of cards. Starting only raises a flag, and does so for
 * a person but not for an AI; checking acts on that flag by moving the match into deploy mode, and
 * ending drops it.
 */
#include "match/GameControlCards.h"
#include "core/Config.h"
#include "match/GameControl.h"
#include "match/GameManager.h"
#include "match/MapManager.h"
#include "match/MatchHost.h"

GameControlCards::GameControlCards(std::span<Territory* const> countries) : _cardsPool(MapManager::MapData(), countries)
{
    if (_cardsPool.Length()) _cardBonus = Config::GetCardProgressiveSequence().front();
}

void GameControlCards::StartForceTradeCards()
{
    const GameControl* game = GameManager::game();
    bool isPlayedByAI = game && game->player() && game->player()->isCurrentlyAI();
    if (!isPlayedByAI) _isForcedTradeCards = true;
}

void GameControlCards::CheckForceTradeCards()
{
    GameControl* game = GameManager::game();
    // A match already in deploy mode is left alone, so repeated checks don't open the tray again.
    if (!_isForcedTradeCards || !game || game->mode() == GameControl::eMode::deploy) return;
    game->SetMode(GameControl::eMode::deploy);
    MatchHost::Relay().RefreshState();
    MatchHost::Screen().OnUpdateState();
    if (game->player() && !game->player()->isCurrentlyAI()) MatchHost::Screen().OpenCardsTray(0);
}

void GameControlCards::EndForceTradeCards()
{
    _isForcedTradeCards = _isForcingCardTrade = false;
}
