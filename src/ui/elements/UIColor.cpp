/*
 * Derives a lighter, a deeper and a much darker tone from one colour.
 */
#include "ui/elements/UIColor.h"
#include "core/values/ColorUtil.h"

UIColor::ColorGradientInfo UIColor::GetGradient(const glm::vec4& primary)
{
    // The lowest component falls to a quarter and the middle one to half, while the highest stays:
    // (0.8, 0.4, 0.2) gives (0.8, 0.2, 0.05), and main, halfway there, is (0.8, 0.3, 0.125).
    glm::vec4 dark = ColorUtil::SetMinComponent(primary, ColorUtil::GetMinComponent(primary) * 0.25f);
    dark = ColorUtil::SetMiddleComponent(dark, ColorUtil::GetMiddleComponent(primary) * 0.5f);
    return {ColorUtil::Lighten(primary, 0.3f), glm::mix(primary, dark, 0.5f), ColorUtil::Darken(primary, 0.95f)};
}
