#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// The units that a seat receives at the start of its turn, by source.
struct UnitHandoutInfo {
    int maxCount = -1; // no cap
    int territoryCount = 0, continentCount = 0, capitalCount = 0;
    int territoryBonus = 0, continentBonus = 0, capitalBonus = 0, zombieBonus = 0, startingOrderBonus = 0;
    std::vector<int> continentBonuses;
    std::vector<std::string> continentNames;

    int UnclampedTotal() const
    {
        return int(int64_t(territoryBonus) + continentBonus + capitalBonus + zombieBonus + startingOrderBonus);
    }
    int Total() const { return maxCount < 0 || UnclampedTotal() < maxCount ? UnclampedTotal() : maxCount; }
    int RemovedCount() const { return UnclampedTotal() - Total(); }

    // As JSON, for the other devices. What isn't one reads as an empty record.
    static std::string Serialize(const UnitHandoutInfo& info);
    static UnitHandoutInfo Deserialize(std::string_view text);

    void Fields(auto& field)
    {
        field("maxCount", maxCount);
        field("territoryCount", territoryCount);
        field("continentCount", continentCount);
        field("capitalCount", capitalCount);
        field("territoryBonus", territoryBonus);
        field("continentBonus", continentBonus);
        field("capitalBonus", capitalBonus);
        field("zombieBonus", zombieBonus);
        field("startingOrderBonus", startingOrderBonus);
        field("continentBonuses", continentBonuses);
        field("continentNames", continentNames);
    }
};
