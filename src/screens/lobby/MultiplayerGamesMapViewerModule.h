#pragma once
#include "network/room/CustomRoomInfo.h"
#include "screens/setup/MapViewerBaseModule.h"

// The map viewer over open matches. One that has gone keeps its place, so that the list doesn't jump.
class MultiplayerGamesMapViewerModule final : public MapViewerBaseModule {
public:
    static constexpr std::size_t MAX_ROOMS = 250;

    void RoomsChanged(const std::vector<RelayListing>& newRooms);
    std::string GetCurrentRoom() const; // its name; empty without one
    bool IsCurrentAvailable() const;
    const std::vector<CustomRoomInfo>& currentRooms() const { return _currentRooms; }
    void Reset();
    Selectable* Focus() const; // on TVs, while there are matches
    using MapViewerBaseModule::Reset;

    void Init() override;
    void Enter() override;
    void Exit() override;
    void OnUpdate() override;

private:
    MapViewerBaseItem* InstantiateMap(MapViewerBaseItem& original) override;
    void ValidateMapIndex(int& index, bool directionDown) override;
    void Load(MapViewerBaseItem& card, int index, bool current) const;
    void UpdateRoomList(const std::vector<RelayListing>& newRooms);
    void ShowCount();
    bool IsAnimating() const { return map1->IsAnimating() || map2->IsAnimating(); }

    std::vector<CustomRoomInfo> _currentRooms;
    bool _hasMissedChange = false; // while a card turned
    Ref<Object> _counter, _focus, noGamesPanel;
    Ref<Label> noGamesText;
};
