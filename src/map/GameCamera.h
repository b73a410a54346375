#pragma once
#include "engine/drawing/Camera.h"
#include "engine/scene/Tween.h"
#include "ui/screens/BaseModule.h"
#include <span>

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

    void ValidateSettings(); // those of the current map
    void Reset();            // home, at once
    void Set(eType type, std::span<Territory* const> countries);
    void OnUpdateState(); // frames what phase and selection ask for

    // What the player's hand does. The land under the hand stays there.
    void Pan(const glm::vec3& offset, bool started);
    void Zoom(float offset, const glm::vec3& position);
    void ReleasePan() {}
    void ReleaseZoom() {}
    void DoubleTab(const glm::vec3& position);
    void Return(bool automated);

    void Target(const DAnimationCurve& aniCurve, const glm::vec3& target, float rotationX, float rotationY,
                float safeDistance, bool isAutomated);
    void Shake();
    static bool IsAttackerLeft(const glm::vec3& attacker, const glm::vec3& defender);

    // The slow flight over the board behind menus; called each frame while it runs.
    void StartSequence(SequenceType type);
    void StopSequence();
    void UpdateSequence();

    bool IsTweening() const;
    bool CanTransformCamera() const;
    bool IsZooming() const;
    bool IsPanning() const;
    float ZoomLevel() const; // 0 near, 1 far
    float SafeDistanceBattle() const;

private:
    CameraSettings _settings = landscapeDefault;
    Ref<Camera> _camera;
    Ref<Object> _pivot;
};
