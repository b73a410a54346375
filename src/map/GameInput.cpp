/*
 * Reads pointer, fingers and presses once per frame and turns them into camera drags, zooms,
 * hovered land and clicks. OnUpdate notes where a press began, then lets the mouse and touch paths
 * run, or the hover of the remote on tvOS, but none of them while the camera is being eased.
 * SetMouseDown keeps the place of a press; at its end isClickable compares against that place,
 * Click sorts out second taps, and OnClickCountry receives the land together with the point on the
 * ground.
 */
#include "map/GameInput.h"
#include "core/device/Platform.h"
#include "engine/base/Clock.h"
#include "engine/base/Plane.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Input.h"
#include "map/BoardModules.h"
#include "map/GameCamera.h"
#include "map/GameMap.h"
#include "map/GameUnits.h"
#include "map/HoverButtonGameMap.h"
#include "map/MapDisplay.h"
#include "map/MapScreen.h"
#include "match/board/MapManager.h"
#include "ui/screens/UIManager.h"

static constexpr glm::vec2 nowhere(-1e6f); // a press there ends as no click

void GameInput::Init()
{
    BaseModule::Init();
    BoardModules::input = this;
    Input::AnythingPressed.Add(*this, [this] { _isAnythingPressed = true; });
    _hoverMapButton = Get<HoverButtonGameMap>("btnMap");
    if (_hoverMapButton) _hoverMapButton->Self().SetActive(Platform::isTvOS()); // elsewhere land is clicked itself
}

void GameInput::Enter()
{
    constexpr double confirmTime = 0.15;
    BaseModule::Enter();
    _timeLastClickedCountry = 0;
    _registerControlZoom = {[] { BoardModules::camera->ReleaseZoom(); }, confirmTime};
    _registerControlPan = {[] { BoardModules::camera->ReleasePan(); }, confirmTime};
    Clear();
    _timeLastClicked = Clock::Unscaled();
}

void GameInput::Exit()
{
    BaseModule::Exit();
    if (_tvOSHoveredCountry) _tvOSHoveredCountry->SetHovered(false); // the next match has the same board
    _tvOSHoveredCountry = nullptr;
}

// The board may have gone, and its land with it.
const std::vector<Territory*>& GameInput::selectedCountries() const
{
    // The list holds plain pointers that don't notice when land is destroyed, so it is emptied
    // here before one of them can be followed. The list is mutable for this.
    if (!_selectionMap) _selectedCountries.clear();
    return _selectedCountries;
}

void GameInput::Clear()
{
    // The open picker asks about the selected land, so the selection has to outlast it. A caller
    // can't take the selection for empty after this call.
    if (BoardModules::units && BoardModules::units->isOpen()) return;
    _registerControlZoom.Reset();
    _registerControlPan.Reset();
    const Map* map = MapManager::Map();
    if (!map) return;
    // Goes over the whole board instead of the list, because highlighted land isn't in the list
    // and has to lose its mark too.
    for (Territory* country : map->Territories()) {
        if (country->Selected()) country->SetSelected(false);
        if (country->Highlighted()) country->SetHighlighted(false);
    }
    _selectedCountries.clear();
    BoardModules::RefreshMap();
}

void GameInput::OnUpdate()
{
    if (Input::IsHeld(PointerButton::Left) || !Input::Touches().empty()) BoardModules::Screen().OnBoardTouched();
    // Taken before the test for a moving camera. Otherwise a drag held through an easing would
    // jump afterwards by the whole way the pointer went meanwhile.
    const glm::vec2 pointer = Input::Pointer(), before = std::exchange(_mousePositionPrevious, pointer);
    const bool isAnythingPressed = std::exchange(_isAnythingPressed, false);
    if (Input::IsPressed(PointerButton::Left)) {
        // Settled once at the press: a hold that began on a window never pans, even if the pointer
        // wanders onto the board.
        _isPressOnBoard = Input::IsPointerInside() && !UIManager::GetHit(pointer);
        _mouseDownTime = 0;
    }
    _updateLabel = BoardModules::camera->IsTweening();
    if (!_updateLabel) {
        if (Platform::isTvOS()) {
            ProcessHover();
        } else {
            ProcessMouse(before);
            ProcessTouches();
        }
        if (isAnythingPressed) AnyInput.Raise();
    }
    if (_updateLabel && BoardModules::map) BoardModules::map->MarkLabelsForUpdate();
}

glm::vec3 GameInput::GetGroundClick(glm::vec2 pixel)
{
    // Gives the origin when the ray misses the plane, which a caller can't tell from a true hit
    // there.
    const Ray ray = BoardModules::camera->Eye().RayThrough(pixel);
    const std::optional<float> distance = Plane().Hit(ray);
    return distance ? ray.At(*distance) : glm::vec3(0);
}

