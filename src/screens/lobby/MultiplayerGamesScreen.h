#pragma once
#include "core/settings/GameEnums.h"
#include "engine/controls/InputEvents.h"
#include "screens/lobby/MultiplayerScreen.h"

class AutoSelectOther;
class Button;
class MapViewerBaseItem;
class MultiplayerGamesMapViewerModule;

// The open matches of strangers or of friends, by the kind of match that is being set up: join one, create one, or be
// matched with anybody.
class MultiplayerGamesScreen final : public MultiplayerScreen {
public:
    MultiplayerGamesScreen() : MultiplayerScreen(eState::multiplayerGames, false) {}

    static bool isFriendsMode();
    using MultiplayerScreen::JoinGame;
    void JoinGame(); // the match that is shown
    void ApplyFilters();
    // Leaves a match that is being played, and comes to the one that a friend has asked the player to: by invitation,
    // or by the ID that came with a link.
    static void AcceptGameInvite(const std::string& gameKey);
    void SetActiveMap(const MapViewerBaseItem& card); // its map is the one that is being set up

    void HandleError(int errorCode) override;
    void Init() override;
    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;
    void Step() override;
    void OnRoomsChanged() override;
    void OnJoinedLobby() override;
    void OnNextButtonPressed() override { JoinGame(); }
    void OnBackButtonPressed() override;
    void OnBackKeyPressed() override { OnBackButtonPressed(); }
    void OnScreenTrayOpen(eTray) override { ValidateSideButtonVisiblility(); }
    void OnScreenTrayClosed(eTray) override { ValidateSideButtonVisiblility(); }
    void OnHelpPressed() override;
    Selectable* FocusInsteadOf(const Object& gone) const override;
    void UpdateRichPresence() override { ShowRichPresence("status_menu_gamesScreen", "state_gameList"); }

private:
    void ShowButtons();
    void ValidateSideButtonVisiblility();
    Selectable* AutoSelectBottomTray(const AutoSelectOther& selector, Direction direction) const;
    void DeclineStaleInvites(const std::vector<RelayListing>& rooms) const;
    void ShowArrowsTip();
    void CreateGame();
    void CheckOneTimePopups(); // at the first visits
    void OfferTutorial();
    void ForgetTutorial();
    void OfferLocalDiscovery();

    bool _roomUpdateFlag = false; // the list has come since the screen was entered
    eGameSetupType _typeBeforeTutorial = eGameSetupType::onlineHost;
    Ref<Button> _createGameButton, _createGameBigButton, _findGameButton, _automatchButton, _filtersButton,
        _clearFiltersButton;
    Ref<MultiplayerGamesMapViewerModule> _mapViewer;
    EventToken _indexUpdated;
};
