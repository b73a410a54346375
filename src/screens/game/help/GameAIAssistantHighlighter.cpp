/*
 * Lays a frame around a button or around one or more territories. SetTarget stores one kind of
 * target and drops the other, TargetArea turns it into a rectangle in the parent's space, and
 * MoveTarget jumps or glides there. After that Step keeps the frame in place. Initialize has to
 * run first, since the fades and IsShowing need the group.
 */
#include "screens/game/help/GameAIAssistantHighlighter.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/canvas/Group.h"
#include "map/MapDisplay.h"
#include "match/board/Region.h"
#include "screens/game/help/GameMapArea.h"

namespace {
constexpr float padding = 14;
constexpr double fadeTime = 0.5;
} // namespace

void GameAIAssistantHighlighter::Initialize()
{
    _canvasGroup = Self().Get<Group>();
    _canvasGroup->SetAlpha(0);
    Self().SetActive(false);
}

bool GameAIAssistantHighlighter::IsShowing() const
{
    // Also true while it fades out, so a new target in that time is reached by gliding.
    return _canvasGroup->Alpha() > 0;
}

void GameAIAssistantHighlighter::AnimateIn()
{
    _fade.Kill();
    Self().SetActive(true);
    _fade = Tween::Alpha(*_canvasGroup, 1, fadeTime);
}

void GameAIAssistantHighlighter::AnimateOut()
{
    _fade.Kill();
    _fade = Tween::Alpha(*_canvasGroup, 0, fadeTime).OnDone([this] { Self().SetActive(false); });
}

void GameAIAssistantHighlighter::SetTarget(Object& element)
{
    Self().SetIndex(-1);
    _element = element;
    _land.clear();
    MoveTarget(IsShowing());
}

void GameAIAssistantHighlighter::SetTarget(Territory& territory)
{
    SetLand({territory});
}

void GameAIAssistantHighlighter::SetTarget(const Region& region)
{
    SetLand({region.Territories().begin(), region.Territories().end()});
}

void GameAIAssistantHighlighter::SetLand(std::vector<Ref<Territory>> land)
{
    Self().SetIndex(0);
    _element = nullptr;
    _land = std::move(land);
    MoveTarget(IsShowing());
}

Rect GameAIAssistantHighlighter::TargetArea() const
{
    const Rectangle& above = *Place().Above();
    Rect area;
    if (_element) {
        const Rect pixels = _element->OwnRectangle()->Pixels();
        area = {above.FromPixel(pixels.low), above.FromPixel(pixels.high)};
    }
    for (const Ref<Territory>& land : _land) {
        const Rect one = land ? GameMapArea::Of(*land, above) : Rect();
        if (one.IsEmpty()) continue;
        // Joins the areas into one: (10, 10) to (50, 40) and (40, 20) to (90, 60) give (10, 10) to
        // (90, 60), before the padding.
        area = area.IsEmpty() ? one : Rect{glm::min(area.low, one.low), glm::max(area.high, one.high)};
    }
    return area.IsEmpty() ? area : area.Grown(padding);
}

void GameAIAssistantHighlighter::MoveTarget(bool animate)
{
    const Rect frame = TargetArea();
    const DAnimationCurve& curve = *GameData::ani().tutorial_Mask();
    _lower.Kill();
    _upper.Kill();
    if (!animate) return Place().SetOffsets(frame.low, frame.high);
    _lower = TweenerExtentions::SetCurve(Tween::LowerOffset(Place(), frame.low, curve.duration), curve, "min");
    _upper = TweenerExtentions::SetCurve(Tween::UpperOffset(Place(), frame.high, curve.duration), curve, "max");
}

void GameAIAssistantHighlighter::Step()
{
    // The glide aims at where the target was when it began; correcting it now would fight the
    // tweens. Once they end, any shift since then is made up here. A target without an area leaves
    // the frame where it is.
    if (_lower.IsActive() || _upper.IsActive()) return;
    const Rect frame = TargetArea();
    if (!frame.IsEmpty() && frame != Rect{Place().LowerOffset(), Place().UpperOffset()})
        Place().SetOffsets(frame.low, frame.high);
}
