#pragma once
#include "ui/widgets/SpeechBubble.h"

class Label;

// An explaining text.
class TooltipBox : public SpeechBubble {
public:
    enum class Direction { Up = 0, Down = 1, Left = 2, Right = 3, Center = 4 };

    // Stands in that direction from the point, and grows from its tip toward the other.
    void Show(std::string_view text, float width, Direction direction, Direction expandDirection,
              const glm::vec3& worldPosition, float offset);

    void Read(const LayoutNode& settings) override;

private:
    bool ValidateDirections() const;
    void AlignContainer();
    void AlignVertical();
    void AlignHorizontal();
    void StayInWindow();
    void PlaceTip(float rotation, glm::vec2 way);

    Ref<Rectangle> _container, _tip;
    Ref<Label> _label;
    Direction _direction = Direction::Up, _expandDirection = Direction::Center;
    float _offset = 0;
    glm::vec2 _initialPosition{0};
};
