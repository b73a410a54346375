#pragma once
#include "engine/base/Curve.h"
#include "engine/base/Event.h"
#include "map/GameMapArrow.h"
#include "map/GameMapLabelInfo.h"
#include "match/turns/GameControl.h"
#include "ui/screens/BaseModule.h"

class GameMapCard;
class GameMapContinentInfo;
class Graphic;
class MapThemeInfo;

// What lies over the board in a match: pieces with their numbers, names, marks of cards, continents and the arrows of
// other players. It also decides which land glows in each phase.
class GameMap final : public BaseModule {
public:
    enum class eHighLight {
        none = 0,
        claimable,
        deployable,
        attackOrigin,
        attackTarget,
        fortifyOrigin,
        fortifyTarget,
        capitalSelect,
    };

    static glm::vec2 fogWarPatternOffset; // of the moving fog

    GameMap();
    GameMap(const GameMap&) = delete;
    ~GameMap() override;

    void Init() override;
    void Enter() override; // makes the labels of the current map
    void Exit() override;
    void OnUpdate() override;

    void OnUpdateState() { _updateStateFlag = true; } // refresh once, late in this frame
    void CheckUpdateState();
    bool UpdateStateFlag() const { return _updateStateFlag; }
    void MarkLabelsForUpdate(); // the camera has moved
    void CheckLabelsForUpdate();

    void SetHighlight(eHighLight type);
    void SetHighlight(eHighLight type, Territory& target);
    void SetHighlight(bool isSelected, std::span<Territory* const> countries);
    void SetLabelVisibility(float alpha);

    bool CardsEnabled() const { return _cardsEnabled; }
    void ShowCards(const Player* player, bool shouldAnimate);
    void HideCards(bool shouldAnimate);
    void UpdateCards(const Player* player) { ShowCards(player, false); }

    GameMapLabelInfo* Label(const Territory& territory) const; // none while the match isn't on screen
    const GameMapBaseInfoExtension::Items<GameMapLabelInfo>& TerritoryLabels() const { return _labelsApp; }
    GameMapArrow::Arrows& ArrowsSyncedFlat() { return _arrowsSyncedFlat; }
    GameMapArrow::Arrows& ArrowsSyncedCurved() { return _arrowsSyncedCurved; }
    Group* TxtTerritoryCanvasGroup() const { return _txtTerritoryCanvasGroup.Get(); }

private:
    void SetTemplatesVisible(bool isVisible);
    std::unique_ptr<GameMapLabelInfo> CreateLabel(Territory& country);
    std::unique_ptr<GameMapContinentInfo> CreateContinent(const Region& continent);
    void TakeArrowLooks(const MapThemeInfo& theme); // for all arrows, also those of battles and of the unit picker
    void UpdateHighlights(GameControl& game);
    void UpdateLabel(GameMapLabelInfo& label, const Territory& country);
    static bool IsHighlighted(const Territory& country, eHighLight type, const Player& player);

    bool _updateStateFlag = false, _cardsEnabled = false;
    Ref<Group> _canvasGroup, _txtTerritoryCanvasGroup;
    Ref<GameMapPuck> _basePuck;
    Ref<GameMapCard> _baseCard;
    Ref<::Label> _txtTerritory, _txtContinentBonus, _txtContinentName;
    Ref<Graphic> _imgContinentBonus, _imgContinentName;
    Curve _fogWarPatternCurveX, _fogWarPatternCurveY;
    GameMapBaseInfoExtension::Items<GameMapLabelInfo> _labelsApp; // in the order of the map's territories
    GameMapBaseInfoExtension::Items<GameMapContinentInfo> _labelsAppContinents;
    GameMapArrow::Arrows _arrowsSyncedFlat, _arrowsSyncedCurved;
    Material _arrowFlat{"arrow"}, _arrowCurved{"arrow"};
    EventToken _mapReady;
};
