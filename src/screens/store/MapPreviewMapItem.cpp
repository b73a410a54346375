/*
 * Fills one tile of the preview and passes presses on with the index it was given. Initialize runs
 * again on every refresh of the screen, so the thumbnail is loaded only when its address has
 * changed.
 */
#include "screens/store/MapPreviewMapItem.h"
#include "assets/ZorvAddressable.h"
#include "data/DCustom.h"
#include "data/DMap.h"
#include "data/DTranslation.h"
#include "data/GameData.h"
#include "data/MapPreviewColors.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/scene/Tween.h"
#include "screens/store/widgets/StoreFlag.h"
#include "ui/focus/HoverButton.h"

void MapPreviewMapItem::Initialize(int index, const DCustom* custom, bool isSelected, bool isSale)
{
    _clicked = Get<HoverButton>("tile")->Clicked.Add([this, index] {
        GameData::audio().sfx_UiHomeBlueButtons()->Play();
        Pressed.Raise(index);
    });
    Get("tile/chosen")->SetActive(isSelected);
    using enum StoreFlag::CategoryType;
    // A sale goes before novelty, and a map without custom data is not marked as new.
    Get<StoreFlag>("tile/flag")->Initialize(isSale ? Sale : custom && !custom->HasSeen() ? New : None);
    // Without custom data only the click, the choice mark and the flag are set.
    if (!custom) return;
    if (custom->map) Get<Graphic>("tile")->SetColor(custom->map->GetColorSet().Border);
    Get<Label>("tile/name/text")->SetText(custom->name->copy());
    Get("tile/premium")
        ->SetActive(custom->map && custom->map->IncludedWithMapPack(GameData::mapPack().mapPack_premium()));
    LoadThumbnail(*custom);
}

void MapPreviewMapItem::LoadThumbnail(const DCustom& custom)
{
    // Loading the same picture again would hide it and fade it in anew at each refresh.
    if (custom.storeThumbnail == _thumbnailAddressable) return;
    _thumbnailAddressable = custom.storeThumbnail;
    Get("tile/picture")->SetActive(false);
    _thumbnailHandle = ZorvAddressable::Load<Texture>(_thumbnailAddressable);
    _thumbnailHandle.AddLoadListener([this](Texture* texture) {
        // A failed load leaves the picture hidden, as it was switched off above.
        if (!texture) return;
        auto& picture = *Get<Image>("tile/picture");
        picture.SetTexture(texture);
        picture.Self().SetActive(true);
        picture.SetAlpha(0);
        Tween::Alpha(picture, 1, 0.5);
    });
}
