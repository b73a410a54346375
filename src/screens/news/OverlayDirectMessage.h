#pragma once
#include "backend/social/ZorvDirectMessage.h"
#include "engine/base/Event.h"
#include "ui/screens/OverlayModule.h"

class HoverButton;
class Label;

// A message to this player alone. Whoever closes it has read it.
class OverlayDirectMessage final : public OverlayModule {
public:
    using DirectMessageData = ZorvDirectMessage::DirectMessageData;
    void SetData(const DirectMessageData& message); // before it is shown
    Event<> Closed;

    int BackKeyOrder() const override { return 10; }
    bool CoversScreens() const override { return true; }
    void Close() override { OnCloseClick(); }
    void Init() override;
    void Show() override;
    void Hide() override;

private:
    void OnCloseClick();
    void FitText();

    Ref<Label> _fromLabel, _dateLabel, _messageLabel;
    Ref<HoverButton> _closeButton;
    EventToken _clicked;
    DirectMessageData _data;
};
