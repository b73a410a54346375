/*
 * Ties a landmark to the territory of a given name and keeps its colour in step with that land.
 * Attach has to find the territory first; until then LateStep does nothing. Afterwards LateStep
 * hides the landmark under the region overlay and passes a colour on when it has changed.
 */
#include "map/CountryDecal.h"
#include "core/values/ColorUtil.h"
#include "core/values/StringUtil.h"
#include "engine/base/Log.h"
#include "map/BoardView.h"

void CountryDecal::Attach(const std::string& country, const BoardView& board)
{
    // The search doesn't stop at a match, so the last territory of that name counts.
    for (const MapTerritoryInfo& info : board.Info().territories)
        if (StringUtil::IsEqualIgnoreCase(info.name, country)) _attachedCountry = board.GetTerritoryByID(info.id);
    if (_attachedCountry) return Self().SetParent(&_attachedCountry->Self(), Keep::World);
    Log::Warning("Unable to find country for decal | Decal: " + Self().Name() + " | Name: " + country);
}

glm::vec4 CountryDecal::ColorOfLand() const
{
    constexpr glm::vec4 hidden(0.54f, 0.54f, 0.54f, 1), blocked(0.9f, 0.9f, 0.9f, 1);
    const Territory* country = _attachedCountry->Country();
    // Being unseen comes before being blocked, so a hidden blocker doesn't show as one.
    if (country && !country->IsVisible()) return hidden;
    if (country && country->IsBlocker()) return blocked;
    constexpr float touch = 0.3f; // walls and roofs keep their own colours
    return ColorUtil::Lighten(ColorUtil::SetAlpha(_attachedCountry->TargetTilingColor(), 1), 1 - touch);
}

void CountryDecal::LateStep()
{
    if (!_attachedCountry) return;
    const BoardView* board = Self().GetAbove<BoardView>();
    const Map* map = board ? board->Watched() : nullptr;
    MeshRenderer& renderer = *Self().Get<MeshRenderer>();
    renderer.SetEnabled(!map || !map->IsShowRegionOverlay());
    const glm::vec4 color = ColorOfLand();
    // The stored colour starts at -1 in all channels, so the first real one is written.
    if (color == _lastSetColor) return;
    _lastSetColor = color;
    renderer.Overrides().SetColor("_Color", color);
}
