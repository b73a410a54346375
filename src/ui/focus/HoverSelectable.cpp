/*
 * On TVs, makes a focused control's graphic grow and then breathe, and tells the focus managers
 * about it. SetFocus starts the tweens and passes on selection, scrolling and glow; Update then
 * sways the graphic once the scale tween has ended. Every pose is worked out from initialScale and
 * initialEuler, so these must hold the rest pose, never a grown one.
 */
#include "ui/focus/HoverSelectable.h"
#include "core/device/Platform.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/base/Clock.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/BaseScreen.h"
#include "ui/screens/UIManager.h"
#include <cmath>
#include <numbers>

HoverSelectable::HoverSelectable(Selectable& selectable) : selectable(selectable)
{
    // A control without a target graphic uses one on its own object. With neither, selectedGraphic
    // stays null and SetFocus and Update do nothing.
    selectedGraphic = selectable.TargetGraphic() ? selectable.TargetGraphic() : selectable.Self().Get<Graphic>();
    if (selectedGraphic) SetInitialScaleEular();
}

void HoverSelectable::SetInitialScaleEular()
{
    if (!Platform::isTvOS() || !selectedGraphic) return;
    initialScale = selectedGraphic->Self().LocalScale();
    initialEuler = selectedGraphic->Self().LocalEuler();
}

HoverManager* HoverSelectable::hoverManager() const
{
    // Looked up at each call, so it follows a control that moves to another parent. Null if the
    // control is gone or stands under no screen.
    auto* screen = selectable ? selectable->Self().GetAbove<BaseScreen>() : nullptr;
    return screen ? screen->hoverManager.get() : nullptr;
}

void HoverSelectable::Setup()
{
    extraScaleGraphic = selectable->Self().Get<Graphic>();
    scaleHover = scalePulse = 1.1f;
}

void HoverSelectable::KillTweens()
{
    for (Tween* tween : {&_tween, &_rotTween, &_extraTween, &_extraRotTween}) tween->Kill();
}

void HoverSelectable::Turn(Tween& scale, Tween& rotation, Graphic* graphic, float factor, const glm::vec3& euler,
                           bool animate)
{
    if (!graphic) return;
    Object& object = graphic->Self();
    if (!animate) {
        object.SetLocalScale(initialScale * factor);
        object.SetLocalEuler(euler);
        return;
    }
    // The curve depends on _isFocused, so SetFocus must set that before it calls this.
    const DAnimationCurve& curve =
        *(_isFocused ? GameData::ani().buttonsHoverUp() : GameData::ani().buttonsHoverDown());
    scale = TweenerExtentions::SetCurve(Tween::Scale(object, initialScale * factor, curve.duration), curve, "scale");
    rotation = TweenerExtentions::SetCurve(Tween::Rotation(object, initialEuler, curve.duration), curve, "scale");
}

void HoverSelectable::SetFocus(bool isFocused, bool animate)
{
    if (!Platform::isTvOS() || !selectable || !selectedGraphic) return;
    // A control that was switched off while focused may still shrink back, but it can't gain the
    // focus.
    if (!selectable->IsInteractable() && (isFocused || !_isFocused)) return; // but it can lose it
    _isFocused = isFocused;
    // Old tweens would go on writing the same scale and rotation as the new ones.
    KillTweens();
    float factor = isFocused ? scaleHover : 1;
    Turn(_tween, _rotTween, selectedGraphic.Get(), factor, initialEuler, animate);
    Turn(_extraTween, _extraRotTween, extraScaleGraphic.Get(), factor, glm::vec3(0), animate);

    // Glow and scrolling go through the current screen's manager, but the selection is remembered
    // by the manager of the control's own screen. Losing the focus clears only the glow here.
    if (!UIManager::current) return;
    HoverManager& current = *UIManager::current->hoverManager;
    if (!isFocused) return current.Glow().Clear();
    if (HoverManager* own = hoverManager()) {
        own->SetCurrentSelected(this);
        own->SetSelectableLastActive(selectable.Get());
    }
    glm::vec2 size = glm::abs(selectedGraphic->Place().Pixels().Size());
    // A graphic of 500 x 100 counts as wide and doesn't tilt, one of 400 x 100 still does. Both
    // settings stay after the focus has gone.
    if (size.x > 4 * size.y) {
        scalePulse = 1.1f;
        isRotateEffect = false;
    }
    if (canTriggerAutoscroll) current.SetScroll(selectable.Get());
    if (isGlowEffect) current.Glow().Set(selectedGraphic.Get(), extraGlowGraphic.Get());
}

void HoverSelectable::Reset()
{
    if (!Platform::isTvOS()) return;
    KillTweens();
    auto put = [this](Graphic* graphic, const glm::vec3& euler) {
        if (!graphic) return;
        graphic->Self().SetLocalScale(initialScale);
        graphic->Self().SetLocalEuler(euler);
    };
    put(selectedGraphic.Get(), initialEuler);
    put(extraScaleGraphic.Get(), glm::vec3(0));
    _isFocused = false;
}

void HoverSelectable::Update()
{
    // Waits for the scale tween, as both write the scale.
    if (!Platform::isTvOS() || !_isFocused || !selectedGraphic || _tween.IsActive()) return;
    for (Graphic* graphic : {selectedGraphic.Get(), extraScaleGraphic.Get()})
        if (graphic)
            Update(graphic->Self(), initialScale, initialEuler, scaleHover, scalePulse, isRotateEffect, isScaleEffect);
}

void HoverSelectable::Update(Object& object, const glm::vec3& initialScale, const glm::vec3& initialEuler,
                             float scaleHover, float scaleAmount, bool isRotateEffect, bool isScaleEffect)
{
    // With a rest scale of 1, scaleHover 1.18 and scaleAmount 1.6, the scale swings by 0.032,
    // between 1.148 and 1.212, once in 1.5 seconds.
    if (isScaleEffect) object.SetLocalScale(initialScale * scaleHover + GetSin(1.5, 0) * 0.02f * scaleAmount);
    if (isRotateEffect) object.SetLocalEuler(initialEuler + glm::vec3(0, 0, 1.1f * GetSin(3, 0.32)));
}

namespace {
float SinAt(double time, double interval)
{
    // The interval must not be 0. Time 10 with interval 1.5 leaves 1.0, two thirds of a turn,
    // which gives about -0.87.
    return float(std::sin(2 * std::numbers::pi * std::fmod(time, interval) / interval));
}
} // namespace

float HoverSelectable::GetSin(double interval, double offset)
{
    return SinAt(Clock::Unscaled() + offset, interval);
}

float HoverSelectable::GetSinScaled(double interval, double offset)
{
    return SinAt(Clock::Game() + offset, interval);
}
