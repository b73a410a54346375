/*
 * Declares the large confirm dialog, which gives its base its timings and brightness and keeps the
 * shown content, the emote's asset handle and the tap subscription as its own state.
 */
#pragma once
#include "assets/EmoteAsset.h"
#include "assets/ZorvAddressableHandle.h"
#include "screens/store/dialogs/OverlayStoreConfirmDialog.h"

class CustomizationContent;
class DContent;
class Emote;
class HoverButton;

// Shows one thing large, as it moves and turns, before it is bought.
class OverlayStoreConfirmPurchaseXL final : public OverlayStoreConfirmDialog {
public:
    OverlayStoreConfirmPurchaseXL() : OverlayStoreConfirmDialog(0.2, 0.15, 0.3f) {}

    int BackKeyOrder() const override { return 32; }
    void Init() override;
    void OnOpenModule() override;
    void OnCloseModule() override;
    void OnUpdate() override;

protected:
    void Refresh() override;
    StoreTimer* Timer() const override;

private:
    void ShowThing();
    void OnAvatarTapped();

    // A plain pointer that owns nothing, so the content has to outlive its use here; null until
    // something is set.
    const DContent* _dcontentData = nullptr;
    Ref<CustomizationContent> _customizationContent;
    Ref<Emote> _emote;
    Ref<HoverButton> _press; // on the avatar
    ZorvAddressableHandle<EmoteAsset> _emoteHandle;
    EventToken _tapped;
};
