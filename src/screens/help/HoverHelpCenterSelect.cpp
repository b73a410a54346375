/*
 * Moves a marker over a long help page in fixed steps and has the scroll view follow it; off tvOS
 * it switches itself off.
 */
#include "screens/help/HoverHelpCenterSelect.h"
#include "core/device/Platform.h"
#include "engine/base/Maths.h"
#include "engine/controls/ScrollView.h"

namespace {
constexpr float start = -650, highest = -150, stride = 500;
}

void HoverHelpCenterSelect::Started()
{
    if (!Platform::isTvOS()) SetEnabled(false);
}

void HoverHelpCenterSelect::ResetPosition()
{
    Place().SetAnchoredY(start);
}

void HoverHelpCenterSelect::OnMove(Direction direction)
{
    if (direction != Direction::Up && direction != Direction::Down) return InvisibleHoverSelectable::OnMove(direction);
    MoveSelection(direction == Direction::Up ? -1 : 1);
}

void HoverHelpCenterSelect::MoveSelection(int direction)
{
    const float lowest = -Place().Above()->Height();
    // Down is negative: from -650 one step down gives -1150 and one up -150, the upper limit. The
    // lower limit is the height of the parent.
    Place().SetAnchoredY(Maths::Clamp(Place().AnchoredPosition().y - stride * float(direction), lowest, highest));
    Self().GetAbove<ScrollView>()->ShowElement(Place(), 100, ScrollView::Way::Smoothly);
}
