#pragma once
#include "screens/setup/MapViewerBaseModule.h"

class DGame;

// The map viewer over the games of the map list.
class MapSelectMapViewerModule final : public MapViewerBaseModule {
public:
    void UpdateData(const std::vector<const DGame*>& games);
    const DGame* GetGame(int index) const; // none beyond the list

    void Reset(int index) override;

private:
    MapViewerBaseItem* InstantiateMap(MapViewerBaseItem& original) override;
    void ValidateMapIndex(int& index, bool directionDown) override;
    void Load(MapViewerBaseItem& card, int index, bool current) const;

    std::vector<const DGame*> _games;
};
