/*
 * Declares the store screen where the player goes through customizations by category and selects
 * or buys one. What is to be opened is held apart from what is shown: a category and a thing to
 * open on one side, the current category, its items and the selected one on the other.
 */
#pragma once
#include "backend/inventory/ZorvCustomization.h"
#include "screens/store/StoreBaseScreen.h"
#include "store/ZorvStore.h"

class CustomizationContent;
class CustomizationItem;
class NavigationTab;
class ScrollView;

// The player's wardrobe: avatar, frame, colour, dice and piece. The choice is kept when one goes to another tab or
// back.
class CustomizationScreen final : public StoreBaseScreen {
public:
    using CategoryType = ZorvCustomization::CategoryType;

    CustomizationScreen() : StoreBaseScreen(eState::customization, false) {}

    // Without arguments this asks for avatars, with no particular thing selected and with a fade.
    void Open(CategoryType category = CategoryType::Avatar, const DContent* selectedContent = nullptr,
              bool fadeScreen = true);

    void Init() override;
    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;
    // The key takes the same way as the button, so a change to leaving the screen is made in one
    // place.
    void OnBackKeyPressed() override { OnBackButtonPressed(); }
    void OnBackButtonPressed() override;

private:
    void ShowCategory(CategoryType category);
    void ShowThing(const DContent& thing); // large, in its light
    void CreateItems();
    void CreateItem(const DContent& thing, const class ZorvPurchasableItem* sold);
    void RemoveItems();
    void SelectItem(CustomizationItem* selected);
    void ScrollToItem(const CustomizationItem& item);
    void SaveSelection();
    void RefreshTab();
    void OnItemClicked(CustomizationItem& item);
    void OnPurchasedItem(const DContent& thing, bool isPurchased);
    static ZorvCustomization::Contents GetData(CategoryType category);
    static const DContent* GetUserContent(CategoryType category);
    CustomizationItem* GetItem(const DContent* content) const; // or none

    // These differ from the start: nothing is shown yet, while avatars are next to be opened.
    CategoryType _category = CategoryType::None, _categoryToOpen = CategoryType::Avatar;
    std::vector<std::pair<CategoryType, Ref<NavigationTab>>> _tabs;
    Ref<CustomizationContent> _content;
    Ref<ScrollView> _scroller;
    Ref<Rectangle> _container;
    // A plain pointer that owns nothing, so the thing has to outlive it; null means no particular
    // one.
    const DContent* _contentToOpen = nullptr;
    std::vector<Ref<CustomizationItem>> _items;
    Ref<CustomizationItem> _selectedItem;
    double _nextPress = 0; // none counts before
};
