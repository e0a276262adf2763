/*
 * Stands in for a vehicle where only its place and motion matter. A test points Anchor at a
 * transform and sets the public values; the queries are computed from these or give fixed answers,
 * and many commands do nothing. No physics runs behind it, so the car moves only when its anchor
 * is moved.
 */
#pragma once
#include "engine/base/Ref.h"
#include "engine/scene/Transform.h"
#include "game/Vehicles/IVehicle.h"

namespace game {

/// A car that only says what it is told to say.
struct TestCar : Lifetime, ICarVehicle {
    // Not owned. It must be set before a position, a direction or Velocity is asked for, since
    // those go straight through it.
    Transform* Anchor = nullptr;
    float SignedSpeed = 0, Angle = 0;  // m/s, degrees
    bool Grounded = true;

    const std::string& VehicleName() const override { return _name; }
    // The type needs its namespace here, because the method of the same name hides it inside the
    // struct.
    game::VehicleId VehicleId() const override { return {}; }
    Vector3 Position() const override { return Anchor->Position(); }
    void SetPosition(Vector3 position) override { Anchor->SetPosition(position); }
    Vector3 Forward() const override { return Anchor->Forward(); }
    void SetForward(Vector3 forward) override { Anchor->SetForward(forward); }
    Vector3 Right() const override { return Anchor->Right(); }
    // Follows the anchor: facing {0, 0, 1} at -5 m/s it gives {0, 0, -5}, while Speed gives 5.
    // VelocityAngle isn't derived from it, but is whatever Angle says.
    Vector3 Velocity() const override { return Forward() * SignedSpeed; }
    // Ignored; a test changes the speed through SignedSpeed.
    void SetVelocity(Vector3) override {}
    Vector3 LocalVelocity() const override { return {0, 0, SignedSpeed}; }
    bool IsCorrectRotation() const override { return true; }
    IVehicleInput* VehicleInput() const override { return nullptr; }
    IVehicleSeatSystem* VehicleSeatSystem() const override { return nullptr; }
    IVehicleWeaponSystem* VehicleWeaponSystem() const override { return nullptr; }
    IVehicleView* View() const override { return nullptr; }
    Transform* CameraAnchor() const override { return Anchor; }
    Vector2 CameraFollowOffset() const override { return Vector2{0}; }
    Transform* IndicatorAnchor() const override { return Anchor; }
    // Stays at 0 whatever SignedSpeed is, as nothing here writes to it.
    IReadOnlyReactiveProperty<int>& SpeedKmH() override { return _speedKmH; }
    bool IsFree() const override { return true; }
    bool CanDrive() const override { return true; }
    void SetCanDrive(bool) override {}
    bool InTraffic() const override { return false; }
    void SetInTraffic(bool) override {}
    float TopSpeedSpeedometer() const override { return 50; }
    float SpeedSigned() const override { return SignedSpeed; }
    float Speed() const override { return SignedSpeed < 0 ? -SignedSpeed : SignedSpeed; }
    float WheelRadius() const override { return 0.35f; }
    float VelocityAngle() const override { return Angle; }
    std::span<const DamageAttribute> DamageAttributes() const override { return {}; }
    RigidBody* Rigidbody() const override { return nullptr; }
    bool IsSleeping() const override { return false; }
    bool IsSleepRunning() const override { return false; }
    bool IsEnemyOwner() const override { return false; }
    void SetIsEnemyOwner(bool) override {}
    bool IsGrounded() const override { return Grounded; }
    bool InSpeedUp() const override { return false; }
    bool IsVisible() const override { return true; }
    // Can be subscribed to, but the car itself raises neither this nor the collision event.
    Event<>& OnVehicleRestore() override { return _onVehicleRestore; }
    Event<IVehicle*, const Contact&>& OnVehicleCollision() override { return _onVehicleCollision; }
    void Sleep() override {}
    void WakeUp() override {}
    void SetMaxSpeedRatio(float) override {}
    void Destroy() override {}
    void Restore() override {}
    void SetWait(bool, float) override {}
    void AddPowerUp(std::shared_ptr<IPowerUp>) override {}
    void SetRawSteerState(bool) override {}
    // Moves the anchor without waiting for a frame and ignores the rotation.
    Task<> TeleportToAsync(Vector3 position, Quaternion) override {
        Anchor->SetPosition(position);
        co_return;
    }

private:
    std::string _name = "TestCar";
    ReactiveProperty<int> _speedKmH{0};
    Event<> _onVehicleRestore;
    Event<IVehicle*, const Contact&> _onVehicleCollision;
};

}  // namespace game
