#pragma once
#include "engine/scene/Tween.h"
#include "screens/store/StoreBaseScreen.h"
#include "store/ZorvStore.h"

class DMap;
class DMapPack;
class Graphic;
class MapPreviewContinentLabel;
class MapPreviewMapItem;
class ScrollView;
class StoreHeader;
class StorePurchaseButton;

// Looks into the maps that an entry of the store brings: the board itself, with the names of its continents.
class MapPreviewScreen final : public StoreBaseScreen {
public:
    MapPreviewScreen() : StoreBaseScreen(eState::mapPreview, false) {}

    void Open(ZorvStore::Item data); // nothing happens when it has no maps
    static bool HasMaps(const ZorvStoreItem& data);
    void Refresh(bool animate);

    void Init() override;
    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;
    void OnBackKeyPressed() override { OnBackButtonPressed(); }
    void OnBackButtonPressed() override; // to the entry's place in the store
    void Step() override;
    void AfterLate() override;

private:
    const ZorvStoreItem* Offered() const override { return _data.get(); }
    struct Shown {
        const DMapPack* pack;
        const DMap* map;
    };
    static std::vector<Shown> MapsOf(const ZorvStoreItem& data); // each pack once, in order
    const Shown* Selected() const;                               // or none
    void CreateTiles();
    void RemoveTiles();
    void RefreshTitle();
    void RefreshPack(bool animate);
    void RefreshBonus();
    void RefreshMapInfo(bool animate);
    void RefreshTiles();
    void RefreshColors(bool animate);
    void RefreshMap();
    void OnFadedOut();
    void OnMapReady();
    void OnWaited();
    void SetUpLabels();
    void HideLabels();
    static void SlideIn(Object& part, float restX, bool animate);
    void OnMapItemPressed(int index);
    void OnPurchasePressed();
    void OnTimerExpired();

    ZorvStore::Item _data;
    int _mapIndex = 0;
    std::vector<Shown> _maps;
    std::vector<Ref<MapPreviewMapItem>> _mapItems;
    std::vector<Ref<MapPreviewContinentLabel>> continentLabels;
    bool _isLoadingMap = false;
    std::string _description; // of the pack that is shown
    float _initialMapInfoX = 0, _initialDescriptionX = 0;
    Ref<StoreHeader> _header;
    Ref<StorePurchaseButton> _purchaseButton;
    Ref<Graphic> _background; // covers the board while another one comes
    Ref<ScrollView> _mapItemScroller;
    Tween _wait;
    EventToken _mapReady;
};
