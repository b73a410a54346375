/*
 * Runs a plain wardrobe tile that is normal, active or locked, and paints those states.
 * Initialize() picks the first state from ownership, and Select() and Deselect() then move between
 * normal and active through SetState(). Draw() is static and works on the tile's parts alone, so
 * CustomizationItem paints its tiles with it too, and both kinds need the same part names.
 */
#include "screens/store/looks/ContentBaseItem.h"
#include "data/DContent.h"
#include "engine/base/Color.h"
#include "engine/canvas/Graphic.h"
#include "engine/scene/Tween.h"
#include "ui/focus/HoverButton.h"
#include "ui/looks/AssetThumbnail.h"

namespace {
constexpr double colorSeconds = 0.25;

struct Look {
    glm::vec4 background, glow, border;
};
constexpr Look usual{Color::FromRgb(0x3F88BC), Color::FromRgb(0x9FDBFF, 0.55f), Color::FromRgb(0xCDEBFB, 0.56f)};
constexpr Look chosen{Color::FromRgb(0x2E7F4A), Color::FromRgb(0xC8FFC0, 0.55f), Color::FromRgb(0x8FE0A4)};
constexpr Look closed{Color::FromRgb(0x64747F), Color::FromRgb(0xA9B5BE, 0.55f), Color::FromRgb(0xA9B5BE, 0.56f)};
} // namespace

void ContentBaseItem::Draw(const PartFinder& tile, StateType state, bool animateColor)
{
    tile.Get("tile/inside/active")->SetActive(state == StateType::Active);
    tile.Get("tile/lock")->SetActive(state == StateType::Locked);
    const Look& look = state == StateType::Active ? chosen : state == StateType::Locked ? closed : usual;
    const std::pair<const char*, glm::vec4> colors[] = {
        {"tile", look.background}, {"tile/glow", look.glow}, {"tile/border", look.border}};
    for (const auto& [part, color] : colors) {
        Graphic& graphic = *tile.Get<Graphic>(part);
        // Both arms of the conditional must have the same type, so the tween's result is cast to
        // void.
        animateColor ? void(Tween::Color(graphic, color, colorSeconds)) : graphic.SetColor(color);
    }
}

void ContentBaseItem::Initialize(const DContent& data)
{
    _clicked = Get<HoverButton>("tile")->Clicked.Add([this] { OnClicked.Raise(*this); });
    Get("tile/inside/sold")->SetActive(false);
    _state = data.IsOwned() ? StateType::Normal : StateType::Locked;
    Get<AssetThumbnail>("tile/inside/picture/thumbnail")->Initialize(&data, nullptr, false, false, true);
    // The first colours are set at once, while later changes through SetState() fade.
    Draw(*this, _state, false);
}

void ContentBaseItem::Select()
{
    // A locked tile ignores this, and Deselect() likewise leaves it locked.
    if (_state == StateType::Normal) SetState(StateType::Active);
}

void ContentBaseItem::Deselect()
{
    if (_state == StateType::Active) SetState(StateType::Normal);
}

void ContentBaseItem::SetState(StateType state)
{
    _state = state;
    Draw(*this, state, true);
}

void ContentBaseItem::Unload()
{
    if (Object* thumbnail = Self().Find("tile/inside/picture/thumbnail")) thumbnail->Get<AssetThumbnail>()->Unload();
}
