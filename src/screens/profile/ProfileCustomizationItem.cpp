/*
 * Shows one chosen thing with its thumbnail and, where the item has a button, its category and
 * name. A press is passed on through OnClicked with the item itself, so that the listener can ask
 * for its Category.
 */
#include "screens/profile/ProfileCustomizationItem.h"
#include "data/DContent.h"
#include "data/DTranslation.h"
#include "engine/canvas/Label.h"
#include "ui/elements/PartFinder.h"
#include "ui/focus/HoverButton.h"
#include "ui/looks/AssetThumbnail.h"

void ProfileCustomizationItem::Initialize(const DContent& data, bool canEdit, const DPlayerColor* playerColor)
{
    // Only the address is kept, so the content must outlive the use of Data().
    _data = &data;
    _category = ZorvCustomization::GetCategory(&data);
    if (HoverButton* button = Self().Get<HoverButton>()) { // others' things are only looked at
        // Initialize runs at each visit, and the one token is replaced each time.
        _clicked = button->Clicked.Add([this] { OnClicked.Raise(*this); });
        button->SetEnabled(canEdit);
        PartFinder::Get<Label>(Self(), "category")->SetText(ZorvCustomization::GetCategoryName(_category));
        // Content without a name leaves the label empty, so that no earlier name remains.
        PartFinder::Get<Label>(Self(), "name")->SetText(data.name ? data.name->copy() : "");
        PartFinder::Get(Self(), "edit")->SetActive(canEdit);
    }
    PartFinder::Get<AssetThumbnail>(Self(), "thing/thumbnail")->Initialize(&data, playerColor, false, false, true);
}

void ProfileCustomizationItem::InitializePreview(const DContent& data, bool canEdit, const DPlayerColor* playerColor)
{
    Initialize(data, canEdit, playerColor);
    // This must follow Initialize, which writes the real name into the same label. Items without a
    // button have their texts left alone, as there.
    if (Self().Get<HoverButton>()) PartFinder::Get<Label>(Self(), "name")->SetText("Preview Only");
    PartFinder::Get<AssetThumbnail>(Self(), "thing/thumbnail")->ForceThumbnailPreview();
}

void ProfileCustomizationItem::Unload()
{
    PartFinder::Get<AssetThumbnail>(Self(), "thing/thumbnail")->Unload();
}
