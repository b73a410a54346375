/*
 * Animates the two speech bubbles: the base class scales them in and out, one fills in an advice,
 * the other pulses its dots. A bubble stays active until its shrinking is over.
 */
#include "screens/game/help/GameAIAssistantBubbles.h"
#include "ai/assistant/AIAdvice.h"
#include "core/values/StringUtil.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Label.h"
#include "ui/widgets/HelpTooltipBox.h"
#include <cmath>

static constexpr double popTime = 0.2;

void GameAIAssistantBubble::AnimateIn()
{
    // Also drops the OnDone of a closing bubble, which would switch it off again.
    _animateTween.Kill();
    Self().SetActive(true);
    Self().SetLocalScale(glm::vec3(0));
    _animateTween = Tween::Scale(Self(), 1, popTime).SetEase(Ease::BackOut);
}

void GameAIAssistantBubble::AnimateOut()
{
    _animateTween.Kill();
    if (!Self().IsActive()) return;
    _animateTween = Tween::Scale(Self(), 0, popTime).SetEase(Ease::CubicIn).OnDone([this] { Self().SetActive(false); });
}

void GameAIAssistantBubble::HideAtOnce()
{
    _animateTween.Kill();
    Self().SetActive(false);
}

void GameAIAssistantMessageBubble::ShowMessage(const AIAdvice& advice)
{
    Get<Label>("header")->SetText(advice.header);
    Get<Label>("message")->SetText(advice.message);
    HelpTooltipBox& help = *Get<HelpTooltipBox>("help");
    help.Self().SetActive(!advice.tooltipID.empty());
    help.SetCopy(advice.tooltipID);
    AnimateIn();
}

void GameAIAssistantThinkingBubble::Open()
{
    constexpr double longest = 5;
    AnimateIn();
    // A delay left from the last opening would close this one too early.
    _delayTween.Kill();
    _delayTween = Delay(*this, longest, [this] { AnimateOut(); });
}

void GameAIAssistantThinkingBubble::Step()
{
    constexpr double speed = 2, between = 0.3;
    std::string dots;
    for (int i = 0; i < 3; ++i) {
        // The brightness swings between 0 and 1, each dot 0.3 radians ahead of the one before. At
        // game time 0 they stand at 0, 0.30 and 0.56, from black to grey.
        const auto level = float(std::abs(std::sin(Clock::Game() * speed + between * i)));
        dots += StringUtil::ColorRichText(".", glm::vec4(glm::vec3(level), 1));
    }
    Get<Label>("dots")->SetText(dots);
}
