#include "data/TweenerExtentions.h"

Tween& TweenerExtentions::SetCurve(Tween& tweener, const DAnimationCurve& curveData, std::string_view curveId,
                                   double additionalDelay)
{
    if (const Curve* curve = curveData.GetCurve(curveId))
        tweener.SetDelay(curveData.delay + additionalDelay).SetEase(*curve);
    return tweener;
}
