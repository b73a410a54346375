/*
 * Leads both buttons to the popup's answers: more information counts as OK, and OK as cancel.
 */
#include "ui/screens/PopupContentSuspensionMessage.h"
#include "core/settings/Config.h"
#include "ui/focus/HoverButton.h"
#include "ui/screens/OverlayPopup.h"

void PopupContentSuspensionMessage::Init(OverlayPopup& overlayPopup)
{
    _moreInfoButton = Get<HoverButton>("row/btnMoreInfo");
    _okButton = Get<HoverButton>("row/btnOk");
    // Without an address there is nothing more to show.
    _moreInfoButton->Self().SetActive(!Config::fairPlayUrl().empty());
    _moreInfoButton->Clicked.Add(*this, [&overlayPopup] { overlayPopup.OnClickOk(); });
    _okButton->Clicked.Add(*this, [&overlayPopup] { overlayPopup.OnClickCancel(); });
}
