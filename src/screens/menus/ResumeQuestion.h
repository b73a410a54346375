#pragma once
#include "ui/screens/OverlayPopup.h"

// Asks whether to go on with the match that was left. Two of the player's own troops stand guard on the message's edge
// while it is open.
class ResumeQuestion {
public:
    static void Ask(OverlayPopup::Answer answer);

private:
    static constexpr float guardedMargin = 218, usualMargin = 70; // beside the text
    static void PostGuards(OverlayPopup& popup);
    static void SetTextMargin(OverlayPopup& popup, float margin);
};
