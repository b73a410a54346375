/*
 * Shows a number on a badge that pops in with the first idea, bounces at each change and shrinks
 * away at zero. SetCounter picks the animation, and each animation first stops the one before it.
 */
#include "screens/game/help/GameAIAssistantAdviceCounter.h"
#include "core/values/IntUtil.h"
#include "engine/canvas/Label.h"

namespace {
constexpr double popTime = 0.5;
constexpr glm::vec3 punch(0, 0, 25);
constexpr float grown = 1.2f;
} // namespace

void GameAIAssistantAdviceCounter::SetCounter(int counter)
{
    if (counter == _counter) return;
    // Read before anything changes: from 0 to 1 the badge pops in, from 1 to 2 it bounces. One
    // that is still shrinking counts as visible, and the bounce brings it back.
    const bool wasVisible = Self().IsActive();
    _counter = counter;
    if (counter < 1) return AnimateOut();
    Self().Get<Label>()->SetText(IntUtil::ToString(counter));
    wasVisible ? Bounce() : AnimateIn();
}

// A punch cut off halfway would leave the badge tilted, so the turn is reset. The scale is left to
// the caller.
void GameAIAssistantAdviceCounter::StopAnimations()
{
    _scale.Kill();
    _turn.Kill();
    Self().SetLocalEuler({0, 0, 0});
}

void GameAIAssistantAdviceCounter::AnimateIn()
{
    StopAnimations();
    Self().SetActive(true);
    _scale = Tween::Scale(Self(), 1, popTime).SetEase(Ease::BounceOut);
    _turn = Tween::PunchRotation(Self(), punch, popTime);
}

void GameAIAssistantAdviceCounter::AnimateOut()
{
    StopAnimations();
    _scale = Tween::Scale(Self(), 0, popTime).SetEase(Ease::BackIn).OnDone([this] { Self().SetActive(false); });
}

void GameAIAssistantAdviceCounter::Bounce()
{
    StopAnimations();
    Self().SetLocalScale(glm::vec3(grown));
    _scale = Tween::Scale(Self(), 1, popTime).SetEase(Ease::BackIn);
}

void GameAIAssistantAdviceCounter::Shake()
{
    if (!Self().IsActive()) return;
    StopAnimations();
    Self().SetLocalScale(glm::vec3(grown));
    _scale = Tween::Scale(Self(), 1, 2 * popTime).SetEase(Ease::BackIn);
    _turn = Tween::PunchRotation(Self(), punch, 2 * popTime);
}
