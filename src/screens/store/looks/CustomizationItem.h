/*
 * Declares the wardrobe tile that CustomizationScreen clones for each thing it lists. Initialize()
 * must come before the other calls, as it sets the data, the offer and the state that they work
 * from.
 */
#pragma once
#include "backend/inventory/ZorvCustomization.h"
#include "engine/base/Event.h"
#include "store/ZorvPurchasableItem.h"
#include "ui/elements/PartFinder.h"
#include "ui/focus/HoverButton.h"
#include <optional>

class DContent;

// Something that the player wears, could wear, or could buy.
class CustomizationItem final : public PartFinder {
public:
    // Selected is reached from Normal alone, and a purchase turns Purchasable into Normal. Locked
    // lasts until the next Initialize().
    enum class StateType { Normal = 0, Selected = 1, Purchasable = 2, Locked = 3 };

    Event<CustomizationItem&> OnClicked;

    void Initialize(const DContent& data, const ZorvPurchasableItem* purchasableItem);
    void Select();
    void Deselect();
    void OnPurchased();

    StateType State() const { return _state; }
    HoverButton* GetButton() const { return Get<HoverButton>("tile"); }
    // Has no value to return before Initialize() has run.
    const DContent& Data() const { return **_data; }
    const std::optional<ZorvPurchasableItem>& PurchasableItem() const { return _purchasableItem; } // what sells it

    void Destroyed() override;

private:
    void UpdateState(bool animateColor);
    void PositionThumbnail(bool moveUp);
    float LiftedBy() const;

    ZorvCustomization::CategoryType _category{};
    StateType _state = StateType::Normal;
    Fresh<const DContent*> _data;
    Fresh<std::optional<ZorvPurchasableItem>> _purchasableItem;
    EventToken _clicked;
};
