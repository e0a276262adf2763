#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/scene/Transform.h"
#include "game/camera/ClearView.h"
#include "game/camera/IPlayerTransformFollower.h"

namespace engine {
class RigCamera;
}

namespace game {

class ICameraInputProxy;
class ICameraManager;
class IPlayerProvider;
class IUnit;
class IVehicle;

/// Follows the player or his vehicle, and looks where he looks: behind a car by itself, otherwise as the player turns
/// it.
class PlayerTransformFollower final
    : public Implements<IPlayerTransformFollower, IInitializable, ILateTickable, IDisposable> {
public:
    static constexpr const char* PlayerFollowTransformTag = "PlayerFollowObject";
    static constexpr float AdditionalDriftAngle = 30;  // degrees, in a full drift
    static constexpr float SmoothTime = 0.007f;        // s

    PlayerTransformFollower(IPlayerProvider* playerProvider, ICameraInputProxy* cameraInputProxy,
                            ICameraManager* cameraManager);
    ~PlayerTransformFollower() override;
    void Initialize() override;
    void Dispose() override;
    void LateTick() override;

    Transform* FollowTransform() const override { return _followTransform.Get(); }
    bool IsActive() const override { return _isActive; }
    void SetIsActive(bool isActive) override { _isActive = isActive; }
    Vector3 BaseForward() const override { return _baseForward; }
    void SetBaseForward(Vector3 forward) override { _baseForward = forward; }
    Vector3 InputContribution() const override { return _inputContribution; }
    void SetInputContribution(Vector3 degrees) override { _inputContribution = degrees; }
    Vector3 RecoilContribution() const override { return _recoilContribution; }
    void SetRecoilContribution(Vector3 degrees) override { _recoilContribution = degrees; }
    void SetOffset(Vector3 offset) override { _offset = offset; }
    void SetVerticalConstrainAngles(float min, float max) override;
    void Reset() override;
    void LookAtPlayerForward() override;
    void SetCameraForward(Vector3 forward) override;

    static float GetDriftAngle(const IVehicle& vehicle);  // degrees
    static Vector3 ClampVerticalAxis(Vector3 degrees, float min, float max);
    static Vector3 ClampHorizontalAxis(Vector3 degrees, float min, float max);

private:
    void SpawnPlayer(IUnit* player);
    void OnCameraActivate(RigCamera* incoming, RigCamera* outgoing);
    void FollowPosition(const IUnit& player);
    void TurnWithCar(IUnit& player);
    void TurnWithInput();

    IPlayerProvider& _playerProvider;
    ICameraInputProxy& _cameraInputProxy;
    ICameraManager& _cameraManager;
    Ref<Transform> _followTransform;
    bool _isActive = true;  // false: it follows without turning
    Vector3 _velocity{0};
    Vector3 _offset{0};  // in the target's own axes
    float _minVerticalAngle = 0, _maxVerticalAngle = 0;
    Vector3 _inVehicleDefaultContribution{10, 0, 0};
    Vector3 _baseForward{0};
    Vector3 _inputContribution{0}, _recoilContribution{0};  // degrees
    float _timeForResetCarUserInput = 0;                    // s; until then the car doesn't turn the player's view
    float _movingBackwardsTotalTime = 0;                    // s
    ClearView _clearView;                                   // on foot
    Subscriptions _subscriptions;
};

}  // namespace game
