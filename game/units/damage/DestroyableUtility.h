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

/// What a collision does to things, and who is to blame.
struct DestroyableUtility {
    static SceneObject& OtherObject(const Contact& collision);  // of the other body, or of what stands still
    /// Heavier things take less.
    static float CalculateDamage(const Contact& collision, const SceneObject& destroyable, float collisionDamageRatio,
                                 const RigidBody& receiver);
    /// The driver of that vehicle, or of the one that it hit; nullptr: nobody.
    static IUnit* GetDamageReasonUnit(const Contact& collision, const IVehicle* vehicle);
    static DamageObject* ConstructDamage(IUnit* inflictor, float damage);
    static DamageObject* ConstructCarDamage(IUnit* driver, float damage);
    static bool CanVehiclePlayHitEffect(const Contact& collision, const IVehicle& vehicle);
};

/// On a body that strikes: changes the damage that it does.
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
    std::uint32_t damageLayerMask = 0;  // of what it strikes

    float ModifyDamage(const Contact& collision, const SceneObject& destroyable, float damage) override;

    DESCRIBED(CollisionDamageMultiplier)
};

}  // namespace game
