#include "map/CountryDecal.h"
#include "core/ColorUtil.h"
#include "core/StringUtil.h"
#include "engine/base/Color.h"
#include "engine/base/Log.h"
#include "map/BoardView.h"
#include <algorithm>

void CountryDecal::Attach(const std::string& country, const BoardView& board)
{
    for (const MapTerritoryInfo& info : board.Info().territories)
        if (StringUtil::IsEqualIgnoreCase(info.name, country)) _attachedCountry = board.GetTerritoryByID(info.id);
    if (!_attachedCountry)
        return Log::Warning("Unable to find country for decal | Decal: " + Self().Name() + " | Name: " + country);
    _offset = Self().Position() - _attachedCountry->Position(false);
}

glm::vec4 CountryDecal::ColorOfLand() const
{
    constexpr glm::vec4 hidden(0.54f, 0.54f, 0.54f, 1), blocked(0.9f, 0.9f, 0.9f, 1);
    const Territory* country = _attachedCountry->Country();
    if (country && !country->IsVisible()) return hidden;
    if (country && country->IsBlocker()) return blocked;
    // The board's light makes dark land bright.
    const glm::vec4 color = _attachedCountry->TargetTilingColor();
    const glm::vec3 hsv = Color::ToHsv(color);
    return Color::FromHsv({hsv.x, hsv.y * 0.8f, std::max(hsv.z, 0.95f)}, color.a);
}

void CountryDecal::LateStep()
{
    constexpr float lighter = 0.25f;
    if (!_attachedCountry) return;
    const BoardView* board = Self().GetAbove<BoardView>();
    const Map* map = board ? board->Watched() : nullptr;
    MeshRenderer& renderer = *Self().Get<MeshRenderer>();
    renderer.SetEnabled(!map || !map->IsShowRegionOverlay());
    Self().SetPosition(_attachedCountry->Position(false) + _offset);
    const glm::vec4 color = ColorOfLand();
    if (color == _lastSetColor) return;
    _lastSetColor = color;
    renderer.Overrides().SetColor("_Color", ColorUtil::Lighten(color, lighter));
}
