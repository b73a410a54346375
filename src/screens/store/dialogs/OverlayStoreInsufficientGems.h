/*
 * Declares the gem dialog, whose state is the cards on show and the callback for its closing.
 */
#pragma once
#include "engine/base/Event.h"
#include "screens/store/dialogs/OverlayStoreDialog.h"
#include "store/ZorvStore.h"

class StoreGemItem;

// Offers gems to somebody who has too few; where none wait, it tells where they come from.
class OverlayStoreInsufficientGems final : public OverlayStoreDialog {
public:
    // It grows and shrinks in 0.35 seconds each, before rays of brightness 0.25.
    OverlayStoreInsufficientGems() : OverlayStoreDialog(0.35, 0.35, 0.25f) {}
    void Open(ZorvStore::Item attemptedPurchase, std::function<void()> onClosed = {});

    int BackKeyOrder() const override { return 30; }
    void Init() override;
    void OnOpenModule() override;
    void OnCloseModule() override;
    void OnUpdate() override;

protected:
    void AnimateOut(std::function<void()> onClosed) override;
    Selectable* FirstFocus() const override;

private:
    void CreateItems();
    void RemoveItems();
    void OnItemClick(StoreGemItem& item);
    void OnPurchase(const ZorvStore::Item& entry, bool isSuccess);

    ZorvStore::Item _attemptedPurchase;
    // Made anew at each opening and emptied at closing.
    std::vector<Ref<StoreGemItem>> _itemList;
    // May be empty; it runs after the cards are gone.
    std::function<void()> _onClosed;
    EventToken _close;
};
