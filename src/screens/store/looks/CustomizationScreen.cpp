/*
 * Drives the wardrobe: a tab for each category, a strip of tiles below, and a large view of the
 * thing last looked at. Open() stores what to show, and Enter() passes it to ShowCategory(), which
 * rebuilds the strip and selects a tile. Clicks change the selection on the screen only.
 * SaveSelection() makes it the player's choice when the tab changes or the back button is pressed,
 * so it has to run while the old category and its tiles are still there.
 */
#include "screens/store/looks/CustomizationScreen.h"
#include "backend/Zorv.h"
#include "backend/ZorvAlerts.h"
#include "data/DAvatar.h"
#include "data/DContent.h"
#include "data/DDice.h"
#include "data/DFrame.h"
#include "data/DPlayerColor.h"
#include "data/DTroopPiece.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/base/Clock.h"
#include "engine/base/Color.h"
#include "engine/canvas/Graphic.h"
#include "engine/controls/ScrollView.h"
#include "screens/friends/OverlayFriendsButton.h"
#include "screens/store/dialogs/OverlayGems.h"
#include "screens/store/dialogs/OverlayStoreConfirmPurchaseXL.h"
#include "screens/store/looks/CustomizationContent.h"
#include "screens/store/looks/CustomizationItem.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/FloatingTextManager.h"
#include "ui/widgets/NavigationTab.h"
#include <algorithm>

void CustomizationScreen::Init()
{
    StoreBaseScreen::Init();
    _content = Get<CustomizationContent>("all/content");
    _scroller = Get<ScrollView>("all/tray/strip");
    _container = Get<Rectangle>("all/tray/strip/tiles");
    using enum CategoryType;
    const std::pair<CategoryType, const char*> tabs[] = {
        {Avatar, "avatar"}, {Frame, "frame"}, {Color, "color"}, {Dice, "dice"}, {Troop, "troop"}};
    for (const auto& [category, name] : tabs) {
        auto& tab = *Get<NavigationTab>(std::string("all/tray/tabs/") + name);
        _tabs.emplace_back(category, tab);
        // The category is captured by value, because the array it comes from ends with Init().
        tab.OnClick.Add(*this, [this, category] { ShowCategory(category); });
    }
    _content->Initialize();
    hoverManager->AddAutoScroll(*_scroller);
}

void CustomizationScreen::Open(CategoryType category, const DContent* selectedContent, bool fadeScreen)
{
    // Both are stored before Goto(), since Enter() reads the category and ShowCategory() the
    // thing.
    _categoryToOpen = category;
    _contentToOpen = selectedContent;
    UIManager::Goto(eState::customization, true, fadeScreen);
}

void CustomizationScreen::Enter()
{
    StoreBaseScreen::Enter();
    // Without this, ShowCategory() would return early when the screen is entered on the tab it was
    // left on. It also keeps SaveSelection() from saving anything at this point.
    _category = CategoryType::None;
    ShowCategory(_categoryToOpen);
    SetNextButtonVisibility(false);
    SetBackButtonVisibility(true);
    UIManager::overlay()->Module<OverlayFriendsButton>()->Show();
    OverlayGems::Get().ShowAt(OverlayGems::Position::Standard);
}

void CustomizationScreen::Exit(eState stateNext, bool isCloseTray)
{
    StoreBaseScreen::Exit(stateNext, isCloseTray);
    RemoveItems();
    _content->Unload();
    _content->SetCategory(CategoryType::None);
    _contentToOpen = nullptr;
    // Entering again without Open() comes back to the tab that was left.
    _categoryToOpen = _category;
    if (GetUserContent(CategoryType::Avatar) != GameData::avatars().AVATAR22MYSTERY())
        ZorvAlerts::SetHasAvatarAlert(false);
    OverlayGems::Get().Hide();
    UIManager::overlay()->Module<OverlayFriendsButton>()->Hide();
}

void CustomizationScreen::OnBackButtonPressed()
{
    // Saved before going back, as Exit() destroys the tiles that the selection is read from.
    SaveSelection();
    UIManager::Back();
}

