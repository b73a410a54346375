#pragma once
#include "assets/ZorvAddressableHandle.h"
#include "ui/elements/UIComponent.h"
#include <functional>
#include <vector>

class Avatar;
class CountryFlag;
class DTroopPiece;
class GameAttackPlayersDiceAugment;
class Image;
class Player;
class Territory;
class Ticker;
class TroopPieceAsset;

// One of the two who fight: the portrait with the units that take part, the dice bonuses, and the pieces on the land.
class GameAttackPlayersSideInfo final : public UIComponent {
public:
    static constexpr int pieceCount = 3;

    void Init(bool isLeft);
    bool IsLeft() const { return _isLeft; }
    Territory* Country() const { return _country; }
    void SetCountry(Territory* country) { _country = country; }
    ::Player* Player() const; // who owns it
    bool IsAttacker() const;

    void ShowUnits(int units);
    void ShowPlayer();
    ::Avatar* Avatar() const { return _avatar.Get(); }
    Rectangle& DiceAugmentGroup() const { return *_diceAugmentGroup; }
    std::vector<Ref<GameAttackPlayersDiceAugment>>& DiceAugments() { return _diceAugments; }
    GameAttackPlayersDiceAugment& AddDiceAugment(); // a new row

    // The same piece again stays loaded. Only the last callback is told.
    void LoadTroopPiece(const DTroopPiece* troopPiece, std::function<void()> onComplete);
    void UnloadTroopPiece();
    const std::vector<Ref<TroopPieceAsset>>& TroopPieceAssets() const { return _troopPieceAssets; }

    void Read(const LayoutNode& settings) override;
    void Destroyed() override { UnloadTroopPiece(); }

private:
    void OnTroopPieceLoaded(TroopPieceAsset* loaded);

    Ref<::Avatar> _avatar;
    Ref<Ticker> _unitTicker;
    Ref<Rectangle> _diceAugmentGroup;
    Ref<GameAttackPlayersDiceAugment> _diceAugmentTemplate;
    Ref<Graphic> _circleImage, _plate; // in the player's colour
    Ref<Image> _rankImage;
    Ref<CountryFlag> _countryFlag;
    bool _isLeft = false;
    Territory* _country = nullptr;
    int _lastUnits = 0;
    const DTroopPiece* _troopPiece = nullptr;
    bool _isLoadingTroopPiece = false;
    std::vector<Ref<TroopPieceAsset>> _troopPieceAssets;
    ZorvAddressableHandle<TroopPieceAsset> _troopPieceHandle;
    std::function<void()> _onTroopPieceLoaded;
    std::vector<Ref<GameAttackPlayersDiceAugment>> _diceAugments;
};
