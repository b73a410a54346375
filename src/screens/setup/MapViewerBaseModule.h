#pragma once
#include "engine/controls/InputEvents.h"
#include "screens/setup/MapViewerBaseItem.h"
#include "ui/screens/BaseModule.h"

class Ticker;

// Shows one entry of a list at a time, on a large card. Arrows, swipes, the wheel and a remote go up and down; two
// cards are enough for any number of entries. What an entry is, a derived class says.
class MapViewerBaseModule : public BaseModule, public HoverHandler {
public:
    Event<> OnRoomIndexUpdated; // another entry was chosen here

    int CurrentMapIndex() const { return currentMapIndex; } // -1 before the first one
    MapViewerBaseItem* GetCurrent() const;                  // the card with the chosen entry
    MapViewerBaseItem* GetHighlightTarget() const;

    virtual void Reset(int index); // at once
    virtual void JumpToIndex(int index, bool silent);
    virtual void SetTickerValue(int value);
    const std::array<Ref<MapViewerBaseItem>, 2> Cards() const { return {map1, map2}; }
    void SetMapCount(int index, int max);
    void OnUp();
    void OnDown();

    void Init() override;
    void Enter() override;
    void Exit() override;
    void OnUpdate() override;
    void OnPointerEnter(const PointerEvent& event) override { isHovering = true; }
    void OnPointerExit(const PointerEvent& event) override { isHovering = false; }

protected:
    virtual MapViewerBaseItem* InstantiateMap(MapViewerBaseItem& original) = 0;
    // Brings the index into the list, and both entries on their cards.
    virtual void ValidateMapIndex(int& index, bool directionDown) = 0;

    MapViewerBaseItem* CurrentMap() const { return (currentIsOne ? map1 : map2).Get(); }
    MapViewerBaseItem* NextMap() const { return (currentIsOne ? map2 : map1).Get(); }
    void SetMapIndex(int index, bool directionDown, bool transition, bool silent);
    void ValidateArrows() { SetArrowsEnabled(itemsCount >= 2); }

    Ref<MapViewerBaseItem> map1, map2;
    Ref<Ticker> mapTicker;
    int currentMapIndex = -1, itemsCount = 0;

private:
    void Go(int step);
    void SetArrowsEnabled(bool enabled);

    bool currentIsOne = false, isHovering = false;
    Ref<Button> btnUp, btnDown;
    Tween btnUpBounce, btnDownBounce, _settling;
};
