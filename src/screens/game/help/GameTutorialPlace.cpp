/*
 * Picks the height at which the bubble and the guide hide least of the rectangles passed in.
 * Arrange sets width and x from the overlay's width; Height then rates candidate heights through
 * Covered, which reads those x values, so Arrange comes first. No y is set here: Height returns
 * the bubble's, and the guide's lies GuideAbove higher.
 */
#include "screens/game/help/GameTutorialPlace.h"
#include "engine/canvas/Rectangle.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <limits>

namespace {
float Common(const Rect& one, const Rect& other) // an area
{
    const Rect both = one.Overlap(other);
    return both.IsEmpty() ? 0 : both.Width() * both.Height();
}

// Where an element will stand when it has arrived, whatever its scale is now.
Rect AreaAt(const Rectangle& element, float y)
{
    const Rect inside = element.Inside();
    const glm::vec2 place(element.AnchoredPosition().x, y);
    return {inside.low + place, inside.high + place};
}
} // namespace

GameTutorialPlace::GameTutorialPlace(Rectangle& overlay, Rectangle& guide, Rectangle& bubble)
    : _overlay(overlay), _guide(guide), _bubble(bubble)
{
}

bool GameTutorialPlace::IsNarrow() const
{
    return _overlay->Width() < 1000;
}

// A bubble 200 high in a narrow overlay puts the guide's middle 142 above its own; in a wide one
// both share a height.
float GameTutorialPlace::GuideAbove() const
{
    return IsNarrow() ? _bubble->Height() / 2 + 42 : 0;
}

void GameTutorialPlace::Arrange()
{
    constexpr float margin = 24, widest = 700;
    const bool isNarrow = IsNarrow();
    const float width = std::min(widest, _overlay->Width() - 2 * margin);
    _bubble->SetWidth(width);
    _bubble->SetAnchoredX(isNarrow ? 0 : 140);
    _bubble->Self().Find("tail")->SetActive(!isNarrow);
    _guide->SetAnchoredX(isNarrow ? -width / 2 + _guide->Width() / 2 - 8 : -336);
}

// Overlaps are added pair by pair, so what lies under both bubble and guide counts twice.
float GameTutorialPlace::Covered(float height, std::span<const Rect> seen) const
{
    const Rect bubble = AreaAt(*_bubble, height), guide = AreaAt(*_guide, height + GuideAbove());
    float covered = 0;
    for (const Rect& part : seen) covered += Common(bubble, part) + Common(guide, part);
    return covered;
}

float GameTutorialPlace::Height(DTutorial::eGuidePosition position, std::span<const Rect> seen) const
{
    constexpr float step = 250, tallStep = 330, aside = 80, hat = 45, title = 96;
    const float above = GuideAbove(), far = IsNarrow() ? tallStep : step;
    const float wished = far * float(position);
    const float overhead = std::max(_bubble->Height() / 2, above + _guide->Height() / 2 + hat);
    const float highest = _overlay->Inside().high.y - overhead - (UIManager::overlay()->Title()->isOpen() ? title : 0);
    float best = wished, bestCovered = std::numeric_limits<float>::max();
    // The strict test keeps the earlier candidate on a tie, so the wish wins when nothing is
    // covered. In a wide overlay, position 1 gives 250, 330, -250, 250, -250, 330 and 0, each cut
    // to highest before it is rated.
    for (float height : {wished, wished + aside, -wished, far, -far, far + aside, 0.0f}) {
        height = std::min(height, highest);
        const float covered = Covered(height, seen);
        if (covered >= bestCovered) continue;
        best = height;
        bestCovered = covered;
    }
    return best;
}
