/*
 * Moves a frame onto a territory or a screen element and fades it in and out. Both SetTarget
 * overloads turn their target into a rectangle in the parent's coordinates and hand it to
 * MoveTarget, which glides if the frame is visible and jumps if not.
 */
#include "screens/game/GameAIAssistantHighlighter.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/canvas/Group.h"
#include "map/MapDisplay.h"
#include "screens/game/GameMapArea.h"

namespace {
constexpr float Padding = 14;
constexpr double FadeTime = 0.5;
} // namespace

void GameAIAssistantHighlighter::Initialize()
{
    _canvasGroup = Self().Get<Group>();
    _canvasGroup->SetAlpha(0);
    Self().SetActive(false);
}

bool GameAIAssistantHighlighter::IsShowing() const
{
    // Still true during a fade out, so a target set then makes the frame glide.
    return _canvasGroup->Alpha() > 0;
}

void GameAIAssistantHighlighter::AnimateIn()
{
    // Stops a fade out that would otherwise deactivate the object when it ends.
    _fade.Kill();
    Self().SetActive(true);
    _fade = Tween::Alpha(*_canvasGroup, 1, FadeTime);
}

void GameAIAssistantHighlighter::AnimateOut()
{
    _fade.Kill();
    _fade = Tween::Alpha(*_canvasGroup, 0, FadeTime).OnDone([this] { Self().SetActive(false); });
}

void GameAIAssistantHighlighter::SetTarget(const Object& element)
{
    Self().SetIndex(-1);
    const Rect pixels = element.OwnRectangle()->Pixels();
    const Rectangle& above = *Place().Above();
    MoveTarget({above.FromPixel(pixels.low), above.FromPixel(pixels.high)}, IsShowing());
}

void GameAIAssistantHighlighter::SetTarget(const Territory& territory)
{
    Self().SetIndex(0);
    MoveTarget(GameMapArea::Of(territory, *Place().Above()), IsShowing());
}

void GameAIAssistantHighlighter::MoveTarget(const Rect& rect, bool animate)
{
    const Rect frame = rect.Grown(Padding);
    const DAnimationCurve& curve = *GameData::ani().tutorial_Mask();
    // Both are stopped even for a jump, or a glide still under way would overwrite the new
    // offsets.
    _lower.Kill();
    _upper.Kill();
    if (!animate) return Place().SetOffsets(frame.low, frame.high);
    _lower = TweenerExtentions::SetCurve(Tween::LowerOffset(Place(), frame.low, curve.duration), curve, "min");
    _upper = TweenerExtentions::SetCurve(Tween::UpperOffset(Place(), frame.high, curve.duration), curve, "max");
}
