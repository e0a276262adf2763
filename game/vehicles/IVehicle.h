#pragma once
#include <memory>
#include <span>
#include <string>

#include "engine/base/Event.h"
#include "engine/base/Quaternion.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Vector.h"
#include "engine/loop/Task.h"
#include "game/common/Ids.h"
#include "game/units/attributes/DamageAttribute.h"

namespace engine {
struct Contact;
class RigidBody;
class Transform;
}  // namespace engine

namespace game {
using namespace engine;

class IPowerUp;
class IVehicleInput;
class IVehicleSeatSystem;
class IVehicleView;
class IVehicleWeaponSystem;

/// A car, a helicopter, a tank.
class IVehicle {
public:
    virtual ~IVehicle() = default;
    virtual const std::string& VehicleName() const = 0;  // of its scene object
    virtual game::VehicleId VehicleId() const = 0;
    virtual Vector3 Position() const = 0;
    virtual void SetPosition(Vector3 position) = 0;
    virtual Vector3 Forward() const = 0;
    virtual void SetForward(Vector3 forward) = 0;
    virtual Vector3 Right() const = 0;
    virtual Vector3 Velocity() const = 0;  // after the last physics step, metres per second
    virtual void SetVelocity(Vector3 velocity) = 0;
    virtual Vector3 LocalVelocity() const = 0;
    virtual bool IsCorrectRotation() const = 0;  // it is on its wheels
    virtual IVehicleInput* VehicleInput() const = 0;
    virtual IVehicleSeatSystem* VehicleSeatSystem() const = 0;
    virtual IVehicleWeaponSystem* VehicleWeaponSystem() const = 0;  // nullptr: unarmed
    virtual IVehicleView* View() const = 0;
    virtual Transform* CameraAnchor() const = 0;
    virtual Vector2 CameraFollowOffset() const = 0;
    virtual Transform* IndicatorAnchor() const = 0;
    virtual IReadOnlyReactiveProperty<int>& SpeedKmH() = 0;  // 0 while asleep
    virtual bool IsFree() const = 0;                         // can be taken without being made available first
    virtual bool CanDrive() const = 0;
    virtual void SetCanDrive(bool canDrive) = 0;  // false: it brakes and ignores all input
    virtual bool InTraffic() const = 0;
    virtual void SetInTraffic(bool inTraffic) = 0;
    virtual float TopSpeedSpeedometer() const = 0;
    virtual float SpeedSigned() const = 0;  // metres per second; negative backwards
    virtual float Speed() const = 0;        // metres per second
    virtual float WheelRadius() const = 0;
    virtual float VelocityAngle() const = 0;  // degrees from its heading to its direction of travel
    virtual std::span<const DamageAttribute> DamageAttributes() const = 0;  // for things it runs into
    virtual RigidBody* Rigidbody() const = 0;
    virtual bool IsSleeping() const = 0;
    virtual bool IsSleepRunning() const = 0;  // it is about to fall asleep
    virtual bool IsEnemyOwner() const = 0;
    virtual void SetIsEnemyOwner(bool isEnemyOwner) = 0;
    virtual bool IsGrounded() const = 0;
    virtual bool InSpeedUp() const = 0;
    virtual bool IsVisible() const = 0;  // to any camera
    virtual Event<>& OnVehicleRestore() = 0;
    virtual Event<IVehicle*, const Contact&>& OnVehicleCollision() = 0;

    virtual void Sleep() = 0;
    virtual void WakeUp() = 0;
    virtual void SetMaxSpeedRatio(float ratio) = 0;
    virtual void Destroy() = 0;                                       // it has blown up: out of use …
    virtual void Restore() = 0;                                       // … until this
    virtual void SetWait(bool isWaiting, float horizontalInput) = 0;  // on a starting line
    virtual void AddPowerUp(std::shared_ptr<IPowerUp> powerUp) = 0;
    virtual void SetRawSteerState(bool isRaw) = 0;
    virtual Task<> TeleportToAsync(Vector3 position, Quaternion rotation) = 0;
};
/// A car that may be one of the traffic's.
class ICarVehicle : public IVehicle {};

}  // namespace game
