/*
 * Carries a camera slowly along the path of a board, zooming and turning it a little on the way.
 * Start notes the wish and takes the path at once if a board and its theme are there; otherwise
 * Step tries again until they are. From then on Step sets distance and yaw first and then the
 * pivot, all without smoothing. Stop puts the lens back and forgets the map, so a later Start
 * takes the path anew.
 */
#include "map/CameraFlight.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include "engine/base/Maths.h"
#include "engine/base/Random.h"
#include "engine/canvas/Canvas.h"
#include "engine/drawing/Window.h"
#include "map/BoardView.h"
#include "map/CameraStand.h"
#include "map/GameCamera.h"
#include "map/MapDisplay.h"
#include <algorithm>
#include <cmath>
#include <limits>

namespace {
constexpr glm::vec3 previewFrom{0, 175, -140}; // a preview rises to there and stays near it

float ShareOf(const DAnimationCurve& curve, double time) // of its duration that has passed in this round
{
    return float(Maths::Wrap(time, double(curve.duration)) / curve.duration);
}
} // namespace

void CameraFlight::Start(GameCamera& camera, bool isPreview)
{
    _isWanted = true;
    _isPreview = isPreview;
    TakePath(camera);
}

void CameraFlight::TakePath(GameCamera& camera)
{
    const BoardView* board = MapDisplay::Board();
    // Over the same map the path and the place on it are kept, so the calls from Step don't
    // restart the flight.
    if (!board || !MapDisplay::MapTheme() || _mapId == board->Info().id) return;
    camera.KillTweens();
    _mapId = board->Info().id;
    _path = board->CameraPath();
    _next = 0;
    if (_isPreview) {
        // A tenth of the path around previewFrom, all at its height: (300, 20, 100) becomes (30,
        // 175, -130).
        for (glm::vec3& place : _path) place = previewFrom + place * glm::vec3(0.1f, 0, 0.1f);
        if (!_path.empty()) _next = std::size_t(Random::Range(0, int(_path.size())));
        _riseBegan.reset();
    }
    if (!_path.empty()) camera.SetPivotPosition(_path[_next], true);
}

void CameraFlight::Step(GameCamera& camera)
{
    constexpr double secondsToRise = 4;
    if (_isWanted) TakePath(camera);
    if (!IsOn()) return;
    Drift(camera);
    if (_isPreview) {
        // Counted from the first step over the board, so waiting for one takes nothing off the
        // rise.
        if (!_riseBegan) _riseBegan = Clock::Game();
        const double passed = Clock::Game() - *_riseBegan;
        if (passed < secondsToRise) {
            const float share = float(passed / secondsToRise);
            return camera.SetPivotPosition(Maths::BlendAlongArc({0, 95, -140}, previewFrom, share), true);
        }
    }
    if (!_path.empty()) FollowPath(camera);
}

// Nearer and farther, to the left and to the right.
void CameraFlight::Drift(GameCamera& camera) const
{
    const DAnimationCurve &zoom = *GameData::ani().Item("camSequence"),
                          &turn = *GameData::ani().Item("camSequenceWiggle");
    const float share = zoom.GetCurve("zoom")->At(1 - ShareOf(zoom, Clock::Game()));
    // At a share of 0.5 this gives -650 in a preview and -155 otherwise.
    const float z = _isPreview ? glm::mix(-620.0f, -680.0f, share) : glm::mix(-120.0f, -190.0f, share);
    camera.SetCameraPosition({0, 0, z}, true);
    const float yaw = turn.GetCurve("rotation")->At(ShareOf(turn, Clock::Game())) * 22.5f / 3;
    camera.Pivot().SetLocalEuler({camera.Pivot().LocalEuler().x, yaw, 0});
}

void CameraFlight::FollowPath(GameCamera& camera)
{
    const glm::vec3 place = camera.Pivot().LocalPosition();
    if (glm::distance(place, _path[_next]) <= 1) _next = (_next + 1) % _path.size();
    const glm::vec3 way = _path[_next] - place;
    const float step = (_isPreview ? 12 : 24) * float(Clock::GameDelta()), length = glm::length(way);
    // A way no longer than the step is taken whole, which avoids overshooting and dividing by a
    // length of 0.
    camera.SetPivotPosition(length <= step ? place + way : place + way * (step / length), true);
}

// The flight stays as it is: only the lens changes.
void CameraFlight::ShowIn(const Rect& place, std::span<const glm::vec3> land, GameCamera& camera) const
{
    // The middle of the preview's drift between 620 and 680.
    constexpr float middleDistance = 650, share = 0.94f; // the rest is for the drift
    const CameraStand stand{previewFrom, middleDistance, camera.Settings().angleInitial};
    Rect area{glm::vec2(std::numeric_limits<float>::max()), glm::vec2(std::numeric_limits<float>::lowest())};
    for (const glm::vec3& corner : land) {
        const glm::vec2 seen = stand.Seen(corner);
        area = {glm::min(area.low, seen), glm::max(area.high, seen)};
    }
    const glm::vec2 window = Window::Size();
    const float unit = Canvas::unitsHigh / window.y;
    const glm::vec2 fits = place.Size() * unit * share / area.Size();
    const float scale = std::min(fits.x, fits.y);
    Camera& eye = camera.Eye();
    // Seen measures with halfView, so a picture scaled by 1 needs the usual 52 degrees; 0.5
    // doubles the tangent and gives about 89.
    eye.fieldOfView = glm::degrees(2 * std::atan(CameraStand::halfView / scale));
    // In halves of the window: the wanted centre less where the scaled land would lie by itself.
    eye.shift = ((place.Center() - window / 2.0f) * unit - area.Center() * scale) / (window * unit / 2.0f);
}

void CameraFlight::Stop(GameCamera& camera)
{
    camera.Eye().fieldOfView = CameraStand::fieldOfView;
    camera.Eye().shift = {0, 0};
    _isWanted = false;
    _mapId.clear();
    _path.clear();
    camera.Reset();
}
