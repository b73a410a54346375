#pragma once
#include "match/turns/GameControl.h"
#include "screens/game/GameModule.h"
#include "ui/screens/OverlayPopup.h"
#include <array>

class AutoSelectProxy;
class Avatar;
class Button;
class GameStatusDice;
class GameStatusLight;
class GenericButton;
class Graphic;
class Image;
class Image3D;
class Label;
class Ticker;

// The panel at the bottom edge that is there whenever no other tray is: whose turn it is, the step of the turn, what is
// left to place, and the one button that the player needs next.
class GameStatus final : public GameModule {
public:
    void OnUpdateState(); // after every change of the match
    void OnNextClick();
    void OnSkipClick();
    Button* NextButton() const;
    ::GameStatusDice* GameStatusDice() const { return _gameStatusDice.Get(); }

    void Init() override;
    void Enter() override;
    void Exit() override;
    void OnUpdate() override;
    void OnOpenTray() override;
    void OnCloseTray() override;

private:
    void Arrange();
    using eMode = GameControl::eMode;
    enum class Choice { none, next, skip, disabled };

    void OnNextConfirm(OverlayPopup::Response response);
    void ShowPlayer(const Player& player);
    void ShowPhase(const GameControl& game);
    void ShowSelection(const Player& player, bool isOwnTurn, std::string_view instruction);
    void ShowDeploy(const GameControl& game, bool isOwnTurn);
    void ShowTroop(const Player& player);
    void ShowDice(const Player& player);
    void HideTroop();
    void HideDice();
    void ShowUnits(int units, const Player& player);
    void ShowAsNext(bool isNext);
    void ShowButton(Choice choice, std::string_view copy = {});
    void SetLights(int index); // -1: the phase is no step of a turn

    bool _recursionFlag = false; // this opening has been handled
    bool _choosesLand = false;   // the player at this device, to claim it or as a capital
    double _lastNextTime = -1e9;
    Ref<Graphic> _border, _ring;
    Ref<Avatar> _avatar;
    Ref<const Player> _shown; // in the portrait
    Ref<Label> _cardLabel, _additionalLabel, _unitsLabel;
    Ref<Image> _cardIcon, _aiIcon, _capitalIcon;
    Ref<Ticker> _modeTicker;
    std::string _modeText;
    std::array<Ref<GameStatusLight>, 3> _lights;
    Ref<Object> _lightsContainer, _troopContainer, _diceContainer, _unitsContainer;
    Ref<Image3D> _troop;
    Ref<::GameStatusDice> _gameStatusDice;
    Ref<Graphic> _unitsBackground;
    Ref<GenericButton> _nextButton, _skipButton, _disabledButton;
    Ref<AutoSelectProxy> _autoSelectProxy;
};
