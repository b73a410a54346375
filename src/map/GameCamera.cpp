/*
 * Moves the camera over the board by two objects: a pivot that tilts and turns, and below it the
 * camera, whose negative z is its distance. Pan and Zoom set targets that LateStep follows
 * smoothly, while Set, DoubleTab and Return run tweens that take over until they end and then
 * leave their place as the new target. ValidateSettings derives distances, limits and home from
 * the map, window and board, and has to come before Reset, which goes there. CameraFlight uses the
 * same setters, but at once.
 */
#include "map/GameCamera.h"
#include "core/device/Platform.h"
#include "core/settings/Settings.h"
#include "data/DMap.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Maths.h"
#include "engine/canvas/Group.h"
#include "map/BoardModules.h"
#include "map/GameInput.h"
#include "map/GameMap.h"
#include "map/MapDisplay.h"
#include "map/MapScreen.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <fmt/format.h>
#include <limits>

using CameraSettings = GameCamera::CameraSettings;
// Min and Max speak of the zoom, not of the distance: distanceZoomMin is the farthest, 680, and
// distanceZoomMax the nearest, 350. The pan limits go with them, Min for the farthest view and Max
// for the nearest.
const CameraSettings GameCamera::landscapeDefault{
    .distanceZoomMin = 680,
    .distanceZoomMax = 350,
    .distanceInitial = 680,
    .distanceAttackPlan = 420,
    .angleInitial = 72.5f,
    .angleAttackPlan = 50,
    .farClip = 2000,
    .positionOffset = -80,
    .panXClampMin = 500,
    .panXClampMax = 715,
    .panZClampMin = 110,
    .panZClampMax = 312,
    .panZOffsetMin = 75,
    .panZOffsetMax = 38,
};
// Begins at 1050 instead of 680 and looks down more steeply, at 80 degrees instead of 72.5.
const CameraSettings GameCamera::landscapeZoomedOut{
    .distanceZoomMin = 1050,
    .distanceZoomMax = 350,
    .distanceInitial = 1050,
    .distanceAttackPlan = 420,
    .angleInitial = 80,
    .angleAttackPlan = 50,
    .farClip = 2000,
    .positionOffset = -80,
    .panXClampMin = 206,
    .panXClampMax = 695,
    .panZClampMin = 110,
    .panZClampMax = 312,
    .panZOffsetMin = 75,
    .panZOffsetMax = 25,
};
// Differs from landscapeZoomedOut in the pan limits alone, which let the pivot go farther: 1150
// aside instead of 695 in the nearest view.
const CameraSettings GameCamera::landscapeComplex{
    .distanceZoomMin = 1050,
    .distanceZoomMax = 350,
    .distanceInitial = 1050,
    .distanceAttackPlan = 420,
    .angleInitial = 80,
    .angleAttackPlan = 50,
    .farClip = 2000,
    .positionOffset = -80,
    .panXClampMin = 287,
    .panXClampMax = 1150,
    .panZClampMin = 110,
    .panZClampMax = 352,
    .panZOffsetMin = 75,
    .panZOffsetMax = 22,
};
// Here the nearest view may go farther along z than along x, 770 against 705; in the landscape
// sets it is the other way round.
const CameraSettings GameCamera::portaitDefault{
    .distanceZoomMin = 1200,
    .distanceZoomMax = 350,
    .distanceInitial = 1200,
    .distanceAttackPlan = 480,
    .angleInitial = 80,
    .angleAttackPlan = 50,
    .farClip = 2000,
    .positionOffset = -120,
    .panXClampMin = 400,
    .panXClampMax = 705,
    .panZClampMin = 255,
    .panZClampMax = 770,
    .panZOffsetMin = 70,
    .panZOffsetMax = 22,
};

