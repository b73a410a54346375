/*
 * Passes what the map wants to show on to the parts that Read links from the layout. Read has to
 * come first, for the setters use the background and the label unchecked; the ring alone may be
 * absent.
 */
#include "map/GameMapPuck.h"
#include "core/values/IntUtil.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"

void GameMapPuck::SetBackground(Sprite* sprite)
{
    _background->SetSprite(sprite);
}

void GameMapPuck::SetBackgroundColor(const glm::vec4& color)
{
    // The alpha of the argument is dropped, so a fade survives a change of colour.
    _background->SetColor({glm::vec3(color), _background->Alpha()});
}

void GameMapPuck::SetBackgroundOpacity(float value)
{
    _background->SetAlpha(value);
}

void GameMapPuck::SetUnits(std::string_view units)
{
    _unitsLabel->SetText(units);
}

void GameMapPuck::SetUnits(int units)
{
    SetUnits(IntUtil::ToString(units));
}

void GameMapPuck::SetUnitsColor(const glm::vec4& color)
{
    _unitsLabel->SetColor(color);
}

void GameMapPuck::SetUnitsFontSize(float size)
{
    _unitsLabel->SetFontSize(size);
}

void GameMapPuck::SetUnitsFontScale(float scale)
{
    _unitsLabel->Self().SetLocalScale({scale, scale, 1});
}

void GameMapPuck::SetRing(float scale)
{
    if (!_ring) return;
    // A scale below 0 counts as none too.
    _ring->SetActive(scale > 0);
    _ring->SetLocalScale(glm::vec3(scale));
}

void GameMapPuck::Read(const LayoutNode& settings)
{
    settings.Link("background", _background);
    settings.Link("units", _unitsLabel);
    settings.Link("ring", _ring);
}
