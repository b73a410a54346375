#pragma once
#include "ui/elements/UIComponent.h"
#include <string>

class Label;

// A short notice that fades in, rises and fades out: "Copied!". It lives for 2.25 seconds.
class FloatingText final : public UIComponent {
public:
    Event<FloatingText&> OnDestroyed;

    const std::string& ID() const { return _id; }
    void Show(std::string_view id, std::string_view text, const glm::vec3& worldPosition, glm::vec2 size,
              glm::vec2 anchoredOffset, glm::vec2 alignment);
    // From the start again, with another text and place.
    void Reset(std::string_view text, const glm::vec3& worldPosition, glm::vec2 anchoredOffset, glm::vec2 alignment);
    void Reset();
    void Hide();
    void KillAnimation() { _sequence.Kill(); }
    void Animate();

    void Read(const LayoutNode& settings) override;

private:
    void SetText(std::string_view text); // in more lines where there is little room
    void StayInWindow(float alignment);
    void OnAnimationEnd();

    std::string _id;
    Ref<Group> _group;
    Ref<Rectangle> _ground; // as wide as the text
    Ref<Label> _label;
    glm::vec3 _initialPosition{0};
    Tween _sequence;
};
