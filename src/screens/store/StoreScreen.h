#pragma once
#include "screens/store/StoreBaseScreen.h"
#include "screens/store/StoreNavigation.h"
#include "screens/store/items/StoreBaseItem.h"
#include "store/ZorvStore.h"

class ScrollView;
class StoreBaseSection;

// The store: a strip with five sections side by side, and a tab for each that follows it.
class StoreScreen final : public StoreBaseScreen {
public:
    using CategoryType = ZorvStore::CategoryType;
    using Item = ZorvStore::Item;

    StoreScreen() : StoreBaseScreen(eState::store, false) {}

    // Goes there, and to a section or an entry of it.
    void Open(CategoryType category = CategoryType::None);
    void Open(Item item);
    void SetCategoryToOpen(CategoryType category); // when the store is entered next
    void SetItemToOpen(Item item);

    // Builds all anew, after it has asked for the catalogue if that is wanted or there is none.
    void Refresh(bool refetchItems, bool keepScrollPosition);
    StoreBaseItem* GetItem(const ZorvStoreItem& data) const; // the entry's tile, or none
    void RemoveItem(StoreBaseItem& item);
    StoreNavigation& Navigation() const { return *_navigation; }

    void Init() override;
    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;
    void Step() override;

private:
    StoreBaseSection* SectionOf(CategoryType category) const;
    void SetupStore(bool keepScrollPosition);
    void OnStoreRefreshed(bool isSuccess);
    void PlaceStrip();
    void FocusOn(const StoreBaseItem* item);
    void ScrollToSection(CategoryType category, bool animate);
    void ScrollToItem(const StoreBaseItem& item);
    void ScrollTo(float x, bool animate);
    float LeftOf(const Rectangle& part) const; // in the strip
    float FarthestScroll() const;
    void LeaveTaken();
    void CheckNavigation();
    const StoreBaseSection* SectionWithKeys() const; // or none
    const StoreBaseSection& SectionInView() const;
    void CheckHasSeen();

    bool _initialized = false; // the strip stands where it was to open
    int _navigationFrames = 0, _hasSeenFrames = 0;
    float _checkedAt = 0; // where the strip stood then
    const StoreBaseSection* _checkedFocus = nullptr;
    CategoryType _category = CategoryType::None, _categoryToOpen = CategoryType::None;
    Item _itemToOpen;
    Ref<ScrollView> _scroller;
    Ref<Rectangle> _container;
    Ref<StoreNavigation> _navigation;
    std::vector<Ref<StoreBaseSection>> _sections; // from left to right
    bool _keepScrollPosition = false;
    double _askedAt = 0; // for the catalogue
};
