/*
 * Turns crashes, shots and blasts into damage to a car, and handles its explosion, repair and
 * removal. A contact that passes the checks becomes a damage object and goes through TakeHit,
 * where hits from elsewhere also come in; TakeHit scales or drops a hit before the base class gets
 * it. DamageOf limits how much health some kinds of hit may take. Initialize has to come first,
 * because contacts and repairs are skipped until it has found the vehicle. OnPhysicsStep keeps
 * storing the velocity that a contact with an ignored object puts back.
 */
#include "game/vehicles/damage/VehicleDestroyableObject.h"

#include "engine/physics/Contact.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/common/SignalBus.h"
#include "game/common/effects/EffectsInvoker.h"
#include "game/common/signals/Signals.h"
#include "game/metagame/configuration/IWeaponAgainstVehicleConfiguration.h"
#include "game/units/IDamagableMemory.h"
#include "game/units/IUnit.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/damage/DestroyableUtility.h"
#include "game/vehicles/ICarAI.h"
#include "game/vehicles/ICarPool.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/boarding/UnitVehicleUtility.h"

namespace game {

DESCRIBE_DERIVED(VehicleDestroyableObject, DestroyableProps, _impactForceMultiplier, _needRestoreTransform,
                 _collisionEffect, _ignoreCollisionMask)

void VehicleDestroyableObject::Construct(SignalBus* signalBus, ICarPool* carPool,
                                         IWeaponAgainstVehicleConfiguration* weaponAgainstVehicleConfiguration) {
    _signalBus = signalBus;
    _carPool = carPool;
    _weaponAgainstVehicleConfiguration = weaponAgainstVehicleConfiguration;
}

void VehicleDestroyableObject::Initialize(Vector3 position, Quaternion rotation) {
    _collisionDamageRatio = 0.01f;
    _vehicle = Object().Get<IVehicle>();
    _carAI = Object().Get<ICarAI>();
    DestroyableProps::Initialize(position, rotation);
}
void VehicleDestroyableObject::OnDestroyed() {
    DestroyableProps::OnDestroyed();
    if (_signalBus != nullptr && _vehicle != nullptr) _signalBus->Fire(CarRemovedSignal{_vehicle});
}

// The stored velocity has to be recent: OnContactStarted gives it back to the body, so an old
// value would make the car jump to a speed it no longer has.
void VehicleDestroyableObject::OnPhysicsStep() { _cacheVelocity = Rigidbody()->Velocity(); }
void VehicleDestroyableObject::OnFixedUpdate() {
    if (_carAI == nullptr && Rigidbody() != nullptr) OnPhysicsStep();
}

void VehicleDestroyableObject::SetInteraction(bool isActive) {
    SetCanTakeDamage(isActive);
    Rigidbody()->SetConstraints(isActive ? FreezeNone : FreezeAll);
}

// ---- damage

void VehicleDestroyableObject::TakeHit(DamageObject* damage) {
    // The damage object is used up here: it is either recycled on the early return or handed on to
    // the base class, so a caller shouldn't use it afterwards.
    auto& hit = damage->TemporaryData();
    if (_weaponAgainstVehicleConfiguration != nullptr &&
        DamageAttributesUtility::HasAttribute(*damage, DamageAttributesUtility::Ranged)) {
        damage->data.damage *= _weaponAgainstVehicleConfiguration->GetWeaponDamageMultiplier(hit.WeaponId);
    }
    // Ignored, or enemies hitting out at a hero next to a car would push it around and finally blow it up.
    const bool isMissedBlow = hit.Inflictor && !hit.Inflictor->IsPlayer() &&
                              DamageAttributesUtility::HasAttribute(*damage, DamageAttributesUtility::Melee);
    if (isMissedBlow) return damage->Recycle();
    if (hit.ImpactData) hit.ImpactData->ImpactForce *= _impactForceMultiplier;
    DestroyableProps::TakeHit(damage);
}

void VehicleDestroyableObject::OnContactStarted(const Contact& collision) {
    if (_vehicle == nullptr || CanIgnoreCollision(collision)) return;
    const SceneObject& other = DestroyableUtility::OtherObject(collision);
    // The shift binds tighter than the mask test: layer 9 is checked against bit 512. Only the
    // velocity is put back here; the effect and the damage below are still worked out.
    if ((_ignoreCollisionMask & 1u << other.Layer()) != 0 || other.Tag() == "Ignore Collision") {
        Rigidbody()->SetVelocity(_cacheVelocity);
    }
    if (!_collisionEffect.Effect.tag.empty() && DestroyableUtility::CanVehiclePlayHitEffect(collision, *_vehicle)) {
        // A contact can come without points, so the effect then falls back on the place of the
        // last damage.
        const Vector3 place = collision.Points.empty() ? LastDamagePosition() : collision.Points.front().Point;
        EffectsInvoker::Request(EffectRequest(place, &_collisionEffect, nullptr));
    }
    if (other.Layer() == static_cast<int>(Layer::Ragdoll)) return;  // a body lying against the car doesn't damage it
    const float damage = DestroyableUtility::CalculateDamage(collision, Object(), _collisionDamageRatio, *Rigidbody());
    // Light bumps are dropped before a damage object is made; damage of exactly the minimum still
    // counts.
    if (damage <= 0 || damage < MinimalDamage()) return;
    IUnit* reason = DestroyableUtility::GetDamageReasonUnit(collision, _vehicle);
    TakeHit(DestroyableUtility::ConstructCarDamage(reason, damage));
}

/// Exploding barrels and cars only set a nearby car alight, and so do bullets not fired by the player: people in it
/// have time to jump out.
float VehicleDestroyableObject::DamageOf(const DamageObject& hit) const {
    constexpr float Burning = 0.19f;  // of its health: it catches fire at a fifth
    const auto has = [&](const DamageAttribute& kind) { return DamageAttributesUtility::HasAttribute(hit, kind); };
    const float damage = DestroyableProps::DamageOf(hit);
    const bool isBlastOfThing = has(DamageAttributesUtility::Explosion) &&
                                (has(DamageAttributesUtility::Barrel) || has(DamageAttributesUtility::Car));
    const IUnit* gunman = hit.TemporaryData().Inflictor.Get();
    // A bullet with no known shooter isn't held back, and neither is a ranged hit that explodes,
    // unless it comes from a barrel or car.
    const bool isForeignBullet = has(DamageAttributesUtility::Ranged) && !has(DamageAttributesUtility::Explosion) &&
                                 gunman != nullptr && !gunman->IsPlayer();
    if (!isBlastOfThing && !isForeignBullet) return damage;
    // Takes no more than what lies above the burning level. With 1000 health at most and 500 left,
    // a hit of 400 is cut to 310, which leaves 190. At 150 left the difference is negative, so the
    // hit takes nothing.
    return std::min(damage, std::max(CurrentHealth() - Burning * MaxHealth(), 0.0f));
}

void VehicleDestroyableObject::StartDestroyActions() {
    if (_signalBus != nullptr) _signalBus->Fire(CarExplosionSignal{_vehicle});
    // Passengers are killed while the vehicle hasn't been destroyed yet; the base class's own
    // actions come last.
    UnitVehicleUtility::KillPassengers(_vehicle);
    _vehicle->Destroy();
    DestroyableProps::StartDestroyActions();
}

// ---- repair

void VehicleDestroyableObject::OnRestore() {
    if (_vehicle == nullptr) return;
    if (!_vehicle->InTraffic() && _carAI != nullptr && _carPool != nullptr) _carPool->Return(_carAI);
    if (_needRestoreTransform) {
        GetTransform().SetPose(CachedPosition(), CachedRotation());
        // Moving the transform doesn't by itself tell the physics at once, so the new pose is
        // passed on before the vehicle is restored.
        Physics::SyncTransforms();
    }
    _vehicle->Restore();
}

}  // namespace game
