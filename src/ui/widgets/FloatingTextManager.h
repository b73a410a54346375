#pragma once
#include "ui/widgets/FloatingText.h"

// Makes the short notices. One that is still there under the same id starts again with the new text.
class FloatingTextManager {
public:
    static constexpr glm::vec2 usualSize{600, 40}, centred{0.5f, 0.5f};

    static FloatingText& Create(std::string_view id, std::string_view text, const glm::vec3& position,
                                Rectangle& parent, glm::vec2 size = usualSize, glm::vec2 anchoredOffset = {0, 0},
                                glm::vec2 alignment = centred);
    // Over a place of the board.
    static FloatingText& CreateAt(std::string_view id, std::string_view text, const glm::vec3& worldPoint,
                                  const class Camera& camera, Rectangle& parent, glm::vec2 size = usualSize,
                                  glm::vec2 alignment = centred);
    static FloatingText* HasCreated(std::string_view id); // or none
};
