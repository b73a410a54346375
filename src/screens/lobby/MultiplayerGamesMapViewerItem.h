#pragma once
#include "network/RelayClient.h"
#include "screens/setup/MapViewerBaseItem.h"

enum class eGameMode;

// A card of the browser: where a match will be played, by which rules, and how many players are there.
class MultiplayerGamesMapViewerItem final : public MapViewerBaseItem {
public:
    RelayListing RoomInfo;

    void SetRoomInfo(const RelayListing& roomInfo, bool isAvailable, bool isCurrent);
    void UpdateInvites(); // the player was asked to come

    void Init() override;
    void SetMapInfo(const DMap* map, bool current) override;
    void MapPressed() override;

private:
    bool IsNearby() const; // found on the same network
    void UpdateName();
    void ShowRules();
    void ShowExtras();
    void SetGameMode(eGameMode mode);
    void ShowValue(std::string_view rule, std::string_view value);

    Ref<Object> _rules, _extras, _gameModeCustom;
    Ref<Label> _gameModeLabel, _playerCountLabel;
    Ref<Image> _gameModeEmblem, _wifiIcon;
};
