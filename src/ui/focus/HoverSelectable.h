#pragma once
#include "engine/scene/Tween.h"
#include "ui/elements/UIComponent.h"

class HoverManager;

// How one control shows that it has the focus on a TV: it grows, then breathes. Elsewhere the engine's ring does it.
class HoverSelectable : public Referable {
public:
    explicit HoverSelectable(Selectable& selectable);

    void SetInitialScaleEular(); // after the owner changed the graphic's rest pose
    void SetFocus(bool isFocused, bool animate = true);
    void Reset();
    void Update(); // one step of the breathing
    static void Update(Object& object, const glm::vec3& initialScale, const glm::vec3& initialEuler, float scaleHover,
                       float scaleAmount, bool isRotateEffect, bool isScaleEffect);
    HoverManager* hoverManager() const; // of the screen that it stands on
    void Setup();                       // grows its own graphic beside the target, a little less
    bool isFocused() const { return _isFocused; }

    static float GetSin(double interval, double offset);       // by unscaled time
    static float GetSinScaled(double interval, double offset); // by game time

    glm::vec3 initialScale{1}, initialEuler{0};
    bool isGlowEffect = true, isRotateEffect = true, isScaleEffect = true;
    float scaleHover = 1.18f, scalePulse = 1.6f;
    Ref<Selectable> selectable;
    Ref<Graphic> selectedGraphic;   // that grows
    Ref<Graphic> extraScaleGraphic; // grows with it
    Ref<Graphic> extraGlowGraphic;  // glows with it
    bool canTriggerAutoscroll = true;

private:
    void KillTweens();
    void Turn(Tween& scale, Tween& rotation, Graphic* graphic, float factor, const glm::vec3& euler, bool animate);

    Tween _tween, _rotTween, _extraTween, _extraRotTween;
    bool _isFocused = false;
};
