#pragma once
#include "engine/scene/Tween.h"
#include "screens/store/dialogs/OverlayStoreConfirmDialog.h"

class AvatarCharacter;
class StorePurchaseItem;

// Shows all that a bundle holds, a card for each. Somebody looks over the panel's edge and says what he thinks of it.
class OverlayStoreConfirmPurchase final : public OverlayStoreConfirmDialog {
public:
    OverlayStoreConfirmPurchase() : OverlayStoreConfirmDialog(0.35, 0.35, 0.25f) {}

    int BackKeyOrder() const override { return 31; }
    void Init() override;
    void OnOpenModule() override;
    void OnCloseModule() override;

protected:
    void Refresh() override;
    StoreTimer* Timer() const override;
    void AnimateOut(std::function<void()> onClosed) override;

private:
    void CreateItems();
    void RemoveItems();
    bool Speaks() const; // somebody has something to say about it
    void PlacePanel();
    void ShowPresenter();
    void ShowDialog(); // what he says

    std::vector<Ref<StorePurchaseItem>> _purchaseItems;
    Ref<AvatarCharacter> _avatarCharacter;
    Ref<Object> _dialog;
    Tween _dialogTween;
};
