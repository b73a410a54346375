#pragma once
#include "screens/setup/MapViewerBaseItem.h"

class DScenario;
class ZorvStoreItem;

// A card of the map list's viewer: a map, perhaps still to be bought, or a scenario.
class MapSelectMapViewerItem final : public MapViewerBaseItem {
public:
    bool IsLocked() const { return _isLocked; }
    const DScenario* Scenario() const { return _scenario; } // none for a map

    void Init() override;
    void SetMapInfo(const DMap* map, bool current) override;
    void SetScenarioInfo(const DScenario* scenario, bool current);
    void MapPressed() override;
    glm::vec4 BackgroundColor() const override;

private:
    void ShowLocked(const DMap& map);
    void ShowSale(const ZorvStoreItem* item);
    void OpenStore() const;
    void OnTextureOverlayReceived(Texture* texture);

    bool _isLocked = false;
    bool _isClicked = false; // until it shows something else
    const DScenario* _scenario = nullptr;
    ZorvAddressableHandle<Texture> _overlayHandle;
    Ref<Object> _premiumUI, _scenarioUI, _newBanner, _saleBanner, _saleTimeBanner;
    Ref<Graphic> _premiumBackground, _rim;
    Ref<Label> _premiumText, _descriptionText;
};
