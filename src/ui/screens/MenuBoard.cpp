/*
 * Fills a canvas image with the thumbnail of a board and lets it circle slowly behind the menus.
 * The image stays transparent until its texture has loaded, and Step then derives size and
 * position from the clock alone, so no motion state is kept between frames.
 */
#include "ui/screens/MenuBoard.h"
#include "assets/ZorvAddressable.h"
#include "core/objects/GameObjectUtil.h"
#include "data/DCustom.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Image.h"
#include "engine/drawing/Material.h"
#include <numbers>

void MenuBoard::Created()
{
    static const Material& soft = []() -> Material& {
        Material& nearer = *new Material("soft"); // it is seen from nearer than other boards
        nearer.SetFloat("_Rows", 230);
        return nearer;
    }();
    _image = GameObjectUtil::GetOrAdd<Image>(Self());
    _image->SetMaterial(&soft);
    _image->SetAlpha(0);
}

void MenuBoard::Enabled()
{
    _picture = ZorvAddressable::Load<Texture>(std::string(GameData::custom().custom_classic()->thumbnail));
    _picture.AddLoadListener([this](Texture* texture) {
        _image->SetTexture(texture);
        _image->SetAlpha(texture ? 1 : 0);
    });
}

// Round and round, a little nearer on one side than on the other.
void MenuBoard::Step()
{
    constexpr double seconds = 90, ratio = 16.0 / 9;
    constexpr float nearest = 1.5f, farthest = 1.25f, way = 0.12f;
    const auto turn = float(Clock::Unscaled() / seconds * 2 * std::numbers::pi);
    const glm::vec2 window = Place().Above()->Size();
    const float height = std::max(window.y, window.x / float(ratio)) *
                         (farthest + (nearest - farthest) * (0.5f + 0.5f * std::cos(turn)));
    // Half of what the picture has beyond the window bounds the shift, so no edge comes into view.
    // In a 1600 by 900 window the farthest size is 2000 by 1125: the shift of 240 is cut to the
    // room of 200.
    const glm::vec2 size(height * float(ratio), height), room = (size - window) / 2.0f;
    Place().SetSize(size);
    Place().SetAnchoredPosition(glm::clamp(size * way * glm::vec2(std::cos(turn), std::sin(turn)), -room, room));
}
