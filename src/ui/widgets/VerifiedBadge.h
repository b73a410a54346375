#pragma once
#include "data/ZorvUserVip.h"
#include "ui/elements/UIComponent.h"

class HoverButton;
class Image;

// The badge beside a verified player's name. A click tells who that is.
class VerifiedBadge final : public UIComponent {
public:
    void Initialize(const ZorvUserVip* data); // none hides it
    void UpdateIcon(bool useBlueBadge);
    void SetTooltipTarget(Rectangle& target) { _tooltipTarget = target; } // where the bubble belongs, instead of here
    void OnButtonClick();

    void Read(const LayoutNode& settings) override;
    void Created() override;

private:
    bool _isLarge = false;
    float _offset = 24;
    Ref<Rectangle> _tooltipTarget, _hitArea;
    Ref<HoverButton> _button;
    Ref<Image> _icon;
    ZorvUserVip _data;
    EventToken _clicked;
};
