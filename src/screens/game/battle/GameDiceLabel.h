#pragma once
#include "engine/canvas/CanvasComponent.h"
#include "engine/scene/Tween.h"
#include <glm/glm.hpp>
#include <string_view>

class Camera;
class Group;
class Label;
class Shape;

// The value above a die that has fallen, on a plate in the colour of whoever threw it, since two players may have the
// same dice. It stands on the picture that the dice's own camera takes.
class GameDiceLabel final : public CanvasComponent {
public:
    void Init();
    void ResetLabel();
    void SetColor(const glm::vec4& owner);
    void OpenLabel(std::string_view displayValue, const glm::vec3& position, const Camera& cam);
    void Mark(bool isWon);
    void CloseLabel(int index, bool skipAnim); // the pairs go one after the other

    void Read(const LayoutNode& settings) override;
    void LateStep() override;

private:
    void Rise(const glm::vec3& to, double delay);

    glm::vec3 _offSet{0}, _hoverAmt{0}; // from the die; how far it rises
    Ref<Label> _label;
    Ref<Shape> _plate;
    Ref<Group> _group;
    Ref<const Camera> _camera;
    glm::vec3 _position{0};
    Tween _move, _fade, _markText, _markPlate;
};
