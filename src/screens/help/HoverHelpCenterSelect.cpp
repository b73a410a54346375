#include "screens/help/HoverHelpCenterSelect.h"
#include "core/device/Platform.h"
#include "engine/base/Maths.h"
#include "engine/controls/ScrollView.h"

namespace {
constexpr float Start = -650, Highest = -150, Stride = 500;
}

void HoverHelpCenterSelect::Started()
{
    if (!Platform::isTvOS()) SetEnabled(false);
}

void HoverHelpCenterSelect::ResetPosition()
{
    Place().SetAnchoredY(Start);
}

void HoverHelpCenterSelect::OnMove(Direction direction)
{
    if (direction != Direction::Up && direction != Direction::Down) return InvisibleHoverSelectable::OnMove(direction);
    MoveSelection(direction == Direction::Up ? -1 : 1);
}

void HoverHelpCenterSelect::MoveSelection(int direction)
{
    const float lowest = -Place().Above()->Height();
    Place().SetAnchoredY(Maths::Clamp(Place().AnchoredPosition().y - Stride * float(direction), lowest, Highest));
    Self().GetAbove<ScrollView>()->ShowElement(Place(), 100, ScrollView::Way::Smoothly);
}