namespace {
constexpr float smoothing = 0.1f; // seconds
constexpr float notch = 80;       // how far one of the wheel goes
constexpr float homeShare = 0.2f; // of the way home that a notch takes near the farthest distance

// Tall windows see what they frame from a little farther away.
float WidthShare()
{
    // A ratio of 16:9 or more gives 1, 4:3 gives 1.33 and a square window stops at 1.4.
    return Maths::Clamp(16.0f / 9 / CameraStand::WindowRatio(), 1, 1.4f);
}

// Along the line between two places, from the side that lies toward +z.
glm::vec3 FacingOf(const glm::vec3& a, const glm::vec3& b)
{
    // At right angles to the line on the ground, turned round if it points to -z: from (0, 0, 0)
    // to (10, 0, 0) it is (0, 0, 1).
    glm::vec3 facing(b.z - a.z, 0, a.x - b.x);
    // Two places above each other have no line between them on the ground, and a zero vector can't
    // be normalized.
    if (facing == glm::vec3(0)) return {0, 0, 1};
    return glm::normalize(facing.z < 0 ? -facing : facing);
}

float YawOf(const glm::vec3& direction) // radians
{
    // Zero looks along +z, a quarter turn along +x.
    return std::atan2(direction.x, direction.z);
}

void SeeFromFarther(CameraSettings& settings, float timesAsFar)
{
    // The nearest distance and the one for attack plans stay. farClip grows along, or distant land
    // would be cut off.
    for (float* distance : {&settings.distanceZoomMin, &settings.distanceInitial, &settings.farClip})
        *distance *= timesAsFar;
}

const CameraSettings& SettingsFor(const DMap* map)
{
    // Without map data the standard set is used.
    switch (map ? map->camera : DMap::eCamera::standard) {
    case DMap::eCamera::portrait:
        return GameCamera::portaitDefault;
    case DMap::eCamera::complex:
        return GameCamera::landscapeComplex;
    case DMap::eCamera::far:
        return GameCamera::landscapeZoomedOut;
    default:
        return GameCamera::landscapeDefault;
    }
}

void MarkLabels()
{
    if (BoardModules::map) BoardModules::map->MarkLabelsForUpdate();
}

void LogMissing(std::string_view type, std::span<Territory* const> countries)
{
    const auto name = [&](std::size_t place) {
        // The span may be shorter than two, so its size is checked before the element is read.
        return place < countries.size() && countries[place] ? countries[place]->TerritoryInfo()->name : "null";
    };
    Log::Error(fmt::format("The countries for {} in the array are null | countries[0]: {} | countries[1]: {}", type,
                           name(0), name(1)));
}

bool IsPair(std::span<Territory* const> countries)
{
    return countries.size() >= 2 && countries[0] && countries[1];
}
} // namespace

void GameCamera::Init()
{
    BaseModule::Init();
    BoardModules::camera = this;
    _pivot = Object::New("pivot");
    _camera = Object::New("camera", _pivot.Get()).Add<Camera>();
    _camera->fieldOfView = CameraStand::fieldOfView;
    _camera->nearClip = 10;
    _camera->sorting = Camera::Sorting::Height;
    UIManager::SetMainCamera(_camera.Get());
    // Needs pivot and camera, as it writes to both; Reset in turn needs the home position found
    // here.
    ValidateSettings();
    Reset();
}

void GameCamera::Destroyed()
{
    if (_pivot) _pivot->Destroy();
}

void GameCamera::Enter()
{
    BaseModule::Enter();
    Set(eType::initial, {});
    showLabels = false;
    ValidateSettings();
}

void GameCamera::Exit()
{
    BaseModule::Exit();
    Set(eType::initial, {});
    showLabels = false;
}

void GameCamera::ValidateSettings()
{
    constexpr float wide = 16.0f / 9;
    // Begins from the constants again, so that the factors below don't pile up over repeated
    // calls.
    _settings = SettingsFor(MapManager::MapData());
    // OnUpdate compares this ratio and the board with the present ones to notice a change.
    _windowRatio = CameraStand::WindowRatio();
    _board = MapDisplay::Board();
    // A 4:3 window gives 1.33, which takes a distance of 680 to about 907 and an offset of -80 to
    // about -73. From 16:9 on it is 1.
    const float narrow = std::max(1.0f, wide / _windowRatio);
    _settings.positionOffset += 20 * (narrow - 1); // players stand above the board then
    SeeFromFarther(_settings, narrow);
    _initialPosition = {0, 0, _settings.positionOffset};
    // Starts from the position and distances set above and may change them, farClip included, so
    // the lens gets its value afterwards.
    FitHome();
    _camera->farClip = _settings.farClip;
    SetPivotPosition(_initialPosition, true);
    _pivot->SetLocalEuler({_settings.angleInitial, 0, 0});
}

