#pragma once
#include "MapDataTypes/SheetClassicRegion.h"
#include "MapDataTypes/SheetClassicTerritory.h"
#include "MapDataTypes/SheetMap.h"

// The tables from which the maps were first made. Matches take theirs from the boards.
class MapData {
public:
    static const MapDataTypes::SheetMap& map() { return Sheet<MapDataTypes::SheetMap>(); }
    static const MapDataTypes::SheetClassicRegion& classicRegion() { return Sheet<MapDataTypes::SheetClassicRegion>(); }
    static const MapDataTypes::SheetClassicTerritory& classicTerritory()
    {
        return Sheet<MapDataTypes::SheetClassicTerritory>();
    }
};
