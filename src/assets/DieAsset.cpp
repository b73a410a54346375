/*
 * Turns a die's body so that the wanted face is up, and animates its glow and sparks. Changes of
 * value go through Refresh, which sets the angles at once, while a glow is only noted and then
 * drawn by Step from a preset. The body and faces have to be set before a value can show.
 */
#include "assets/DieAsset.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Animator.h"
#include <algorithm>

void DieAsset::SetFaces(const std::array<FaceInfo, 6>& faces, FaceInfo defaultFace)
{
    _faces = faces;
    _defaultFace = defaultFace;
}

void DieAsset::SetData(const DDice* dice)
{
    _data = dice;
    Refresh();
}

void DieAsset::SetValueIndex(int value)
{
    // -1 stands for the default face and 0 to 5 for the values one to six; a 7 becomes 5.
    _valueIdx = std::clamp(value, -1, 5);
    Refresh();
}

void DieAsset::SetGlow(GlowType glow)
{
    // Setting the same glow again must not restart its curve, or repeated calls would hold it at
    // its start.
    if (_glow == glow) return;
    _glow = glow;
    _glowTime = 0;
}

void DieAsset::PlayAnimation(AnimationType animation)
{
    Animator* animator = Self().Get<Animator>();
    if (!animator) return;
    if (animation == AnimationType::None)
        animator->Stop();
    else
        animator->Play(animation == AnimationType::Idle ? "anim_dice_idle" : "anim_dice_roll1");
}

glm::vec3 DieAsset::AnglesFor(FaceInfo info)
{
    // The enum's numbers count quarter turns, so Rotation270, which is 3, gives 270 degrees.
    const float turn = 90.0f * int(info.rotation);
    switch (info.face) {
    case FaceType::Top:
        return {0, turn, 0};
    case FaceType::Bottom:
        return {0, turn, 180};
    case FaceType::Front:
        return {-90, turn, 90};
    case FaceType::Back:
        return {90, turn, 0};
    case FaceType::Right:
        return {0, turn, 90};
    case FaceType::Left:
        return {0, turn, -90};
    }
    return {};
}

void DieAsset::Refresh()
{
    // Without a body there is nothing to turn yet; Started refreshes again, so a value set earlier
    // isn't lost.
    if (_meshRenderer) Transform().SetLocalEuler(AnglesFor(_valueIdx < 0 ? _defaultFace : _faces[_valueIdx]));
}

const DieGlowInfo& DieAsset::GetGlowInfo(GlowType glow)
{
    static const auto presets = [] {
        // So slow and soft that a row of dice doesn't blink
        const DieGlowInfo idle{
            Curve::Through({{0, 0}, {0.5f, 1}, {1, 0}}).Repeating(), {0, 0, 0, 0}, {1, 0.85f, 0.5f, 0.22f}, 0.2f};
        const DieGlowInfo blitz{Curve::Through({{0, 0.35f}, {0.5f, 1}, {1, 0.35f}}).Repeating(),
                                {1, 0.5f, 0.1f, 0.25f},
                                {1, 0.78f, 0.3f, 0.9f},
                                1.4f,
                                16,
                                {1, 0.72f, 0.32f, 1}};
        // Both differ from blitz in one field: slow takes ten seconds for a round of the curve,
        // and on has a constant curve, so it stays at color2 with all 16 sparks.
        DieGlowInfo slow = blitz, on = blitz;
        slow.timeScale = 0.1f;
        on.curve = Curve::Through({{0, 1}});
        // The order has to follow GlowType, whose number is the index. The first one, Off, has two
        // equal transparent colours, so its curve doesn't matter.
        return std::array<DieGlowInfo, 5>{DieGlowInfo(), idle, blitz, slow, on};
    }();
    return presets[int(glow)];
}

void DieAsset::Step()
{
    const DieGlowInfo& preset = GetGlowInfo(_glow);
    // Scales the time and not the curve: idle, at 0.2, needs five seconds of game time for its
    // curve of one second.
    _glowTime += float(Clock::GameDelta()) * preset.timeScale;
    const float strength = preset.curve.At(_glowTime);
    if (_meshRenderer)
        _meshRenderer->Overrides().SetColor("_GlowColor", glm::mix(preset.color1, preset.color2, strength));
    if (!_sparks) return;
    // Depends on the preset and not on the strength, so the renderer stays on while a pulse is
    // weak and only the rate sinks.
    _sparks->SetEnabled(preset.particleAmount > 0);
    _sparks->Overrides().SetFloat("_Rate", strength * preset.particleAmount);
    _sparks->Overrides().SetColor("_Color", preset.particleColor);
}
