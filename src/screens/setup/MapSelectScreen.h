#pragma once
#include "engine/base/Event.h"
#include "screens/setup/SetupScreens.h"
#include "ui/screens/BaseScreen.h"
#include "ui/screens/OverlayPopup.h"

class DGame;
class Graphic;
class MapListComponent;
class MapSelectMapViewerModule;
class MapViewerBaseItem;

// Where every new match begins: a map, or for a single player a scenario.
class MapSelectScreen final : public BaseScreen {
public:
    MapSelectScreen() : BaseScreen(eState::mapSelect, false) {}

    void SetupGame(const DGame* game);                // goes on with it; none: with what the viewer shows
    void SetActiveMap(const MapViewerBaseItem& card); // its map is the one that is being set up
    void ValidateSideButtonVisiblility();

    void Init() override;
    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;
    void Step() override;
    void OnJoinedLobby() override;
    void OnNextButtonPressed() override;
    void OnBackButtonPressed() override;
    void UpdateRichPresence() override { SetupScreens::ShowRichPresence(); }
    void OnScreenTrayOpen(eTray) override { ValidateSideButtonVisiblility(); }
    void OnScreenTrayClosed(eTray) override { ValidateSideButtonVisiblility(); }

private:
    void GotoLastGame();
    void FocusViewer(); // on TVs
    void ShowMap();
    void OnMapReady(bool success);
    void OfferTutorial();
    void OnCloseFirstTimeMessage(OverlayPopup::Response response);
    void ShowArrowsTip();

    bool _isSettingUpGame = false; // from the choice until the next screen stands
    Ref<MapSelectMapViewerModule> _mapViewer;
    Ref<MapListComponent> _mapList;
    std::array<Ref<Image>, 2> _backdrops; // what the two cards show, out of focus
    Ref<Graphic> _tint;                   // over them, in the colour that the background has
    const DGame* _currentGame = nullptr;
    EventToken _mapReady;
};
