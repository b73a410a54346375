#pragma once
#include "core/settings/GameEnums.h"
#include "ui/screens/BaseScreen.h"

class Avatar;
class Button;
class CountryFlag;
class HomeChecks;
class HomeSaleBanner;
class Image;
class Label;
class VerifiedBadge;

// The hub of the program: who plays here, and every way on. No match is held while it is shown, but it offers to go on
// with one that was left.
class HomeScreen final : public BaseScreen {
public:
    HomeScreen();
    ~HomeScreen();

    void OnSinglePlayerClick();
    void OnPassAndPlayClick();

    // Instead of the screens that set up a match: the one that the command line describes. False leads to them.
    static inline std::function<bool(eGameSetupType)> startMatch;

    void HandleError(int errorCode) override;
    void Init() override;
    void Enter() override;
    void EnterAnim() override;
    void Exit(eState stateNext, bool isCloseTray) override;
    void Focused(bool focused) override;
    void Step() override;
    void OnBackKeyPressed() override { QuitApp(); }
    void OnControllerShake() override { OnLogoClick(); }
    void OnHelpPressed() override;

    // Where tips point to; none where there is no such place.
    Button* ProfileButton() const { return IfShown(_profileButton); }
    Button* OnlineButton() const { return IfShown(_onlineButton); }
    static bool IsOnlineLocked();
    Button* SettingsButton() const { return IfShown(_newSettingsButton); }
    void ShowSales();           // of map packs, at the window's edge
    void AnimateSpecialEvent(); // its card slides in and sways

private:
    static Button* IfShown(const Ref<Button>& button);
    void BindButtons();
    // Only what leads somewhere is there, and places share the room.
    void ShowWaysOn();
    void CheckOnlineLock();
    void FollowSuspension();
    void ShowMarks();
    void ShowStoreMark();
    void OnGameInvitesChanged();
    void ShowGems();
    void PlaceQuitButton();
    void ShowAvatar();
    void ShowProfile(); // beside it
    void SetUpMatch(eGameSetupType type);
    void SetUpOnlineMatch(eGameSetupType type);
    bool CanGoOnline(); // otherwise the player hears why
    void OnLogoClick();
    void OnProfileClick();
    void OnPlayOnlineClick();
    void OnPlayFriendsClick();
    void TellOfBan();
    void OnSpecialEventClick();
    void ShowHelp(std::size_t number); // of the ways to play

    std::unique_ptr<HomeChecks> _checks;
    Ref<Avatar> _avatar;
    Ref<HomeSaleBanner> _saleBanner;
    Ref<Object> _profilePanelInfo;
    Ref<Label> _profileNameText, _profileRankText;
    Ref<Image> _profileRankMedal;
    Ref<CountryFlag> _country;
    Ref<VerifiedBadge> _verifiedBadge;
    bool _isSuspended = false;
    std::string _suspension; // what is left of it, as shown; empty without one
    Ref<Button> _profileButton, _singleplayerButton, _passAndPlayButton, _onlineButton, _playFriendsButton;
    Ref<Button> _shopButton, _leaderboardButton, _newsButton, _helpButton, _newSettingsButton, _discordButton,
        _privacyPolicyButton, _quitButton;
    Ref<Object> _specialEventContainer;
    EventToken _gameInvites; // while it is shown
};
