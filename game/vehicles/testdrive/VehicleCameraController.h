#pragma once
#include <string>
#include <vector>

#include "engine/base/Quaternion.h"
#include "engine/base/Subscription.h"
#include "engine/loop/Routine.h"
#include "game/vehicles/testdrive/InitializePlayer.h"

namespace engine {
class Camera;
}

namespace game {

class CarControllerInput;

/// One view of a car. Offsets come from markers, one for the smallest vehicle and one for the largest.
struct CameraPreset {
    std::string PresetName;
    bool IsFirstPerson = false;                                     // from the driver's head
    bool CheckObstacles = false;                                    // keeps it from going behind walls
    float LookingBackLimitAngle = 170;                              // degrees the driver can turn his head
    float LookingBackXOffset = 0.15f;                               // m that he leans over meanwhile
    Ref<Transform> MinCameraLocalPosition, MaxCameraLocalPosition;  // the second may be missing
    float MinTargetVehicleSize = 5, MaxTargetVehicleSize = 40;      // m
    float VelocityMultiplier = 0;                                   // m further forward at 100 m/s
    bool EnableGForceOffset = false;
    float AccelerationGForceMultiplier = 20, BrakeGForceMultiplier = 10;  // m per m/s
    float GForceLerp = 0.01f;
    bool EnableRotation = false;  // turns with the car, and by hand
    bool OnlyYRotation = false;
    float MinVerticalAngle = -15, MaxVerticalAngle = 40;
    float SetRotationSpeed = 5;                                  // 1/s
    float AdditionalRotationMultiplier = 0.5f;                   // share of a slide that it follows
    float StandardFOV = 60, BoostFOV = 75, SpeedFOVOffset = 30;  // degrees, the last one at 100 m/s
    float ChangeFovSpeed = 5;                                    // 1/s
    bool EnableShake = true;
    Vector2 ShakeCameraRadius{0.08f};  // m
    float ShakeSpeed = 1;              // m/s
    float MinSpeedForStartShake = 15, MaxSpeedForMaxShake = 60;

    void Init();
    Vector3 GetLocalPosition(float targetSize) const;
    Quaternion GetLocalRotation(float targetSize) const;

    DESCRIBED(CameraPreset)

private:
    float ShareOf(float targetSize) const;
    Vector3 _minPosition{0}, _maxPosition{0};
    Quaternion _minRotation{1, 0, 0, 0}, _maxRotation{1, 0, 0, 0};
};

/// Follows the player's car: this object stays at the car and faces its direction of travel, two pivots below it turn
/// the view, and the camera hangs below them.
class VehicleCameraController : public InitializePlayer {
public:
    Ref<CarControllerInput> UserControl;  // may be missing
    std::vector<CameraPreset> CameraPresets;
    Ref<Transform> HorizontalRotation, VerticalRotation, CameraParentTransform;
    Ref<Camera> MainCamera;          // if missing, the scene's own or a new one
    float ChangeCameraSpeed = 5;     // 1/s
    float DellayAfterMouseMove = 5;  // s before a view turned by hand returns
    std::uint32_t ObstacleMask = ~0u;
    float DistanceToObstacle = 0.1f;  // m

    const CameraPreset& ActivePreset() const { return CameraPresets[_activePresetIndex]; }
    Vector3 TargetPoint() const;
    void SetNextCamera();
    bool Initialize(VehicleController* vehicle) override;
    void Uninitialize() override;

protected:
    void OnCreated() override;
    void OnStart() override;
    void OnFixedUpdate() override;
    void OnLateUpdate() override;

private:
    void FindCamera();
    void OnVehicleReset();
    void UpdateActiveCamera(bool isAtOnce);
    void MoveSoftly();
    Routine SoftMove();
    float FramedSize() const;  // m, including the trailer
    void ResetRotation();
    void UpdateLook();
    void TurnBySelf();
    Quaternion RootRotation() const;
    void TurnPivots();
    void UpdateFieldOfView();
    void UpdateShake();
    void PlaceCamera();
    bool AvoidObstacles();

    std::size_t _activePresetIndex = 0;
    float _preInitializedFov = 60;
    float _timerAfterMouseMove = 0;
    float _targetHorizontalRotation = 0, _limitedHorizontalRotation = 0, _targetVerticalRotation = 0;  // degrees
    float _carSpeedDelta = 0, _prevCarSpeed = 0;                                                       // m/s
    Vector3 _localCameraPos{0}, _currentShakeCameraPos{0}, _targetShakeCameraPos{0};
    float _rayDistance = 0;  // m
    Routine _softMove;
    Subscriptions _subscriptions;

    DESCRIBED(VehicleCameraController)
};

}  // namespace game
