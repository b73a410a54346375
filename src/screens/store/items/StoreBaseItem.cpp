/*
 * Turns an entry of the catalogue into the look of a tile. Initialize and Replace store the entry
 * and call Refresh, which fills in the price, lets CheckState choose one of four states and has
 * UpdateState pass it to the matching setter. These steps are virtual, so derived tiles add their
 * own parts or rules. Read supplies the colours that the setters use, so it has to run before the
 * first Refresh. When a timer runs out, OnTimerExpired either refreshes the tile or takes it out
 * of the store.
 */
#include "screens/store/items/StoreBaseItem.h"
#include "backend/Zorv.h"
#include "data/GameData.h"
#include "engine/base/Color.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/canvas/Shape.h"
#include "engine/scene/Tween.h"
#include "screens/store/StoreScreen.h"
#include "screens/store/widgets/StorePrice.h"
#include "store/ZorvStore.h"
#include "ui/focus/HoverButton.h"
#include "ui/screens/UIManager.h"

namespace {
constexpr double colorSeconds = 0.25;

void SetItemColor(Graphic& image, const glm::vec4& color, bool isAnimated)
{
    // A colour tween still running would overwrite the new colour, above all one that is set at
    // once.
    Tween::KillAll(image);
    isAnimated ? void(Tween::Color(image, color, colorSeconds)) : image.SetColor(color);
}
} // namespace

// Background, glow, border and shadow for each state, as in normal-colors="#3F88BC #9FDBFF #CDEBFB90 #04121E".
void StoreBaseItem::Read(const LayoutNode& settings)
{
    // Both tables follow the numbers of StateType, because LookOf uses the state as an index:
    // Locked is 2, so "locked-colors" stands third.
    constexpr std::string_view names[] = {"normal-colors", "active-colors", "locked-colors", "sale-colors"},
                               usual[4][4] = {
                                   {"#3F88BC", "#9FDBFF", "#CDEBFB90", "#04121E"},
                                   {"#16384E", "#3F8C62", "#6FB98AD0", "#020B12"},
                                   {"#64747F", "#A9B5BE", "#A9B5BE90", "#0B1014"},
                                   {"#B9543A", "#FFC9A8", "#FFC2A6C0", "#1E0A05"},
                               };
    for (std::size_t state = 0; state < _looks.size(); ++state) {
        std::vector<std::string> colors;
        if (!settings.ReadWords(names[state], colors)) colors.assign(std::begin(usual[state]), std::end(usual[state]));
        if (colors.size() != 4) settings.Fail("a state has four colours");
        _looks[state] = {settings.ColorNamed(colors[0]), settings.ColorNamed(colors[1]), settings.ColorNamed(colors[2]),
                         settings.ColorNamed(colors[3])};
    }
}

// Inactive ones count too, since SetPriceVisible switches the price off and must find it again to
// switch it on.
StorePrice* StoreBaseItem::Price() const
{
    const auto found = Self().GetBelow<StorePrice>(Inactive::Include);
    return found.empty() ? nullptr : found.front();
}

bool StoreBaseItem::IsPurchased() const
{
    // Either source is enough: the entry's own mark, or the store's record under its category and
    // ID.
    return (*_data)->IsPurchased() || Zorv::Store().IsPurchased((*_data)->Category(), (*_data)->ID());
}

void StoreBaseItem::Initialize(Item data)
{
    _data = std::move(data);
    if (auto* button = Self().Get<HoverButton>())
        _clicked = button->Clicked.Add([this] {
            OnClicked.Raise(*this); // may destroy it
            // Touches no member, as the tile may be gone by now.
            GameData::audio().sfx_UiHomeBlueButtons()->Play();
        });
    Refresh();
}

// Unlike Initialize it leaves the click subscription alone, so a tile already in use can take
// newer data.
void StoreBaseItem::Replace(Item data)
{
    _data = std::move(data);
    Refresh();
}

