/*
 * Shows an offer in colours and texts of its own, over a picture or an animated scene. Initialize
 * goes through the base, whose Refresh sets the state, timer, flag and ribbon, and then writes the
 * texts and starts loading the background. The address of the background decides which of the two
 * handles is used, and Unload releases both. Entries that aren't offers keep the layout's texts
 * and get no background.
 */
#include "screens/store/items/StoreOfferItem.h"
#include "assets/ZorvAddressable.h"
#include "engine/canvas/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "screens/store/widgets/StoreFlag.h"
#include "screens/store/widgets/StoreRibbon.h"
#include "screens/store/widgets/StoreTimer.h"
#include "store/catalogue/ZorvStoreOffer.h"

const ZorvStoreOffer* StoreOfferItem::OfferData() const
{
    return dynamic_cast<const ZorvStoreOffer*>(_data->get());
}

void StoreOfferItem::Initialize(Item data)
{
    StoreBaseItem::Initialize(std::move(data));
    Get<Label>("inside/content/name")->SetText((*_data)->Title());
    if (const ZorvStoreOffer* offer = OfferData()) {
        Get<Label>("inside/content/about")->SetText(offer->Subtitle());
        Get<Label>("inside/bottom/offered/copy")->SetText(offer->PurchaseCopy());
    }
    _expired = Get<StoreTimer>("inside/timer")->OnExpired.Add([this] { OnTimerExpired(); });
    LoadBackground();
}

void StoreOfferItem::LoadBackground()
{
    const ZorvStoreOffer* offer = OfferData();
    const std::string address = offer && offer->Background() ? offer->Background()->Source() : "";
    // No offer, no background or an empty source all end here, and nothing is loaded.
    if (address.empty()) return;
    // The type of the asset is told from its address before loading, since a texture goes into the
    // image and an object is cloned as a scene.
    if (Addresses::Is<Texture>(address)) {
        _thumbnailHandle = ZorvAddressable::Load<Texture>(address);
        _thumbnailHandle.AddLoadListener([this](Texture* picture) {
            if (!picture) return;
            Get<Image>("inside/picture/image")->SetTexture(picture);
            Get("inside/picture/image")->SetActive(true);
        });
    } else if (Addresses::Is<Object>(address)) {
        _playableDirectorHandle = ZorvAddressable::Load<Object>(address);
        _playableDirectorHandle.AddLoadListener([this](Object* scene) {
            if (scene) ShowScene(*scene);
        });
    }
}

void StoreOfferItem::ShowScene(Object& scene)
{
    // The loaded object serves as a pattern; the copy becomes a child of the picture and is
    // centred on its anchor.
    _animatedPrefab = scene.Clone(Get("inside/picture"));
    _animatedPrefab->SetActive(true);
    _animatedPrefab->OwnRectangle()->SetAnchoredPosition({0, 0});
    auto* timeline = _animatedPrefab->Get<Animator>();
    // A scene without an Animator simply stands still.
    if (!timeline) return;
    timeline->Stop(); // until the card stands
    Delay(*timeline, 0.15, [timeline] { timeline->Play(); });
}

void StoreOfferItem::Refresh()
{
    StoreBaseItem::Refresh();
    const ZorvStoreItem& item = **_data;
    // Comes after the base call, as do the flag and the ribbon, so they follow the state just
    // chosen.
    Get<StoreTimer>("inside/timer")->ShowEndOf(item, StoreTimer::LayoutType::Standard);
    Get<StoreFlag>("inside/flag")->Initialize(StoreFlag::NewsOf(item));
    ShowRibbon();
}

void StoreOfferItem::ShowRibbon()
{
    const ZorvStorePrice& price = (*_data)->Price();
    const ZorvStoreOffer* offer = OfferData();
    auto& ribbon = *Get<StoreRibbon>("inside/ribbon");
    // A sale goes before the value. Without one, a value of 3 shows the value ribbon with 3, while
    // a value of 1 is no gain and leaves the ribbon to ShowSale.
    if (!price.HasActiveSale() && offer && offer->Value() > 1)
        ribbon.Initialize(StoreRibbon::CategoryType::Value, offer->Value());
    else
        ribbon.ShowSale(price);
    constexpr float inCorner = -18, besideRibbon = -126;
    // Must follow the choice above, which decides whether the ribbon is active: the timer sits at
    // -18 in the corner, or at -126 to make room for it.
    Get<Rectangle>("inside/timer")->SetAnchoredX(ribbon.Self().IsActive() ? besideRibbon : inCorner);
}

void StoreOfferItem::SetNormalState(bool isAnimated)
{
    SetPressable(true);
    if (const ZorvStoreOffer* offer = OfferData()) {
        // The border colour serves for the glow as well. The offer's colours are set at once,
        // whatever isAnimated says.
        SetLook({offer->Color(), offer->BorderColor(), offer->BorderColor(), offer->ShadowColor()}, false);
        Get<Graphic>("inside/content")->SetColor(offer->BoxColor());
        Get<Graphic>("inside/bottom")->SetColor(offer->Color());
        Get<Label>("inside/bottom/offered/copy")->SetColor(offer->PurchaseCopyColor());
    }
    // Switched on explicitly, because SetActiveState may have hidden it earlier.
    Get("inside/bottom/offered")->SetActive(true);
    SetPriceVisible(true);
    SetOwned(false);
}

void StoreOfferItem::SetActiveState(bool isAnimated)
{
    SetPressable(false);
    SetLook(LookOf(StateType::Active), isAnimated);
    // The box keeps the offer's colour even when owned; the bottom takes the common colour of
    // owned tiles.
    if (const ZorvStoreOffer* offer = OfferData()) Get<Graphic>("inside/content")->SetColor(offer->BoxColor());
    Get<Graphic>("inside/bottom")->SetColor(LookOf(StateType::Active).background);
    Get("inside/bottom/offered")->SetActive(false);
    SetOwned(true);
}

void StoreOfferItem::SetLockedState(bool isAnimated)
{
    StoreBaseItem::SetLockedState(isAnimated);
    // The tick could still be on from an earlier state, and the base doesn't touch it.
    SetOwned(false);
}

void StoreOfferItem::Unload()
{
    // First the timer's handler goes, then the assets that the handles keep loaded.
    _expired.Clear();
    _thumbnailHandle.Release();
    _playableDirectorHandle.Release();
}
