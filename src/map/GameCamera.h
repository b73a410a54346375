#pragma once
#include "engine/drawing/Camera.h"
#include "engine/scene/Tween.h"
#include "map/CameraFlight.h"
#include "map/CameraStand.h"
#include "ui/screens/BaseModule.h"
#include <optional>
#include <span>
#include <string>
#include <vector>

class BoardView;
class DAnimationCurve;
class Territory;

// The camera over the board. It hangs on a pivot that stands on the board and is tilted down: moving the pivot pans,
// moving the camera along its own axis zooms.
class GameCamera final : public BaseModule {
public:
    // Distances are positive; the camera's own z is their negative.
    struct CameraSettings {
        float distanceZoomMin, distanceZoomMax; // the farthest, the nearest
        float distanceInitial, distanceAttackPlan;
        float angleInitial, angleAttackPlan;
        float farClip, positionOffset; // z of the pivot at home
        float panXClampMin, panXClampMax, panZClampMin, panZClampMax, panZOffsetMin, panZOffsetMax;
    };
    static const CameraSettings landscapeDefault, landscapeZoomedOut, landscapeComplex, portaitDefault;

    enum class eType { undefined = 0, initial = 1, attackPlan = 2, attackBattle = 3 };
    enum class SequenceType { Normal = 0, MapPreview = 1 };

    Camera& Eye() const { return *_camera; }
    Object& Pivot() const { return *_pivot; }
    const CameraSettings& Settings() const { return _settings; }
    bool showLabels = false; // near enough for the names of territories
    float labelOpacity = 0;  // of the names
    float labelScale = 1;    // of what stands over the territories
    eType lastType = eType::undefined;
    bool ForceTerritoryLabel = false; // names stay readable from afar

    void Init() override;
    void Enter() override;
    void Exit() override;
    void OnUpdate() override;
    void LateStep() override;
    void Destroyed() override;

    void ValidateSettings(); // those of the current map; from as far away as all of its land needs
    void Reset();            // home, at once
    void Set(eType type, std::span<Territory* const> countries);
    void OnUpdateState(); // frames what phase and selection ask for

    // What the player's hand does. The land under the hand stays there: a drag goes by so much land, a zoom keeps the
    // place on the board where it is on the screen.
    void Pan(const glm::vec3& offset, bool started);
    void Zoom(float offset, const glm::vec3& position); // positive: nearer
    void ReleasePan() { _isDragging = false; }
    void ReleaseZoom() {}
    void DoubleTab(const glm::vec3& position);
    void Return(bool automated);

    void Target(const DAnimationCurve& aniCurve, const glm::vec3& target, float rotationX, float rotationY,
                float safeDistance, bool isAutomated);
    void Target(const DAnimationCurve& aniCurve, const glm::vec3& target, float safeDistance, bool isAutomated);
    // Looks at a battle from the side, from below the line between the two.
    void Target(const DAnimationCurve& aniCurve, const glm::vec3& attacker, const glm::vec3& defender,
                float safeDistance, float height, bool isAutomated);
    void KillTweens();
    void Shake();
    static bool IsAttackerLeft(const glm::vec3& attacker, const glm::vec3& defender);

    // The slow flight over the board behind menus; called each frame while it runs.
    void StartSequence(SequenceType type);
    void StopSequence();
    void ShowSequenceIn(const Rect& place); // of the window, in pixels: there all of the preview's land is seen
    void UpdateSequence();

    bool IsTweening() const;
    bool CanTransformCamera() const;
    bool IsZooming() const;
    bool IsPanning() const;
    float ZoomLevel() const; // 0 near, 1 far
    static float ScreenRatioScale();
    static float SafeDistanceBattle();
    float GetZoomDistance(float distance) const; // that shows two territories so far apart
    float PieceRoom() const; // how wide pieces can be, in units of the canvas, before the two closest ones touch

    // The nearest place where the pivot may stand when the camera's z is this.
    glm::vec3 ClampPosition(const glm::vec3& position, float targetZ) const;
    void SetPivotPosition(const glm::vec3& localPosition, bool instant);
    void SetCameraPosition(const glm::vec3& localPosition, bool instant);

private:
    void ZoomTo(const glm::vec3& camera);
    void FitWindow();
    CameraStand StandAt(const glm::vec3& pivot, float distance) const; // at home's angle
    void FitHome();
    std::vector<glm::vec3> LandCorners() const;
    bool IsDragLongEnough() const;
    void ShowPlan(std::span<Territory* const> countries);
    void ShowBattle(std::span<Territory* const> countries);
    void EndShake();

    CameraSettings _settings = landscapeDefault;
    float _windowRatio = 0; // that they are for, and the board
    Ref<BoardView> _board;
    std::vector<Ref<Territory>> _framed;
    Ref<Camera> _camera;
    Ref<Object> _pivot;
    Tween _moveLocalTween, _moveTween, _rotateTween, _shakeTween;
    glm::vec3 _initialPosition{0};
    float _pieceRoom = 0;                                        // at home
    glm::vec3 _cameraTargetPosition{0}, _pivotTargetPosition{0}; // where both are eased to
    glm::vec3 _cameraMoveVelocity{0}, _pivotMoveVelocity{0};
    std::optional<glm::vec3> _zoomPosition; // stays where it is on the screen while the camera zooms
    glm::vec3 _dragged{0};                  // since the drag began
    bool _isDragging = false;               // it was long enough to be one
    double _cameraInteractionTime = 0;
    CameraFlight _flight;
};
