#pragma once
#include "map/GameMapArrow.h"
#include "map/GameMapLabelInfo.h"
#include "ui/screens/BaseModule.h"

class GameMapContinentInfo;
class Player;
class Region;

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
    GameMapArrow::Arrows& ArrowsSyncedFlat() { return _arrowsSyncedFlat; }
    GameMapArrow::Arrows& ArrowsSyncedCurved() { return _arrowsSyncedCurved; }
    Group* TxtTerritoryCanvasGroup() const { return _txtTerritoryCanvasGroup.Get(); }

private:
    bool _updateStateFlag = false, _cardsEnabled = false;
    Ref<Group> _canvasGroup, _txtTerritoryCanvasGroup;
    GameMapArrow::Arrows _arrowsSyncedFlat, _arrowsSyncedCurved;
};
