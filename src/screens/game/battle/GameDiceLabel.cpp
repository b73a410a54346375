/*
 * Shows a die's value on a plate that fades in, rises and fades out again. Init comes first, since
 * it finds the group and sets the offsets. OpenLabel then starts each throw afresh, Mark tints the
 * outcome and CloseLabel ends it. Rise moves _position in the dice's space, and LateStep carries
 * it over to the canvas.
 */
#include "screens/game/battle/GameDiceLabel.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/canvas/Shape.h"
#include "engine/drawing/Camera.h"

static constexpr double fadeTime = 0.45;

void GameDiceLabel::Read(const LayoutNode& settings)
{
    settings.Link("label", _label);
    settings.Link("plate", _plate);
}

void GameDiceLabel::Init()
{
    constexpr glm::vec3 forward{0, 0, 1}; // up, as the dice are seen from above
    _group = Self().Get<Group>();
    ResetLabel();
    _offSet = forward * 20.0f;
    _hoverAmt = forward * 10.0f;
}

void GameDiceLabel::ResetLabel()
{
    // Tweens go first, or a running fade would bring the label back after its alpha is set to 0.
    for (Tween* tween : {&_move, &_fade, &_markText, &_markPlate}) tween->Kill();
    _label->SetText("");
    _label->SetEnabled(false);
    _group->SetAlpha(0);
}

void GameDiceLabel::SetColor(const glm::vec4& owner)
{
    _plate->SetColor(owner);
}

void GameDiceLabel::OpenLabel(std::string_view displayValue, const glm::vec3& position, const Camera& cam)
{
    constexpr double delay = 0.5; // the dice are still falling
    ResetLabel();
    _camera = cam;
    _position = position + _offSet;
    _label->SetText(displayValue);
    _label->SetColor(glm::vec4(1));
    _label->SetEnabled(true);
    _fade = Tween::Alpha(*_group, 1, fadeTime).SetDelay(delay);
    Rise(_position + _hoverAmt, delay);
}

void GameDiceLabel::Mark(bool isWon)
{
    constexpr glm::vec4 won{1, 0.85f, 0.46f, 1}, lost{1, 1, 1, 0.7f}, dark{0.4f, 0.4f, 0.4f, 1};
    constexpr double time = 0.25;
    _markText = Tween::Color(*_label, isWon ? won : lost, time);
    // Multiplied channel by channel: a plate of 0.5, 1, 0.2 becomes 0.2, 0.4, 0.08, with its alpha
    // unchanged. OpenLabel doesn't undo this, so SetColor has to.
    if (!isWon) _markPlate = Tween::Color(*_plate, _plate->Color() * dark, time);
}

void GameDiceLabel::CloseLabel(int index, bool skipAnim)
{
    // With a duration of 0.4 seconds, index 0 goes at once and index 2 after one second.
    const double delay = skipAnim ? 0 : GameData::ani().gameAttackDice()->duration * 1.25 * index;
    _fade.Kill();
    _fade = Tween::Alpha(*_group, 0, fadeTime).SetDelay(delay);
    if (!skipAnim && _camera) Rise(_position + _hoverAmt, delay);
}

void GameDiceLabel::Rise(const glm::vec3& to, double delay)
{
    _move.Kill();
    // The start is captured by value because the callback overwrites _position; mixing from the
    // moving value would distort the curve.
    _move = Tween::Value(0, 1, fadeTime,
                         [this, from = _position, to](float share) { _position = glm::mix(from, to, share); })
                .SetOwner(*this)
                .SetEase(*GameData::ani().gameAttackDice()->GetCurve("scale"))
                .SetDelay(delay);
}

// The dice's camera is only aimed once they are seen.
void GameDiceLabel::LateStep()
{
    if (!_camera || !_label->IsEnabled()) return;
    // Measured from the middle of the picture: 0.75, 0.5 on a parent of 400 by 200 gives 100, 0.
    const glm::vec2 picture = glm::vec2(_camera->ToViewport(_position)) - 0.5f;
    Place().SetAnchoredPosition(picture * Place().Above()->Size());
}