CameraStand GameCamera::StandAt(const glm::vec3& pivot, float distance) const
{
    // Uses the tilt of home, so this doesn't describe a battle, which is seen at angleAttackPlan.
    return {pivot, distance, _settings.angleInitial};
}

std::vector<glm::vec3> GameCamera::LandCorners() const
{
    constexpr float aroundPiece = 45; // of land, while the board isn't there yet
    const Map& map = *MapManager::Map();
    // The displayed board may still be that of another map, whose bounds would say nothing about
    // this land.
    const BoardView* board = _board && _board->Info().id == map.ID() ? _board.Get() : nullptr;
    std::vector<glm::vec3> places;
    for (const Territory* land : map.Territories()) {
        const TerritoryView* view = board ? board->GetTerritoryByID(land->ID()) : nullptr;
        const glm::vec3 middle = land->StartPosition();
        const glm::vec3 low = view ? view->GetBounds().low : middle - aroundPiece;
        const glm::vec3 high = view ? view->GetBounds().high : middle + aroundPiece;
        // Four corners for each land, all at the height of its start position and not at the top
        // of its bounds.
        for (const float x : {low.x, high.x})
            for (const float z : {low.z, high.z}) places.emplace_back(x, middle.y, z);
    }
    return places;
}

// From home all land is seen: a little aside of the middle, and on large boards from farther away.
void GameCamera::FitHome()
{
    const Map* map = MapManager::Map();
    // Stays this large if there are fewer than two lands, as there is no gap to measure then.
    _pieceRoom = std::numeric_limits<float>::max();
    if (!map || map->Territories().empty()) return;
    const std::vector<glm::vec3> places = LandCorners();
    // The distance from the table, before the window's factor. Framing only moves away from it, so
    // home doesn't come nearer than this.
    const float nearest = SettingsFor(MapManager::MapData()).distanceInitial; // narrow land needs no wide window
    const CameraStand home = StandAt(_initialPosition, nearest).Framing(places, 0);
    // May also take back some of the window's factor: with 680 widened to 1020 and a framing at
    // 816 it is 0.8, and distanceInitial becomes 816.
    SeeFromFarther(_settings, home.distance / _settings.distanceInitial);
    _initialPosition = home.pivot;

    // Made after the distances are final, because the gaps between pieces are measured as seen
    // from home.
    const CameraStand fitted = StandAt(_initialPosition, _settings.distanceInitial);
    std::vector<glm::vec2> pieces;
    for (const Territory* land : map->Territories()) {
        const glm::vec3 place = land->StartPosition() + land->TerritoryInfo()->mapLabelPosition;
        pieces.push_back(fitted.Seen(place));
        // Compares the newest piece with those before it, so each pair is measured once and the
        // smallest gap remains.
        for (std::size_t i = 0; i + 1 < pieces.size(); ++i)
            _pieceRoom = std::min(_pieceRoom, glm::distance(pieces[i], pieces.back()));
    }
}

float GameCamera::PieceRoom() const
{
    // Gaps grow as the camera comes nearer: 60 at home become 120 at half the distance. The lower
    // bound of 1 prevents a division by zero.
    return _pieceRoom * _settings.distanceInitial / std::max(-_camera->Self().LocalPosition().z, 1.0f);
}

void GameCamera::Reset()
{
    // Goes first, as a running tween would move the camera away from home again.
    KillTweens();
    // No mode counts as shown now, so the next Set isn't dropped as a repetition.
    lastType = eType::undefined;
    SetPivotPosition(_initialPosition, true);
    SetCameraPosition({0, 0, -_settings.distanceInitial}, true);
    _pivot->SetLocalEuler({_settings.angleInitial, 0, 0});
    const BoardView* board = MapDisplay::Board();
    _camera->clearColor = board ? board->EdgeColor() : glm::vec4(0, 0, 0, 1);
}