void CustomizationScreen::ShowCategory(CategoryType category)
{
    if (category == _category) return;
    // Must come before the new category is set, or the old tab's thing would be saved under the
    // new one.
    SaveSelection();
    _category = category;
    RefreshTab();
    CreateItems();
    _scroller->SetNormalizedPosition({0, 0});
    // A requested thing is used once and then forgotten, so later tab changes start at what the
    // player wears.
    CustomizationItem* item =
        GetItem(_contentToOpen ? std::exchange(_contentToOpen, nullptr) : GetUserContent(category));
    // Reached when the wanted thing has no tile. Owned things come first, so this is one of them
    // if there are any.
    if (!item && !_items.empty()) item = _items.front().Get();
    _content->SetCategory(category);
    // Also called with none, so that no selection is left over from the old tab. A tile for sale
    // is remembered here but doesn't become Selected, and SaveSelection() passes it over.
    SelectItem(item);
    if (!item) return;
    ScrollToItem(*item);
    hoverManager->SetFocus(item->GetButton(), HoverManager::ScrollFocus::Yes);
    ShowThing(item->Data());
}

// People stand in light of the player's colour, or of the one that is tried on; dice and pieces in warm light.
void CustomizationScreen::ShowThing(const DContent& thing)
{
    using enum CategoryType;
    _content->Refresh(&thing);
    glm::vec4 color = Color::FromRgb(0xFFC95E);
    if (_category != Dice && _category != Troop) {
        const auto* tried = dynamic_cast<const DPlayerColor*>(&thing);
        glm::vec3 bright = Color::ToHsv((tried ? *tried : Zorv::User().Customization().Color()).ui);
        // A colour of brightness 0.2 is raised to 0.7, and one of 0.9 stays as it is. Hue and
        // saturation don't change.
        bright.z = std::max(bright.z, 0.7f); // black gives no light
        color = Color::FromHsv(bright);
    }
    // The rays are mixed halfway to white: a channel of 0.4 becomes 0.7.
    const std::pair<const char*, glm::vec4> parts[] = {{"all/light", color},
                                                       {"all/rays/rays", glm::mix(glm::vec4(1), color, 0.5f)}};
    for (const auto& [name, light] : parts) {
        Graphic& part = *Get<Graphic>(name);
        // Only the colour is replaced, and each part keeps its own transparency.
        part.SetColor({glm::vec3(light), part.Alpha()});
    }
}

void CustomizationScreen::RefreshTab()
{
    for (const auto& [category, tab] : _tabs) category == _category ? tab->Select() : tab->Deselect();
}

// What the player has comes first.
void CustomizationScreen::CreateItems()
{
    RemoveItems();
    const ContentItemType type = ZorvCustomization::GetType(_category);
    ZorvCustomization::Contents things = GetData(_category);
    // The order inside both groups is kept: with B and D owned, A B C D becomes B D A C.
    std::ranges::stable_partition(things, &DContent::IsOwned);
    for (const DContent* thing : things) {
        const ZorvPurchasableItem* sold = Zorv::Store().GetCustomPurchasableItem(type, thing->id);
        // Things that are neither owned nor sold get no tile. One whose offer isn't active still
        // does, and shows as Locked.
        if (thing->IsOwned() || sold) CreateItem(*thing, sold);
    }
}

void CustomizationScreen::CreateItem(const DContent& thing, const ZorvPurchasableItem* sold)
{
    auto& item = *Get("all/tray/item")->Clone(&_container->Self()).Get<CustomizationItem>();
    item.Self().SetName(std::string(thing.id));
    item.Self().SetActive(true);
    item.OnClicked.Add(*this, [this](CustomizationItem& pressed) { OnItemClicked(pressed); });
    item.Initialize(thing, sold);
    _items.emplace_back(item);
}

void CustomizationScreen::RemoveItems()
{
    // The list is emptied before the tiles are destroyed, and a tile that is already gone is
    // skipped.
    for (const Ref<CustomizationItem>& item : std::exchange(_items, {}))
        if (item) item->Self().Destroy();
}

void CustomizationScreen::SelectItem(CustomizationItem* selected)
{
    _selectedItem = selected;
    // Every tile can be told, since Deselect() does nothing unless the tile was selected.
    for (const Ref<CustomizationItem>& item : _items) item == selected ? item->Select() : item->Deselect();
}

