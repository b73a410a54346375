/*
 * Switches one light between dark and endlessly blinking. SetState starts and stops the blinking,
 * and SetColor can tint it at any moment.
 */
#include "screens/game/hud/GameStatusLight.h"
#include "engine/canvas/Graphic.h"

void GameStatusLight::Initialize()
{
    _active = Self().Find("active")->Get<Graphic>();
    _highlight = Self().Find("highlight")->Get<Graphic>();
    _state = State::Inactive;
    _active->Self().SetActive(false);
    _highlight->Self().SetActive(false);
}

void GameStatusLight::SetState(State state)
{
    if (state == _state) return;
    _state = state;
    const bool isActive = state == State::Active;
    // The old tween has to end before the alpha is reset, or it would go on writing over it.
    _blink.Kill();
    _highlight->SetAlpha(0);
    _active->Self().SetActive(isActive);
    _highlight->Self().SetActive(isActive);
    if (isActive) Blink();
}

void GameStatusLight::SetColor(const glm::vec4& color)
{
    // The alpha belongs to the running blink, so it is kept.
    _highlight->SetColor({glm::vec3(color), _highlight->Color().a});
}

void GameStatusLight::Blink()
{
    constexpr double half = 0.75;
    _blink = Tween::Alpha(*_highlight, 1, half).SetEase(Ease::QuadOut).OnDone([this] {
        _blink = Tween::Alpha(*_highlight, 0, half).SetEase(Ease::QuadIn).OnDone([this] { Blink(); });
    });
}