// A window of another shape shows what it showed before, at once; so does a board that has just come.
void GameCamera::FitWindow()
{
    // Kept here because Reset clears it. The lands are copied too, since Set fills _framed anew
    // from the list it is given.
    const eType type = lastType;
    std::vector<Territory*> countries;
    for (const Ref<Territory>& country : _framed) countries.push_back(country.Get());
    ValidateSettings();
    Reset();
    // For the other modes home is the right view, and Reset has just gone there.
    if (type != eType::attackPlan && type != eType::attackBattle) return;
    Set(type, countries);
    // Ends the moves that Set began, so that no travel is seen after a change of the window.
    for (Tween* tween : {&_moveLocalTween, &_moveTween, &_rotateTween}) tween->Complete();
}

void GameCamera::OnUpdate()
{
    if (_windowRatio != CameraStand::WindowRatio() || _board.Get() != MapDisplay::Board()) FitWindow();
    const float z = _camera->Self().LocalPosition().z;
    const float nearer = z + _settings.distanceInitial; // than at home
    const bool hasTray = UIManager::current && UIManager::current->CurrentTray() != eTray::none;
    // Nearer than home shows the labels and home itself hides them. Farther away they are hidden
    // when no tray is open, and otherwise stay as they were.
    if (nearer > 0)
        showLabels = true;
    else if (nearer == 0 || !hasTray)
        showLabels = false;

    // With 350 and 680 this is 515; nearer than that the names fade in.
    const float halfway = (_settings.distanceZoomMax + _settings.distanceInitial) / 2;
    const float wanted = ForceTerritoryLabel || z > -halfway ? 1 : 0;
    const float way = wanted - labelOpacity;
    // Closes a share of the gap in each frame, 16% at 0.016 seconds. The last hundredth is jumped,
    // as the share alone would not arrive, and the cap of 1 stops long frames from overshooting.
    labelOpacity = std::abs(way) < 0.01f ? wanted : labelOpacity + way * std::min(1.0f, float(Clock::Delta()) * 10);
    Group* names = BoardModules::map ? BoardModules::map->TxtTerritoryCanvasGroup() : nullptr;
    if (names && names->Alpha() != labelOpacity) names->SetAlpha(labelOpacity);

    // 0 in the nearest view and 1 at home, so the scale falls from 1.15 to 0.85 and is 1 halfway.
    const float away = (z + _settings.distanceZoomMax) / (_settings.distanceZoomMax - _settings.distanceInitial);
    labelScale = Maths::Blend(1.15f, 0.85f, away);
}

// After everything that moves the camera in this frame.
void GameCamera::LateStep()
{
    // While tweens run they place both objects themselves, and following the old targets would
    // work against them.
    if (CanTransformCamera()) {
        const glm::vec3 camera = _camera->Self().LocalPosition(), pivot = _pivot->LocalPosition();
        // A shake moves the camera off its target on purpose; following would pull it back.
        if (camera != _cameraTargetPosition && !_shakeTween.IsPlaying()) {
            const auto delta = float(Clock::Delta());
            ZoomTo(Maths::Follow(camera, _cameraTargetPosition, _cameraMoveVelocity, smoothing, delta));
        }
        // The pivot is read anew, because ZoomTo may just have moved it and its target.
        if (_pivot->LocalPosition() != _pivotTargetPosition)
            _pivot->SetLocalPosition(Maths::Follow(_pivot->LocalPosition(), _pivotTargetPosition, _pivotMoveVelocity,
                                                   smoothing, float(Clock::Delta())));
        if (camera != _camera->Self().LocalPosition() || pivot != _pivot->LocalPosition()) MarkLabels();
    }
    // Runs in tweens as well, since their steps mark the labels too.
    if (BoardModules::map) BoardModules::map->CheckLabelsForUpdate();
}

// The board moves along, so that the place under the pointer stays there.
void GameCamera::ZoomTo(const glm::vec3& camera)
{
    const glm::vec3 before = _camera->Self().Position();
    _camera->Self().SetLocalPosition(camera);
    // Without a place to hold on to this is a plain move. A camera at or below height 0 gives no
    // usable ratio of heights.
    if (!_zoomPosition || before.y <= 0) return;
    const glm::vec3 after = _camera->Self().Position();
    // The camera should stay on its line to the place. With the place at x = 100, the camera at x
    // = 0 and its height halved from 600 to 300, it belongs at x = 50, so the board view shifts by
    // 50.
    glm::vec3 shift = *_zoomPosition + (before - *_zoomPosition) * (after.y / before.y) - after;
    shift.y = 0;
    // Moved at once, or the place would lag behind the pointer. The limits apply to the target
    // alone, and LateStep then brings the pivot back inside them.
    _pivot->SetLocalPosition(_pivot->LocalPosition() + shift);
    _pivotTargetPosition = ClampPosition(_pivotTargetPosition + shift, camera.z);
}

