/*
 * Draws the passed share of the turn as a bar that grows with the screen width, with a pulsing
 * highlight at its end. OnUpdate works out the share from the match each frame, while the colour
 * changes only in OnUpdateState.
 */
#include "screens/game/hud/GameTimer.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Graphic.h"
#include "match/GameManager.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <cmath>
#include <glm/gtc/constants.hpp>

void GameTimer::Init()
{
    GameModule::Init();
    _background = Get<Rectangle>("imgBkg");
    _bar = Get<Graphic>("imgBar");
    _highlight = Get<Graphic>("imgHighlight");
    _bar->Place().SetSize({0, 0});
}

float GameTimer::timeRemaining() const
{
    const GameControl* game = GameManager::game();
    if (!game || GameManager::turnTime == eTurnTime::Unlimited) return 60;
    return std::max(0.0f, float(game->timeLeft()));
}

void GameTimer::OnUpdateState()
{
    if (const GameControl* game = GameManager::game()) _bar->SetColor(game->player()->PlayerColor().UI());
}

void GameTimer::OnUpdate()
{
    GameModule::OnUpdate();
    const GameControl* game = GameManager::game();
    // Capped at 1, so a turn that runs over its time leaves the bar at full width.
    if (game) SetTimeBar(std::min(1.0f, float(game->timePassed() / GameManager::GetTurnTimeSeconds())));
}

void GameTimer::SetTimeBar(float share)
{
    constexpr float height = 19;
    constexpr double pulse = 0.7; // seconds
    const float width = UIManager::Width() * share;
    _bar->Place().SetSize({width, height});
    _background->SetAnchoredX(width);
    _highlight->Place().SetAnchoredX(width);
    // The phase runs from 0 to 1 every 0.7 seconds: at 0.25 the alpha is 1, at 0.75 it is 0.
    const double phase = std::fmod(Clock::Game(), pulse) / pulse;
    _highlight->SetColor({1, 1, 1, (std::sin(phase * glm::two_pi<double>()) + 1) * 0.5});
}
