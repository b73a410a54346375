/*
 * A focus target beside the leaderboard's rows on TV that moves through the list five players at a
 * time. While a row has the focus, Step keeps this target level with it and notes its index. Once
 * the target has the focus itself, up and down go to MoveSelection, which jumps on from that index
 * and scrolls the list along. The sign shows only while it is selected.
 */
#include "screens/profile/HoverLeaderboardSelect.h"
#include "backend/Zorv.h"
#include "backend/social/ZorvLeaderboard.h"
#include "core/device/Platform.h"
#include "engine/base/Maths.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/ScrollView.h"
#include "screens/profile/LeaderboardScreen.h"

namespace {
constexpr int margin = 4, stride = 5; // players
}

void HoverLeaderboardSelect::Started()
{
    if (!Platform::isTvOS()) SetEnabled(false);
}

// It waits left of the row that has the focus, and away from everything while none has it.
void HoverLeaderboardSelect::Step()
{
    constexpr float away = 5000;
    // While it has the focus, MoveSelection alone decides where it stands.
    if (IsSelected()) return;
    const Object* row = EventSystem::Selected();
    const bool isBeside = row && row->Parent() == Self().Parent();
    Place().SetAnchoredY(isBeside ? row->OwnRectangle()->AnchoredPosition().y : away);
    // A row's position divided by that of row 1 gives its index: if row 1 is at -80, a row at -560
    // is number 7. Rounding takes out small errors of the float.
    if (isBeside)
        currentIndex = Maths::RoundToEven(Place().AnchoredPosition().y / LeaderboardScreen::GetLeaderboardItemYPos(1));
}

void HoverLeaderboardSelect::ResetPosition()
{
    // The index starts at 0 although the place is that of row 4: a first step down leads to 5, one
    // up is held at 4.
    currentIndex = 0;
    Place().SetAnchoredY(LeaderboardScreen::GetLeaderboardItemYPos(margin));
}

void HoverLeaderboardSelect::OnSelect(const SelectEvent& event)
{
    InvisibleHoverSelectable::OnSelect(event);
    _sign->SetActive(true);
}

void HoverLeaderboardSelect::OnDeselect()
{
    InvisibleHoverSelectable::OnDeselect();
    _sign->SetActive(false);
}

void HoverLeaderboardSelect::OnMove(Direction direction)
{
    if (direction != Direction::Up && direction != Direction::Down) return InvisibleHoverSelectable::OnMove(direction);
    MoveSelection(direction == Direction::Up ? -1 : 1);
}

void HoverLeaderboardSelect::MoveSelection(int direction)
{
    constexpr float seenAround = 360;
    const int last = int(Zorv::Leaderboard().Players().size()) - margin;
    // Stops 4 short of the player count: with 50 players the last index is 46, so from 44 a step
    // down gives 46 and not 49.
    currentIndex = Maths::Clamp(currentIndex + stride * direction, margin, last);
    Place().SetAnchoredY(LeaderboardScreen::GetLeaderboardItemYPos(currentIndex));
    Self().GetAbove<ScrollView>()->ShowElement(Place(), seenAround, ScrollView::Way::Smoothly);
}

void HoverLeaderboardSelect::Read(const LayoutNode& settings)
{
    InvisibleHoverSelectable::Read(settings);
    settings.Link("sign", _sign);
}