void GameCamera::SetPivotPosition(const glm::vec3& localPosition, bool instant)
{
    // Without instant this is all that happens, and LateStep does the moving.
    _pivotTargetPosition = localPosition;
    if (!instant || _pivot->LocalPosition() == localPosition) return;
    // Speed left over from following would otherwise carry on into the next move.
    _pivotMoveVelocity = glm::vec3(0);
    _pivot->SetLocalPosition(localPosition);
    MarkLabels();
}

void GameCamera::SetCameraPosition(const glm::vec3& localPosition, bool instant)
{
    // The distance is kept as a negative z: 680 away is -680.
    _cameraTargetPosition = localPosition;
    if (!instant || _camera->Self().LocalPosition() == localPosition) return;
    _cameraMoveVelocity = glm::vec3(0);
    _camera->Self().SetLocalPosition(localPosition);
    MarkLabels();
}

bool GameCamera::IsTweening() const
{
    return _moveLocalTween.IsPlaying() || _moveTween.IsPlaying() || _rotateTween.IsPlaying();
}

bool GameCamera::CanTransformCamera() const
{
    const MapScreen& screen = BoardModules::Screen();
    // With animations off Set doesn't move to a battle, so the player may go on moving the camera
    // while one is showing.
    return !IsTweening() && !(::Settings::CameraAnimations() && screen.IsBattleShowing()) &&
           !screen.IsAssistantAdvising();
}

bool GameCamera::IsZooming() const
{
    return CanTransformCamera() && _camera->Self().LocalPosition() != _cameraTargetPosition;
}

bool GameCamera::IsPanning() const
{
    return CanTransformCamera() && (_isDragging || _pivot->LocalPosition() != _pivotTargetPosition);
}

float GameCamera::ZoomLevel() const
{
    const float range = _settings.distanceZoomMax - _settings.distanceZoomMin;
    // Despite the name it grows with the distance: 0 in the nearest view, 1 in the farthest.
    return Maths::Clamp((_camera->Self().LocalPosition().z + _settings.distanceZoomMax) / range, 0, 1);
}

float GameCamera::GetZoomDistance(float distance) const
{
    // Up to 250 apart the plan distance is used as it is, at 525 one and a half times, and from
    // 800 on twice.
    return _settings.distanceAttackPlan * (1 + Maths::Clamp((distance - 250) / 550, 0, 1));
}

float GameCamera::ScreenRatioScale()
{
    // 0 from 16:9 on, 1 at 4:3 and narrower.
    return Maths::Clamp((CameraStand::WindowRatio() - 1.7777778f) / -0.44444442f, 0, 1);
}

float GameCamera::SafeDistanceBattle()
{
    return ScreenRatioScale() * 140 + 285;
}

glm::vec3 GameCamera::ClampPosition(const glm::vec3& position, float targetZ) const
{
    const CameraSettings& limits = _settings;
    const float wide = (Maths::Clamp(CameraStand::WindowRatio(), 1.33333f, 2) - 1.33333f) / (2 - 1.33333f);
    // 0 in the nearest view, 1 in the farthest; the limits below are mixed by it.
    const float away = (std::abs(targetZ) - limits.distanceZoomMax) / (limits.distanceZoomMin - limits.distanceZoomMax);
    // Wide windows see more at the sides, so the pivot may go less far: at 2:1 and the farthest
    // view it loses 229, at 4:3 nothing.
    const float margin = wide * (away * 105 + 124);
    const float x = std::max(0.0f, glm::mix(limits.panXClampMax, limits.panXClampMin, away) - margin);
    const float z = glm::mix(limits.panZClampMax, limits.panZClampMin, away);
    const float offset = glm::mix(limits.panZOffsetMax, limits.panZOffsetMin, away);
    const glm::vec3& home = _initialPosition; // is always allowed
    // The range along z is moved by the offset: 110 and 75 allow -185 to 35. Where home lies
    // outside a range, the range is stretched to it, or the way home would be cut short.
    return {Maths::Clamp(position.x, std::min(-x, home.x), std::max(x, home.x)), position.y,
            Maths::Clamp(position.z, std::min(-z - offset, home.z), std::max(z - offset, home.z))};
}

