#include "match/GameControl.h"
#include "engine/Clock.h"
#include "match/GameBattleDiceInfo.h"
#include "match/GameControlCards.h"
#include "match/GameControlDetection.h"
#include "match/GameControlDice.h"
#include "match/GameManager.h"
#include <algorithm>

Event<> GameControl::GameStateChanged;

GameControl::GameControl(std::span<Territory* const> countries)
    : timeStarted(Clock::Game()), _cards(std::make_unique<GameControlCards>(countries)),
      _gameDices(std::make_unique<GameControlDice>()), _detection(std::make_unique<GameControlDetection>())
{
    SetMode(eMode::claim);
}

GameControl::~GameControl() = default;

void GameControl::SetMode(eMode mode)
{
    _mode = mode;
    MatchHost::MapFeedback().ClearInput();
    GameStateChanged.Raise();
}

void GameControl::SetPlayer(::Player* newPlayer, bool startAction)
{
    if (newPlayer != _player) timeSinceUserTurn = Clock::Game();
    MatchHost::MapFeedback().ClearSelection();
    if (newPlayer) MatchHost::Screen().SetTurn(*newPlayer);

    // Whoever hands the turn on also hands on that nobody waits for it.
    bool isBetweenAIs = GameManager::gameMode == eGameMode::Speedy || MatchHost::debug.isAIBattle;
    AI* outgoing = !_player ? nullptr : isBetweenAIs ? _player->currentAI() : _player->ai();
    bool isFast = outgoing && outgoing->IsFastForward();

    _player = newPlayer;
    AI* automated = startAction && newPlayer ? newPlayer->automatedAi() : nullptr;
    AI* own = startAction && newPlayer ? newPlayer->ai() : nullptr;
    if ((automated && !isBetweenAIs) || (!automated && !own)) isFastForward = false;
    if (automated) automated->StartAction(isFast && isBetweenAIs);
    else if (own) own->StartAction(isFast);
    GameStateChanged.Raise();
}

::Player* GameControl::devicePlayer() const
{
    auto found = std::ranges::find_if(GameManager::players, &::Player::isDevice);
    return found == GameManager::players.end() ? nullptr : *found;
}

bool GameControl::isDevicePlayer() const
{
    return _player && _player == devicePlayer();
}

void GameControl::AddPlayerLost(::Player& player)
{
    if (std::ranges::find(playersLost, &player) == playersLost.end()) playersLost.push_back(&player);
}

void GameControl::Forget(::Player& seat)
{
    if (_player == &seat) _player = nullptr;
    std::erase(playersLost, &seat);
    _cards->ResetLastTradeData();
}
