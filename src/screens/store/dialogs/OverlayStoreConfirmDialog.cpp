/*
 * Carries one store entry from the question to the purchase or claim and tells the caller how it
 * ended. Open keeps the entry, OnOpenModule fills the dialog through Refresh, and a press goes to
 * the store, whose answer leads to OnBought. Derived dialogs supply the timer and extend Refresh,
 * which can run many times while the dialog is open.
 */
#include "screens/store/dialogs/OverlayStoreConfirmDialog.h"
#include "backend/Zorv.h"
#include "screens/store/StoreScreen.h"
#include "screens/store/dialogs/OverlayStoreInsufficientGems.h"
#include "screens/store/widgets/StorePurchaseButton.h"
#include "screens/store/widgets/StoreTimer.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

void OverlayStoreConfirmDialog::Init()
{
    OverlayStoreDialog::Init();
    _purchaseButton = Get<StorePurchaseButton>("all/panel/buy");
    _purchaseButton->OnClick.Add(*this, [this] { OnPurchasePressed(); });
    Get<HoverButton>("all/panel/close")->Clicked.Add(*this, [this] { CloseWithSound(); });
}

Selectable* OverlayStoreConfirmDialog::FirstFocus() const
{
    return _purchaseButton->Button();
}

// Ignored while a dialog is open; that call's onClosed is then never called.
void OverlayStoreConfirmDialog::Open(Item data, bool isClaim, ZorvStore::Completion onClosed)
{
    if (IsModuleOpen()) return;
    _isSuccess = false;
    _data = std::move(data);
    _isClaim = isClaim;
    _onClosed = std::move(onClosed);
    OpenModule();
}

void OverlayStoreConfirmDialog::OnOpenModule()
{
    Refresh();
    OverlayStoreDialog::OnOpenModule();
    _expired = Timer()->OnExpired.Add([this] { OnTimerExpired(); });
    _data->SetHasSeen(true);
}

void OverlayStoreConfirmDialog::Refresh()
{
    _purchaseButton->SetItem(_data);
    Timer()->ShowEndOf(*_data, StoreTimer::LayoutType::OfferExpiry);
}

void OverlayStoreConfirmDialog::OpenInsufficientGems()
{
    // The player may come back with more gems, so the button is set up again, unless this dialog
    // has gone meanwhile.
    UIManager::overlay()->Module<OverlayStoreInsufficientGems>()->Open(_data, [this] {
        if (IsModuleOpen()) Refresh();
    });
}

void OverlayStoreConfirmDialog::OnPurchasePressed()
{
    if (IsClosing()) return; // it has been bought just now
    if (!_data->Price().CanAfford()) return OpenInsufficientGems();
    const auto onComplete = [this](const Item& item, bool isSuccess) {
        // The answer can come late. If it is for entry A while the dialog has closed or now shows
        // B, it is ignored here. After a failure the dialog simply stays.
        if (isSuccess && IsModuleOpen() && item == _data) OnBought();
    };
    _isClaim ? Zorv::Store().Claim(_data, onComplete) : Zorv::Store().Purchase(_data, onComplete);
}

void OverlayStoreConfirmDialog::OnBought()
{
    // Set before the dialog goes, as OnCloseModule passes it on.
    _isSuccess = true;
    if (StoreBaseItem* item = UIManager::Store()->GetItem(*_data)) item->Refresh();
    AnimateOut([] { StoreBaseScreen::AskToSecureAccount(); });
}

// A sale that ended gives back the usual price.
void OverlayStoreConfirmDialog::OnTimerExpired()
{
    if (!_data) return;
    // An entry that can still be had is shown anew; one whose own time is over closes the dialog.
    _data->Time().IsActive() ? Refresh() : Close();
}

void OverlayStoreConfirmDialog::OnCloseModule()
{
    OverlayStoreDialog::OnCloseModule();
    _expired.Clear();
    // Emptied before the call, so one opening is reported once. Any end other than OnBought
    // reports false.
    if (auto onClosed = std::exchange(_onClosed, {})) onClosed(_data, _isSuccess);
}
