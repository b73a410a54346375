/*
 * Colours the four elements over a continent and keeps them at its projected centre as the camera
 * moves. They share one anchored position, and the destructor destroys them along with this
 * object.
 */
#include "map/GameMapContinentInfo.h"
#include "engine/base/Color.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Label.h"
#include "map/BoardModules.h"
#include "map/GameCamera.h"
#include "match/board/Region.h"
#include "ui/elements/UIExtension.h"
#include "ui/elements/UITools.h"
#include <algorithm>

GameMapContinentInfo::GameMapContinentInfo(const Region& continent, Graphic& bonusIcon, Label& bonusLabel,
                                           Graphic& nameIcon, Label& nameLabel)
    : _elements{bonusIcon.Self(), bonusLabel.Self(), nameIcon.Self(), nameLabel.Self()},
      _center(continent.RegionInfo()->mapLabelPosition)
{
    const glm::vec4 color = continent.GetContinentColor();
    glm::vec3 bright = Color::ToHsv(color);
    // Dark continents get readable text: a brightness of 0.4 becomes 0.7, while 0.9 stays. The
    // bonus icon keeps the true colour.
    bright.z = std::max(bright.z, 0.7f);
    bonusIcon.SetColor(color);
    bonusLabel.SetColor(Color::FromHsv(bright));
    nameLabel.SetColor(Color::FromHsv(bright));
}

GameMapContinentInfo::~GameMapContinentInfo()
{
    for (const auto& element : _elements)
        if (element) element->Destroy();
}

void GameMapContinentInfo::Update()
{
    // The canvas of the first element is used for the whole group.
    const Canvas* canvas = _elements[0]->OwnRectangle()->NearestCanvas();
    if (!canvas || !BoardModules::camera) return;
    const glm::vec2 place = UITools::GetWorldPosViaWorldCamToGuiCam(BoardModules::camera->Eye(), *canvas, _center);
    for (const auto& element : _elements) element->OwnRectangle()->SetAnchoredPosition(place);
}

void GameMapContinentInfo::SetVisible(bool isVisible)
{
    GameMapBaseInfo::SetVisible(isVisible);
    for (const auto& element : _elements) element->SetActive(isVisible);
    // Moves them at once, since the camera may have moved while they were hidden.
    if (isVisible) Update();
}
