#pragma once
#include "ui/screens/PopupContent.h"

class HoverButton;

// Two buttons below a notice of suspension: more about it, and OK.
class PopupContentSuspensionMessage final : public PopupContent {
public:
    HoverButton* MoreInfoButton() const { return _moreInfoButton.Get(); }
    HoverButton* OKButton() const { return _okButton.Get(); }

    void Init(OverlayPopup& overlayPopup) override;

private:
    Ref<HoverButton> _moreInfoButton, _okButton;
};
