#pragma once
#include "engine/base/Event.h"
#include "map/GameInputControlRelease.h"
#include "match/board/TerritoryList.h"
#include "ui/screens/BaseModule.h"
#include <span>
#include <vector>

class DTranslation;
class GameControl;
class HoverButtonGameMap;
class Map;
class Region;
class Territory;

// Turns what the player does on the board into moves: reads pointer, touch and remote, keeps the selection and decides
// what a click on land means in each phase.
class GameInput final : public BaseModule {
public:
    static constexpr float tapTime = 0.4f; // the longest press that is a click, and the time for a second one
    enum class eEscapeDirection { up = 0, down = 1, sides = 2 };

    void Init() override;
    void Enter() override;
    void Exit() override;
    void OnUpdate() override;

    // None, where it starts, or where it starts and its target.
    const std::vector<Territory*>& selectedCountries() const;
    int selectionCount() const { return int(selectedCountries().size()); }
    Territory* selectionFirst() const { return selectionCount() ? selectedCountries().front() : nullptr; }
    Territory* selectionLast() const { return selectionCount() ? selectedCountries().back() : nullptr; }
    void Clear(); // unless the unit picker is open

    // The country can be none: water was clicked.
    void OnClickCountry(Territory* country, const glm::vec3& posGround, bool isIgnoreActiveFactors);
    void RegisterClickTime(); // this click was for somebody else
    Event<> AnyInput;
    Ref<Region> lastClaimedContinent; // the newest one that somebody took whole

    // Which one to go on from after a battle, or none.
    static Territory* GetBestCountryContinueAfterAttack(Territory* countryA, Territory* countryB);
    static Territory* GetBestCountryContinueAfterAttack(std::span<Territory* const> countries);

    Territory* HoveredCountry() const { return _hoveredCountry.Get(); } // under the pointer
    void SetHoveredCountry(Territory* country);
    Territory* TvOSHoveredCountry() const { return _tvOSHoveredCountry.Get(); } // of remote and keys
    void SetTvOSHoveredCountry(Territory* country);
    void EscapeHoverControl(eEscapeDirection direction); // gives the focus back to the controls around the board
    // Among those that can be chosen now, by places on a screen of 1280 by 720. Without a direction the nearest one.
    Territory* GetClosestCountryScreen(glm::vec2 viewport, glm::vec2 direction, bool isIgnoreCurrent) const;
    Territory* GetNextCountry(const Territory& from, glm::vec2 direction) const; // or none: out of the board
    Territory* GetClosestCountryWorld(const glm::vec3& origin) const;
    static glm::vec3 GetGroundClick(glm::vec2 pixel); // where the board's plane is seen there

private:
    void ProcessMouse(glm::vec2 before);
    void ProcessTouches();
    void OnSingleTouch();
    void OnMultiTouch();
    void Click(Territory* country, glm::vec2 pixel);
    bool IsSecondClick(Territory* country); // of a double click on land
    void SetMouseDown(glm::vec2 pixel);
    bool isClickable();

    void ProcessHover();
    void RepairFocus();
    void MoveHover(glm::vec2 stick);
    TerritoryList GetHoverableCountries() const;

    void ClickClaim(GameControl& game, Territory& country);
    void ClickDeploy(GameControl& game, Territory* country);
    void ClickCombat(GameControl& game, Territory* country, bool isIgnoreActiveFactors);
    void ClickAttackOrigin(GameControl& game, Territory& country);
    void ClickAttackTarget(GameControl& game, Territory& country);
    void ClickFortify(GameControl& game, Territory* country);
    void ClickFortifyOrigin(GameControl& game, Territory& country);
    void ClickCapital(GameControl& game, Territory& country);
    void LeaveAttack(GameControl& game, const Territory* country);

    void Select(Territory& country); // beside those that are selected
    void SelectPair(Territory& origin, Territory& target);
    void ShowSelection() const;

    mutable std::vector<Territory*> _selectedCountries;
    Ref<Map> _selectionMap; // their board
    Ref<Territory> _hoveredCountry, _tvOSHoveredCountry;
    Ref<HoverButtonGameMap> _hoverMapButton;
    GameInputControlRelease _registerControlZoom, _registerControlPan;

    struct {
        Ref<Territory> land; // none: water
        double time = 0;
    } _lastClick;                       // a second one at once on the same land counts for nothing
    double _timeLastClickedCountry = 0; // where nothing can be chosen: a second one moves the camera
    double _timeLastClicked = 0;        // also on what lies above the board
    double _mouseDownTime = 0;          // how long the button has been held
    glm::vec2 _mousePositionPrevious{0}, _lastClickedPosition{0};
    glm::vec3 _pinchMidPoint{0};
    bool _isPressOnBoard = false; // the button that is held went down there
    bool _isTouchMoving = false;  // the finger has moved since it came
    bool _isAnythingPressed = false;
    bool _updateLabel = false; // the board has moved in this frame

    bool _isHoverCountry = false; // the stick has moved the focus and isn't back at rest
    double _isHoverCountryTime = 0, _lastUnfreezeAllDetect = 0;
};