void GameCamera::Pan(const glm::vec3& offset, bool started)
{
    if (started) {
        // A new drag stops what was left of the glide from the last one.
        SetPivotPosition(_pivot->LocalPosition(), false);
        _dragged = glm::vec3(0);
        _isDragging = false;
    }
    if (!CanTransformCamera()) return;
    _dragged += offset;
    // Offsets add up until they are clearly a drag; nothing moves before that.
    if (!_isDragging && !IsDragLongEnough()) return;
    EndShake();
    // A zoom that is still easing would otherwise go on holding its old place under the pointer
    // and work against the drag.
    _zoomPosition.reset();

    // The board goes along at once; only what the drag needed to begin is caught up smoothly.
    const float z = _camera->Self().LocalPosition().z;
    // If three offsets of 1 are needed to begin, 2 were withheld: the target moves by 3, the pivot
    // by 1 at once, and LateStep brings the rest.
    const glm::vec3 withheld = _isDragging ? glm::vec3(0) : _dragged - offset;
    // The difference of two clamped places, so at a limit the board doesn't move beyond it.
    const glm::vec3 along = ClampPosition(_pivotTargetPosition + offset, z) - ClampPosition(_pivotTargetPosition, z);
    SetPivotPosition(ClampPosition(_pivotTargetPosition + offset + withheld, z), false);
    if (along != glm::vec3(0)) {
        _pivot->SetLocalPosition(_pivot->LocalPosition() + along);
        MarkLabels();
    }
    _isDragging = true;
    _cameraInteractionTime = Clock::Unscaled();
}

// A finger never rests quite still.
bool GameCamera::IsDragLongEnough() const
{
    const float least = Platform::isStandalone() || Platform::isEditor() ? 0.25f : 12.5f; // of 1080 pixels
    // Height of the board seen at the pivot's distance, which turns pixels into board units: from
    // 680 away, 12.5 pixels are about 7.7 units.
    const float seen = 2 * std::abs(_camera->Self().LocalPosition().z) * CameraStand::halfView;
    return glm::length(_dragged) > least / 1080 * seen;
}

void GameCamera::Zoom(float offset, const glm::vec3& position)
{
    if (!CanTransformCamera() || offset == 0) return;
    EndShake();
    // Added to the target and not to the present position, so that quick notches add up. A
    // positive offset goes nearer.
    const float z =
        Maths::Clamp(_cameraTargetPosition.z + offset, -_settings.distanceZoomMin, -_settings.distanceZoomMax);
    SetCameraPosition({0, 0, z}, false);
    _zoomPosition = position;
    // Zooming out within 100 of the farthest distance also draws the pivot towards home.
    if (offset < 0 && z <= 100 - _settings.distanceZoomMin) {
        // One notch of 80 takes 20% of the way and 160 takes 36%, the same as two single ones.
        const float share = 1 - std::pow(1 - homeShare, -offset / notch);
        SetPivotPosition(Maths::Blend(_pivotTargetPosition, _initialPosition, share), false);
    }
    _cameraInteractionTime = Clock::Unscaled();
}

void GameCamera::DoubleTab(const glm::vec3& position)
{
    const float z = _camera->Self().LocalPosition().z;
    // If the camera is at least as close to the nearest distance as to home, the tap leads back
    // home; with 350 and 680 that is from 515 inwards.
    if (std::abs(z + _settings.distanceInitial) >= std::abs(z + _settings.distanceZoomMax)) return Return(false);
    // Clamped for the distance it will have on arrival, as the limits depend on it. Not being
    // automated, the move runs with camera animations off too.
    Target(*GameData::ani().Item("camModeAttackPlan"), ClampPosition(position, -_settings.distanceAttackPlan),
           _settings.distanceAttackPlan, false);
    if (const DAudio* sound = GameData::audio().Item("sfx_GameMapZoomIn")) sound->Play();
}

