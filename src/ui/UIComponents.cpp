/*
 * Ties the names used in layouts to the component classes they stand for. A single function does
 * it all and calls RegisterWidgets for a further group, so it has to run before a layout that uses
 * one of these names is built. The strings are the contract with the layouts: renaming a class is
 * free, renaming a string is not.
 */
#include "ui/UIComponents.h"
#include "engine/Layout.h"
#include "ui/Appear.h"
#include "ui/AutoSelectOther.h"
#include "ui/AutoSelectProxy.h"
#include "ui/HoverButton.h"
#include "ui/HoverInputField.h"
#include "ui/HoverNumberScroller.h"
#include "ui/HoverSlider.h"
#include "ui/HoverToggle.h"
#include "ui/InvisibleHoverSelectable.h"
#include "ui/OverlayScreen.h"
#include "ui/PopupContentFriendsMessage.h"
#include "ui/PopupContentSuspensionMessage.h"
#include "ui/QuitOnEscapeOrBack.h"
#include "ui/SoftBoard.h"
#include "ui/TranslationComponent.h"
#include "ui/Widgets.h"

void RegisterUIComponents()
{
    Layout::Register<TranslationComponent>("TranslationComponent", "copy");
    // All controls of the game take part in the focus.
    Layout::Register<HoverButton>("Button");
    // Plain names lead to the focus classes, so "Toggle" and "HoverToggle" give the same
    // component.
    Layout::Register<HoverToggle>("Toggle");
    Layout::Register<HoverSlider>("Slider");
    Layout::Register<HoverInputField>("TextField");
    // The class name works beside the plain one for buttons and toggles; in this list the slider
    // and the input field have only their plain name.
    Layout::Register<HoverButton>("HoverButton");
    Layout::Register<HoverToggle>("HoverToggle");
    Layout::Register<InvisibleHoverSelectable>("InvisibleHoverSelectable");
    Layout::Register<HoverNumberScroller>("HoverNumberScroller");
    Layout::Register<AutoSelectProxy>("AutoSelectProxy");
    Layout::Register<AutoSelectOther>("AutoSelectOther");
    RegisterWidgets();

    // Gives the base class itself, for modules without a class of their own. Its name here is
    // "Module", not the name of the class.
    Layout::Register<BaseModule>("Module");
    Layout::Register<OverlayScreen>("OverlayScreen");
    Layout::Register<OverlayPopup>("OverlayPopup");
    Layout::Register<OverlaySpinner>("OverlaySpinner");
    Layout::Register<OverlayTooltip>("OverlayTooltip");
    Layout::Register<OverlayTitle>("OverlayTitle");
    Layout::Register<PopupContentFriendsMessage>("PopupContentFriendsMessage");
    Layout::Register<PopupContentSuspensionMessage>("PopupContentSuspensionMessage");
    Layout::Register<Appear>("Appear");
    Layout::Register<SoftBoard>("SoftBoard");
    Layout::Register<QuitOnEscapeOrBack>("QuitOnEscapeOrBack");
}
