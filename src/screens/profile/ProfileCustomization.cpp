/*
 * Spreads a player's chosen looks over five items and opens the matching part of the customization
 * screen when one is pressed. Initialize binds the presses once; Enter fills the items at each
 * visit, and Exit unloads them. All three find the items by name through Items.
 */
#include "screens/profile/ProfileCustomization.h"
#include "backend/account/ZorvUserCustomization.h"
#include "data/DAvatar.h"
#include "data/DDice.h"
#include "data/DFrame.h"
#include "data/DPlayerColor.h"
#include "data/DTroopPiece.h"
#include "screens/profile/ProfileCustomizationItem.h"
#include "screens/store/looks/CustomizationScreen.h"
#include "ui/elements/PartFinder.h"
#include "ui/screens/UIManager.h"

// The order is part of the contract: Enter takes the avatar as 0, the frame as 1, the colour as 2,
// the dice as 3 and the troop as 4. A new name belongs at the end, or those numbers must change
// too.
std::vector<Ref<ProfileCustomizationItem>> ProfileCustomization::Items() const
{
    std::vector<Ref<ProfileCustomizationItem>> items;
    for (const char* name : {"avatar", "frame", "color", "dice", "troop"})
        items.emplace_back(*PartFinder::Get<ProfileCustomizationItem>(Self(), name));
    return items;
}

void ProfileCustomization::Initialize()
{
    for (const auto& item : Items())
        item->OnClicked.Add(*this,
                            [](ProfileCustomizationItem& item) { UIManager::Customization()->Open(item.Category()); });
}

void ProfileCustomization::Enter(const ZorvUserCustomization& customization, bool canEdit)
{
    const auto items = Items();
    const DPlayerColor& color = customization.Color();
    // Avatar, frame and troop are tinted with the player's colour. The colour itself and the dice
    // get null.
    items[0]->Initialize(customization.Avatar(), canEdit, &color);
    items[1]->Initialize(customization.Frame(), canEdit, &color);
    items[2]->Initialize(color, canEdit, nullptr);
    items[3]->Initialize(customization.Dice(), canEdit, nullptr);
    items[4]->Initialize(customization.Troop(), canEdit, &color);
}

void ProfileCustomization::Exit()
{
    for (const auto& item : Items()) item->Unload();
}
