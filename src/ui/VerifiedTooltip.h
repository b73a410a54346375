#pragma once
#include "data/ZorvUserVip.h"
#include "ui/UIComponent.h"

class Image;
class Label;
class VerifiedBadge;

// Tells where a verified player is known, and as what. The next press, wherever it is, closes it.
class VerifiedTooltip final : public UIComponent {
public:
    Event<VerifiedTooltip&> OnDestroyed;

    void Show(VerifiedBadge& badge, const ZorvUserVip& data, const glm::vec3& worldPosition, float offset);
    bool IsOpen() const { return _shownInFrame >= 0; }
    VerifiedBadge* Badge() const { return _badge.Get(); }
    Rectangle* Container() const { return _container.Get(); }
    void ProcessInput() { Remove(); }
    void Remove();

    void Read(const LayoutNode& settings) override;
    void Step() override;

private:
    void UpdateContent();
    void AnimateIn();

    int _shownInFrame = -1;
    Ref<Rectangle> _container;
    Ref<Image> _icon;
    Ref<Label> _label;
    Ref<VerifiedBadge> _badge;
    ZorvUserVip _data;
    Tween _growth;
};
