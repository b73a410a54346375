#pragma once
#include "data/DAnimationCurve.h"
#include "engine/scene/Tween.h"
#include <vector>

class TweenerExtentions {
public:
    // Moves as the labelled curve of the row says, after the row's delay. Without such a curve nothing changes.
    static Tween& SetCurve(Tween& tweener, const DAnimationCurve& curveData, std::string_view curveId,
                           double additionalDelay = 0);
    static Tween SetCurve(Tween&& tweener, const DAnimationCurve& curveData, std::string_view curveId,
                          double additionalDelay = 0)
    {
        return SetCurve(tweener, curveData, curveId, additionalDelay);
    }
    static void KillAll(std::vector<Tween>& tweens); // and empties the list
};
