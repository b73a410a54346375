/*
 * Runs a wardrobe tile through its four states and moves its picture to suit them. Initialize()
 * works out the state from ownership and from the offer, if there is one. Select(), Deselect() and
 * OnPurchased() each accept a single starting state and ignore calls in any other, so callers may
 * call them on tiles of every kind. After each change UpdateState() repaints the tile from the
 * state alone.
 */
#include "screens/store/looks/CustomizationItem.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "data/DContent.h"
#include "engine/scene/Tween.h"
#include "screens/store/looks/ContentBaseItem.h"
#include "screens/store/widgets/StorePrice.h"
#include "ui/focus/HoverButton.h"
#include "ui/looks/AssetThumbnail.h"

namespace {
constexpr double moveSeconds = 0.25;
constexpr float chosenRisesBy = 20;

// Things fill their pictures more or less.
float ScaleOf(ZorvCustomization::CategoryType category)
{
    using enum ZorvCustomization::CategoryType;
    if (category == Troop) return 1.5f;
    if (category == Dice) return 1.15f;
    return category == Frame ? 1.08f : category == Avatar ? 1.24f : 1;
}
} // namespace

void CustomizationItem::Initialize(const DContent& data, const ZorvPurchasableItem* purchasableItem)
{
    _data = &data;
    // The tile keeps its own copy, so it doesn't depend on how long the caller's item lives.
    _purchasableItem = purchasableItem ? std::optional(*purchasableItem) : std::nullopt;
    _category = ZorvCustomization::GetCategory(&data);
    _clicked = Get<HoverButton>("tile")->Clicked.Add([this] { OnClicked.Raise(*this); });
    // Ownership goes first: an owned thing is Normal even if something still sells it. An offer
    // that isn't active leaves the tile Locked.
    if (data.IsOwned())
        _state = StateType::Normal;
    else
        _state = purchasableItem && purchasableItem->IsActive() ? StateType::Purchasable : StateType::Locked;
    auto& thumbnail = *Get<AssetThumbnail>("tile/inside/picture/thumbnail");
    const float scale = ScaleOf(_category);
    thumbnail.Self().SetLocalScale({scale, scale, 1});
    thumbnail.Initialize(&data, &Zorv::User().Customization().Color(), false, true, true);
    thumbnail.SetGreyscale(_state == StateType::Locked);
    UpdateState(false);
}

void CustomizationItem::UpdateState(bool animateColor)
{
    using enum StateType;
    Get("tile/inside/sold")->SetActive(_state == Purchasable);
    // The price can be read without a check, because Initialize() sets Purchasable only when it
    // was given an item.
    if (_state == Purchasable) Get<StorePrice>("tile/inside/sold/price")->Initialize((*_purchasableItem)->Price());
    using Look = ContentBaseItem::StateType;
    // Purchasable has no look of its own and is painted as Normal, with the price part on top.
    ContentBaseItem::Draw(*this,
                          _state == Selected ? Look::Active
                          : _state == Locked ? Look::Locked
                                             : Look::Normal,
                          animateColor);
    PositionThumbnail(_state == Selected || _state == Purchasable);
}

// Above the tile's foot is less room: tall things get smaller, and avatars stand behind it.
void CustomizationItem::PositionThumbnail(bool moveUp)
{
    using enum ZorvCustomization::CategoryType;
    constexpr float aboveFoot = 0.78f;
    const bool isTall = _category == Troop || _category == Frame;
    Rectangle& thumbnail = *Get<Rectangle>("tile/inside/picture/thumbnail");
    Tween::AnchoredY(thumbnail, moveUp ? LiftedBy() : 0, moveSeconds);
    // A selected troop shrinks from 1.5 to 1.5 * 0.78 = 1.17, while dice stay at 1.15 and are only
    // lifted.
    Tween::Scale(thumbnail.Self(), ScaleOf(_category) * (moveUp && isTall ? aboveFoot : 1), moveSeconds);
}

float CustomizationItem::LiftedBy() const
{
    using enum ZorvCustomization::CategoryType;
    return _category == Avatar ? 3 : _category == Troop || _category == Frame ? 24 : _category == Dice ? 34 : 38;
}

void CustomizationItem::Select()
{
    // Things that aren't owned can't be selected, so a Purchasable tile needs OnPurchased() first.
    if (_state != StateType::Normal) return;
    _state = StateType::Selected;
    Tween::AnchoredY(*Get<Rectangle>("tile"), chosenRisesBy, moveSeconds);
    UpdateState(true);
}

void CustomizationItem::Deselect()
{
    if (_state != StateType::Selected) return;
    _state = StateType::Normal;
    Tween::AnchoredY(*Get<Rectangle>("tile"), 0, moveSeconds);
    UpdateState(true);
}

void CustomizationItem::OnPurchased()
{
    if (_state != StateType::Purchasable) return;
    _state = StateType::Normal;
    UpdateState(true);
}

void CustomizationItem::Destroyed()
{
    if (Object* thumbnail = Self().Find("tile/inside/picture/thumbnail")) thumbnail->Get<AssetThumbnail>()->Unload();
}
