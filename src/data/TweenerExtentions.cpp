/*
 * Applies a row's delay and easing curve to a tween, and stops whole lists of tweens.
 */
#include "data/TweenerExtentions.h"

Tween& TweenerExtentions::SetCurve(Tween& tweener, const DAnimationCurve& curveData, std::string_view curveId,
                                   double additionalDelay)
{
    // An unknown label skips the delay too, additionalDelay included.
    if (const Curve* curve = curveData.GetCurve(curveId))
        tweener.SetDelay(curveData.delay + additionalDelay).SetEase(*curve);
    return tweener;
}

void TweenerExtentions::KillAll(std::vector<Tween>& tweens)
{
    for (Tween& tween : tweens) tween.Kill();
    tweens.clear();
}
