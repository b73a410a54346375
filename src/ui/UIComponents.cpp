#include "ui/UIComponents.h"
#include "engine/Layout.h"
#include "ui/GenericButton.h"
#include "ui/HoverToggle.h"
#include "ui/OverlayScreen.h"
#include "ui/PopupContentFriendsMessage.h"
#include "ui/PopupContentSuspensionMessage.h"
#include "ui/TranslationComponent.h"
#include "ui/Widgets.h"

void RegisterUIComponents()
{
    Layout::Register<TranslationComponent>("TranslationComponent", "copy");
    Layout::Register<HoverButton>("HoverButton");
    Layout::Register<HoverToggle>("HoverToggle");
    Layout::Register<OverlayScreen>("OverlayScreen");
    Layout::Register<OverlayPopup>("OverlayPopup");
    Layout::Register<OverlaySpinner>("OverlaySpinner");
    Layout::Register<OverlayTooltip>("OverlayTooltip");
    Layout::Register<OverlayTitle>("OverlayTitle");
    Layout::Register<PopupContentFriendsMessage>("PopupContentFriendsMessage");
    Layout::Register<PopupContentSuspensionMessage>("PopupContentSuspensionMessage");
    RegisterWidgets();
}
