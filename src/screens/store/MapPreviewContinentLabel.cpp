/*
 * Colours and names one label, then keeps it over its spot on the board. Setup stores the world
 * position and fades the label in; Follow projects that position through the camera it is given,
 * so it must be called again whenever the camera moves.
 */
#include "screens/store/MapPreviewContinentLabel.h"
#include "core/values/StringUtil.h"
#include "engine/base/Color.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Label.h"
#include "engine/scene/Tween.h"
#include "ui/elements/UITools.h"
#include "ui/elements/WideOrTall.h"
#include <algorithm>

void MapPreviewContinentLabel::Setup(const std::string& name, const glm::vec4& color, const glm::vec3& place)
{
    _place = place;
    glm::vec3 bright = Color::ToHsv(color); // to be read on a dark ground
    // Caps the saturation and lifts the brightness while the hue stays: 0.9 and 0.5 become 0.6 and
    // 0.95.
    bright.y = std::min(bright.y, 0.6f);
    bright.z = std::max(bright.z, 0.95f);
    const glm::vec4 ink = Color::FromHsv(bright);
    constexpr float longName = 150;
    Label& text = *Get<Label>("ground/name");
    text.SetText(name);
    // Measured only after the text is set, as the width depends on it.
    if (text.PreferredSize().x > longName) text.SetText(StringUtil::InTwoLines(name));
    text.SetColor(ink);
    Get<Graphic>("tip")->SetColor(ink);
    auto& group = *Self().Get<Group>();
    group.SetAlpha(0);
    Tween::Alpha(group, 1, 0.2);
}

void MapPreviewContinentLabel::Follow(const Camera& camera)
{
    const Canvas& canvas = *Place().NearestCanvas();
    const glm::vec3 place = UITools::GetWorldPosViaWorldCamToGuiCam(camera, canvas, _place);
    Place().SetAnchoredPosition({place.x, place.y});
    Self().SetLocalScale(glm::vec3(WideOrTall::IsTall(canvas.Place().Width()) ? 0.7f : 1)); // also when it is resized
}
