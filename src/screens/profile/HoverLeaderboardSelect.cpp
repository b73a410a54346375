#include "screens/profile/HoverLeaderboardSelect.h"
#include "backend/Zorv.h"
#include "backend/social/ZorvLeaderboard.h"
#include "core/device/Platform.h"
#include "engine/base/Maths.h"
#include "screens/profile/LeaderboardScreen.h"

namespace {
constexpr int Margin = 4, Stride = 5; // players
}

void HoverLeaderboardSelect::Started()
{
    if (!Platform::isTvOS()) SetEnabled(false);
}

void HoverLeaderboardSelect::ResetPosition()
{
    currentIndex = 0;
    Place().SetAnchoredY(LeaderboardScreen::GetLeaderboardItemYPos(Margin));
}

void HoverLeaderboardSelect::OnMove(Direction direction)
{
    if (direction != Direction::Up && direction != Direction::Down) return InvisibleHoverSelectable::OnMove(direction);
    MoveSelection(direction == Direction::Up ? -1 : 1);
}

void HoverLeaderboardSelect::MoveSelection(int direction)
{
    const int last = int(Zorv::Leaderboard().Players().size()) - Margin;
    currentIndex = Maths::Clamp(currentIndex + Stride * direction, Margin, last);
    Place().SetAnchoredY(LeaderboardScreen::GetLeaderboardItemYPos(currentIndex));
}
