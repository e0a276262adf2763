#pragma once
#include <utility>

#include "engine/base/Ref.h"
#include "engine/loop/Routine.h"
#include "game/camera/ICameraInputProxy.h"

namespace engine {
class Camera;
}

namespace game {

class IAimTarget;
class ICoroutineContainer;
class IInputService;
class IPlayerTransformFollower;
class IWeaponTargetsScanner;

/// Helps a thumb to aim: turns the camera slightly towards the target, and keeps it there.
class AimAssistController : public Lifetime, public ICameraInputProvider {
public:
    AimAssistController(Camera* camera, IInputService* inputService, IWeaponTargetsScanner* weaponTargetsScanner)
        : _camera(camera), _weaponTargetsScanner(weaponTargetsScanner), _inputService(inputService) {}
    virtual void GetInput(IAimTarget* closestTarget);  // nullptr: none
    Vector2 Input() const override { return _input; }
    Vector2 ConsumeInput() override;

protected:
    Ref<Camera> _camera;
    IWeaponTargetsScanner* _weaponTargetsScanner;

private:
    Vector2 TermsOf(const IAimTarget& target) const;  // as a swipe towards it
    Vector2 AimToTarget(const IAimTarget& target) const;
    Vector2 LockOnTarget(const IAimTarget& target) const;
    Vector2 SlowMovementAwayFromTarget(const IAimTarget& target) const;

    IInputService* _inputService;
    Vector2 _input{0};  // per second
};

/// Turns the camera to the target whatever the player is doing.
class HardLookAimAssistController final : public AimAssistController {
public:
    HardLookAimAssistController(Camera* camera, IInputService* inputService,
                                IWeaponTargetsScanner* weaponTargetsScanner,
                                IPlayerTransformFollower* transformFollower);
    ~HardLookAimAssistController();
    void GetInput(IAimTarget* closestTarget) override;
    void StopLookingAtTarget();

private:
    Routine StartLookingAtRoutine(Ref<IAimTarget> target);

    IPlayerTransformFollower* _transformFollower;
    ICoroutineContainer* _lookAtRoutine;
};

}  // namespace game
