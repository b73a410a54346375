/*
 * Shows a bundle of gems: amount, name, badge, picture and price. Initialize writes the texts and
 * then starts loading the picture, which fades in once it has arrived. UpdateState switches
 * between the price, the free label and the mark of what was taken.
 */
#include "screens/store/items/StoreGemItem.h"
#include "assets/ZorvAddressable.h"
#include "engine/base/Culture.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/scene/Tween.h"
#include "store/catalogue/ZorvStoreGem.h"

void StoreGemItem::Read(const LayoutNode& settings)
{
    StoreBaseItem::Read(settings);
    // SetPanelType can still change this, as long as it is called before Initialize.
    settings.Read("short", _isShortPanel);
}

const ZorvStoreGem* StoreGemItem::GemData() const
{
    return dynamic_cast<const ZorvStoreGem*>(_data->get());
}

void StoreGemItem::Initialize(Item data)
{
    StoreBaseItem::Initialize(std::move(data));
    // Off until a texture is there, so that no empty image shows while it loads.
    Get("inside/asset")->SetActive(false);
    const ZorvStoreItem& item = **_data;
    // An entry without content reads "+0".
    Get<Label>("inside/amount")->SetText("+" + Culture::Number(item.Content() ? item.Content()->Amount() : 0));
    Get<Label>("inside/name")->SetText(item.Title());
    const ZorvStoreGem* gem = GemData();
    const std::string badge = gem ? gem->GetValueName() : "";
    // With no gem data, or no name for its value, the badge is hidden.
    Get("inside/value")->SetActive(!badge.empty());
    Get<Label>("inside/value")->SetText(badge);
    LoadPicture();
}

void StoreGemItem::LoadPicture()
{
    const ZorvStoreGem* gem = GemData();
    if (!gem) return;
    const auto& media = _isShortPanel ? gem->Thumbnail() : gem->ThumbnailLarge();
    if (!media) return;
    _thumbnailHandle = ZorvAddressable::Load<Texture>(media->Source());
    // The size is copied into the callback, which may come later, so it needn't go back to the
    // entry.
    _thumbnailHandle.AddLoadListener([this, size = gem->GemSize()](Texture* picture) {
        if (!picture) return;
        auto& asset = *Get<Image>("inside/asset");
        asset.SetTexture(picture);
        asset.Self().SetActive(true);
        asset.SetAlpha(0);
        Tween::Alpha(asset, 1, 0.5);
        // The larger the pile, the brighter it shines.
        const bool hasSize = size != ZorvStoreGem::GemSizes::None;
        // A size numbered 3 gives 0.25 + 0.1 * 3 = 0.55; without a size the shine is invisible.
        Get<Graphic>("inside/shine")->SetAlpha(hasSize ? 0.25f + 0.1f * float(size) : 0);
    });
}

// Gems cost nothing: what others show as a price says so, and then that they were taken.
void StoreGemItem::UpdateState(bool isAnimated)
{
    StoreBaseItem::UpdateState(isAnimated);
    const bool isTaken = _state == StateType::Active;
    // The free label and the price exclude each other, as SetPriceVisible hides the price of
    // whatever is free.
    Get("inside/free")->SetActive(!isTaken && (*_data)->Price().Currency() == StoreCurrency::Free);
    SetPriceVisible(!isTaken);
    SetOwned(isTaken);
}

void StoreGemItem::Unload()
{
    _thumbnailHandle.Release();
}