void GameInput::ProcessMouse(glm::vec2 before)
{
    const glm::vec2 pointer = Input::Pointer();
    if (!Input::Touches().empty()) return;
    if (!Input::IsPointerInside() || UIManager::GetHit(pointer)) return SetHoveredCountry(nullptr);
    GameCamera& camera = *BoardModules::camera;

    constexpr float wheelSpeed = 800;
    const float wheel = Input::Wheel() * wheelSpeed;
    _registerControlZoom.SetIsTouch(wheel != 0);
    if (wheel != 0) {
        camera.Zoom(wheel, GetGroundClick(pointer));
        _updateLabel = true;
    }

    SetHoveredCountry(MapDisplay::GetCountry(pointer));
    const bool isPressed = Input::IsPressed(PointerButton::Left);
    if (isPressed) SetMouseDown(pointer);
    if (Input::IsHeld(PointerButton::Left) && _isPressOnBoard) {
        // The offset runs against the hand: if the ground under the pointer goes from x 2 to x 3,
        // it is -1, and the land follows. The frame of the press only starts the drag, with no
        // offset.
        camera.Pan(isPressed ? glm::vec3(0) : GetGroundClick(before) - GetGroundClick(pointer), isPressed);
        _registerControlPan.SetIsTouch(camera.IsPanning());
        _updateLabel = true;
        if (!isPressed) _mouseDownTime += Clock::Delta(); // how long it surely was held, however slow the frames are
    } else {
        _registerControlPan.SetIsTouch(false);
    }
    if (Input::IsReleased(PointerButton::Left) && isClickable() && _mouseDownTime <= tapTime)
        Click(HoveredCountry(), pointer);
}

void GameInput::ProcessTouches()
{
    const std::size_t fingers = Input::Touches().size();
    if (fingers == 0) return;
    _registerControlZoom.SetIsTouch(false);
    _registerControlPan.SetIsTouch(false);
    if (fingers == 2) OnMultiTouch();
    if (fingers == 1) OnSingleTouch();
}

void GameInput::OnSingleTouch()
{
    using enum Input::Touch::Phase;
    const Input::Touch touch = Input::Touches().front();
    if (touch.phase == Began) _isTouchMoving = false;
    if (UIManager::GetHit(touch.position)) return;
    if (touch.phase == Began) SetMouseDown(touch.position);
    if (touch.phase == Ended && isClickable()) Click(MapDisplay::GetCountry(touch.position), touch.position);
    if (touch.phase != Moved) return;
    GameCamera& camera = *BoardModules::camera;
    // The first Moved since the finger came gives started as true, as the exchange then returns
    // false; later ones continue the drag.
    camera.Pan(GetGroundClick(touch.position - touch.movement) - GetGroundClick(touch.position),
               !std::exchange(_isTouchMoving, true));
    _registerControlPan.SetIsTouch(camera.IsPanning());
    _updateLabel = true;
}

void GameInput::OnMultiTouch()
{
    using enum Input::Touch::Phase;
    const Input::Touch &a = Input::Touches()[0], &b = Input::Touches()[1];
    _isTouchMoving = false;         // the finger that stays begins a drag of its own
    _lastClickedPosition = nowhere; // and ends no tap
    if (UIManager::GetHit(a.position) && UIManager::GetHit(b.position)) return;
    if (a.phase == Began || b.phase == Began) _pinchMidPoint = GetGroundClick((a.position + b.position) / 2.0f);
    if (a.phase != Moved && b.phase != Moved) return;
    const float now = glm::distance(a.position, b.position);
    const float before = glm::distance(a.position - a.movement, b.position - b.movement);
    GameCamera& camera = *BoardModules::camera;
    // The change in inches times the camera's height, so a pinch gets finer near the board. With
    // 160 dots per inch, 80 pixels more and a height of 40 it gives 20.
    camera.Zoom((now - before) / UIManager::Dpi() * camera.Eye().Self().Position().y, _pinchMidPoint);
    _registerControlZoom.SetIsTouch(true);
    _updateLabel = true;
}

void GameInput::Click(Territory* country, glm::vec2 pixel)
{
    const bool isAsking = BoardModules::units && BoardModules::units->isOpen();
    const bool isSecond = IsSecondClick(country);
    // With nothing selected and no picker open, a second click passes, and OnClickCountry can take
    // it as a double click for the camera.
    if (isSecond && (isAsking || selectionCount() > 0)) return; // it would take back what the first one did
    if (isAsking)
        BoardModules::units->OnCancelClick();
    else
        OnClickCountry(country, GetGroundClick(pixel), false);
}

bool GameInput::IsSecondClick(Territory* country)
{
    const double now = Clock::Unscaled();
    // Each click becomes the one to compare with: of taps on one land at 0, 0.3 and 0.6 s, the
    // third is again a second one.
    const auto before = std::exchange(_lastClick, {country, now});
    return country && country == before.land && now - before.time <= tapTime;
}

void GameInput::SetMouseDown(glm::vec2 pixel)
{
    _lastClickedPosition = EventSystem::IsPressMeant() ? pixel : nowhere;
    BoardModules::Screen().CloseChats();
}

bool GameInput::isClickable()
{
    constexpr float fiveMillimetres = 0.19685039f; // in inches
    constexpr double timeBetween = 0.1;
    if (BoardModules::Screen().IsDiceOpen()) return false;
    const glm::vec2 place = Input::Touches().empty() ? Input::Pointer() : Input::Touches().front().position;
    // With 160 dots per inch the finger may stray about 31 pixels from where it went down.
    if (glm::distance(place, _lastClickedPosition) > UIManager::Dpi() * fiveMillimetres) return false;
    if (Clock::Unscaled() - _timeLastClicked <= timeBetween) return false;
    RegisterClickTime();
    return true;
}

void GameInput::RegisterClickTime()
{
    _timeLastClicked = Clock::Unscaled();
}

void GameInput::SetHoveredCountry(Territory* country)
{
    if (country == _hoveredCountry || BoardModules::Screen().IsAttackTrayOpen()) return;
    if (_hoveredCountry) _hoveredCountry->SetHovered(false);
    _hoveredCountry = country;
    if (country) country->SetHovered(true);
}
