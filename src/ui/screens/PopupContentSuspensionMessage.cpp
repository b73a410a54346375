#include "ui/screens/PopupContentSuspensionMessage.h"
#include "ui/focus/HoverButton.h"
#include "ui/screens/OverlayPopup.h"

void PopupContentSuspensionMessage::Init(OverlayPopup& overlayPopup)
{
    _moreInfoButton = Get<HoverButton>("row/btnMoreInfo");
    _okButton = Get<HoverButton>("row/btnOk");
    _tokens.push_back(_moreInfoButton->Clicked.Add([&overlayPopup] { overlayPopup.OnClickOk(); }));
    _tokens.push_back(_okButton->Clicked.Add([&overlayPopup] { overlayPopup.OnClickCancel(); }));
}
