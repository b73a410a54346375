/*
 * Runs one text that rises over the board and shrinks. Tween starts two tweens, one moving a
 * position in the world and one scaling the object, while Follow turns that position into a place
 * on the canvas at each Step, so the text keeps to its spot when the camera moves. SetText comes
 * before SetColor, which depends on the text's sign.
 */
#include "screens/game/GameActionLabel.h"
#include "data/DAnimationCurve.h"
#include "data/GameData.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/elements/UITools.h"

void GameActionLabel::Read(const LayoutNode& settings)
{
    settings.Link("label", _label);
    settings.Link("flash", _flash);
}

void GameActionLabel::SetText(std::string_view text)
{
    _label->SetText(text);
    _label->SetStyle(text.starts_with('-') ? "loss" : text.starts_with('+') ? "gain" : "large");
    _flash->SetEnabled(text.starts_with('-'));
}

void GameActionLabel::SetColor(const glm::vec4& color)
{
    _flash->SetColor(color);
    const std::string& text = _label->Text();
    // Texts with a sign, such as "-3" or "+3", keep the colour of their style; only the flash
    // takes the given one.
    if (!text.starts_with('-') && !text.starts_with('+')) _label->SetColor(color);
}

void GameActionLabel::Tween(const glm::vec3& pos, const Camera& camera, const Canvas& canvas, const glm::vec3& offset,
                            double delay)
{
    _positionTween = pos;
    _cameraTween = camera;
    _canvasTween = canvas;
    SetShown(false);
    Self().SetLocalScale(glm::vec3(1));
    // A reused label may still be moving, and its old OnDone would hide the new text.
    KillTweens();
    Follow();
    const DAnimationCurve& curve = *GameData::ani().gameActionText();
    // Half way, at share 0.5, an offset of (0, 40, 30) has added (0, 20, 15).
    _tweens[0] = ::Tween::Value(0, 1, curve.duration,
                                [this, pos, offset](float share) { _positionTween = pos + offset * share; })
                     .SetOwner(*this)
                     .SetEase(*curve.GetCurve("y"))
                     .SetDelay(delay)
                     .OnStart([this] {
                         SetShown(true);
                         Follow();
                     });
    _tweens[1] =
        ::Tween::Scale(Self(), 0.01f, curve.duration).SetEase(*curve.GetCurve("alpha")).SetDelay(delay).OnDone([this] {
            SetShown(false);
            KillTweens();
        });
}

void GameActionLabel::KillTweens()
{
    for (::Tween& tween : _tweens) std::exchange(tween, {}).Kill();
}

void GameActionLabel::Kill()
{
    KillTweens();
    Self().SetActive(false);
}

void GameActionLabel::Follow()
{
    if (!_cameraTween || !_canvasTween) return;
    Place().SetAnchoredPosition(UITools::GetWorldPosViaWorldCamToGuiCam(*_cameraTween, *_canvasTween, _positionTween));
}

void GameActionLabel::SetShown(bool isShown)
{
    _label->Self().SetActive(isShown);
    _flash->Self().SetActive(isShown);
}
