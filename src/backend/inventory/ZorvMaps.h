#pragma once
#include "backend/ZorvModule.h"
#include "engine/base/DateTime.h"
#include "engine/base/Json.h"
#include "match/board/MapInfo.h"
#include <string>
#include <vector>

// Which maps the backend lets the player have, and which of them are free at the moment.
class ZorvMaps final : public ZorvModule {
public:
    bool IsMapAvailable(std::string_view mapID) const;
    bool IsFreeMap(std::string_view mapID) const; // for a week after the backend has said so
    // When it last said so, in ticks; 0 for never.
    static int64_t FreeMapUpdateTime();
    static void SetFreeMapUpdateTime(int64_t ticks);

    const MapInfo* GetMapInfo(std::string_view mapID) const { return MapsInfo::GetMapInfo(mapID); }
    static std::string_view GetFallbackTheme() { return MapsInfo::FallbackTheme; }
    static std::string_view GetZombieTheme() { return MapsInfo::ZombieTheme; }

    void Parse(const Json& reply);

    void Initialize() override { LoadPrefs(); } // also without an account
    void LoadPrefs() override;
    void SavePrefs() override;

private:
    struct ZorvMap {
        std::string mapID;
        int64_t time = 0; // Unix seconds from which it is there; below 1 is never
        bool isFree = false, isAvailable = false;

        void CheckAvailability();
        void Fields(auto& field)
        {
            field("_isAvailable", isAvailable), field("_isFree", isFree), field("_mapID", mapID), field("_time", time);
        }
    };
    ZorvMap* Find(std::string_view mapID);

    std::vector<ZorvMap> _maps;
};
