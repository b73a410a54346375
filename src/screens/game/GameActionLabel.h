#pragma once
#include "engine/canvas/CanvasComponent.h"
#include "engine/scene/Tween.h"
#include <string_view>

class Camera;
class Canvas;
class Graphic;
class Label;

// A short text that rises over a place on the board and shrinks away: losses in red before a flash of their owner's
// colour, gains in green.
class GameActionLabel final : public CanvasComponent {
public:
    void SetText(std::string_view text);
    void SetColor(const glm::vec4& color);

    void Tween(const glm::vec3& pos, const Camera& camera, const Canvas& canvas, const glm::vec3& offset, double delay);
    void KillTweens();
    void Kill(); // and hides it

    void Read(const LayoutNode& settings) override;
    void Step() override { Follow(); }
    void Destroyed() override { KillTweens(); }

private:
    void Follow();
    void SetShown(bool isShown);

    Ref<Label> _label;
    Ref<Graphic> _flash;
    glm::vec3 _positionTween{0};
    Ref<const Camera> _cameraTween;
    Ref<const Canvas> _canvasTween;
    ::Tween _tweens[2]; // moves, shrinks
};
