#pragma once
#include "core/settings/GameEnums.h"
#include "data/DAvatar.h"
#include "dice/DiceAugment.h"
#include "map/GameMapArrow.h"
#include "screens/game/GameModule.h"
#include "screens/game/battle/GameAttackPlayersSideInfo.h"

class Label;
class TranslationComponent;

// Attacker and defender beside the board while a battle is chosen and fought, with their pieces on the land, the odds
// and what changes their dice. It also draws the arrows to what can be attacked.
class GameAttackPlayers final : public GameModule {
public:
    using DiceAugment = Qel::Dice::DiceAugment;
    using Reaction = DAvatar::AvatarAnimationType;

    GameAttackPlayers() = default;
    GameAttackPlayers(const GameAttackPlayers&) = delete; // its arrows are its own

    bool IsShowing() const { return _isShowing; }
    GameAttackPlayersSideInfo& LeftInfo() const { return *_leftInfo; }
    GameAttackPlayersSideInfo& RightInfo() const { return *_rightInfo; }
    GameMapArrow::Arrows& ArrowsBattle() { return _arrowsBattle; }
    GameMapArrow::Arrows& ArrowsLinked() { return _arrowsLinked; }

    void SetupPlayers(Territory& leftCountry, Territory& rightCountry);
    void SetupPlayer(bool isLeft, Territory& country);
    int UnitsOf(const GameAttackPlayersSideInfo& side) const; // who fight
    void UpdatePlayers();                                     // after every change of their units
    void UpdateUnits();                                       // only how many they are
    void PlayCharacter(const Player* player, Reaction reaction, bool isMaster = true); // also on the other devices

    // As many of each side as it has dice.
    void UpdateTroopPieces(int countAttack, int countDefend, bool keepOldColours);
    void UpdateTroopPieces(); // as last asked for
    void HideTroopPieces();

    void UpdateDiceAugments(DiceAugment leftAugments, DiceAugment rightAugments);
    void UpdateDiceStats(eDiceRoll diceRolls, int winChance); // a negative chance is unknown
    static int GetDicePercentage(eDiceRoll diceRolls, float chance);
    static bool IsPercentageAtLimit(eDiceRoll diceRolls, int percentage, bool isLowerLimit); // the battle is decided

    void ShowAvatars();
    void HideAvatars();
    void ShowDiceStats();
    void HideDiceStats();
    void ShowDiceAugments();
    void HideDiceAugments();
    void EnableDiceStats() { FadeDiceStats(1); }
    void DisableDiceStats() { FadeDiceStats(0); }

    // Where a piece stands on its land, those nearest to the target first.
    static glm::vec3 GetTroopPiecePosition(const Territory& territory, const Territory& countryTarget, int idx,
                                           int count);
    static glm::vec3 GetDefaultTroopPosition(int idx, int count); // on a circle

    void Init() override;
    void Exit() override;
    void OnUpdate() override;
    void Show() override;
    void Hide() override;
    void ForceClose() { Hide(); }

private:
    bool IsInvalid() const; // there are no two opponents
    static Territory* CountryAttacker();
    static Territory* CountryDefender();
    void ShowPieces(GameAttackPlayersSideInfo& side, const GameAttackPlayersSideInfo& other, int count);
    void SetTroopPiecePlacement(const Territory& country, const Territory& countryTarget, TroopPieceAsset& piece,
                                int index, int count, bool isLeft);
    void FadeDiceStats(float alpha);
    static void Slide(Rectangle& panel, glm::vec2 to, double delay = 0);
    static void SlideOut(Rectangle& panel, glm::vec2 to);
    void Arrange(); // for the width of the window

    Ref<Rectangle> _diceStatsTransform;
    Ref<Group> _diceStatsCanvasGroup;
    Ref<TranslationComponent> _diceModeText;
    Ref<Label> _dicePercentText;
    Ref<GameAttackPlayersSideInfo> _leftInfo, _rightInfo;
    Ref<Image> _vignette;
    bool _isShowing = false;
    GameMapArrow::Arrows _arrowsBattle, _arrowsLinked;
    int _lastAttackCount = 0, _lastDefendCount = 0;
    bool _lastKeepColors = false;
    EventToken _screenChanged;
};
