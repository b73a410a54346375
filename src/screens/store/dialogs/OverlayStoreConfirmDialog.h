#pragma once
#include "engine/base/Event.h"
#include "screens/store/dialogs/OverlayStoreDialog.h"
#include "store/ZorvStore.h"

class StorePurchaseButton;
class StoreTimer;

// Asks before an entry of the store is bought or claimed, and sees it through.
class OverlayStoreConfirmDialog : public OverlayStoreDialog {
public:
    using Item = ZorvStore::Item;

    void Open(Item data, bool isClaim, ZorvStore::Completion onClosed = {}); // which hears whether it was bought
    void OpenInsufficientGems();

    void Init() override;
    void OnOpenModule() override;
    void OnCloseModule() override;

protected:
    using OverlayStoreDialog::OverlayStoreDialog;
    virtual void Refresh();
    virtual StoreTimer* Timer() const = 0;
    Selectable* FirstFocus() const override;

    Item _data;

private:
    void OnPurchasePressed();
    void OnBought();
    void OnTimerExpired();

    bool _isClaim = false, _isSuccess = false;
    ZorvStore::Completion _onClosed;
    Ref<StorePurchaseButton> _purchaseButton;
    EventToken _expired;
};
