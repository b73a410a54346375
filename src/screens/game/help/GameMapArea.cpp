/*
 * Finds the rectangle that a territory covers on a canvas by projecting the corners of its bounds
 * through the main camera. The result is empty if the view, the camera or the canvas is missing.
 */
#include "screens/game/help/GameMapArea.h"
#include "map/MapDisplay.h"
#include "ui/elements/UITools.h"
#include "ui/screens/UIManager.h"
#include <limits>

Rect GameMapArea::Of(const Territory& territory, const Rectangle& space)
{
    const TerritoryView* view = MapDisplay::View(territory);
    const Camera* camera = UIManager::MainCamera();
    const Canvas* canvas = space.NearestCanvas();
    if (!view || !camera || !canvas) return {};
    constexpr float far = std::numeric_limits<float>::max();
    const Bounds& bounds = view->GetBounds();
    // Starts inside out, so the first corner sets both ends.
    Rect area{glm::vec2(far), glm::vec2(-far)};
    for (int corner = 0; corner < 8; ++corner) {
        // Each bit picks low or high on one axis: corner 5, binary 101, is high x, low y, high z.
        const glm::vec3 point(corner & 1 ? bounds.high.x : bounds.low.x, corner & 2 ? bounds.high.y : bounds.low.y,
                              corner & 4 ? bounds.high.z : bounds.low.z);
        const glm::vec2 seen(UITools::GetWorldPosViaWorldCamToGuiCam(*camera, *canvas, point));
        area = {glm::min(area.low, seen), glm::max(area.high, seen)};
    }
    return area;
}
