/*
 * Ties each widget class to the name by which layouts ask for it, with one Layout::Register call
 * for each class. The name is a plain string that the compiler does not compare with the class
 * beside it, so a misspelt one still builds and the layouts that use the right name will not find
 * their widget.
 */
#include "ui/Widgets.h"
#include "engine/Layout.h"
#include "ui/Checkbox.h"
#include "ui/CountryFlag.h"
#include "ui/DepressButton.h"
#include "ui/DepressToggle.h"
#include "ui/DepressToggleScale.h"
#include "ui/Emote.h"
#include "ui/FloatingText.h"
#include "ui/GenericButton.h"
#include "ui/GenericToggle.h"
#include "ui/HelpTooltipBox.h"
#include "ui/Interactable.h"
#include "ui/LinkSelector.h"
#include "ui/MultiSelect.h"
#include "ui/NavigationTab.h"
#include "ui/NotificationBouncer.h"
#include "ui/NumberScroller.h"
#include "ui/SlideButton.h"
#include "ui/SlideToggle.h"
#include "ui/Ticker.h"
#include "ui/Tooltip.h"
#include "ui/TooltipBox.h"
#include "ui/VerifiedBadge.h"
#include "ui/VerifiedTooltip.h"

// A new widget needs both its header above and a line here. The call has to come before the first
// layout that names one of these widgets is built.
void RegisterWidgets()
{
    Layout::Register<DepressButton>("DepressButton");
    // DepressButtonScale has no header of its own in the list above; its declaration comes in
    // through one of the others, so take care when removing an include that looks unneeded.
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
    Layout::Register<TooltipBox>("TooltipBox");
    Layout::Register<HelpTooltipBox>("HelpTooltipBox");
    Layout::Register<FloatingText>("FloatingText");
    Layout::Register<Emote>("Emote");
    Layout::Register<NotificationBouncer>("NotificationBouncer");
    Layout::Register<VerifiedBadge>("VerifiedBadge");
    Layout::Register<VerifiedTooltip>("VerifiedTooltip");
    Layout::Register<LinkSelector>("LinkSelector");
    Layout::Register<NavigationTab>("NavigationTab");
    Layout::Register<CountryFlag>("CountryFlag");
    Layout::Register<Interactable>("Interactable");
}