void GameCamera::Return(bool automated)
{
    Target(*GameData::ani().Item("camModeAttackPlan"), _initialPosition, _settings.distanceInitial, automated);
}

void GameCamera::OnUpdateState()
{
    const GameControl* game = GameManager::game();
    const bool isCombat = game && game->mode() == GameControl::eMode::combat;
    const GameInput* input = BoardModules::input.Get();
    // Outside combat this counts as no selection and leads home. With two selected, neither case
    // below applies and the view stays.
    const int selected = isCombat && input ? input->selectionCount() : 0;
    if (selected == 0)
        Set(eType::initial, {});
    else if (selected == 1)
        Set(eType::attackPlan, input->selectedCountries());
}

void GameCamera::Set(eType type, std::span<Territory* const> countries)
{
    // A plan may follow a plan, because another land can have been selected; other modes are not
    // begun twice in a row.
    if (!::Settings::CameraAnimations() || (type != eType::attackPlan && type == lastType)) return;
    if (type == eType::initial)
        Target(*GameData::ani().Item("camModeInitial"), _initialPosition, _settings.distanceInitial, true);
    else if (type == eType::attackPlan)
        ShowPlan(countries);
    else if (type == eType::attackBattle)
        ShowBattle(countries);
    lastType = type;
    // FitWindow frames the same lands again from this.
    _framed.assign(countries.begin(), countries.end());
}

// One land is shown with all whom it can attack.
void GameCamera::ShowPlan(std::span<Territory* const> countries)
{
    constexpr float aroundPiece = 40;
    const bool isOne = countries.size() == 1 && countries[0];
    if (!isOne && !IsPair(countries)) return LogMissing("attackPlan", countries);
    TerritoryList shown;
    if (isOne && GameManager::game() && GameManager::game()->mode() != GameControl::eMode::deploy)
        shown = countries[0]->Enemies();
    // The given lands go in front, so the list below has at least one place even where there are
    // no enemies.
    shown.insert(shown.begin(), countries.begin(), countries.begin() + (isOne ? 1 : 2));
    std::vector<glm::vec3> places;
    for (const Territory* land : shown) places.push_back(MapDisplay::Position(*land));
    glm::vec3 a = places.front(), b = a; // the two farthest apart
    for (const glm::vec3& one : places)
        for (const glm::vec3& other : places)
            if (glm::distance(one, other) > glm::distance(a, b)) a = one, b = other;
    const float distance = GetZoomDistance(glm::distance(a, b)) * WidthShare();
    const MapScreen::Margins covered = BoardModules::Screen().Covered();
    const float seen = 2 * distance * CameraStand::halfView, above = covered.top - covered.bottom;
    // If the top is covered more than the bottom, the pivot goes towards +z and the land appears
    // lower, in the middle of what is free. With 100 more at distance 420 that is about 19 units.
    const float higher = above > 0 ? -above / 2 / 1080 * seen : isOne ? 64 : 0; // than the middle of the window
    const glm::vec3 middle = (a + b) / 2.0f - glm::vec3(0, 0, higher);
    CameraStand stand = StandAt(ClampPosition(middle, -distance), distance).Framing(places, aroundPiece);
    // Home already frames all land, so a plan needn't go farther away than that.
    if (stand.distance > _settings.distanceInitial) stand = StandAt(_initialPosition, _settings.distanceInitial);
    Target(*GameData::ani().Item("camModeAttackPlan"), stand.pivot, stand.distance, true);
}

void GameCamera::ShowBattle(std::span<Territory* const> countries)
{
    if (!IsPair(countries)) return LogMissing("attackBattle", countries);
    const glm::vec3 a = MapDisplay::Position(*countries[0]), b = MapDisplay::Position(*countries[1]);
    const float below = CameraStand::WindowRatio() < 1 ? 10 : 44; // in tall windows the land lies under the players
    Target(*GameData::ani().Item("camModeAttackBattle"), a, b, GetZoomDistance(glm::distance(a, b)),
           (a.y + b.y) / 2 - below, true);
}

void GameCamera::Target(const DAnimationCurve& aniCurve, const glm::vec3& target, float safeDistance, bool isAutomated)
{
    // Keeps the tilt of home and looks straight along +z.
    Target(aniCurve, target, _settings.angleInitial, 0, safeDistance, isAutomated);
}

