#pragma once
#include "ui/elements/UIComponent.h"

class BaseScreen;

// Lets a badge pop up: on request, or whenever its screen is entered.
class NotificationBouncer final : public UIComponent {
public:
    static void Bounce(Graphic& image, float delay); // it is hidden until then
    void Bounce();

    void Read(const LayoutNode& settings) override;
    void Created() override;

private:
    void OnScreenEntered(const BaseScreen& screen);
    bool _bounceOnScreenEnter = false;
    Ref<BaseScreen> _parentScreen;
    EventToken _entered;
};
