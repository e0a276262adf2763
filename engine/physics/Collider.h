#pragma once
#include <cstdint>
#include <memory>

#include "engine/base/Bounds.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

class btCollisionShape;

namespace engine {

class RigidBody;
struct ColliderPart;  // its counterpart in the simulation

/// Something that can be touched. It belongs to the nearest RigidBody on its own object or above it; without one it is
/// static. Sizes are in the object's own units, scaled by its transform.
class Collider : public Component {
public:
    ~Collider() override;

    /// A trigger lets everything through and reports what enters and leaves it; two triggers report each other.
    bool IsTrigger() const { return _isTrigger; }
    void SetTrigger(bool trigger);
    /// For a trigger: the layers it reacts to. Crowds have many triggers, so each should be limited to what it is for.
    std::uint32_t FeltLayers() const { return _feltLayers; }
    void SetFeltLayers(std::uint32_t mask);
    float Friction() const { return _friction; }
    void SetFriction(float friction);
    float Bounciness() const { return _bounciness; }

    RigidBody* Body() const;  // nullptr: static
    Bounds WorldBounds() const;
    /// The collider's nearest point; the given point itself if it is inside.
    Vector3 ClosestPoint(Vector3 point) const;

protected:
    Collider();
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    struct Place {  // of the shape, in the object's space
        Vector3 Centre{0};
        Quaternion Rotation{1, 0, 0, 0};
    };
    /// The caller owns the shape. Null: there is nothing to touch. Only convex shapes can move.
    virtual btCollisionShape* MakeShape(Vector3 scale, bool moves, Place& place) const = 0;
    /// After a change of size: rebuilds the shape.
    void Reshape();

private:
    friend class PhysicsWorld;
    friend class RigidBody;
    virtual bool IsCharacter() const { return false; }

    bool _isTrigger = false;
    std::uint32_t _feltLayers = ~0u;
    float _friction = 0.6f;               // 0 ice … 1 rubber; a pair uses the mean of both
    float _bounciness = 0;                // 0 … 1, share of the speed that comes back; a pair uses the higher one
    std::unique_ptr<ColliderPart> _part;  // while it is enabled

    DESCRIBED(Collider)
};

}  // namespace engine
