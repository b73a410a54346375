/*
 * Keeps the tinted layer and the light rays behind the menus and lets other screens adjust them.
 * Init has to run first, since all other methods work directly on the two components fetched
 * there.
 */
#include "screens/menus/BackgroundScreen.h"
#include "core/values/ColorUtil.h"
#include "engine/canvas/Graphic.h"
#include "match/board/MapInfo.h"
#include "ui/effects/RaySpinner.h"

void BackgroundScreen::Init()
{
    BaseScreen::Init();
    backgroundImage = Get<Graphic>("color");
    spinner = Get<RaySpinner>("spinner");
}

void BackgroundScreen::ToggleGlow(bool value)
{
    spinner->ToggleVisible(value, false);
}

void BackgroundScreen::AnimatePopin()
{
    spinner->ToggleVisible(true, true);
}

void BackgroundScreen::SetDefaultBackgroundColor(double duration)
{
    const MapInfo* classic = MapsInfo::GetMapInfo("classic");
    SetBackgroundColor(classic ? classic->backgroundColor : ColorUtil::FromHexString("#32A7EC"), duration);
}

void BackgroundScreen::SetBackgroundColor(const glm::vec4& color, double duration)
{
    // The running fade is stopped first, or it would go on writing its own colours over the new
    // one. With a duration of zero or less no new tween takes its place, so nothing else would end
    // it.
    backgroundColorTween.Kill();
    backgroundColorTween = {};
    if (duration <= 0) return backgroundImage->SetColor(color);
    backgroundColorTween = Tween::Color(*backgroundImage, color, duration);
}

const glm::vec4& BackgroundScreen::BackgroundColor() const
{
    return backgroundImage->Color();
}

void BackgroundScreen::SetSpinnerScale(SpinnerScale scale)
{
    const float size = scale == SpinnerScale::Large ? 2 : 1.333333f;
    spinner->Self().SetLocalScale({size, size, 1});
}

void BackgroundScreen::SetSpinnerPosition(glm::vec2 position)
{
    spinner->Place().SetAnchoredPosition(position);
}

void BackgroundScreen::SetSpinnerAlpha(float alpha)
{
    spinner->SetAlpha(alpha);
}
