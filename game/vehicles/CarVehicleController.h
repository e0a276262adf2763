#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/base/Type.h"
#include "engine/physics/Contact.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "game/vehicles/IVehicle.h"

namespace game {

class CarController;
class ICoroutineContainer;
class IUnit;
class IVehicleSeatPlace;
class VehicleController;

/// A car of the city: passes its driver's input to its CarController. Its owner calls UpdateView and OnUpdatePhysic.
/// The wheels are only simulated while the player drives; otherwise the car is simplified.
class CarVehicleController : public Component, public ICarVehicle {
public:
    static constexpr int MinimalSpeedKmHToActiveRagdoll = 15;  // slower cars don't knock people over

    /// Call this every frame, even for a sleeping car.
    void UpdateView(float deltaTime);
    /// Call this every physics step; without `forceUpdate` the car's own values aren't updated.
    void OnUpdatePhysic(bool forceUpdate, float deltaTime);
    /// Off while other code moves its body.
    void EnablePhysics();
    void DisablePhysics();
    CarController* Drive() const { return _vehicleController; }

    const std::string& VehicleName() const override;
    game::VehicleId VehicleId() const override { return game::VehicleId(_vehicleId); }
    Vector3 Position() const override { return GetTransform().Position(); }
    void SetPosition(Vector3 position) override { GetTransform().SetPosition(position); }
    Vector3 Forward() const override { return GetTransform().Forward(); }
    void SetForward(Vector3 forward) override { GetTransform().SetForward(forward); }
    Vector3 Right() const override { return GetTransform().Right(); }
    Vector3 Velocity() const override;
    void SetVelocity(Vector3 velocity) override;
    Vector3 LocalVelocity() const override;
    bool IsCorrectRotation() const override { return _isCorrectRotation; }
    IVehicleInput* VehicleInput() const override { return _vehicleInput; }
    IVehicleSeatSystem* VehicleSeatSystem() const override { return _vehicleSeatSystem; }
    IVehicleWeaponSystem* VehicleWeaponSystem() const override { return _vehicleWeaponSystem; }
    IVehicleView* View() const override { return _view; }
    Transform* CameraAnchor() const override { return &GetTransform(); }
    Vector2 CameraFollowOffset() const override { return _cameraFollowOffset; }
    Transform* IndicatorAnchor() const override { return &GetTransform(); }
    IReadOnlyReactiveProperty<int>& SpeedKmH() override { return _speedKmH; }
    bool IsFree() const override { return _isFree; }
    bool CanDrive() const override { return _canDrive; }
    void SetCanDrive(bool canDrive) override { _canDrive = canDrive; }
    bool InTraffic() const override { return _inTraffic; }
    void SetInTraffic(bool inTraffic) override { _inTraffic = inTraffic; }
    float TopSpeedSpeedometer() const override { return _topSpeedSpeedometer; }
    float SpeedSigned() const override;
    float Speed() const override;
    float WheelRadius() const override;
    float VelocityAngle() const override;
    std::span<const DamageAttribute> DamageAttributes() const override { return _damageAttributes; }
    RigidBody* Rigidbody() const override { return _rigidbody; }
    bool IsSleeping() const override { return _isSleeping; }
    bool IsSleepRunning() const override;
    bool IsEnemyOwner() const override { return _isEnemyOwner; }
    void SetIsEnemyOwner(bool isEnemyOwner) override { _isEnemyOwner = isEnemyOwner; }
    bool IsGrounded() const override;
    bool InSpeedUp() const override;
    bool IsVisible() const override;
    Event<>& OnVehicleRestore() override { return _onVehicleRestore; }
    Event<IVehicle*, const Contact&>& OnVehicleCollision() override { return _onVehicleCollision; }

    void Sleep() override;
    void WakeUp() override;
    void SetMaxSpeedRatio(float) override {}
    void Destroy() override;
    void Restore() override;
    void SetWait(bool isWaiting, float horizontalInput) override;
    void AddPowerUp(std::shared_ptr<IPowerUp> powerUp) override;
    void SetRawSteerState(bool) override {}
    Task<> TeleportToAsync(Vector3 position, Quaternion rotation) override;

protected:
    void OnCreated() override;
    void OnStart() override;
    void OnEnabled() override;
    void OnDestroyed() override;

private:
    void SetOccupiedState(bool hasDriver);
    void OnCollision(VehicleController* vehicle, const Contact& collision);
    void ChooseModel();
    void ApplyInputs();
    bool Hangs() const;
    float ThrottleBackwards() const;
    float SteeringBackwards() const;
    void ResetInputs();
    void SetObstacle(bool isObstacle);
    void UpdateCorrectRotation();
    IUnit* PlayerAtWheel() const;  // nullptr: someone else is driving, or nobody
    void TryGetBackOnWheels(float deltaTime);
    void LeanBack();

    CarController* _vehicleController = nullptr;
    RigidBody* _rigidbody = nullptr;
    Ref<SceneObject> _carObstacleForUnits;  // people walk around it; may be missing
    std::string _vehicleId;
    float _topSpeedSpeedometer = 0;  // km/h
    Vector2 _cameraFollowOffset{0};
    std::vector<DamageAttribute> _damageAttributes;
    bool _isFree = true;
    std::vector<Ref<SceneObject>> _enableGameObjectsOnSleep;

    bool _isObstacleEnabled = false;
    bool _isPhysicsEnabled = true;
    bool _isStarted = false;
    ReactiveProperty<int> _speedKmH{0};
    bool _isCorrectRotation = false;
    float _strugglingTime = 0;  // s for which the player has tried to free it
    bool _isSleeping = false;
    bool _canDrive = false;
    bool _isEnemyOwner = false;
    bool _inTraffic = true;
    IVehicleInput* _vehicleInput = nullptr;
    IVehicleSeatSystem* _vehicleSeatSystem = nullptr;
    IVehicleWeaponSystem* _vehicleWeaponSystem = nullptr;
    IVehicleView* _view = nullptr;
    Event<> _onVehicleRestore;
    Event<IVehicle*, const Contact&> _onVehicleCollision;
    ICoroutineContainer* _sleepRoutine = nullptr;
    IVehicleSeatPlace* _driverPlace = nullptr;
    Subscription _driverChanges;

    DESCRIBED(CarVehicleController)
};

}  // namespace game
