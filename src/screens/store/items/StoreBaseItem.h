#pragma once
#include "engine/base/Event.h"
#include "ui/elements/PartFinder.h"
#include <array>
#include <memory>

class HoverButton;
class StorePrice;
class ZorvStoreItem;

// The tile of something in the store. Its colours tell whether it can be had, is on sale, is owned or comes later.
class StoreBaseItem : public PartFinder {
public:
    enum class StateType { Normal = 0, Active = 1, Locked = 2, Sale = 3 }; // Active: the player has it
    using Item = std::shared_ptr<ZorvStoreItem>;

    Event<StoreBaseItem&> OnClicked;

    StateType State() const { return _state; }
    const Item& Data() const { return *_data; }
    StorePrice* Price() const; // or none
    bool IsPurchased() const;

    virtual void Initialize(Item data);
    virtual void Replace(Item data); // by what the catalogue says of the same entry now
    virtual void Unload() {}
    virtual void Refresh();

    void Read(const LayoutNode& settings) override;
    void Destroyed() override { Unload(); }

protected:
    struct Look {
        glm::vec4 background, glow, border, shadow;
    };
    virtual void CheckState();
    virtual void UpdateState(bool isAnimated);
    virtual void SetNormalState(bool isAnimated);
    virtual void SetActiveState(bool isAnimated);
    virtual void SetLockedState(bool isAnimated);
    virtual void SetSaleState(bool isAnimated);

    const Look& LookOf(StateType state) const { return _looks[std::size_t(state)]; }
    void SetLook(const Look& look, bool isAnimated);
    void SetPressable(bool isPressable);
    void SetPriceVisible(bool isVisible);
    void SetOwned(bool isOwned); // a tick, and that it was bought
    // What its time was for is over: a sale, a wait, or the entry itself, which then leaves the store.
    void OnTimerExpired();
    virtual bool IsStillSold() const { return false; } // though its timer has run out

    StateType _state = StateType::Normal;
    Fresh<bool> _hasSale;
    Fresh<Item> _data;

private:
    std::array<Look, 4> _looks;
    EventToken _clicked;
};