void StoreBaseItem::Refresh()
{
    // Kept for OnTimerExpired, by which time the price may no longer report the sale.
    _hasSale = (*_data)->Price().HasActiveSale();
    if (StorePrice* price = Price()) price->Initialize((*_data)->Price());
    CheckState();
    UpdateState(false);
}

// The order decides: what is owned is Active even if it is on sale, and what is still to come is
// Locked even if its price is already reduced.
void StoreBaseItem::CheckState()
{
    const ZorvStoreItem& item = **_data;
    if (IsPurchased())
        _state = StateType::Active;
    else if (item.Time().IsComingSoon())
        _state = StateType::Locked;
    else
        _state = item.Price().HasActiveSale() ? StateType::Sale : StateType::Normal;
}

void StoreBaseItem::UpdateState(bool isAnimated)
{
    switch (_state) {
    case StateType::Normal:
        return SetNormalState(isAnimated);
    case StateType::Active:
        return SetActiveState(isAnimated);
    case StateType::Locked:
        return SetLockedState(isAnimated);
    case StateType::Sale:
        return SetSaleState(isAnimated);
    }
}

void StoreBaseItem::SetNormalState(bool isAnimated)
{
    SetPressable(true);
    SetLook(LookOf(StateType::Normal), isAnimated);
}

void StoreBaseItem::SetActiveState(bool isAnimated)
{
    SetPressable(false);
    SetLook(LookOf(StateType::Active), isAnimated);
}

void StoreBaseItem::SetLockedState(bool isAnimated)
{
    SetPressable(false);
    SetLook(LookOf(StateType::Locked), isAnimated);
}

void StoreBaseItem::SetSaleState(bool isAnimated)
{
    SetPressable(true);
    SetLook(LookOf(StateType::Sale), isAnimated);
}

void StoreBaseItem::SetLook(const Look& look, bool isAnimated)
{
    auto& ground = *Self().Get<Shape>();
    ShapeStyle style = ground.Style();
    // Each channel is divided by the background's, which multiplies it again when drawn: a shadow
    // of 0.1 on a background of 0.5 gives 0.2, and 0.5 * 0.2 is 0.1. The floor of 0.01 keeps a
    // black channel from dividing by zero.
    style.foot = look.shadow / glm::max(look.background, 0.01f); // its colour multiplies the foot's, too
    // The division also changed the alpha, so it is put back to opaque.
    style.foot.a = 1;
    ground.SetStyle(style);
    SetItemColor(ground, look.background, isAnimated);
    // The glow keeps 60% of its alpha: 1 becomes 0.6.
    SetItemColor(*Get<Graphic>("glow"), look.glow * glm::vec4(1, 1, 1, 0.6f), isAnimated);
    SetItemColor(*Get<Graphic>("border"), look.border, isAnimated);
}

void StoreBaseItem::SetPressable(bool isPressable)
{
    if (auto* button = Self().Get<HoverButton>()) button->SetInteractable(isPressable); // arrows lead on from it
}

void StoreBaseItem::SetPriceVisible(bool isVisible)
{
    StorePrice* price = Price();
    if (!price) return;
    // A free entry shows no price even when one is asked for.
    price->Self().SetActive(isVisible && (*_data)->Price().Currency() != StoreCurrency::Free);
    price->SetOnSale(_state == StateType::Sale);
}

void StoreBaseItem::SetOwned(bool isOwned)
{
    Get("inside/owned")->SetActive(isOwned);
}

// Only a Normal tile that had no sale at its last Refresh and isn't still sold leaves the store. A
// Locked tile whose wait has ended is refreshed instead, and CheckState then finds its new state.
void StoreBaseItem::OnTimerExpired()
{
    if (_state != StateType::Normal || _hasSale || IsStillSold()) return Refresh();
    if (auto* store = UIManager::Store()) store->RemoveItem(*this);
}
