#pragma once
#include "core/settings/GameEnums.h"
#include "ui/screens/BaseScreen.h"

class Avatar;
class Button;
class CountryFlag;
class HomeReviewPopup;
class Image;
class Label;
class VerifiedBadge;

// The hub of the program: who plays here, and every way on. No match is held while it is shown, but it offers to go on
// with one that was left.
class HomeScreen final : public BaseScreen {
public:
    HomeScreen() : BaseScreen(eState::home, true) {}

    void OnSinglePlayerClick();
    void OnPassAndPlayClick();

    // Instead of the screens that set up a match: the one that the command line describes.
    static inline std::function<void(eGameSetupType)> startMatch;

    void HandleError(int errorCode) override;
    void Init() override;
    void Enter() override;
    void EnterAnim() override;
    void Exit(eState stateNext, bool isCloseTray) override;
    void OnBackKeyPressed() override { QuitApp(); }
    void OnControllerShake() override { OnLogoClick(); }
    void OnHelpPressed() override;

private:
    void BindButtons();
    void ShowLogo();
    void ShowAvatar();
    void ShowProfile(); // beside it
    void SetUpMatch(eGameSetupType type);
    void OnLogoClick();

    // What may want the player's attention after every entry; the first that does ends the chain, and its answer begins
    // it again.
    void OnEnterChecks();
    bool CheckForMaintenance();
    bool CheckForExistingGame();
    void OnResumeOfflineGame(OverlayPopup::Response response);
    bool CheckForReviewPopup();

    Ref<HomeReviewPopup> _reviewPopup;
    Ref<Avatar> _avatar;
    Ref<Object> _profilePanelInfo;
    Ref<Label> _profileNameText, _profileRankText;
    Ref<Image> _profileRankMedal, _logo;
    Ref<CountryFlag> _country;
    Ref<VerifiedBadge> _verifiedBadge;
    Ref<Button> _singleplayerButton, _passAndPlayButton, _newSettingsButton, _privacyPolicyButton, _quitButton;
    std::vector<EventToken> _tokens;
};
