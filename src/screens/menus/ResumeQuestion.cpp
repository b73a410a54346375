/*
 * Puts the question into the overlay's own popup and, in a wide window off TV, builds the guards'
 * layout inside it. The text is narrowed before the popup opens, and both changes are undone at
 * the popup's next change of open state, since other questions use the same popup.
 */
#include "screens/menus/ResumeQuestion.h"
#include "core/device/Platform.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Rectangle.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

// In a narrow window the text needs the guards' room, and on a TV the answer in focus.
void ResumeQuestion::Ask(OverlayPopup::Answer answer)
{
    constexpr float narrow = 1100;
    OverlayPopup& popup = *UIManager::overlay()->Popup();
    const bool isGuarded = UIManager::Width() >= narrow && !Platform::isTvOS();
    if (isGuarded) SetTextMargin(popup, guardedMargin);
    popup.Open(OverlayPopup::Type::Attention, true, true, std::move(answer), UICopy::Row("popup_gameLocalContinue"));
    // After Open, so that a change which Open itself reports at once can't take the guards away
    // again.
    if (isGuarded) PostGuards(popup);
}

void ResumeQuestion::PostGuards(OverlayPopup& popup)
{
    Object& guards = Layout::Build("menus/guards", &popup.Self());
    popup.OnOpenChanged.Add(guards, [&popup, &guards](bool) {
        SetTextMargin(popup, usualMargin);
        guards.Destroy();
    });
}

void ResumeQuestion::SetTextMargin(OverlayPopup& popup, float margin)
{
    // The margin goes off on both sides: 218 takes 436 from the popup's width.
    popup.Get<Rectangle>("txtBody")->SetWidth(popup.Place().Width() - 2 * margin);
}