void GameCamera::Target(const DAnimationCurve& aniCurve, const glm::vec3& attacker, const glm::vec3& defender,
                        float safeDistance, float height, bool isAutomated)
{
    const glm::vec3 middle = (attacker + defender) / 2.0f;
    // Looks across the line between the two, so that they stand side by side. The height comes
    // from the caller, not from the places.
    Target(aniCurve, {middle.x, height, middle.z}, _settings.angleAttackPlan,
           glm::degrees(YawOf(FacingOf(attacker, defender))), safeDistance, isAutomated);
}

void GameCamera::Target(const DAnimationCurve& aniCurve, const glm::vec3& target, float rotationX, float rotationY,
                        float safeDistance, bool isAutomated)
{
    // Stops a running move even if the new one is refused in the next line.
    if (IsTweening()) KillTweens();
    if (isAutomated && !::Settings::CameraAnimations()) return;
    KillTweens();
    const auto move = [&](Tween tween, std::string_view curve) {
        return TweenerExtentions::SetCurve(tween, aniCurve, curve);
    };
    _moveLocalTween =
        move(Tween::LocalPosition(_camera->Self(), {0, 0, -safeDistance}, aniCurve.duration), "xy").OnDone([this] {
            // What was reached becomes the target, or LateStep would pull the camera back to the
            // old one.
            SetCameraPosition(_camera->Self().LocalPosition(), false);
        });
    _moveTween = move(Tween::Position(*_pivot, target + glm::vec3(0, 1, 0), aniCurve.duration), "xy")
                     .OnStep(MarkLabels)
                     .OnDone([this] { SetPivotPosition(_pivot->LocalPosition(), false); });
    _rotateTween = move(Tween::Rotation(*_pivot, {rotationX, rotationY, 0}, aniCurve.duration), "rotation");
}

void GameCamera::KillTweens()
{
    // Ended before the position is read below, as a place in mid-shake would otherwise become the
    // target.
    EndShake();
    _moveLocalTween.Kill();
    _moveTween.Kill();
    _rotateTween.Kill();
    // From here on it is where it was left.
    SetCameraPosition(_camera->Self().LocalPosition(), false);
    SetPivotPosition(_pivot->LocalPosition(), false);
    _cameraMoveVelocity = _pivotMoveVelocity = glm::vec3(0);
    _zoomPosition.reset();
    _isDragging = false;
}

void GameCamera::Shake()
{
    constexpr double restAfterTouch = 0.3, seconds = 0.5;
    // No shake within 0.3 seconds of a pan or zoom, so it doesn't disturb the player's hand.
    if (!::Settings::CameraAnimations() || Clock::Unscaled() - _cameraInteractionTime <= restAfterTouch) return;
    // Otherwise the new shake would start from a camera still displaced by the last one.
    EndShake();
    const bool isBattle = lastType == eType::attackBattle;
    _shakeTween = Tween::Shake(_camera->Self(), glm::vec3(isBattle ? 7.5f : 10), seconds, isBattle ? 50 : 35);
    _shakeTween.OnStep(MarkLabels);
}

void GameCamera::EndShake()
{
    if (_shakeTween.IsActive()) _shakeTween.Complete();
}

bool GameCamera::IsAttackerLeft(const glm::vec3& attacker, const glm::vec3& defender)
{
    const float turn = YawOf(defender - attacker) - YawOf(FacingOf(attacker, defender));
    // The sine takes care of angles that wrap round. Attacker at (0, 0, 0), defender at (10, 0,
    // 0): the turn is 90 degrees, its sine 1, and the attacker is on the left.
    return std::sin(turn) > 0;
}

void GameCamera::StartSequence(SequenceType type)
{
    _flight.Start(*this, type == SequenceType::MapPreview);
}

void GameCamera::ShowSequenceIn(const Rect& place)
{
    // LandCorners reads the map without checking it, and an empty place would leave no room to
    // scale the land into.
    if (_flight.IsOn() && MapManager::Map() && !place.IsEmpty()) _flight.ShowIn(place, LandCorners(), *this);
}

void GameCamera::UpdateSequence()
{
    _flight.Step(*this);
}

void GameCamera::StopSequence()
{
    _flight.Stop(*this);
}
