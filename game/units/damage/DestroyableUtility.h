#pragma once
#include <cstdint>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {
class RigidBody;
}

namespace game {
using namespace engine;

class DamageObject;
class IUnit;
class IVehicle;

/// Works out a collision's damage to things, and who is to blame.
struct DestroyableUtility {
    static SceneObject& OtherObject(const Contact& collision);  // the other body, or the static thing
    /// Heavier things take less damage.
    static float CalculateDamage(const Contact& collision, const SceneObject& destroyable, float collisionDamageRatio,
                                 const RigidBody& receiver);
    /// The driver of this vehicle, or of the one it collided with; nullptr: nobody.
    static IUnit* GetDamageReasonUnit(const Contact& collision, const IVehicle* vehicle);
    static DamageObject* ConstructDamage(IUnit* inflictor, float damage);
    static DamageObject* ConstructCarDamage(IUnit* driver, float damage);
    static bool CanVehiclePlayHitEffect(const Contact& collision, const IVehicle& vehicle);
};

/// Belongs to a body that hits others, and changes the damage it does.
class AbstractCollisionDamageModificator : public Component {
public:
    virtual float ModifyDamage(const Contact& collision, const SceneObject& destroyable, float damage) = 0;
    const RigidBody* Rigidbody() const { return _rigidbody; }

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    RigidBody* _rigidbody = nullptr;

    DESCRIBED(AbstractCollisionDamageModificator)
};

class CollisionDamageMultiplier : public AbstractCollisionDamageModificator {
public:
    float damageMultiplier = 1;
    std::uint32_t damageLayerMask = 0;  // which layers it applies to

    float ModifyDamage(const Contact& collision, const SceneObject& destroyable, float damage) override;

    DESCRIBED(CollisionDamageMultiplier)
};

}  // namespace game
