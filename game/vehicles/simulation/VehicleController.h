#pragma once
#include <string>
#include <vector>

#include "engine/base/Bounds.h"
#include "engine/base/Event.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/loop/Task.h"
#include "engine/scene/Component.h"
#include "game/vehicles/simulation/ICarControl.h"

namespace engine {
class LodGroup;
class Renderer;
class RigidBody;
}  // namespace engine

namespace game {
using namespace engine;

class GroundlessDriveReceiver;
class VehicleDamageController;
class VehicleDriveReceiver;
class VehicleModuleSystem;
class VehicleSFX;
class VehicleVFX;

/// Common to everything driven on wheels or tracks, next to its RigidBody. The owner calls UpdatePhysics in each
/// physics step and UpdateView in each frame. Vehicles that the player doesn't drive are simplified, which costs next
/// to nothing.
class VehicleController : public Component {
public:
    std::string VehicleName;
    std::vector<Ref<VehicleDriveReceiver>> DriveReceivers;  // if empty, all below it
    Ref<Transform> COM;                                     // the centre of mass
    std::vector<Ref<Renderer>> BaseViews;                   // visible while one of these is; if empty, the largest one
    Ref<Transform> FirstPersonCameraPos;
    // Any of these parts may be missing.
    Ref<game::VehicleModuleSystem> VehicleModuleSystem;
    Ref<game::VehicleSFX> VehicleSFX;
    Ref<game::VehicleVFX> VehicleVFX;

    ChangableCarControl& ChangableControl() { return _changableCarControl; }
    const ICarControl* CarControl() const { return _carControl; }
    void SetCarControl(const ICarControl* carControl) { _carControl = carControl; }  // nullptr: nobody is driving

    Event<VehicleController*, const Contact&>& CollisionAction() { return _collisionAction; }
    Event<VehicleController*, const Contact&>& CollisionStayAction() { return _collisionStayAction; }
    Event<>& BeforeResetVehicleAction() { return _beforeResetVehicleAction; }
    Event<>& AfterResetVehicleAction() { return _afterResetVehicleAction; }

    engine::RigidBody& RB() const { return *_rb; }
    const std::vector<GroundlessDriveReceiver*>& GroundlessReceivers() const { return _groundlessReceivers; }
    const engine::Bounds& Bounds() const { return _bounds; }  // of everything visible, in its own space
    float Size() const { return _size; }                      // m, its longest edge
    bool IsPlayerVehicle() const { return _isPlayerVehicle; }
    void SetIsPlayerVehicle(bool isPlayerVehicle) { _isPlayerVehicle = isPlayerVehicle; }
    bool IsLocalVehicle() const { return _isLocalVehicle; }  // driven here: it shifts on its own and takes damage
    void SetIsLocalVehicle(bool isLocalVehicle) { _isLocalVehicle = isLocalVehicle; }

    // State after the last physics step.
    bool VehicleIsGrounded() const { return _vehicleIsGrounded; }
    void SetVehicleIsGrounded(bool isGrounded) { _vehicleIsGrounded = isGrounded; }
    Vector3 GroundNormal(Vector3 inAir) const;                  // of the ground below it
    float CurrentSpeed() const { return _currentSpeed; }        // m/s, 0 or more
    int VehicleDirection() const { return _vehicleDirection; }  // 1, -1 when reversing, 0 at rest
    float SpeedSigned() const;                                  // m/s, negative when reversing
    float VelocityAngle() const { return _velocityAngle; }      // degrees from its heading to its direction of travel
    float PrevVelocityAngle() const { return _prevVelocityAngle; }
    Vector3 Velocity() const { return _velocity; }
    Vector3 LocalVelocity() const { return _localVelocity; }
    float WheelRadius() const;
    float SpeedInHour() const;  // km or miles, depending on the settings
    bool IsVisible() const;

    Vector3 Position() const;
    void SetPosition(Vector3 position);
    Quaternion Rotation() const;
    void SetRotation(Quaternion rotation);

    bool IsSimplify() const { return _isSimplify; }
    virtual void SetSimplify(bool isSimplify);
    int LODLevel() const { return _isSimplify ? _lodLevel : 0; }  // 0: near
    void SetLodLevel(int newLodLevel) { _lodLevel = newLodLevel; }
    /// Without `forceUpdate`, only its parts are updated.
    virtual void UpdatePhysics(bool forceUpdate, float deltaTime);
    virtual void UpdateView(float deltaTime);
    void UpdateProperties();        // only from the body, for the simplified model
    virtual void ResetVehicle();    // back on its wheels
    virtual void RestoreVehicle();  // repairs everything
    virtual void Slip() {}          // its engine may stop

protected:
    void OnCreated() override;
    void OnContactStarted(const Contact& collision) override { _collisionAction(this, collision); }
    void OnContactStays(const Contact& collision) override { _collisionStayAction(this, collision); }

private:
    void MeasureBounds();
    void UpdateVelocity();
    Task<> WaitFixedUpdate(bool isSimplify);

    ChangableCarControl _changableCarControl;
    const ICarControl* _carControl = nullptr;
    engine::RigidBody* _rb = nullptr;
    VehicleDamageController* _damageController = nullptr;  // may be missing
    engine::LodGroup* _lodGroup = nullptr;
    std::vector<GroundlessDriveReceiver*> _groundlessReceivers;
    engine::Bounds _bounds;
    float _size = 0;
    int _lodLevel = 0;
    bool _isSimplify = false;
    bool _isPlayerVehicle = false;
    bool _isLocalVehicle = true;
    bool _vehicleIsGrounded = false;
    float _currentSpeed = 0;
    int _vehicleDirection = 0;
    float _velocityAngle = 0, _prevVelocityAngle = 0;
    Vector3 _velocity{0}, _localVelocity{0};
    Event<VehicleController*, const Contact&> _collisionAction, _collisionStayAction;
    Event<> _beforeResetVehicleAction, _afterResetVehicleAction;

    DESCRIBED(VehicleController)
};

}  // namespace game
