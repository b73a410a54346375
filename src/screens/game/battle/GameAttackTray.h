#pragma once
#include "engine/scene/Tween.h"
#include "map/GameCamera.h"
#include "match/turns/GameControlDice.h"
#include "screens/game/GameModule.h"
#include "screens/game/battle/AttackLimit.h"
#include "screens/game/battle/GameAttack.h"
#include "screens/game/battle/GameWinChance.h"
#include <map>
#include <memory>

class Button;
class GameAction;
class GameAttackDice;
class GameAttackPlayers;
class GameAttackTrayDice;
class GamePlayerColor;
class GenericButton;
class Label;
class Slider;
class TranslationComponent;

// The panel from which the player fights a battle: a blitz up to a limit, or single throws of one to three dice.
class GameAttackTray final : public GameModule {
public:
    enum class eDiceMode { blitz = 0, dice1x = 1, dice2x = 2, dice3x = 3 }; // the number of dice that are thrown
    static constexpr int MaxWinChanceThreshold = 500; // larger armies have no win chance of their own

    void StartBattle();   // between the two selected territories
    void OnUpdateState(); // after every change of the board
    void ShowTray(double delay);
    void HideTray(); // for the dice
    void ShowDiceContainer();
    void HideDiceContainer(); // at once, where it is
    void ShowNextAndPreviousButton();
    void HideNextAndPreviousButton();
    void SetCamera(); // close to both territories
    void SetArrowBounce(bool on);
    bool CheckIfCloseTray(); // true when nothing is left to fight for
    void ForceClose();
    void SettleAttack();                  // one that has been rolled ends now, seen or not
    void OnDiceShown(GameAttack& attack); // its dice lie still, and the land has its new owner's colour
    void OnConfirmUnitsIfWin(int countUnits, std::span<Territory* const> countries, bool isAutoExecute);

    Territory* AttackCountry() const; // of the battle on offer, or none
    Territory* DefendCountry() const;
    eDiceMode DiceMode() const { return _diceMode; }
    int CurrentDiceCount() const; // of the attacker; 0 without a battle
    int AttackLimitUnits() const;
    bool IsAttackerLeft() const { return _isAttackerLeft; }
    bool IsAttacking() const { return _isAttacking; }                  // an accepted attack hasn't been rolled yet
    bool IsInSequence() const;                                         // it ignores the player for a moment
    bool LastCoroutineActive() const { return _finishing.IsActive(); } // a conquest is still being seen
    bool DiceHidden() const { return _diceHidden; }
    Rectangle* Container() const { return _container.Get(); }
    GameAttackTrayDice* Dices() const { return _dices.Get(); }
    Button* AttackButton() const { return _attackButton.Get(); }

    void Init() override;
    void Enter() override;
    void Exit() override;
    void OnUpdate() override;
    void OnOpenTray() override;
    void OnCloseTray() override;

private:
    static constexpr eTray thisTray = eTray::gameAttackTray;
    using RoundConfig = Qel::Dice::RoundConfig;
    using BalanceConfig = Qel::Dice::BalanceConfig;

    GameAttackPlayers& Players() const;
    GameAttackDice& Dice() const;
    GameAction& Action() const;
    RoundConfig GetRoundConfig(bool applyBattle) const;
    std::optional<BalanceConfig> GetBalanceConfig() const;
    eDiceMode MostDice() const; // that can be thrown now
    void ValidateDiceMode();
    void ValidateDiceMode(eDiceMode mode);
    void ShowMode();
    void OnModeClick(bool isNext);
    void OnArrowClick(bool isNext);
    void ShowArrowTip();
    void ColorArrows(GamePlayerColor& color);
    AttackLimit Limit() const;
    void UpdateAttackLimit();
    void OnAttackLimitChanged();
    void UpdateWinChance();

    void OnAttackClick();
    bool CanAttack() const;
    void SendAttack(Territory& attackCountry, Territory& defendCountry);
    void SendBlitz(Territory& attackCountry, Territory& defendCountry);
    GameControl::OnComplete WhenRolled();
    GameControl::ConfirmUnits WhenConfirmed();
    void OnRolled(GameAttack& attack, bool isAttackerWin);
    void OnBlitzRolled(GameAttack& attack, bool isAttackerWin);
    void FinishAttack();
    static void DefeatAchievements(const Player& player);
    void SelectCountryAfterAttack(Territory& country);
    void SetIsAttacking(bool on);
    void HandleInput();
    void Arrange(); // for the width of the window

    bool _isAttackerLeft = true;
    eDiceMode _diceMode = eDiceMode::blitz;
    double _lastTimeOnClickAttack = -1e9;
    bool _diceHidden = true, _isAttacking = false, _inputModeSwitch = false;
    bool _isSubmitted = false;           // the remote's button went down here, not on the land that was chosen
    int _openedIn = 0;                   // frame
    std::unique_ptr<GameAttack> _attack; // the last accepted one
    Tween _finishing;                    // waits until a conquest has been seen
    Tween _unloading;                    // of the dice, once the tray has gone
    Tween _sliding, _nextBounceTween, _prevBounceTween, _modeMove, _modeFade;

    Ref<Rectangle> _container;
    Ref<GenericButton> _nextButton, _previousButton;
    Ref<Button> _attackButton;
    Ref<Label> _modeLabel;
    Ref<GameAttackTrayDice> _dices;
    Ref<Object> _attackLimitPanel;
    Ref<Slider> _attackLimitSlider;
    std::map<int, float> _attackLimits; // where each seat has left it in this match
    Ref<Label> _attackLimitPercentText;
    Ref<TranslationComponent> _attackLimitTroopText;
    Ref<Rectangle> _attackLimitClampedTransform;

    GameWinChance _winChance{[this] { UpdateWinChance(); }};
};
