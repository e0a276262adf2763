/*
 * Answers questions about a vehicle from plain fields that a test sets, and from the transform of
 * the object it sits on. Position and direction are read from and written to that transform, while
 * velocities are derived from the direction and SignedSpeed. No physics is involved: nothing moves
 * the vehicle between frames. Setters with an empty body leave the matching getter at its fixed
 * answer.
 */
#pragma once
#include <cmath>

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/vehicles/IVehicle.h"

namespace game {

/// A vehicle at its object's place whose answers the test sets.
struct TestVehicle : Component, ICarVehicle {
    const std::string& VehicleName() const override { return Object().Name(); }
    // The type needs its namespace here, because inside the struct the plain name means this
    // method.
    game::VehicleId VehicleId() const override { return Id; }
    Vector3 Position() const override { return GetTransform().Position(); }
    void SetPosition(Vector3 position) override { GetTransform().SetPosition(position); }
    Vector3 Forward() const override { return GetTransform().Forward(); }
    void SetForward(Vector3 forward) override { GetTransform().SetForward(forward); }
    Vector3 Right() const override { return GetTransform().Right(); }
    // A negative SignedSpeed points this backwards: at -5 the vehicle moves against Forward()
    // while Speed() reports 5.
    Vector3 Velocity() const override { return Forward() * SignedSpeed; }
    // Ignored, so that SignedSpeed stays the single source of the speed. A test that wants motion
    // sets that field.
    void SetVelocity(Vector3) override {}
    Vector3 LocalVelocity() const override { return {0, 0, SignedSpeed}; }
    bool IsCorrectRotation() const override { return true; }
    IVehicleInput* VehicleInput() const override { return Input; }
    IVehicleSeatSystem* VehicleSeatSystem() const override { return Seats; }
    // Code under test must cope with null here, as with the view and the rigid body.
    IVehicleWeaponSystem* VehicleWeaponSystem() const override { return nullptr; }
    IVehicleView* View() const override { return nullptr; }
    Transform* CameraAnchor() const override { return &GetTransform(); }
    Vector2 CameraFollowOffset() const override { return Vector2{0}; }
    Transform* IndicatorAnchor() const override { return &GetTransform(); }
    // Not derived from SignedSpeed: a test that changes one has to set the other itself.
    IReadOnlyReactiveProperty<int>& SpeedKmH() override { return ShownSpeed; }
    bool IsFree() const override { return Free; }
    bool CanDrive() const override { return Drives; }
    void SetCanDrive(bool canDrive) override { Drives = canDrive; }
    bool InTraffic() const override { return false; }
    void SetInTraffic(bool) override {}
    float TopSpeedSpeedometer() const override { return 0; }
    float SpeedSigned() const override { return SignedSpeed; }
    float Speed() const override { return std::abs(SignedSpeed); }
    float WheelRadius() const override { return 0; }
    float VelocityAngle() const override { return Angle; }
    std::span<const DamageAttribute> DamageAttributes() const override { return {}; }
    RigidBody* Rigidbody() const override { return nullptr; }
    bool IsSleeping() const override { return Asleep; }
    bool IsSleepRunning() const override { return false; }
    bool IsEnemyOwner() const override { return false; }
    void SetIsEnemyOwner(bool) override {}
    bool IsGrounded() const override { return Grounded; }
    bool InSpeedUp() const override { return false; }
    bool IsVisible() const override { return true; }
    Event<>& OnVehicleRestore() override { return Restored; }
    Event<IVehicle*, const Contact&>& OnVehicleCollision() override { return Collided; }
    void Sleep() override { Asleep = true; }
    void WakeUp() override { Asleep = false; }
    void SetMaxSpeedRatio(float) override {}
    // Destruction shows solely in CanDrive(), and Restore undoes it without raising Restored. A
    // test that needs the event raises it itself.
    void Destroy() override { Drives = false; }
    void Restore() override { Drives = true; }
    void SetWait(bool, float) override {}
    void AddPowerUp(std::shared_ptr<IPowerUp>) override {}
    void SetRawSteerState(bool) override {}
    // The rotation is ignored, and the body has no wait in it, so there is no frame to step before
    // the vehicle arrives.
    Task<> TeleportToAsync(Vector3 position, Quaternion) override {
        SetPosition(position);
        co_return;
    }

    game::VehicleId Id{"test"};
    float SignedSpeed = 0, Angle = 0;  // m/s, degrees
    bool Free = true, Drives = true, Grounded = true, Asleep = false;
    // Borrowed, not owned: whatever a test puts here has to outlive its use by the vehicle. Both
    // are null until then.
    IVehicleInput* Input = nullptr;
    IVehicleSeatSystem* Seats = nullptr;
    ReactiveProperty<int> ShownSpeed;
    Event<> Restored;
    Event<IVehicle*, const Contact&> Collided;
};

}  // namespace game
