#pragma once
#include "engine/scene/Tween.h"
#include "map/GameMapBaseInfo.h"
#include "map/GameMapPuck.h"
#include "match/board/Territory.h"
#include "match/players/Player.h"

class GameMapCard;

// What stands over one territory on the canvas: the piece with the number of units, the name below it and the mark of a
// card. It follows the land, also when that rises.
class GameMapLabelInfo final : public GameMapBaseInfo {
public:
    enum class IconType {
        None = 0, // no piece at all
        Default,  // asks for the one that fits the territory
        Circle,
        Triangle,
        Square,
        Hexagon,
        Diamond,
        Cloud,
        Zombie,
        Capital,
        Blocker,
    };

    GameMapLabelInfo(Territory& country, Label& territoryLabel, GameMapPuck& puck, GameMapCard& card);
    ~GameMapLabelInfo() override;

    Territory* Country() const { return _country.Get(); } // none once the board is gone
    int Units() const { return _units; }
    void SetUnits(int units); // below 0 counts as 0
    IconType Icon() const { return _iconType; }
    void SetIcon(IconType icon);
    void SetDefaultIcon() { SetIcon(IconType::Default); }
    bool HasPendingUnits() const { return _hasPendingUnits; }
    void SetHasPendingUnits(bool value) { _hasPendingUnits = value; } // the number counts them too
    void SetPlayer(Player* player);                                   // the owner, or none
    bool ForceTerritoryLabel() const { return _forceTerritoryLabel; }
    void SetForceTerritoryLabel(bool value); // the name shows from afar too, whatever the player's settings
    void SetEmphasized(bool value);          // twice as large, with a bright ring around the piece

    Label& TerritoryLabel() const { return *_territoryLabel; }
    GameMapPuck& Puck() const { return *_pucks.front(); }
    GameMapCard& Card() const { return *_card; }
    void AddMirror(GameMapPuck& puck) { _pucks.emplace_back(puck); } // on the copy at the map's other edge

    void OnUpdateState(); // the match has changed
    void Update() override;
    void UpdatePosition();
    void SetVisible(bool isVisible) override;
    void TerritoryNameVisible(bool visible);
    void ShowCard(bool isOwner, bool shouldAnimate);
    void HideCard(bool shouldAnimate);

    // Neighbours' names that would lie on each other step aside.
    static void KeepNamesApart(const GameMapBaseInfoExtension::Items<GameMapLabelInfo>& labels);

    static glm::vec3 PlaceOf(const Territory& territory); // in the world, as it stands now

private:
    IconType GetDefaultIconType() const;
    void ShowPieces();
    bool IsUnclaimedAttack() const;
    bool IsNameWanted() const;
    glm::vec2 NameOffset() const; // from the piece
    bool IsNearest(glm::vec2 offset) const;
    void KeepNameApartFrom(GameMapLabelInfo& other);

    int _units = 0;
    IconType _iconType = IconType::None;
    bool _hasPendingUnits = false;
    bool _isEmphasized = false;
    float _emphasis = 1; // its scale
    Tween _emphasisTween;
    std::vector<Ref<GameMapPuck>> _pucks; // all look the same
    Ref<GameMapCard> _card;
    Ref<Label> _territoryLabel;
    glm::vec2 _place{0}, _namePlace{0}, _nameSize{0}, _nameShift{0};
    Ref<Territory> _country;
    Ref<Player> _player;
    bool _lastTerritoryLabelVisible = true, _forceTerritoryLabel = false;
};
