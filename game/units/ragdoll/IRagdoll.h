#pragma once
#include <span>

#include "engine/base/Event.h"
#include "engine/base/Vector.h"

namespace engine {
class RigidBody;
}

namespace game {
using namespace engine;

struct ImpactData;

class IRagdoll {
public:
    virtual ~IRagdoll() = default;
    virtual Event<>& OnActivate() = 0;
    virtual bool IsStabilized() const = 0;  // its root is nearly at rest
    virtual bool IsRagdolled() const = 0;
    virtual Vector3 Position() const = 0;
    virtual Vector3 Forward() const = 0;
    virtual RigidBody* ParentRigb() const = 0;  // the pelvis
    virtual void SetParentRigb(RigidBody* body) = 0;
    virtual std::span<RigidBody* const> BodyParts() const = 0;
    virtual void Activate() = 0;
    virtual void BlendToAnim() = 0;
    virtual void Restore() = 0;
    virtual void Reset() = 0;
    virtual void TakeImpact(const ImpactData& impactData) = 0;
    virtual void TakeImpact(Vector3 force) = 0;
    virtual void TryEnableKinematic() = 0;
    virtual void DisableKinematic() = 0;
    virtual void ActiveByCheat() = 0;
    virtual RigidBody* GetParentRigidbody() const = 0;
    virtual void SetLayer(int layer) = 0;
};

}  // namespace game
