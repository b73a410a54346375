#include "map/GameCamera.h"
#include "core/device/Platform.h"
#include "core/settings/Settings.h"
#include "data/DMap.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Maths.h"
#include "engine/base/Random.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Group.h"
#include "engine/drawing/Window.h"
#include "map/BoardModules.h"
#include "map/GameInput.h"
#include "map/GameMap.h"
#include "map/MapDisplay.h"
#include "map/MapScreen.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <array>
#include <fmt/format.h>
#include <limits>
#include <numbers>

using CameraSettings = GameCamera::CameraSettings;
const CameraSettings GameCamera::landscapeDefault{680, 350, 680, 420, 72.5f, 50, 2000, -80, 500, 715, 110, 312, 75, 38};
const CameraSettings GameCamera::landscapeZoomedOut{1050, 350, 1050, 420, 80,  50, 2000,
                                                    -80,  206, 695,  110, 312, 75, 25};
const CameraSettings GameCamera::landscapeComplex{1050, 350, 1050, 420, 80, 50, 2000, -80, 287, 1150, 110, 352, 75, 22};
const CameraSettings GameCamera::portaitDefault{1200, 350, 1200, 480, 80, 50, 2000, -120, 400, 705, 255, 770, 70, 22};

namespace {
constexpr float FieldOfView = 52;
const float HalfView = std::tan(glm::radians(FieldOfView / 2)); // of what is a unit away
constexpr glm::vec3 PreviewFrom{0, 175, -140};                  // a preview rises to there and stays near it
constexpr float Smoothing = 0.1f;                               // seconds
constexpr float Notch = 80;                                     // how far one of the wheel goes
constexpr float HomeShare = 0.2f; // of the way home that a notch takes near the farthest distance

float WindowRatio()
{
    const glm::vec2 size = Window::Size();
    return size.x / std::max(size.y, 1.0f);
}

// Tall windows see what they frame from a little farther away.
float WidthShare()
{
    return Maths::Clamp(16.0f / 9 / WindowRatio(), 1, 1.4f);
}

// Along the line between two places, from the side that lies toward +z.
glm::vec3 FacingOf(const glm::vec3& a, const glm::vec3& b)
{
    glm::vec3 facing(b.z - a.z, 0, a.x - b.x);
    if (facing == glm::vec3(0)) return {0, 0, 1};
    return glm::normalize(facing.z < 0 ? -facing : facing);
}

float YawOf(const glm::vec3& direction) // radians
{
    return std::atan2(direction.x, direction.z);
}

float ShareOf(const DAnimationCurve& curve, double time) // of its duration that has passed in this round
{
    return float(Maths::Wrap(time, double(curve.duration)) / curve.duration);
}

void SeeFrom(CameraSettings& settings, float timesAsFar)
{
    for (float* distance : {&settings.distanceZoomMin, &settings.distanceInitial, &settings.farClip})
        *distance *= timesAsFar;
}

const CameraSettings& SettingsFor(const DMap* map)
{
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
    _camera->fieldOfView = FieldOfView;
    _camera->nearClip = 10;
    _camera->sorting = Camera::Sorting::Height;
    UIManager::SetMainCamera(_camera.Get());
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
    _settings = SettingsFor(MapManager::MapData());
    _windowRatio = WindowRatio();
    _board = MapDisplay::Board();
    const float narrow = std::max(1.0f, wide / _windowRatio);
    _settings.positionOffset += 20 * (narrow - 1); // players stand above the board then
    SeeFrom(_settings, narrow);
    _initialPosition = {0, 0, _settings.positionOffset};
    FitHome();
    _camera->farClip = _settings.farClip;
    SetPivotPosition(_initialPosition, true);
    _pivot->SetLocalEuler({_settings.angleInitial, 0, 0});
}

// Where a place on the board is seen by a camera at home's angle: in units of the canvas, from its middle.
glm::vec2 GameCamera::SeenFrom(const Stand& stand, const glm::vec3& place) const
{
    const float tilt = glm::radians(_settings.angleInitial), sine = std::sin(tilt), cosine = std::cos(tilt);
    const glm::vec3 way = place - stand.pivot;
    const float away = stand.distance + way.z * cosine - way.y * sine;
    return glm::vec2(way.x, way.z * sine + way.y * cosine) / away * (Canvas::UnitsHigh / 2 / HalfView);
}

// Goes aside and farther away, as little as it must, until all places are seen between what the screen lays around the
// board.
GameCamera::Stand GameCamera::Framing(std::span<const glm::vec3> places, Stand stand, float margin) const
{
    const MapScreen::Margins covered = BoardModules::Screen().Covered();
    const glm::vec2 half = glm::vec2(WindowRatio(), 1) * (Canvas::UnitsHigh / 2);
    const glm::vec2 low = glm::vec2(covered.left, covered.bottom) + margin - half;
    const glm::vec2 high = half - glm::vec2(covered.right, covered.top) - margin;
    for (int round = 0; round < 8; ++round) { // each comes nearer, as the board lies aslant
        glm::vec2 least(std::numeric_limits<float>::max()), most(-least);
        for (const glm::vec3& place : places) {
            const glm::vec2 seen = SeenFrom(stand, place);
            least = glm::min(least, seen);
            most = glm::max(most, seen);
        }
        const glm::vec2 share = (most - least) / (high - low);
        stand.distance *= std::max({share.x, share.y, 1.0f});
        const glm::vec2 inside = glm::max(low - least, 0.0f) - glm::max(most - high, 0.0f);
        const glm::vec2 shift =
            glm::mix(inside, (low + high - least - most) / 2.0f, glm::greaterThan(share, glm::vec2(1)));
        stand.pivot -= glm::vec3(shift.x, 0, shift.y) * (2 * stand.distance * HalfView / Canvas::UnitsHigh);
    }
    return stand;
}

std::vector<glm::vec3> GameCamera::LandCorners() const
{
    constexpr float aroundPiece = 45; // of land, while the board isn't there yet
    const Map& map = *MapManager::Map();
    const BoardView* board = _board && _board->Info().id == map.ID() ? _board.Get() : nullptr;
    std::vector<glm::vec3> places;
    for (const Territory* land : map.Territories()) {
        const TerritoryView* view = board ? board->GetTerritoryByID(land->ID()) : nullptr;
        const glm::vec3 middle = land->StartPosition();
        const glm::vec3 low = view ? view->GetBounds().low : middle - aroundPiece;
        const glm::vec3 high = view ? view->GetBounds().high : middle + aroundPiece;
        for (const float x : {low.x, high.x})
            for (const float z : {low.z, high.z}) places.emplace_back(x, middle.y, z);
    }
    return places;
}

// From home all land is seen: a little aside of the middle, and on large boards from farther away.
void GameCamera::FitHome()
{
    const Map* map = MapManager::Map();
    _pieceRoom = std::numeric_limits<float>::max();
    if (!map || map->Territories().empty()) return;
    const std::vector<glm::vec3> places = LandCorners();
    const float nearest = SettingsFor(MapManager::MapData()).distanceInitial; // narrow land needs no wide window
    const Stand home = Framing(places, {_initialPosition, nearest}, 0);
    SeeFrom(_settings, home.distance / _settings.distanceInitial);
    _initialPosition = home.pivot;

    std::vector<glm::vec2> pieces;
    for (const Territory* land : map->Territories()) {
        const glm::vec3 place = land->StartPosition() + land->TerritoryInfo()->mapLabelPosition;
        pieces.push_back(SeenFrom({_initialPosition, _settings.distanceInitial}, place));
        for (std::size_t i = 0; i + 1 < pieces.size(); ++i)
            _pieceRoom = std::min(_pieceRoom, glm::distance(pieces[i], pieces.back()));
    }
}

float GameCamera::PieceRoom() const
{
    return _pieceRoom * _settings.distanceInitial / std::max(-_camera->Self().LocalPosition().z, 1.0f);
}

void GameCamera::Reset()
{
    KillTweens();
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
    const eType type = lastType;
    std::vector<Territory*> countries;
    for (const Ref<Territory>& country : _framed) countries.push_back(country.Get());
    ValidateSettings();
    Reset();
    if (type != eType::attackPlan && type != eType::attackBattle) return;
    Set(type, countries);
    for (Tween* tween : {&_moveLocalTween, &_moveTween, &_rotateTween}) tween->Complete();
}

void GameCamera::OnUpdate()
{
    if (_windowRatio != WindowRatio() || _board.Get() != MapDisplay::Board()) FitWindow();
    const float z = _camera->Self().LocalPosition().z;
    const float nearer = z + _settings.distanceInitial; // than at home
    const bool hasTray = UIManager::current && UIManager::current->CurrentTray() != eTray::none;
    if (nearer > 0)
        showLabels = true;
    else if (nearer == 0 || !hasTray)
        showLabels = false;

    const float halfway = (_settings.distanceZoomMax + _settings.distanceInitial) / 2;
    const float wanted = ForceTerritoryLabel || z > -halfway ? 1 : 0;
    const float way = wanted - labelOpacity;
    labelOpacity = std::abs(way) < 0.01f ? wanted : labelOpacity + way * std::min(1.0f, float(Clock::Delta()) * 10);
    Group* names = BoardModules::map ? BoardModules::map->TxtTerritoryCanvasGroup() : nullptr;
    if (names && names->Alpha() != labelOpacity) names->SetAlpha(labelOpacity);

    const float away = (z + _settings.distanceZoomMax) / (_settings.distanceZoomMax - _settings.distanceInitial);
    labelScale = Maths::Blend(1.15f, 0.85f, away);
}

// After everything that moves the camera in this frame.
void GameCamera::LateStep()
{
    if (CanTransformCamera()) {
        const glm::vec3 camera = _camera->Self().LocalPosition(), pivot = _pivot->LocalPosition();
        if (camera != _cameraTargetPosition && !_shakeTween.IsPlaying()) {
            const auto delta = float(Clock::Delta());
            ZoomTo(Maths::Follow(camera, _cameraTargetPosition, _cameraMoveVelocity, Smoothing, delta));
        }
        if (_pivot->LocalPosition() != _pivotTargetPosition)
            _pivot->SetLocalPosition(Maths::Follow(_pivot->LocalPosition(), _pivotTargetPosition, _pivotMoveVelocity,
                                                   Smoothing, float(Clock::Delta())));
        if (camera != _camera->Self().LocalPosition() || pivot != _pivot->LocalPosition()) MarkLabels();
    }
    if (BoardModules::map) BoardModules::map->CheckLabelsForUpdate();
}

// The board moves along, so that the place under the pointer stays there.
void GameCamera::ZoomTo(const glm::vec3& camera)
{
    const glm::vec3 before = _camera->Self().Position();
    _camera->Self().SetLocalPosition(camera);
    if (!_zoomPosition || before.y <= 0) return;
    const glm::vec3 after = _camera->Self().Position();
    glm::vec3 shift = *_zoomPosition + (before - *_zoomPosition) * (after.y / before.y) - after;
    shift.y = 0;
    _pivot->SetLocalPosition(_pivot->LocalPosition() + shift);
    _pivotTargetPosition = ClampPosition(_pivotTargetPosition + shift, camera.z);
}

void GameCamera::SetPivotPosition(const glm::vec3& localPosition, bool instant)
{
    _pivotTargetPosition = localPosition;
    if (!instant || _pivot->LocalPosition() == localPosition) return;
    _pivotMoveVelocity = glm::vec3(0);
    _pivot->SetLocalPosition(localPosition);
    MarkLabels();
}

void GameCamera::SetCameraPosition(const glm::vec3& localPosition, bool instant)
{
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
    return Maths::Clamp((_camera->Self().LocalPosition().z + _settings.distanceZoomMax) / range, 0, 1);
}

float GameCamera::GetZoomDistance(float distance) const
{
    return _settings.distanceAttackPlan * (1 + Maths::Clamp((distance - 250) / 550, 0, 1));
}

float GameCamera::ScreenRatioScale()
{
    return Maths::Clamp((WindowRatio() - 1.7777778f) / -0.44444442f, 0, 1);
}

float GameCamera::SafeDistanceBattle()
{
    return ScreenRatioScale() * 140 + 285;
}

glm::vec3 GameCamera::ClampPosition(const glm::vec3& position, float targetZ) const
{
    const CameraSettings& limits = _settings;
    const float wide = (Maths::Clamp(WindowRatio(), 1.33333f, 2) - 1.33333f) / (2 - 1.33333f);
    const float away = (std::abs(targetZ) - limits.distanceZoomMax) / (limits.distanceZoomMin - limits.distanceZoomMax);
    const float margin = wide * (away * 105 + 124);
    const float x = std::max(0.0f, glm::mix(limits.panXClampMax, limits.panXClampMin, away) - margin);
    const float z = glm::mix(limits.panZClampMax, limits.panZClampMin, away);
    const float offset = glm::mix(limits.panZOffsetMax, limits.panZOffsetMin, away);
    const glm::vec3& home = _initialPosition; // is always allowed
    return {Maths::Clamp(position.x, std::min(-x, home.x), std::max(x, home.x)), position.y,
            Maths::Clamp(position.z, std::min(-z - offset, home.z), std::max(z - offset, home.z))};
}

void GameCamera::Pan(const glm::vec3& offset, bool started)
{
    if (started) {
        SetPivotPosition(_pivot->LocalPosition(), false);
        _dragged = glm::vec3(0);
        _isDragging = false;
    }
    if (!CanTransformCamera()) return;
    _dragged += offset;
    if (!_isDragging && !IsDragLongEnough()) return;
    EndShake();
    _zoomPosition.reset();

    // The board goes along at once; only what the drag needed to begin is caught up smoothly.
    const float z = _camera->Self().LocalPosition().z;
    const glm::vec3 withheld = _isDragging ? glm::vec3(0) : _dragged - offset;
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
    const float seen = 2 * std::abs(_camera->Self().LocalPosition().z) * std::tan(glm::radians(FieldOfView / 2));
    return glm::length(_dragged) > least / 1080 * seen;
}

void GameCamera::Zoom(float offset, const glm::vec3& position)
{
    if (!CanTransformCamera() || offset == 0) return;
    EndShake();
    const float z =
        Maths::Clamp(_cameraTargetPosition.z + offset, -_settings.distanceZoomMin, -_settings.distanceZoomMax);
    SetCameraPosition({0, 0, z}, false);
    _zoomPosition = position;
    if (offset < 0 && z <= 100 - _settings.distanceZoomMin) {
        const float share = 1 - std::pow(1 - HomeShare, -offset / Notch);
        SetPivotPosition(Maths::Blend(_pivotTargetPosition, _initialPosition, share), false);
    }
    _cameraInteractionTime = Clock::Unscaled();
}

void GameCamera::DoubleTab(const glm::vec3& position)
{
    const float z = _camera->Self().LocalPosition().z;
    if (std::abs(z + _settings.distanceInitial) >= std::abs(z + _settings.distanceZoomMax)) return Return(false);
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
    const int selected = isCombat && input ? input->selectionCount() : 0;
    if (selected == 0)
        Set(eType::initial, {});
    else if (selected == 1)
        Set(eType::attackPlan, input->selectedCountries());
}

void GameCamera::Set(eType type, std::span<Territory* const> countries)
{
    if (!::Settings::CameraAnimations() || (type != eType::attackPlan && type == lastType)) return;
    if (type == eType::initial)
        Target(*GameData::ani().Item("camModeInitial"), _initialPosition, _settings.distanceInitial, true);
    else if (type == eType::attackPlan)
        ShowPlan(countries);
    else if (type == eType::attackBattle)
        ShowBattle(countries);
    lastType = type;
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
    shown.insert(shown.begin(), countries.begin(), countries.begin() + (isOne ? 1 : 2));
    std::vector<glm::vec3> places;
    for (const Territory* land : shown) places.push_back(MapDisplay::Position(*land));
    glm::vec3 a = places.front(), b = a; // the two farthest apart
    for (const glm::vec3& one : places)
        for (const glm::vec3& other : places)
            if (glm::distance(one, other) > glm::distance(a, b)) a = one, b = other;
    const float distance = GetZoomDistance(glm::distance(a, b)) * WidthShare();
    const MapScreen::Margins covered = BoardModules::Screen().Covered();
    const float seen = 2 * distance * HalfView, above = covered.top - covered.bottom;
    const float higher = above > 0 ? -above / 2 / 1080 * seen : isOne ? 64 : 0; // than the middle of the window
    const glm::vec3 middle = (a + b) / 2.0f - glm::vec3(0, 0, higher);
    Stand stand = Framing(places, {ClampPosition(middle, -distance), distance}, aroundPiece);
    if (stand.distance > _settings.distanceInitial) stand = {_initialPosition, _settings.distanceInitial};
    Target(*GameData::ani().Item("camModeAttackPlan"), stand.pivot, stand.distance, true);
}

void GameCamera::ShowBattle(std::span<Territory* const> countries)
{
    if (!IsPair(countries)) return LogMissing("attackBattle", countries);
    const glm::vec3 a = MapDisplay::Position(*countries[0]), b = MapDisplay::Position(*countries[1]);
    const float below = WindowRatio() < 1 ? 10 : 44; // in tall windows the land lies under the players
    Target(*GameData::ani().Item("camModeAttackBattle"), a, b, GetZoomDistance(glm::distance(a, b)),
           (a.y + b.y) / 2 - below, true);
}

void GameCamera::Target(const DAnimationCurve& aniCurve, const glm::vec3& target, float safeDistance, bool isAutomated)
{
    Target(aniCurve, target, _settings.angleInitial, 0, safeDistance, isAutomated);
}

void GameCamera::Target(const DAnimationCurve& aniCurve, const glm::vec3& attacker, const glm::vec3& defender,
                        float safeDistance, float height, bool isAutomated)
{
    const glm::vec3 middle = (attacker + defender) / 2.0f;
    Target(aniCurve, {middle.x, height, middle.z}, _settings.angleAttackPlan,
           glm::degrees(YawOf(FacingOf(attacker, defender))), safeDistance, isAutomated);
}

void GameCamera::Target(const DAnimationCurve& aniCurve, const glm::vec3& target, float rotationX, float rotationY,
                        float safeDistance, bool isAutomated)
{
    if (IsTweening()) KillTweens();
    if (isAutomated && !::Settings::CameraAnimations()) return;
    KillTweens();
    const auto move = [&](Tween tween, std::string_view curve) {
        return TweenerExtentions::SetCurve(tween, aniCurve, curve);
    };
    _moveLocalTween =
        move(Tween::LocalPosition(_camera->Self(), {0, 0, -safeDistance}, aniCurve.duration), "xy").OnDone([this] {
            SetCameraPosition(_camera->Self().LocalPosition(), false);
        });
    _moveTween = move(Tween::Position(*_pivot, target + glm::vec3(0, 1, 0), aniCurve.duration), "xy")
                     .OnStep(MarkLabels)
                     .OnDone([this] { SetPivotPosition(_pivot->LocalPosition(), false); });
    _rotateTween = move(Tween::Rotation(*_pivot, {rotationX, rotationY, 0}, aniCurve.duration), "rotation");
}

void GameCamera::KillTweens()
{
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
    if (!::Settings::CameraAnimations() || Clock::Unscaled() - _cameraInteractionTime <= restAfterTouch) return;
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
    return std::sin(turn) > 0;
}

// Once around the board, from continent to continent.
std::vector<glm::vec3> GameCamera::PathOver(const MapInfo& map)
{
    std::vector<glm::vec3> path;
    glm::vec3 middle(0);
    for (const MapRegionInfo& region : map.regions) {
        const auto territories = map.GetTerritories(region.id);
        if (territories.empty()) continue;
        glm::vec3 sum(0);
        for (const MapTerritoryInfo* territory : territories) sum += territory->startPosition;
        path.push_back(sum / float(territories.size()));
        middle += path.back();
    }
    if (!path.empty()) middle /= float(path.size());
    std::ranges::sort(path, {}, [&](const glm::vec3& place) { return YawOf(place - middle); });
    return path;
}

void GameCamera::StartSequence(SequenceType type)
{
    _sequence = type;
    const Map* map = MapManager::Map();
    if (!map || !MapManager::MapData() || _sequencePackId == map->ID()) return;
    KillTweens();
    _sequencePackId = map->ID();
    _sequencePath = PathOver(map->MapInfo());
    _sequenceIdx = 0;
    if (type == SequenceType::MapPreview) {
        for (glm::vec3& place : _sequencePath) place = PreviewFrom + place * glm::vec3(0.1f, 0, 0.1f);
        if (!_sequencePath.empty()) _sequenceIdx = std::size_t(Random::Range(0, int(_sequencePath.size())));
        _zoomOutInitialized = false;
    }
    if (!_sequencePath.empty()) SetPivotPosition(_sequencePath[_sequenceIdx], true);
}

void GameCamera::UpdateSequence()
{
    if (_sequencePackId.empty()) return;
    const bool isPreview = _sequence == SequenceType::MapPreview;
    const double now = Clock::Game();
    const DAnimationCurve &zoom = *GameData::ani().Item("camSequence"),
                          &turn = *GameData::ani().Item("camSequenceWiggle");
    const float share = zoom.GetCurve("zoom")->At(1 - ShareOf(zoom, now));
    SetCameraPosition({0, 0, isPreview ? glm::mix(-620.0f, -680.0f, share) : glm::mix(-120.0f, -190.0f, share)}, true);
    const float yaw = turn.GetCurve("rotation")->At(ShareOf(turn, now)) * 22.5f / 3;
    _pivot->SetLocalEuler({_pivot->LocalEuler().x, yaw, 0});

    if (isPreview) {
        constexpr double seconds = 4;
        if (!std::exchange(_zoomOutInitialized, true)) _zoomOutStartTime = now;
        const double passed = now - _zoomOutStartTime;
        if (passed < seconds)
            return SetPivotPosition(Maths::BlendAlongArc({0, 95, -140}, PreviewFrom, float(passed / seconds)), true);
    }
    if (_sequencePath.empty()) return;
    const glm::vec3 place = _pivot->LocalPosition();
    if (glm::distance(place, _sequencePath[_sequenceIdx]) <= 1)
        _sequenceIdx = (_sequenceIdx + 1) % _sequencePath.size();
    const glm::vec3 way = _sequencePath[_sequenceIdx] - place;
    const float step = (isPreview ? 12 : 24) * float(Clock::GameDelta()), length = glm::length(way);
    SetPivotPosition(length <= step ? place + way : place + way * (step / length), true);
}

// The flight stays as it is: its picture is made smaller and moved.
void GameCamera::ShowSequenceIn(const Rect& place)
{
    constexpr float middleDistance = 650, share = 0.94f; // the rest is for the drift
    if (_sequencePackId.empty() || !MapManager::Map() || place.IsEmpty()) return;
    Rect land{glm::vec2(std::numeric_limits<float>::max()), glm::vec2(std::numeric_limits<float>::lowest())};
    for (const glm::vec3& corner : LandCorners()) {
        const glm::vec2 seen = SeenFrom({PreviewFrom, middleDistance}, corner);
        land = {glm::min(land.low, seen), glm::max(land.high, seen)};
    }
    const glm::vec2 window = Window::Size();
    const float unit = Canvas::UnitsHigh / window.y;
    const glm::vec2 fits = place.Size() * unit * share / land.Size();
    const float scale = std::min(fits.x, fits.y);
    _camera->fieldOfView = glm::degrees(2 * std::atan(HalfView / scale));
    _camera->shift = ((place.Center() - window / 2.0f) * unit - land.Center() * scale) / (window * unit / 2.0f);
}

void GameCamera::StopSequence()
{
    _camera->fieldOfView = FieldOfView;
    _camera->shift = {0, 0};
    _sequencePackId.clear();
    _sequencePath.clear();
    _sequenceIdx = 0;
    Reset();
}
