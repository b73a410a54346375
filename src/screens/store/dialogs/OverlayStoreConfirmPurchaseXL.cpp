/*
 * Shows a single store entry large, as a model, an avatar or an emote, within the confirm dialog.
 * On opening, the content to show is looked up first, the base class fills in button and timer,
 * and ShowThing then picks the view for it. OnUpdate turns dice and pieces frame by frame, and
 * closing lets go of all that was loaded.
 */
#include "screens/store/dialogs/OverlayStoreConfirmPurchaseXL.h"
#include "assets/DieAsset.h"
#include "assets/TroopPieceAsset.h"
#include "assets/ZorvAddressable.h"
#include "data/DChatEmote.h"
#include "dice/gameRandom/ZorvRandom.h"
#include "engine/base/Clock.h"
#include "screens/store/StoreHeader.h"
#include "screens/store/looks/CustomizationContent.h"
#include "ui/focus/HoverButton.h"
#include "ui/looks/AvatarCharacter.h"
#include "ui/widgets/Emote.h"

void OverlayStoreConfirmPurchaseXL::Init()
{
    OverlayStoreConfirmDialog::Init();
    _customizationContent = Get<CustomizationContent>("all/panel/content");
    _emote = Get<Emote>("all/panel/emote");
    _press = Get<HoverButton>("all/panel/content/press");
    _tapped = _press->Clicked.Add([this] { OnAvatarTapped(); });
    _customizationContent->Initialize();
}

StoreTimer* OverlayStoreConfirmPurchaseXL::Timer() const
{
    return Get<StoreHeader>("all/panel/header")->Timer();
}

void OverlayStoreConfirmPurchaseXL::OnOpenModule()
{
    _dcontentData = _data->Content() ? _data->Content()->GetShown() : nullptr;
    OverlayStoreConfirmDialog::OnOpenModule();
    ShowThing();
}

// Runs again after a change of price or gems. The thing itself is shown by ShowThing alone, so it
// isn't loaded again each time.
void OverlayStoreConfirmPurchaseXL::Refresh()
{
    OverlayStoreConfirmDialog::Refresh();
    Get<StoreHeader>("all/panel/header")->Initialize(_data);
}

void OverlayStoreConfirmPurchaseXL::ShowThing()
{
    using enum ZorvCustomization::CategoryType;
    const auto* emote = dynamic_cast<const DChatEmote*>(_dcontentData);
    auto category = ZorvCustomization::GetCategory(_dcontentData);
    if (category == Troop) category = TroopConfirmPurchase;
    _emote->Clear();
    _emote->Self().SetActive(false);
    // An emote has its own widget, so the common view is given no category and leaves it the room.
    _customizationContent->SetCategory(emote ? None : category);
    _customizationContent->Refresh(_dcontentData);
    _press->Self().SetActive(category == Avatar); // dice and pieces behind it are turned by hand
    if (!emote) return;
    _emoteHandle = ZorvAddressable::Load(*emote);
    _emoteHandle.AddLoadListener([this, emote](EmoteAsset* asset) {
        // Without an asset the emote stays hidden, as it was set above.
        if (!asset) return;
        _emote->Self().SetActive(true);
        _emote->SetData(*emote, *asset, -1);
        _emote->Show(true);
    });
}

// Dice tumble slowly, and pieces turn.
void OverlayStoreConfirmPurchaseXL::OnUpdate()
{
    const Image3D& view = _customizationContent->View();
    // Holds the time since the last frame; only the factors below make degrees of it. With 0.02, a
    // die turns by 0.1 and a piece by 0.3, so the speed doesn't depend on the frame rate.
    const float degrees = float(Clock::GameDelta());
    if (DieAsset* die = view.GetDieAsset()) {
        Object& turned = die->Transform();
        // Multiplied from the left, the turn goes around a fixed slanting axis of the parent, not
        // one that tumbles along with the die. The axis is normalized because angleAxis expects
        // unit length.
        turned.SetLocalRotation(glm::angleAxis(glm::radians(5 * degrees), glm::normalize(glm::vec3(1))) *
                                turned.LocalRotation());
    }
    if (TroopPieceAsset* piece = view.GetTroopPieceAsset()) {
        Object& turned = piece->Transform();
        turned.SetLocalEuler(turned.LocalEuler() + glm::vec3(0, 15 * degrees, 0));
    }
}

void OverlayStoreConfirmPurchaseXL::OnAvatarTapped()
{
    using enum AvatarCharacter::AnimationType;
    // There may be no avatar, and then a tap does nothing.
    if (AvatarSkeleton* avatar = _customizationContent->Character())
        avatar->PlayRandomAnimation(ZorvRandom::GetFloat() > 0.5f ? victory : lose, false);
}

void OverlayStoreConfirmPurchaseXL::OnCloseModule()
{
    _customizationContent->Unload();
    _emote->Clear();
    _emoteHandle.Release();
    // Comes last because it calls the caller back, and by then this dialog has released its view
    // and its emote.
    OverlayStoreConfirmDialog::OnCloseModule();
}
