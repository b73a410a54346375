/*
 * Ties the names used in layouts to the component classes that are built for them. The widgets,
 * looks and effects register theirs through functions of their own, called from here. A layout can
 * only use a name once it is registered, so this has to run before the first screen is built.
 */
#include "ui/screens/UIComponents.h"
#include "engine/canvas/Layout.h"
#include "ui/effects/Effects.h"
#include "ui/elements/Appear.h"
#include "ui/elements/TallPlace.h"
#include "ui/elements/TranslationComponent.h"
#include "ui/elements/WideOrTall.h"
#include "ui/focus/AutoSelectOther.h"
#include "ui/focus/AutoSelectProxy.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverInputField.h"
#include "ui/focus/HoverSlider.h"
#include "ui/focus/HoverToggle.h"
#include "ui/focus/InvisibleHoverSelectable.h"
#include "ui/looks/Looks.h"
#include "ui/screens/MenuBoard.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/PopupContentFriendsMessage.h"
#include "ui/screens/PopupContentSuspensionMessage.h"
#include "ui/screens/QuitOnEscapeOrBack.h"
#include "ui/screens/RoomForNotice.h"
#include "ui/screens/SoftBoard.h"
#include "ui/widgets/HoverNumberScroller.h"
#include "ui/widgets/Widgets.h"

void RegisterUIComponents()
{
    Layout::Register<TranslationComponent>("TranslationComponent", "copy");
    // All controls of the game take part in the focus.
    Layout::Register<HoverButton>("Button");
    Layout::Register<HoverToggle>("Toggle");
    Layout::Register<HoverSlider>("Slider");
    Layout::Register<HoverInputField>("TextField");
    // The same class as "Button" above: both names give a button that takes part in the focus.
    // "HoverToggle" and "Toggle" are such a pair, too.
    Layout::Register<HoverButton>("HoverButton");
    Layout::Register<HoverToggle>("HoverToggle");
    Layout::Register<InvisibleHoverSelectable>("InvisibleHoverSelectable");
    Layout::Register<HoverNumberScroller>("HoverNumberScroller");
    Layout::Register<AutoSelectProxy>("AutoSelectProxy");
    Layout::Register<AutoSelectOther>("AutoSelectOther");
    RegisterWidgets();
    RegisterLooks();
    RegisterEffects();

    // The strings are what layouts refer to. A class can be renamed freely, but a changed string
    // has to be changed in the layouts as well.
    Layout::Register<BaseModule>("Module");
    Layout::Register<OverlayScreen>("OverlayScreen");
    Layout::Register<OverlayPopup>("OverlayPopup");
    Layout::Register<OverlaySpinner>("OverlaySpinner");
    Layout::Register<OverlayTooltip>("OverlayTooltip");
    Layout::Register<OverlayTitle>("OverlayTitle");
    Layout::Register<PopupContentFriendsMessage>("PopupContentFriendsMessage");
    Layout::Register<PopupContentSuspensionMessage>("PopupContentSuspensionMessage");
    Layout::Register<Appear>("Appear");
    Layout::Register<WideOrTall>("WideOrTall");
    // PopupContentFriendsMessage looks for these below itself and switches them with the window's
    // shape.
    Layout::Register<TallPlace>("TallPlace");
    Layout::Register<MenuBoard>("MenuBoard");
    Layout::Register<RoomForNotice>("RoomForNotice");
    Layout::Register<SoftBoard>("SoftBoard");
    // Not for use beside UIManager, which answers Escape itself: one press could then both go back
    // and end the program.
    Layout::Register<QuitOnEscapeOrBack>("QuitOnEscapeOrBack");
}
