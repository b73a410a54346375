#pragma once
#include "match/turns/GameControl.h"
#include "screens/game/end/GameEndOutcome.h"
#include "ui/looks/Avatar.h"
#include "ui/screens/BaseScreen.h"
#include <array>

class GameEndAIBattleResults;
class GameEndFriends;
class HoverButton;
class Image;
class Image3D;
class Label;
class MatchStatus;

// The end of a match, or of the part that the players of this device had in it: who it is about, what became of them,
// and the ways on. The board stays behind it.
class GameEndScreen final : public BaseScreen {
public:
    GameEndScreen() : BaseScreen(eState::gameEnd, false) {}

    void SetupWinner(Player& playerWinner); // the match is over
    void SetupLost(Player& playerLost);     // others play on
    void OnUpdateState();                   // the last board can come after the end
    void GoHome();

    bool GameEnded() const { return _gameEnded; } // for everybody
    HoverButton* ReplayButton() const { return _replayButton.Get(); }
    HoverButton* SpectateButton() const { return _spectateButton.Get(); }
    HoverButton* BattleLogButton() const { return _battleLogButton.Get(); }

    void Init() override;
    void Enter() override;
    void EnterAnim() override;
    void Exit(eState stateNext, bool isCloseTray) override;
    void OnBackKeyPressed() override;
    void OnNextButtonPressed() override;
    void Step() override;
    void SetBackgroundButtonsVisible(bool visible) override;

private:
    struct Star {
        Ref<Image> image;
        float angle = 0, scale = 1;
        Tween move, twinkle;
    };
    void SetupEnd(Player& player);
    void BuildStars();
    void ShowBoard();
    void ShowAIBattle();
    void SetupInfo();
    void CountResults();
    Player* ShownPlayer() const;
    void ShowPlayer(const Player& player);
    void ShowNumbers(const Player& player);
    void ShowTexts();
    void PopIn(Rectangle& part, float fromY, float toY, double delay, double scaleDelay);
    void ShowWaysOn();
    void Celebrate(); // until somebody goes on
    void Move(AvatarSkeleton::AnimationType type);
    void SlideIn(HoverButton& button, bool isFirst);
    void OnClickReplay();
    void OnClickBattleLog();
    bool CanReplay() const;
    bool CanSpectate() const;
    void OnClickSpectate();
    void OnSpectateGameStatus(const MatchStatus& status, int error);
    void CheckSpectate();
    void CheckAssignHost();
    void LeaveRoom();
    bool OfferFriends();      // false when all others are friends already
    Tween& Play(Tween tween); // until the screen is left

    Ref<Player> playerFocus, _playerWinner; // whom it is about; who won the match that has ended
    GameEndOutcome _outcome;
    bool _gameEnded = false; // the match, not only for this device
    bool _isReplayingGame = false;
    bool _isGoingToWatch = false;
    int _prevSequenceID = 0; // of the match's messages, when the ways on were shown
    double _assignHostTime = 0, _watchTime = 0;
    Ref<GameControl> _counted; // the match whose results have been counted
    Ref<GameEndFriends> _endFriends;

    Ref<Rectangle> _panelRing, _panelOnline, _starsContainer;
    Ref<Avatar> _avatar;
    Ref<Rectangle> _glow;
    Ref<Graphic> _brightGlow, _darkness, _iconPanelWhite;
    Ref<Label> _txtTitle, _txtInfo;
    Ref<Object> _confetti;
    Ref<Image3D> _troop;
    Ref<Image> _guards[2];
    std::array<Star, 42> _stars;
    Ref<HoverButton> _replayButton, _spectateButton, _battleLogButton;
    std::vector<Tween> _tweens;
};
