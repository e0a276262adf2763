#pragma once
#include <cstdint>
#include <memory>
#include <optional>

#include "engine/base/Quaternion.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

class btRigidBody;

namespace engine {

enum class ForceMode : std::uint8_t {
    Force,           // N, for one step
    Acceleration,    // m/s², for one step, whatever the mass
    Impulse,         // N s
    VelocityChange,  // m/s, whatever the mass
};
enum class Interpolation : std::uint8_t { None, Interpolate };  // between physics steps the transform is interpolated
DESCRIBE_ENUM(Interpolation, None, Interpolate)
enum class CollisionDetection : std::uint8_t { Discrete, Continuous };  // continuous: fast small things hit thin walls
DESCRIBE_ENUM(CollisionDetection, Discrete, Continuous)

/// Movements a body is prevented from, in the world's axes; flags.
enum Freeze : std::uint32_t {
    FreezeNone = 0,
    FreezePositionX = 2,
    FreezePositionY = 4,
    FreezePositionZ = 8,
    FreezePosition = 14,
    FreezeRotationX = 16,
    FreezeRotationY = 32,
    FreezeRotationZ = 64,
    FreezeRotation = 112,
    FreezeAll = 126,
};

struct LimbGroup;
struct BodyPart;  // its counterpart in the simulation

/// A moving body, made of all colliders on its object and below it. A kinematic one follows its transform and pushes
/// others, but isn't pushed. Writing the transform moves either kind and keeps its velocity.
class RigidBody : public Component {
public:
    RigidBody();
    ~RigidBody() override;

    float Mass() const { return _mass; }
    void SetMass(float mass);
    float Drag() const { return _drag; }
    void SetDrag(float drag);
    float AngularDrag() const { return _angularDrag; }
    void SetAngularDrag(float drag);
    bool UsesGravity() const { return _usesGravity; }
    void SetUsesGravity(bool on);
    bool IsKinematic() const { return _isKinematic; }
    void SetKinematic(bool kinematic);
    Interpolation GetInterpolation() const { return _interpolation; }
    void SetInterpolation(Interpolation interpolation);
    CollisionDetection GetCollisionDetection() const { return _collisionDetection; }
    void SetCollisionDetection(CollisionDetection detection);
    std::uint32_t Constraints() const { return _constraints; }
    void SetConstraints(std::uint32_t freeze);

    /// In the object's space. Once set, it stays when colliders change; otherwise it is their middle.
    Vector3 CentreOfMass() const;
    void SetCentreOfMass(Vector3 local);
    void ResetCentreOfMass();
    /// About the object's axes through the centre of mass, kg m². Once set, it stays when colliders change.
    Vector3 Inertia() const;
    void SetInertia(Vector3 inertia);
    void ResetInertia();

    Vector3 Velocity() const;  // m/s, of the centre of mass
    void SetVelocity(Vector3 velocity);
    Vector3 AngularVelocity() const;  // rad/s
    void SetAngularVelocity(Vector3 velocity);
    Vector3 VelocityAt(Vector3 worldPoint) const;
    Vector3 WorldCentreOfMass() const;

    /// Of the object in the simulation; the transform may still be shown on its way there.
    Vector3 Position() const;
    void SetPosition(Vector3 position);  // at once, including the transform's
    Quaternion Rotation() const;
    void SetRotation(Quaternion rotation);
    /// In the next step. A kinematic body sweeps there and pushes whatever it meets; any other is teleported and keeps
    /// its velocity.
    void MoveTo(Vector3 position);
    void RotateTo(Quaternion rotation);

    void AddForce(Vector3 force, ForceMode mode = ForceMode::Force);
    void AddForceAt(Vector3 force, Vector3 worldPoint, ForceMode mode = ForceMode::Force);
    void AddTorque(Vector3 torque, ForceMode mode = ForceMode::Force);
    /// Away from the centre, weaker towards the radius (0: equally strong everywhere); `lift` lowers the centre so that
    /// things fly upwards.
    void AddExplosionForce(float force, Vector3 centre, float radius, float lift = 0,
                           ForceMode mode = ForceMode::Force);

    /// Until a contact, force or velocity wakes it.
    void Sleep();
    void Wake();
    bool IsSleeping() const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class PhysicsWorld;
    friend class Collider;
    friend class RagdollRig;
    void Join(std::shared_ptr<LimbGroup> limbs);
    btRigidBody* Simulated() const;  // with all pending changes applied; nullptr while it is disabled

    float _mass = 1;             // kg
    float _drag = 0;             // 1/s, share of the speed lost
    float _angularDrag = 0.05f;  // 1/s
    bool _usesGravity = true;
    bool _isKinematic = false;
    Interpolation _interpolation = Interpolation::None;
    CollisionDetection _collisionDetection = CollisionDetection::Discrete;
    std::uint32_t _constraints = FreezeNone;
    std::optional<Vector3> _centreOfMass, _inertia;
    std::unique_ptr<BodyPart> _part;    // while it is enabled
    std::shared_ptr<LimbGroup> _limbs;  // if it belongs to a person

    DESCRIBED(RigidBody)
};

}  // namespace engine
