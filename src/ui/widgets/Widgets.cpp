/*
 * Ties each widget class to the name by which layouts ask for it. RegisterWidgets makes one
 * Layout::Register call per type and keeps no state of its own. It has to run before a layout that
 * uses one of these names is built.
 */
#include "ui/widgets/Widgets.h"
#include "engine/canvas/Layout.h"
#include "ui/elements/NotificationBouncer.h"
#include "ui/widgets/Checkbox.h"
#include "ui/widgets/ColorPicker.h"
#include "ui/widgets/CountryFlag.h"
#include "ui/widgets/DepressButton.h"
#include "ui/widgets/DepressToggle.h"
#include "ui/widgets/DepressToggleScale.h"
#include "ui/widgets/Emote.h"
#include "ui/widgets/FloatingText.h"
#include "ui/widgets/GenericButton.h"
#include "ui/widgets/GenericToggle.h"
#include "ui/widgets/HelpTooltipBox.h"
#include "ui/widgets/Interactable.h"
#include "ui/widgets/LinkSelector.h"
#include "ui/widgets/MultiSelect.h"
#include "ui/widgets/NavigationTab.h"
#include "ui/widgets/NumberScroller.h"
#include "ui/widgets/SlideButton.h"
#include "ui/widgets/SlideToggle.h"
#include "ui/widgets/SolidBG.h"
#include "ui/widgets/Ticker.h"
#include "ui/widgets/Tooltip.h"
#include "ui/widgets/TooltipBox.h"
#include "ui/widgets/VerifiedBadge.h"
#include "ui/widgets/VerifiedTooltip.h"

// The names are plain strings that the compiler can't check against the layouts, so a changed name
// needs the same change there. A new widget needs both its include and a line here.
void RegisterWidgets()
{
    Layout::Register<DepressButton>("DepressButton");
    // Has no include of its own name above; the class comes in with one of the other headers.
    Layout::Register<DepressButtonScale>("DepressButtonScale");
    Layout::Register<SlideButton>("SlideButton");
    Layout::Register<DepressToggle>("DepressToggle");
    Layout::Register<DepressToggleScale>("DepressToggleScale");
    Layout::Register<SlideToggle>("SlideToggle");
    Layout::Register<Checkbox>("Checkbox");
    Layout::Register<GenericButton>("GenericButton");
    Layout::Register<GenericToggle>("GenericToggle");
    Layout::Register<MultiSelect>("MultiSelect");
    Layout::Register<NumberScroller>("NumberScroller");
    Layout::Register<Ticker>("Ticker");
    Layout::Register<Tooltip>("Tooltip");
    // TooltipBoxManager fetches this type from its "TipBubble" template, so the name has to be
    // known before the first box is shown.
    Layout::Register<TooltipBox>("TooltipBox");
    Layout::Register<HelpTooltipBox>("HelpTooltipBox");
    Layout::Register<FloatingText>("FloatingText");
    Layout::Register<Emote>("Emote");
    Layout::Register<NotificationBouncer>("NotificationBouncer");
    Layout::Register<VerifiedBadge>("VerifiedBadge");
    // The same holds for the "VerifiedBubble" template, which a click on a VerifiedBadge brings
    // up.
    Layout::Register<VerifiedTooltip>("VerifiedTooltip");
    Layout::Register<LinkSelector>("LinkSelector");
    Layout::Register<NavigationTab>("NavigationTab");
    Layout::Register<CountryFlag>("CountryFlag");
    Layout::Register<Interactable>("Interactable");
    Layout::Register<ColorPicker>("ColorPicker");
    Layout::Register<SolidBG>("SolidBG");
}
