#pragma once
#include "MapDataTypes/SheetClassicRegion.h"
#include "MapDataTypes/SheetClassicTerritory.h"
#include "MapDataTypes/SheetMap.h"

// The tables from which the maps were first made. Matches take theirs from the boards.
class MapData {
public:
    static const auto& map() { return AnySheet::Get<MapDataTypes::SheetMap>(); }
    static const auto& classicRegion() { return AnySheet::Get<MapDataTypes::SheetClassicRegion>(); }
    static const auto& classicTerritory() { return AnySheet::Get<MapDataTypes::SheetClassicTerritory>(); }
};
