/*
 * Turns physics contacts into damage objects. CalculateDamage derives a number from the impulse
 * and passes it through the modificators registered for the striking body, GetDamageReasonUnit
 * finds whom to blame, and the Construct methods pack both into a DamageObject. Modificator
 * components add themselves to one shared list and remove themselves from it, so they count only
 * between OnCreated and OnDestroyed.
 */
#include "game/units/damage/DestroyableUtility.h"

#include <vector>

#include "engine/base/Geometry.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"

namespace game {

DESCRIBE(AbstractCollisionDamageModificator, _rigidbody)
DESCRIBE_DERIVED(CollisionDamageMultiplier, AbstractCollisionDamageModificator, damageMultiplier, damageLayerMask)

namespace {

std::vector<AbstractCollisionDamageModificator*>& Modificators() {
    // A function-local static is built on first use, so it is ready however early a component
    // registers. The pointers are not owned.
    static std::vector<AbstractCollisionDamageModificator*> s_modificators;  // only a few special bodies have one
    return s_modificators;
}

}  // namespace

SceneObject& DestroyableUtility::OtherObject(const Contact& collision) {
    return collision.OtherBody ? collision.OtherBody->Object() : collision.Other->Object();
}

float DestroyableUtility::CalculateDamage(const Contact& collision, const SceneObject& destroyable,
                                          float collisionDamageRatio, const RigidBody& receiver) {
    constexpr float Step = 0.02f;  // s, over which the impulse acted
    // An impulse of 100 on a mass of 50 with a ratio of 0.5 gives 100 / 0.02 / 50 * 0.5 = 50. The
    // mass must not be zero.
    float damage = Length(collision.Impulse) / Step / receiver.Mass() * collisionDamageRatio;
    for (AbstractCollisionDamageModificator* modificator : Modificators()) {
        // The null check keeps a modificator without a body from matching a contact without one.
        // Several on one body stack, in the order they registered.
        if (collision.OtherBody && modificator->Rigidbody() == collision.OtherBody) {
            damage = modificator->ModifyDamage(collision, destroyable, damage);
        }
    }
    return damage;
}

IUnit* DestroyableUtility::GetDamageReasonUnit(const Contact& collision, const IVehicle* vehicle) {
    if (vehicle && vehicle->VehicleSeatSystem()->HasDriver()) return vehicle->VehicleSeatSystem()->Driver();
    const auto* other = OtherObject(collision).Get<IVehicle>();
    return other ? other->VehicleSeatSystem()->Driver() : nullptr;
}

DamageObject* DestroyableUtility::ConstructDamage(IUnit* inflictor, float damage) {
    DamageObject* hit = DamageObject::Instantiate();
    hit->data.damage = damage;
    hit->TemporaryData().Inflictor = inflictor;
    return hit;
}

DamageObject* DestroyableUtility::ConstructCarDamage(IUnit* driver, float damage) {
    DamageObject* hit = ConstructDamage(driver, damage);
    const IVehicle* vehicle = driver ? driver->State()->CurrentVehicle() : nullptr;
    // No driver, no current vehicle and an empty list all fall back to the single Car attribute.
    if (vehicle && !vehicle->DamageAttributes().empty()) {
        hit->data.Attributes.assign(vehicle->DamageAttributes().begin(), vehicle->DamageAttributes().end());
    } else {
        hit->data.Attributes = {DamageAttributesUtility::Car};
    }
    return hit;
}

bool DestroyableUtility::CanVehiclePlayHitEffect(const Contact& collision, const IVehicle& vehicle) {
    return !vehicle.IsSleepRunning() &&
           (MaskOf(Layer::Car, Layer::Environment, Layer::Destroyable) & (1u << OtherObject(collision).Layer())) != 0;
}

void AbstractCollisionDamageModificator::OnCreated() { Modificators().push_back(this); }
// Must run before the component's memory goes, or CalculateDamage would call through a dangling
// pointer.
void AbstractCollisionDamageModificator::OnDestroyed() { std::erase(Modificators(), this); }

float CollisionDamageMultiplier::ModifyDamage(const Contact&, const SceneObject& destroyable, float damage) {
    // Tests the layer of the thing being damaged: layer 3 needs the bit worth 8. The default mask
    // of 0 matches no layer, so the damage passes unchanged.
    return (damageLayerMask & (1u << destroyable.Layer())) != 0 ? damage * damageMultiplier : damage;
}

}  // namespace game