void CustomizationScreen::ScrollToItem(const CustomizationItem& item)
{
    constexpr float roomBefore = 350;
    // The tile's left edge, counted from the left edge of the strip's contents.
    const float left = item.Place().CenterIn(*_container).x - item.Place().Width() / 2 - _container->Inside().low.x;
    const float farthest = std::max(0.0f, _container->Width() - _scroller->Place().Width());
    // Leaves 350 free before the tile where it can. With contents 2000 wide in a view of 1200, a
    // tile at 800 moves them to -450, one at 200 leaves them at 0, and one at 1500 stops at -800,
    // the end.
    _container->SetAnchoredX(-std::clamp(left - roomBefore, 0.0f, farthest));
}

void CustomizationScreen::SaveSelection()
{
    if (_category == CategoryType::None || !_selectedItem) return;
    // A tile that is locked or for sale can be the remembered one, and must not be saved as worn.
    if (_selectedItem->State() != CustomizationItem::StateType::Selected) return;
    const DContent& chosen = _selectedItem->Data();
    // Nothing is written or sent when the player already wears the thing.
    if (&chosen == GetUserContent(_category)) return;
    Zorv::User().Customization().UpdateContent(&chosen);
    Zorv::User().SavePrefs(); // the next start may be without a line
    Zorv::Customization().Save(_category, chosen.id);
}

void CustomizationScreen::OnItemClicked(CustomizationItem& item)
{
    using enum CustomizationItem::StateType;
    constexpr double secondsBetween = 0.25;
    // Presses within a quarter of a second of the last accepted one are dropped, so a double click
    // can't open the purchase dialog twice.
    if (Clock::Real() < _nextPress) return;
    _nextPress = Clock::Real() + secondsBetween;
    const DContent& thing = item.Data();
    // Comes before the state is looked at, so that things the player doesn't own can be viewed as
    // well.
    ShowThing(thing);
    if (thing.IsOwned()) item.OnPurchased(); // the answer to its purchase got lost
    if (item.State() == Purchasable)
        UIManager::overlay()->Module<OverlayStoreConfirmPurchaseXL>()->Open(
            item.PurchasableItem()->GetStoreItem(thing), false,
            [this, &thing](const ZorvStore::Item&, bool isPurchased) { OnPurchasedItem(thing, isPurchased); });
    else if (item.State() == Locked)
        FloatingTextManager::Create("Customization", TranslationData::floating().customization_getFromShop()->copy(),
                                    item.Self().Position(), *_container);
    else
        SelectItem(&item);
}

void CustomizationScreen::OnPurchasedItem(const DContent& thing, bool isPurchased)
{
    // The tile is looked up again, because the tab may have changed while the dialog was open and
    // the pressed tile may be destroyed. Without a tile there is nothing to update.
    CustomizationItem* item = isPurchased ? GetItem(&thing) : nullptr;
    if (!item) return;
    ShowThing(thing);
    // Has to come before SelectItem(), since Select() ignores a tile that is still Purchasable.
    item->OnPurchased();
    SelectItem(item);
}

CustomizationItem* CustomizationScreen::GetItem(const DContent* content) const
{
    // Compares addresses, so the content must be the same object and not just one with an equal
    // ID.
    for (const Ref<CustomizationItem>& item : _items)
        if (&item->Data() == content) return item.Get();
    return nullptr;
}

ZorvCustomization::Contents CustomizationScreen::GetData(CategoryType category)
{
    const ZorvCustomization& things = Zorv::Customization();
    switch (category) {
    case CategoryType::Avatar:
        return things.Avatars();
    case CategoryType::Frame:
        return things.Frames();
    case CategoryType::Color:
        return things.Colors();
    case CategoryType::Dice:
        return things.Dice();
    case CategoryType::Troop:
        return things.Troops();
    // None ends up here, and an empty list means a strip without tiles.
    default:
        return {};
    }
}

const DContent* CustomizationScreen::GetUserContent(CategoryType category)
{
    const ZorvUserCustomization& worn = Zorv::User().Customization();
    switch (category) {
    case CategoryType::Avatar:
        return &worn.Avatar();
    case CategoryType::Frame:
        return &worn.Frame();
    case CategoryType::Color:
        return &worn.Color();
    case CategoryType::Dice:
        return &worn.Dice();
    case CategoryType::Troop:
        return &worn.Troop();
    default:
        return nullptr;
    }
}
