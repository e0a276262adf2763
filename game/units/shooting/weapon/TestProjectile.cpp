/*
 * Flies a pooled projectile and delivers what it does on impact. Shoot arms it; OnLateUpdate then
 * casts a ray along each frame's step until something is hit or its lifetime runs out.
 * TryHitTarget hurts the target, tells the OnHitTarget listeners, among them splash and tornado,
 * and returns the projectile to its pool. Trigger contacts are a second way in, through
 * ProjectileCollisionHandler and ProjectileTornado. The projectile holds its DamageObject from
 * Shoot until OnReturned, so listeners have to read it during the hit.
 */
#include "game/units/shooting/weapon/TestProjectile.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <array>

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/common/SignalBus.h"
#include "game/common/effects/EffectsInvoker.h"
#include "game/common/signals/Signals.h"
#include "game/common/statistics/IGameEventTrackSystem.h"
#include "game/units/IDamagable.h"
#include "game/units/IUnit.h"
#include "game/units/UnitLayerUtility.h"
#include "game/units/animator/hitboxes/UnitHitbox.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/damage/DestroyableProps.h"
#include "game/units/reactions/UnitReactionData.h"
#include "game/units/shooting/decals/SpawnDecalSignal.h"

namespace game {

DESCRIBE_DERIVED(TestProjectile, AbstractPoolableElement, tornado, flySpeed, disableDamage, scaleDamageByDistance,
                 distanceScaleLimit, damageScaleProgress, impactValue)
DESCRIBE(ProjectileSplash, projectile, radius, splashEffect, isEffectOnGround, splashImpactProgress,
         projectileAttributes, projectileReaction, isExplosion)
DESCRIBE(ProjectileCollisionHandler, Projectile, TriggerLayers, startDetectionsDelay)
DESCRIBE(ProjectileSizeController, projectile, projectileCollider, sizeRange, increaseDuration)
DESCRIBE(ProjectileTornado, projectile, TornadoId, TornadoDestroyDelay, ProjectileDestroyDelay, GroundChekLayers,
         TriggerLayers)
DESCRIBE_DERIVED(MuzzleFlashEffect, LifetimePoolableElement, attachToEmitter)

namespace {

// Layers is a bit mask: 12, binary 1100, contains layers 2 and 3.
bool IsIn(const SceneObject& object, int layers) { return (layers & (1 << object.Layer())) != 0; }

}  // namespace

// ---- projectile

TestProjectile::TestProjectile() = default;
// Covers a projectile destroyed in flight, which would otherwise keep its damage object from being
// recycled.
TestProjectile::~TestProjectile() { DropDamage(); }

// Has to run before the first shot, as flying and hitting fire signals through the bus. The splash
// and the tornado get theirs from here too.
void TestProjectile::Construct(SignalBus* signalBus, IGameEventTrackSystem* gameEventTrackSystem) {
    _signalBus = signalBus;
    _gameEventTrackSystem = gameEventTrackSystem;
    if (auto* splash = Object().Get<ProjectileSplash>()) splash->_signalBus = signalBus;
    if (tornado) {
        tornado->_signalBus = signalBus;
        tornado->_lifetime = tornado->ProjectileDestroyDelay;
    }
}

// Takes over damageObject: the projectile recycles it, so the caller mustn't. A null weapon is
// allowed and means that no target is excluded as the shooter's.
void TestProjectile::Shoot(IUnit* sender, Vector3 position, Vector3 direction, DamageObject* damageObject,
                           Transform* weapon, int hitLayers, const std::vector<std::string>& ignoreTags) {
    // Recycles what an earlier shot may have left, before its pointer is overwritten.
    DropDamage();
    _lifetime = 0;
    _sender = sender;
    _shooterTransform = weapon;
    _damageObject = damageObject;
    // Kept apart because GetDamage overwrites the damage in the object; scaling starts from this
    // value each time and so doesn't build up.
    _launchDamage = damageObject->data.damage;
    _startPosition = position;
    _hitLayer = hitLayers;
    _ignoreTags = ignoreTags;
    // Forgets the last shot's hit, or a miss would be reported to the statistics as that hit.
    _hitInfo = {};
    GetTransform().SetPosition(position);
    GetTransform().SetForward(direction);
    _isActive = true;
    // Raised last, so listeners find the projectile placed and active.
    _onShoot();
}

void TestProjectile::OnLateUpdate() {
    AbstractPoolableElement::OnLateUpdate();
    if (!_isActive) return;
    const Vector3 place = GetTransform().Position(), forward = GetTransform().Forward();
    // The ray covers the whole step, so a fast projectile can't skip thin things between two
    // frames: at a speed of 100 and 0.02 s per frame it looks 2 m ahead.
    const float step = flySpeed * Clock::Delta();
    RayHit hit;
    if (Physics::Raycast(place, forward, step, static_cast<std::uint32_t>(_hitLayer), {&hit, 1}, Triggers::Ignore) >
        0) {
        SceneObject& target = hit.Hit->Object();
        _signalBus->Fire(SpawnDecalSignal{&target, hit.Point, hit.Normal});
        // A listener of the signal may have returned the projectile, and its damage object would
        // then be gone.
        if (!_isActive) return;
        // A target without IDamagable still ends the flight, just without damage. The transform
        // stays at the start of the step, from which TryHitTarget works out the direction.
        if (CanHitTarget(target.GetTransform())) return TryHitTarget(hit, target.Get<IDamagable>());
    }
    GetTransform().SetPosition(place + forward * step);
    if (_lifetime > LIFETIME) {
        // A miss reports the point reached as its end. _hitInfo stays empty, so no impact goes to
        // the statistics.
        _signalBus->Fire(ProjectileHitSignal{_sender.Get(), _startPosition, GetTransform().Position()});
        ReturnElement();
    } else {
        _lifetime += Clock::Delta();
    }
}

/// False once it has hit: it only returns to its pool a frame later, and could touch several things in the last one.
bool TestProjectile::IsActive() const { return _isActive && Object().IsActive(); }

// Refuses targets for which IsBelow holds against the shooter's weapon, and those with an ignored
// tag. The ray in OnLateUpdate then flies on through them.
bool TestProjectile::CanHitTarget(const Transform& target) const {
    if (_shooterTransform && target.IsBelow(*_shooterTransform)) return false;
    return std::find(_ignoreTags.begin(), _ignoreTags.end(), target.Object().Tag()) == _ignoreTags.end();
}

// Also called by ProjectileCollisionHandler. The order matters: the listeners still read the
// damage through GetDamage, so ReturnElement, which leads to its recycling, comes last.
void TestProjectile::TryHitTarget(const RayHit& hit, IDamagable* target) {
    // Stored for SendEventTrackAnalytics, which runs when the projectile is returned.
    _hitInfo = hit;
    if (target != nullptr && !disableDamage) {
        const Vector3 direction = Normalized(hit.Point - GetTransform().Position());
        // The target gets an object of its own, since the projectile's is still needed for the
        // splash and is recycled on return.
        DamageObject* damage = DamageObject::Instantiate(&GetDamage());
        damage->TemporaryData() = _damageObject->TemporaryData();
        // Set after the line above, which would overwrite it.
        damage->TemporaryData().ImpactData = ImpactData{direction * impactValue, hit.Point, direction};
        target->TakeHit(damage);
    }
    _onHitTarget(hit);
    _signalBus->Fire(ProjectileHitSignal{_sender.Get(), _startPosition, hit.Point});
    ReturnElement();
}

// Needs a shot in progress, as it reads and updates the held object. With a launch damage of 50, a
// limit of 100 m and 30 m flown, the curve is read at 0.3; if it gives 0.8, the damage is 40.
// Beyond the limit the share stays at 1, and a limit of 0 gives 1 too, without a division by zero.
const DamageObject& TestProjectile::GetDamage() {
    if (scaleDamageByDistance) {
        const float way = glm::distance(_startPosition, GetTransform().Position());
        const float share = distanceScaleLimit > 0 ? std::min(way / distanceScaleLimit, 1.0f) : 1;
        _damageObject->data.damage = _launchDamage * damageScaleProgress.Evaluate(share);
    }
    return *_damageObject;
}

void TestProjectile::OnReturned() {
    _isActive = false;
    _lifetime = 0;
    AbstractPoolableElement::OnReturned();
    // Before DropDamage, as it reads the weapon and the amount from the damage object.
    SendEventTrackAnalytics();
    DropDamage();
}
void TestProjectile::DropDamage() {
    if (_damageObject != nullptr) _damageObject->Recycle();
    // Makes a second call harmless: OnReturned, the next Shoot and the destructor may follow one
    // another.
    _damageObject = nullptr;
}

// Reports one impact per shot, under the kind of thing hit. Shots of others count if they hit the
// player; apart from that, the player's own shots count. It is skipped without a hit collider, a
// sender or a damage object.
void TestProjectile::SendEventTrackAnalytics() {
    if (_hitInfo.Hit == nullptr || !_sender || _damageObject == nullptr) return;
    SceneObject& target = _hitInfo.Hit->Object();
    const std::string& source = _damageObject->TemporaryData().WeaponId;
    const float amount = _damageObject->data.damage;
    const auto* hitbox = target.Get<UnitHitbox>();
    if (hitbox != nullptr && hitbox->IsPlayer() && !_sender->IsPlayer()) {
        return _gameEventTrackSystem->TargetImpacted("Player", source, amount);
    }
    if (!_sender->IsPlayer()) return;
    if (hitbox != nullptr) {
        return _gameEventTrackSystem->TargetImpacted(hitbox->IsPlayer() ? "True" : "False", source, amount);
    }
    if (target.Layer() == UnitLayerUtility::CarLayer) {
        _gameEventTrackSystem->TargetImpacted("Car", source, amount);
    } else if (target.Layer() == UnitLayerUtility::DestroyableLayer) {
        const bool isProp = target.Get<DestroyableProps>() != nullptr;
        // Cuts the number off a copy's name, so that copies count as one kind: "Crate (3)" becomes
        // "Crate". Without " (" find returns npos and the whole name is kept.
        _gameEventTrackSystem->TargetImpacted(
            isProp ? target.Name().substr(0, target.Name().find(" (")) : "Destroyable", source, isProp ? amount : 0);
    } else {
        const bool isGround = target.Layer() == UnitLayerUtility::EnvironmentLayer;
        _gameEventTrackSystem->TargetImpacted("Environment", source, isGround ? 0 : amount);
    }
}

// ---- splash

void ProjectileSplash::OnCreated() { projectile->OnHitTarget().Add({this, &ProjectileSplash::OnHitTarget}); }

// Starts 0.3 m higher, so a place level with the ground or just under it still finds the surface.
// The ray is 4 m long and so reaches 3.7 m below the place; if it finds nothing, the place itself
// is returned.
static Vector3 GroundBelow(Vector3 place) {
    constexpr float Above = 0.3f, Farthest = 4;  // m
    RayHit ground;
    const int count = Physics::Raycast(place + Vector3{0, Above, 0}, {0, -1, 0}, Farthest, MaskOf(Layer::Environment),
                                       {&ground, 1}, Triggers::Ignore);
    return count == 0 ? place : ground.Point;
}

void ProjectileSplash::OnHitTarget(const RayHit& hit) {
    std::array<Collider*, 512> colliders;  // each person has eleven limbs, and other things nearby need space too
    const Vector3 centre = GetTransform().Position();
    // Uses the shot's own layers, so the blast reaches the same kinds of things as a direct hit.
    const int count =
        Physics::OverlapSphere(centre, radius, static_cast<std::uint32_t>(projectile->HitLayer()), colliders);
    // People first, so that the blast itself throws them, rather than the collapse of what they are standing on.
    std::stable_partition(colliders.begin(), colliders.begin() + count, [](const Collider* collider) {
        return collider->Object().Layer() == UnitLayerUtility::RagdollLayer;
    });
    // The projectile's own object, with any scaling by distance applied. It stays valid here, as
    // the projectile is returned after its listeners have run.
    const DamageObject& base = projectile->GetDamage();
    const Ref<IUnit> sender = projectile->Sender();
    for (int i = 0; i < count; ++i) {
        auto* target = colliders[static_cast<std::size_t>(i)]->Object().Get<IDamagable>();
        if (target == nullptr) continue;
        // The nearest point rather than the object's middle, so a large thing is hurt according to
        // its closest part.
        const Vector3 point = colliders[static_cast<std::size_t>(i)]->ClosestPoint(centre);
        const Vector3 way = point - hit.Point;
        // The share of the blast that is left. With a radius of 5 m and a point 2 m away the curve
        // is read at 0.4; if it gives 0.3, 0.7 is left and 100 damage becomes 70. A radius of 0
        // reads the curve at its start.
        const float left = 1 - splashImpactProgress.Evaluate(radius > 0 ? glm::length(way) / radius : 0);
        DamageObject* damage = DamageObject::Instantiate(&base);
        damage->TemporaryData() = base.TemporaryData();
        damage->TemporaryData().Inflictor = sender;
        damage->data.damage = base.data.damage * left;
        // Added to the target's copy; on the base they would pile up from one target to the next.
        for (const DamageAttribute& attribute : projectileAttributes) damage->data.Attributes.push_back(attribute);
        if (projectileReaction != nullptr) {
            damage->reactions.Reactions.push_back(projectileReaction->Clone());  // a copy, as the victim may change it
        }
        const Vector3 direction = Normalized(way);
        // The push fades by the same share as the damage.
        damage->TemporaryData().ImpactData = ImpactData{direction * (projectile->impactValue * left), point, direction};
        target->TakeHit(damage);
    }
    EffectsInvoker::Request(EffectRequest(isEffectOnGround ? GroundBelow(centre) : centre, splashEffect.tag));
    // A sender that no longer exists counts as not being the player.
    if (isExplosion) _signalBus->Fire(ExplosionSignal{centre, sender && sender->IsPlayer()});
}

// ---- trigger contacts

void ProjectileCollisionHandler::OnCreated() {
    _spawnTime = Clock::Time();
    // The object is reused from its pool, so the delay has to start again with each shot.
    Projectile->OnShoot().Add({this, [this] { _spawnTime = Clock::Time(); }});
}
void ProjectileCollisionHandler::OnTriggerEntered(Collider&, Collider& other) {
    // Ignores contacts just after the launch, and those after a hit, when IsActive is already
    // false.
    if (Clock::Time() - _spawnTime <= startDetectionsDelay || !Projectile || !Projectile->IsActive()) return;
    auto* target = other.Object().Get<IDamagable>();
    if (target == nullptr || !IsIn(other.Object(), TriggerLayers)) return;
    // The trigger passes colliders but no contact point, so the projectile's own position is used.
    RayHit hit;
    hit.Point = GetTransform().Position();
    hit.Normal = Normalized(other.GetTransform().Position() - hit.Point);
    Projectile->TryHitTarget(hit, target);
}

// Each shot starts small again, whatever size the last one reached.
void ProjectileSizeController::OnCreated() {
    projectile->OnShoot().Add({this, [this] {
                                   _currentShootDuration = 0;
                                   projectileCollider->SetRadius(sizeRange.x);
                               }});
}
void ProjectileSizeController::OnUpdate() {
    // With sizes from 0.1 to 0.5 and a duration of 2 s, the radius is 0.3 after 1 s. Past the
    // duration it stays at 0.5; a duration of 0 gives full size at once.
    const float share = increaseDuration > 0 ? std::clamp(_currentShootDuration / increaseDuration, 0.0f, 1.0f) : 1;
    projectileCollider->SetRadius(sizeRange.x + (sizeRange.y - sizeRange.x) * share);
    _currentShootDuration += Clock::Delta();
}
void ProjectileSizeController::OnDisabled() {
    if (projectileCollider) projectileCollider->SetRadius(sizeRange.x);
}

// ---- tornado

void ProjectileTornado::OnCreated() {
    // Here TryHitTarget returns the projectile itself; the other two ways to a tornado have to do
    // so on their own.
    projectile->OnHitTarget().Add({this, [this](const RayHit&) { SpawnTornado(); }});
}
void ProjectileTornado::OnEnabled() { _spawnTime = Clock::Time(); }
void ProjectileTornado::OnUpdate() {
    if (!projectile->IsActive()) return;
    _lifetime -= Clock::Delta();
    if (_lifetime > 0) return;
    // Spawned before the return, while the transform still marks the place.
    SpawnTornado();
    projectile->ReturnElement();
}
void ProjectileTornado::OnTriggerEntered(Collider&, Collider& other) {
    constexpr float Delay = 0.5f;  // s
    // Contacts in the first half second after being enabled don't count, nor do those after a hit.
    if (Clock::Time() - _spawnTime <= Delay || !projectile->IsActive()) return;
    if (!IsIn(other.Object(), TriggerLayers)) return;
    SpawnTornado();
    projectile->ReturnElement();
}
void ProjectileTornado::SpawnTornado() {
    RayHit ground;
    // Starts 1 m higher, so a projectile lying on the ground still finds it; that metre is part of
    // GroundCheckDistance. Without ground in reach no tornado appears.
    const Vector3 above = GetTransform().Position() + Vector3{0, 1, 0};
    if (Physics::Raycast(above, {0, -1, 0}, GroundCheckDistance, static_cast<std::uint32_t>(GroundChekLayers),
                         {&ground, 1}) == 0)
        return;
    // Keeps the heading alone, so the tornado stands upright however steeply the projectile flew.
    const float yaw = ToEuler(GetTransform().Rotation()).y;
    _signalBus->Fire(SpawnTornadoSignal{TornadoId, ground.Point, FromEuler({0, yaw, 0}), TornadoDestroyDelay});
}

}  // namespace game
