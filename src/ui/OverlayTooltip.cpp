/*
 * Reports a tooltip that is closed at all times, with 0 seconds open. Init hands over to
 * BaseModule, while opening, closing and updating change nothing.
 */
#include "ui/OverlayTooltip.h"

void OverlayTooltip::Open(const DTranslation* copy, Rectangle& target, double delay, eEdge edge,
                          const Arguments& arguments)
{
}
void OverlayTooltip::Open(Tooltip& tooltip, const Arguments& arguments) {}
void OverlayTooltip::Close(bool fromBack) {}
void OverlayTooltip::SetTooltipClosedCallback(std::function<void()> onClosed, bool callFromBack) {}
bool OverlayTooltip::isOpen() const
{
    return false;
}
double OverlayTooltip::timeOpen() const
{
    return 0;
}
void OverlayTooltip::Init()
{
    BaseModule::Init();
}
void OverlayTooltip::OnUpdate() {}
