/*
 * Colours a piece through its renderer's overrides and shows or hides it by scaling. Growing and
 * shrinking exclude each other: starting one kills the other.
 */
#include "assets/TroopPieceAsset.h"
#include "data/DTroopPiece.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"

void TroopPieceAsset::SetColor(const glm::vec4& color)
{
    _color = color;
    Refresh();
}

void TroopPieceAsset::SetLightFromEye(float light)
{
    if (_meshRenderer) _meshRenderer->Overrides().SetFloat("_FromEye", light);
}

void TroopPieceAsset::Refresh()
{
    if (!_meshRenderer) return;
    // The colour's own alpha is replaced by 0.5. The outline is 30% colour and 70% black: a red of
    // 1 becomes 0.3.
    const glm::vec4 color(glm::vec3(_color), 0.5f);
    _meshRenderer->Overrides().SetColor("_PlayerColor", color);
    _meshRenderer->Overrides().SetColor("_OutlineColor", glm::mix(color, glm::vec4(0, 0, 0, 1), 0.7f));
}

void TroopPieceAsset::AnimateIn()
{
    _shrinking.Kill();
    if (!IsVisible()) {
        SetVisible(true);
        // Only a hidden piece starts from nothing; one that was still shrinking grows on from its
        // present size.
        Self().SetLocalScale(glm::vec3(0));
    }
    if (_growing.IsActive()) return;
    const DAnimationCurve& motion = *GameData::ani().gameAttackTrayFiguresIn();
    _growing = Tween::Scale(Self(), _data ? _data->scale : 1, motion.duration);
    TweenerExtentions::SetCurve(_growing, motion, "scale");
}

void TroopPieceAsset::AnimateOut()
{
    _growing.Kill();
    if (_shrinking.IsActive() || !IsVisible()) return;
    const DAnimationCurve& motion = *GameData::ani().gameAttackTrayFiguresOut();
    _shrinking = Tween::Scale(Self(), 0, motion.duration);
    TweenerExtentions::SetCurve(_shrinking, motion, "scale");
    // Hidden only at the end, so the shrinking can be seen.
    _shrinking.OnDone([this] { SetVisible(false); });
}
